/*
 * Reads the table that people share in a session, and the break between rounds. A seat is a member
 * with a signal added, and both answers use the same cheers and reaction counts.
 */
import { parseMember } from "./members";
import {
  boolean,
  count,
  droppingList,
  fieldsOf,
  integer,
  known,
  list,
  maybe,
  oneOf,
  type Reader,
  record,
  rooted,
  time,
} from "./readers";
import { parsePhase, parsePrevious, round } from "./session";
import { CHEER_PHRASE_COUNT, ROOM_REACTIONS, type RoomReaction } from "./vocabulary";

/**
 * Twenty phrases are numbered from 0 to 19.
 */
const cheer = integer(0, CHEER_PHRASE_COUNT - 1);
const cheers = list(10, cheer);

export type ReactionCounts = Record<RoomReaction, number>;
const readReactions: Reader<ReactionCounts> = (value, path) => {
  const given = fieldsOf(value, path);
  // Every known reaction gets a number, and other names are left behind unreported. `{ fire: 2 }`
  // gives 2 for fire and 0 for the other four.
  const counts = ROOM_REACTIONS.map((name) => [name, count(given[name] ?? 0, `${path}.${name}`)]);
  return Object.fromEntries(counts);
};

const readSignal = maybe(record({ cheer: maybe(cheer), reaction: maybe(known(ROOM_REACTIONS, null)) }));

function readSeat(value: unknown, path: string) {
  // The signal's shape is tested before the member, so a seat with a bad signal fails there and
  // not at a missing member field.
  const { signal } = record({ signal: maybe(fieldsOf) })(value, path);
  return { ...parseMember(value, path), signal: readSignal(signal, `${path}.signal`) };
}

export type RoomSeat = ReturnType<typeof readSeat>;
export type RoomTable = ReturnType<typeof parseTable>;
export const parseTable = rooted(
  "table",
  record({
    hall: record({ cheers, count, reactions: readReactions, tables: integer(0, 10_000) }),
    phase: parsePhase,
    preview: boolean,
    previous: parsePrevious,
    seats: droppingList(12, readSeat),
    serverNow: time,
    startsAt: time,
    tableSize: integer(1, 12),
  }),
);

const readBreak = record({
  cheers,
  iCheered: boolean,
  myReactions: droppingList(5, oneOf(ROOM_REACTIONS)),
  reactions: readReactions,
  round,
  startsAt: time,
});

export type RoomBreak = ReturnType<typeof readBreak>;

export function parseBreak(value: unknown) {
  // Tested ahead only for the order of failures: `{}` is to fail at `break.reactions`, though
  // `readBreak` starts with the cheers.
  record({ reactions: fieldsOf })(value, "break");
  return readBreak(value, "break");
}
