/*
 * Words a room's state for cards, list rows and the empty room. A row enters through roomRowLine,
 * which builds a card with defaults, works out the phase with roomPhaseAt and hands both to
 * cardLiveLine; a caller that holds a phase can go there directly. The result pairs the text with
 * the number of lights to draw. The current time is passed in as now, in milliseconds, and is not
 * read here.
 */
import { focusRoomsStrings as texts } from "@/core/texts/focusRoomsStrings";
import { formatCountdown, roomPhaseAt, sessionDurationMs } from "@/rooms/client/roomClock";
import type { RoomCard } from "@/rooms/contract/roomLists";
import type { RoomPlan } from "@/rooms/contract/schedule";
import type { LakeTraces, PreviousRoomSession, RoomPhase } from "@/rooms/contract/session";
import { sessionWhenLabel } from "./sessionWhenLabel";

/**
 * Six hours; a last sighting older than this goes unmentioned.
 */
const RECENT_MS = 6 * 3_600_000;

export function planLabel({ focusMinutes, breakMinutes, rounds }: RoomPlan): string {
  return texts.plan(focusMinutes, breakMinutes, rounds);
}

export function planSentence({ focusMinutes, breakMinutes, rounds }: RoomPlan): string {
  return texts.planSentence(focusMinutes, breakMinutes, rounds);
}

export function sessionMinutes(plan: RoomPlan): number {
  return Math.round(sessionDurationMs(plan) / 60_000);
}

/** What happens in a room just now, and how many lights stand beside the words. */
export function cardLiveLine(
  card: Pick<RoomCard, "archived" | "traces" | "rsvpCount" | "presentCount" | "plan">,
  phase: Pick<RoomPhase, "kind" | "endsAt" | "round"> | null,
  now: number,
  quiet = false,
): { lights: number; text: string } {
  // Null and empty parts drop out before the join, so a missing part leaves no stray dot.
  const line = (lights: number, ...parts: (string | null)[]) => ({
    lights,
    text: parts.filter(Boolean).join(" · "),
  });
  const { presentCount: present, rsvpCount: coming } = card;
  // A count of 0 gives null here, so the lines below fall through to their next choice.
  const today = card.traces?.today ? texts.traces.today(card.traces.today) : null;
  if (card.archived) return line(0, texts.archived);
  if (!phase || phase.kind === "ended") return line(0, today ?? texts.phase.none);
  if (phase.kind === "upcoming") {
    return line(coming, sessionWhenLabel(phase.endsAt, now), coming > 0 ? texts.rsvpCount(coming) : today);
  }
  if (phase.kind === "lobby") {
    const company = present > 0 ? texts.waitingCount(present) : texts.firstLightShort;
    return line(present, texts.startsIn(formatCountdown(phase.endsAt - now)), company);
  }
  const rest = quiet ? null : texts.phase.break;
  // A quiet caller gets no word for the break, and the line then holds only the company part.
  const label = phase.kind === "focus" ? texts.roundOf(phase.round, card.plan.rounds) : rest;
  return line(present, label, present > 0 ? texts.presentCount(present) : (today ?? texts.firstLightShort));
}

/** What a row of the rooms' list says of a room; null for one that plans nothing and was empty today. */
export function roomRowLine(
  room: Partial<RoomCard> & { nextAt?: number | null },
  now: number,
): { lights: number; text: string } | null {
  const { plan, startsAt, nextAt, archived = false, traces = null, rsvpCount = 0, presentCount = 0 } = room;
  if (archived) return { lights: 0, text: texts.archived };
  // Without a plan or a start there is no phase to work out, and the row falls back to the next
  // start, then to today's trace.
  if (plan && startsAt) {
    const card = { archived, traces, rsvpCount, presentCount, plan };
    return cardLiveLine(card, roomPhaseAt(startsAt, plan, now), now);
  }
  const text = nextAt ? sessionWhenLabel(nextAt, now) : traces?.today && texts.traces.today(traces.today);
  return text ? { lights: 0, text } : null;
}

/** What an empty room can still say of itself. */
export function emptyRoomLines(
  traces: LakeTraces | null,
  previous: PreviousRoomSession | null,
  now: number,
  wordPrevious: (previous: PreviousRoomSession) => string,
): string[] {
  const lines: string[] = [];
  // Without a last sighting this is -Infinity, which fails the test for ago >= 0 below, as does a
  // sighting later than now. One 5,400,000 ms old is worded as 90 minutes.
  const ago = now - (traces?.lastSeenAt ?? Infinity);
  if (traces?.today) lines.push(texts.traces.today(traces.today));
  else if (ago >= 0 && ago <= RECENT_MS) lines.push(texts.traces.recently(Math.floor(ago / 60_000)));
  if (previous)
    lines.push(previous.followers ? texts.traces.followers(previous.followers) : wordPrevious(previous));
  return lines;
}
