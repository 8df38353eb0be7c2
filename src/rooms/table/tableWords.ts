/*
 * Turns a seat's task, a session's phase and a whole seat into the words shown for them;
 * `seatWords` builds on `taskWords`.
 */
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { formatCountdown } from "@/rooms/client/roomClock";
import type { MemberTask } from "@/rooms/contract/members";
import type { RoomPlan } from "@/rooms/contract/schedule";
import type { RoomPhase } from "@/rooms/contract/session";
import type { RoomSeat } from "@/rooms/contract/table";

const { table: texts, lake, startsIn, roundOf } = focusRoomsStrings;

export function taskWords(task: MemberTask | null): string | null {
  if (!task) return null;
  return "preset" in task ? texts.presets[task.preset] : task.text;
}

/** Where the session is just now. */
export function phaseWords({ kind, round, endsAt }: RoomPhase, { rounds }: RoomPlan, now: number): string {
  // In a phase that is neither focus, break nor ended, `endsAt` serves as the start being counted
  // down to.
  const left = formatCountdown(endsAt - now);
  if (kind === "ended") return texts.ended;
  if (kind === "break") return texts.breakLeft(left);
  return kind === "focus" ? texts.focusLeft(roundOf(round, rounds), left) : startsIn(left);
}

export function seatWords({ task, away, outcome, minutes }: RoomSeat, hasBegun: boolean): string {
  // Being away goes before the minutes, and before the session has begun there are no minutes to
  // tell: `doing` is then false.
  const doing = away ? lake.away : hasBegun && lake.minutesShort(minutes);
  return texts.seat(taskWords(task) ?? texts.noTask, outcome && texts.seatOutcomes[outcome], doing);
}
