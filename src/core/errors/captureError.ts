import type { ComponentType } from "react";
import { APP_ENVIRONMENT, APP_VERSION, ERROR_REPORTING_DSN } from "@/core/settings";
import { onUncaughtError } from "@/platform/uncaughtErrors";
import { getWindowSize } from "@/platform/view/window";
import {
  createErrorEvent,
  type ErrorEvent,
  sanitizeErrorEvent,
  sanitizeHandledError,
  type ErrorReportContext,
} from "./errorEvent";
import {
  errorReportingFontScale,
  errorReportingScreen,
  resolveErrorReportingEnvironment,
} from "./errorReportingTags";
import { envelopeAddress, sendErrorEvent } from "./errorService";
import { createHandledReportBudget, createReportThrottle, repeatReportKey } from "./reportLimits";

const address = envelopeAddress(ERROR_REPORTING_DSN);
export const isErrorReportingEnabled = address !== null;

const mayRepeat = createReportThrottle();
const hasBudget = createHandledReportBudget();
let screen = "other";

/** Reports a failure that the user need not see. Never fails and never waits. */
export function captureError(error: unknown, context?: ErrorReportContext): void {
  if (!address) return;
  try {
    const now = Date.now();
    if (!mayRepeat(repeatReportKey(error, context), now)) return;
    if (context && !hasBudget(context.operation, now)) return;
    const event: ErrorEvent = {
      ...createErrorEvent(error, now),
      environment: resolveErrorReportingEnvironment(APP_ENVIRONMENT, false),
      release: APP_VERSION,
      tags: {
        app_screen: screen,
        font_scale: errorReportingFontScale(getWindowSize().fontScale),
      },
    };
    const told = context ? sanitizeHandledError(event, context) : event;
    sendErrorEvent(address, sanitizeErrorEvent(told)).catch(() => undefined);
  } catch {
    // A failing report must not become a second failure.
  }
}

/** Tells later reports on which screen they happened. */
export function setErrorReportingRoute(pathname: string): void {
  screen = errorReportingScreen(pathname);
}

/** Reports what no code of the app caught while the root component is in use. */
export function withErrorReporting<Props>(rootComponent: ComponentType<Props>): ComponentType<Props> {
  if (isErrorReportingEnabled) onUncaughtError((error) => captureError(error));
  return rootComponent;
}
