import type { WylaAction } from "@/chat/plans/wylaAction";
import { commandDeadline } from "@/core/async/commandDeadline";
import { getAppActivity } from "@/platform/appState";
import { STALE } from "./commandHandler";
import { commandHandler, commandRevision } from "./commandRegistry";

const COMMAND_LIMIT_MS = 20_000;

// The turn itself, and each handler that is still at work, though its time may have run out.
let holders = 0;

export const isCommandRunning = () => holders > 0;
export const isAppInFront = () => getAppActivity() === "active";

/** The turn is taken at once, before the first wait. The caller has seen that it is free. */
export async function inCommandTurn<T>(work: () => Promise<T>): Promise<T> {
  holders += 1;
  try {
    return await work();
  } finally {
    holders -= 1;
  }
}

/** Runs the action if its target is still as it was. Fails as the handler does, or with "command_timeout". */
export function runGuarded(action: WylaAction, id: string, revision: string | undefined) {
  const end = Date.now() + COMMAND_LIMIT_MS;
  const isCurrent = () => Date.now() < end && isAppInFront();
  const run = inCommandTurn(async () => {
    // Whatever was already under way lands first.
    await Promise.resolve();
    const handler = commandHandler(action);
    if (!handler || !isCurrent() || commandRevision(action) !== revision) return STALE;
    return handler.run(action.args, id, { isCurrent });
  });
  return commandDeadline(run, COMMAND_LIMIT_MS);
}
