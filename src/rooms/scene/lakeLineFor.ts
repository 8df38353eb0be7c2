/*
 * Chooses the one line about who is present, or null when there is nothing to say. The order of
 * the checks is the priority: in a room the wait for approval comes first, then the passing lines,
 * and last the standing line of the place. No timer runs here; the caller says through the flags
 * which passing lines are due. An empty room falls back to those of today, then to the number of
 * people on the lake.
 */
import type { LakePerson, LakeRoom, LakeView } from "@/rooms/contract/lake";
import type { LakeModeName } from "@/rooms/contract/vocabulary";
import { othersNear, othersOnLake } from "./lakeCompany";

/** How long each passing line stays. */
export const SAMPLE_MS = 3000;
export const STARTED_MS = 2000;
export const HOST_WORD_MS = 6000;
export const YOU_HERE_MS = 3000;
const FEW_ON_LAKE = 10;
const ROOM_NAMES_MAX = 3;

/** The one sentence about who is on the lake. `others` never counts the user. */
export type LakeLine =
  | { kind: "first"; finished24h: number }
  | { kind: "sample"; intention: string; minutes: number; others: number; pid: string; title: string }
  | { kind: "started"; others: number; pid: string; title: string | null }
  | { kind: "youHere"; startedWith: number }
  | { kind: "together"; others: number; sessionsToday: number | null; withYou: boolean }
  | { kind: "roomPending" }
  | { kind: "hostWord"; word: string }
  | { kind: "room"; names: string[]; others: number }
  | { kind: "roomAlone"; lake: number }
  | { kind: "roomToday"; names: string[]; others: number; seconds: number };

interface Options {
  view: LakeView | null;
  mode: LakeModeName;
  lit: boolean;
  /** Which passing lines are due; `started` names the person. */
  sample?: boolean;
  started?: string | null;
  hostWord?: boolean;
}

/**
 * Takes the first match in the order of the reading. The intention is returned untrimmed, and
 * passing() trims it.
 */
export function sampleOf(view: LakeView): LakePerson | null {
  return othersNear(view).find((person) => person.state === "focus" && person.intention?.trim()) ?? null;
}

export function lakeLineFor({ view, mode, lit, sample, started, hostWord }: Options): LakeLine | null {
  if (mode === "solo" || !view) return null;
  // Whoever focuses is not told of others' doings; and the last place's view may still be on the screen.
  const showsPeople = !lit && (mode === "room") === Boolean(view.room);
  const sampled = sample && showsPeople ? sampleOf(view) : null;
  const starter = showsPeople ? view.near.find((person) => person.pid === started) : undefined;

  // A sample outranks a starter. The starter's title is given only in a room, so on the open lake
  // they stay nameless.
  function passing(others: number): LakeLine | null {
    if (sampled) {
      const { pid, title, minutes, intention } = sampled;
      return { kind: "sample", intention: (intention ?? "").trim(), minutes, others, pid, title };
    }
    return starter
      ? { kind: "started", others, pid: starter.pid, title: mode === "room" ? starter.title : null }
      : null;
  }

  if (mode === "together") {
    const others = othersOnLake(view);
    const { finished24h } = view.traces;
    // Being alone is settled before anything passing, so a sample that is due is not used.
    if (others === 0) return { kind: "first", finished24h };
    // Sessions are mentioned when people are few but the day was busy: 4 others with 12 finished
    // give 12, while 10 others, or only 9 finished, give null.
    const sessionsToday = others < FEW_ON_LAKE && finished24h >= FEW_ON_LAKE ? finished24h : null;
    return passing(others) ?? { kind: "together", others, sessionsToday, withYou: lit };
  }

  const { room } = view;
  if (!room) return null;
  if (room.role === "pending") return { kind: "roomPending" };
  // A sample goes before the host's word when both are due; without a sample the word goes before
  // a starter.
  if (hostWord && showsPeople && !sampled && room.announcement)
    return { kind: "hostWord", word: room.announcement };
  const near = othersNear(view);
  // The list may hold fewer people than the room: 2 near, a liveCount of 5 and the user present
  // give 4. With a null liveCount the list decides.
  const others = Math.max(near.length, (room.liveCount ?? 0) - (view.self.sessionId ? 1 : 0));
  if (others === 0) return emptyRoomLine(view, room);
  // When others are counted but none is listed there are no names to show, so the result is null
  // unless a passing line applies.
  return passing(others) ?? (near.length > 0 ? { kind: "room", names: namesOf(near, others), others } : null);
}

function emptyRoomLine(view: LakeView, room: LakeRoom): LakeLine | null {
  const today = room.today.filter((entry) => entry.pid !== view.self.pid && entry.focusedSeconds > 0);
  if (today.length === 0) {
    const lake = othersOnLake(view);
    return lake > 0 ? { kind: "roomAlone", lake } : null;
  }
  // The sum includes those who are not named: four people at 60 s give 240 beside two names.
  const seconds = today.reduce((sum, entry) => sum + entry.focusedSeconds, 0);
  return { kind: "roomToday", names: namesOf(today, today.length), others: today.length, seconds };
}

/** Everybody where they are few and all known, or else two of them. */
function namesOf(people: readonly { title: string }[], count: number): string[] {
  // Three known out of 3 are all named. Four out of 4, or 2 known out of 4, give two names, and
  // lakeLineTexts sees from the difference to others that somebody is left out.
  const names = people.map((person) => person.title);
  return names.length === count && count <= ROOM_NAMES_MAX ? names : names.slice(0, 2);
}
