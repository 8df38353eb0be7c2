/*
 * Reads a room's sessions: the running one with its phase, the previous one, the statistics and
 * the traces. Other parsers nest these, and then hand in their own path.
 */
import { parseAura } from "./profile";
import { boolean, count, defaulted, integer, list, maybe, oneOf, record, rooted, time } from "./readers";
import { ROOM_PHASES } from "./vocabulary";

export const round = integer(1, 12);

export type LakeTraces = NonNullable<ReturnType<typeof parseTraces>>;
export const parseTraces = rooted("traces", maybe(record({ lastSeenAt: maybe(time), today: count })));

export type RoomPhase = ReturnType<typeof parsePhase>;
/**
 * An unknown kind is thrown on, and the reader outside decides: the room view makes its session
 * null, while a table fails as a whole.
 */
export const parsePhase = record({ endsAt: time, kind: oneOf(ROOM_PHASES), round, startsAt: time });

export type RoomSession = ReturnType<typeof parseSession>;
export const parseSession = rooted(
  "session",
  record({
    focusSeconds: count,
    iAmPresent: boolean,
    iRsvped: boolean,
    phase: parsePhase,
    presentCount: count,
    rsvpCount: count,
    startsAt: time,
  }),
);

export const parseStats = record({
  bestNightSeconds: count,
  sessionsHeld: count,
  streakWeeks: count,
  totalFocusSeconds: count,
});

export type PreviousRoomSession = NonNullable<ReturnType<typeof parsePrevious>>;
/**
 * No previous session gives null. If there is one, somebody was in it, so `count` starts at 1;
 * absent followers count as 0.
 */
export const parsePrevious = rooted(
  "previous",
  maybe(
    record({ auras: list(12, parseAura), count: integer(1), followers: defaulted(count, 0), startsAt: time }),
  ),
);
