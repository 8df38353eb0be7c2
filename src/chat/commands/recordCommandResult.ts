import { saveWylaFailure } from "@/chat/failures/lastFailure";
import type { CommandResult } from "./commandHandler";

/** What did not go through becomes the last failure, which the settings show. */
export function recordCommandResult(result: CommandResult): CommandResult {
  if (result.status === "done") return result;
  saveWylaFailure({
    issue: result.detail === "uncertain" ? "request_uncertain" : "request_failed",
    stage: "execute",
    code: `command_${result.status}`,
    status: null,
    kind: null,
    at: Date.now(),
  }).catch(() => undefined);
  return result;
}
