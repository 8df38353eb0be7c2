/*
 * Hands the platform's crash reporter its address, environment and release from an effect, and
 * renders nothing.
 */
import { useEffect } from "react";
import { useAppLaunchFinished } from "@/core/launch/AppLaunchProvider";
import { APP_ENVIRONMENT, APP_VERSION, ERROR_REPORTING_DSN } from "@/core/settings";
import { reportNativeCrashes } from "@/platform/nativeCrashes";
import { isErrorReportingEnabled } from "./captureError";
import { resolveErrorReportingEnvironment } from "./errorReportingTags";

/** Begins once the first screen shows, so that the start does not wait for it. */
export function NativeCrashReports() {
  const isLaunched = useAppLaunchFinished();
  useEffect(() => {
    // The effect runs again when the launch flag turns, so this return only postpones the call;
    // without a usable address the call never comes.
    if (!isLaunched || !isErrorReportingEnabled) return;
    const environment = resolveErrorReportingEnvironment(APP_ENVIRONMENT, false);
    reportNativeCrashes({ dsn: ERROR_REPORTING_DSN, environment, release: APP_VERSION });
  }, [isLaunched]);
  return null;
}
