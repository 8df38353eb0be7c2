import type { ActionKind, WylaAction } from "@/chat/plans/wylaAction";
import type { CommandResult } from "./commandHandler";

/** They open a page whatever detail they answer. */
const ALWAYS_OPEN: readonly ActionKind[] = ["navigate", "exercise.start", "cards.review"];
const SETUP_DETAILS: readonly unknown[] = ["prayer_location", "prayer_setup", "prayer_permission"];

/** Whether the command has put a page in front, which the chat would cover. */
export function openedPage({ kind }: WylaAction, result: CommandResult | undefined): boolean {
  if (result?.status !== "done") return ledToSetup(result);
  // The preparation of cards opens within the chat.
  return ALWAYS_OPEN.includes(kind) || (result.detail === "opened" && kind !== "cards.prepare");
}

/** Not done, but the page where the user gives what is missing has opened. */
export function ledToSetup(result: CommandResult | undefined): boolean {
  return SETUP_DETAILS.includes(result?.detail);
}
