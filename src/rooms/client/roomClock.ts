/*
 * Works out a room's phase, the text of a countdown and the clock offset from the arguments alone;
 * nothing here reads a clock, so `now` must already be in the same time as `start`.
 */
import type { RoomPlan } from "@/rooms/contract/schedule";
import type { RoomPhase } from "@/rooms/contract/session";

const MINUTE_MS = 60_000;
export const LOBBY_MS = 10 * MINUTE_MS;

/** The last round has no break. */
export function sessionDurationMs({ rounds, focusMinutes, breakMinutes }: RoomPlan): number {
  return (rounds * focusMinutes + (rounds - 1) * breakMinutes) * MINUTE_MS;
}

export function roomPhaseAt(start: number, plan: RoomPlan, now: number): RoomPhase {
  if (now < start) {
    return { kind: now >= start - LOBBY_MS ? "lobby" : "upcoming", round: 1, startsAt: start, endsAt: start };
  }
  const end = start + sessionDurationMs(plan);
  // Must come before the cycle arithmetic, which knows no last round and would go on to a break
  // and further rounds.
  if (now >= end) return { kind: "ended", round: plan.rounds, startsAt: end, endsAt: end };

  const cycle = (plan.focusMinutes + plan.breakMinutes) * MINUTE_MS;
  // With 25 + 5 minutes, minute 30 gives one round done, so round 2 runs from 30 to 55.
  const roundsDone = Math.floor((now - start) / cycle);
  const round = roundsDone + 1;
  const roundStart = start + roundsDone * cycle;
  const focusEnd = roundStart + plan.focusMinutes * MINUTE_MS;
  return now < focusEnd
    ? { kind: "focus", round, startsAt: roundStart, endsAt: focusEnd }
    : { kind: "break", round, startsAt: focusEnd, endsAt: roundStart + cycle };
}

/** What to add to the device's clock to get the server's, if the answer took half of the round trip. */
export function clockOffsetMs(serverNow: number, sentAt: number, receivedAt: number): number {
  return serverNow + Math.max(0, receivedAt - sentAt) / 2 - receivedAt;
}

const twoDigits = (value: number) => String(value).padStart(2, "0");

export function formatCountdown(ms: number): string {
  // Rounded up, so that 00:00 shows only once no time is left; a negative rest counts as 0.
  const seconds = Math.max(0, Math.ceil(ms / 1000));
  const hours = Math.floor(seconds / 3600);
  const rest = `${twoDigits(Math.floor((seconds % 3600) / 60))}:${twoDigits(seconds % 60)}`;
  return hours > 0 ? `${hours}:${rest}` : rest;
}
