import type { ErrorBoundaryProps } from "expo-router";
import { useEffect } from "react";
import { captureError, withErrorReporting } from "@/core/errors/captureError";
import { AppErrorScreen } from "@/core/launch/AppErrorScreen";
import { RootLayout } from "@/shell/RootLayout";

/** A screen that was opened directly lies above the tabs, so that going back leads to them. */
export const unstable_settings = { anchor: "(tabs)" };

export function ErrorBoundary({ error, retry }: ErrorBoundaryProps) {
  useEffect(() => captureError(error), [error]);
  return <AppErrorScreen onRetry={retry} />;
}

export default withErrorReporting(RootLayout);
