import { format } from "node:util";
import type { ErrorReportContext } from "@/core/errors/errorEvent";

const faults = new Set<string>();

/** Fails the test at its end, without cutting short what the app is doing. */
export function reportFault(fault: string): void {
  // The frames of libraries would bury the app's own.
  faults.add(fault.replaceAll(/\n.*\bat .*(node_modules|node:internal).*/g, "").slice(0, 1500));
}

/** The faults so far, or those of them that a test has brought about on purpose. They are then forgotten. */
export function takeFaults(pattern = /^/): string[] {
  const taken = [...faults].filter((fault) => pattern.test(fault));
  for (const fault of taken) faults.delete(fault);
  return taken;
}

export function watchForFaults(): void {
  console.error = (...parts) => reportFault(`console.error: ${format(...parts)}`);
  console.warn = (...parts) => reportFault(`console.warn: ${format(...parts)}`);
  jest.doMock("@/core/errors/captureError", () => ({
    ...jest.requireActual("@/core/errors/captureError"),
    captureError: (error: unknown, context?: ErrorReportContext) =>
      reportFault(`captured in ${context?.operation ?? "the app"}: ${format(error)}`),
  }));
}
