/*
 * Turns contract drifts into captured errors, with the memory of reported paths held per reporter.
 */
import { captureError } from "@/core/errors/captureError";
import type { ContractDrift } from "@/rooms/contract/contractDrift";

const MOST_PATHS = 40;

/** Reports each path once, and never the value that stood there. */
export function createDriftReporter(): (drift: ContractDrift) => void {
  const reported = new Set<string>();
  return ({ path, repair }) => {
    // The path alone decides, so a second kind of repair at the same path is not reported. After
    // 40 paths the reporter stays silent.
    if (reported.has(path) || reported.size >= MOST_PATHS) return;
    reported.add(path);
    captureError(new Error(`Focus rooms contract drift at ${path} (${repair})`), {
      operation: "focus-rooms.contract-drift",
      safeMessage: `The rooms server sent an unknown value at ${path}; it was ${repair}.`,
    });
  };
}
