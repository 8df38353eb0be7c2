/*
 * Reads the lists of rooms: the user's own, those to discover, the directory and the public live
 * ones. All use dropping lists and carry the server's time. A list over its limit is not cut but
 * fails the answer, so 21 official rooms are an error.
 */
import { code } from "./checks";
import {
  boolean,
  count,
  droppingList,
  known,
  maybe,
  nullable,
  oneOf,
  record,
  rooted,
  text,
  time,
} from "./readers";
import { parseSceneRef } from "./scene";
import { parsePlan } from "./schedule";
import { parseTraces } from "./session";
import { ROOM_PHASES, ROOM_ROLES } from "./vocabulary";

export type RoomCard = ReturnType<typeof parseCard>;
/**
 * An unknown phase becomes null and an unknown role guest, so neither costs the user the card.
 */
const parseCard = record({
  archived: boolean,
  code,
  iRsvped: boolean,
  name: text(80),
  official: boolean,
  phase: nullable(known(ROOM_PHASES, null)),
  plan: parsePlan,
  presentCount: count,
  lakeCount: maybe(count),
  role: known(ROOM_ROLES, "guest"),
  rsvpCount: count,
  scene: parseSceneRef,
  startsAt: nullable(time),
  traces: parseTraces,
});

export const parseMine = rooted("mine", record({ rooms: droppingList(200, parseCard), serverNow: time }));

export const parseDiscover = rooted(
  "discover",
  record({ official: droppingList(20, parseCard), rooms: droppingList(40, parseCard), serverNow: time }),
);

const readDirectoryRoom = record({ code, name: text(40), nextAt: nullable(time), lakeCount: maybe(count) });

/**
 * Every array passes the length test against Infinity, so the directory has no limit.
 */
export const parseRoomDirectory = rooted(
  "directory",
  record({ rooms: droppingList(Infinity, readDirectoryRoom), serverNow: time }),
);

/**
 * The phase is strict here: a room with an unknown one is dropped from the live list.
 */
const readLiveRoom = record({
  code,
  name: text(80),
  phase: oneOf(ROOM_PHASES),
  plan: parsePlan,
  presentCount: count,
  rsvpCount: count,
  startsAt: time,
});

export const parsePublicLive = rooted(
  "live",
  record({ rooms: droppingList(20, readLiveRoom), serverNow: time }),
);
