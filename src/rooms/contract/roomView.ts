/*
 * Reads the full view of one room, its weekly summary and its harvest. The view is taken apart by
 * hand so that its paths begin at the field, such as `room.access`, while the other two are plain
 * rooted records.
 */
import { code } from "./checks";
import {
  boolean,
  count,
  defaulted,
  fieldsOf,
  flag,
  integer,
  known,
  maybe,
  nullable,
  optional,
  record,
  rooted,
  shownText,
  text,
  time,
} from "./readers";
import { parseSceneRef } from "./scene";
import { parsePlan, parseSchedule } from "./schedule";
import { parsePrevious, parseSession, parseStats, parseTraces } from "./session";
import { ROOM_ACCESS, ROOM_ROLES } from "./vocabulary";

export type RoomDetails = ReturnType<typeof readDetails>;
/**
 * Unknown words fall back to the narrower choice: approval, guest, unlisted. An absent `watching`
 * gives null, but a null that is sent fails, because the default stands in for absence only.
 */
const readDetails = record({
  access: known(ROOM_ACCESS, "approval"),
  announcement: maybe(text(200)),
  archived: boolean,
  archivedReason: maybe(text(30)),
  canClaim: boolean,
  code,
  listed: boolean,
  locked: boolean,
  moderatorCount: integer(0, 100),
  mySessions: count,
  name: text(80),
  official: boolean,
  plan: parsePlan,
  requestsCount: count,
  role: known(ROOM_ROLES, "guest"),
  scene: parseSceneRef,
  schedule: nullable(parseSchedule),
  stats: parseStats,
  visibility: known(["unlisted", "listed"], "unlisted"),
  watching: defaulted<boolean | null>(boolean, null),
});

export type RoomView = ReturnType<typeof parseRoomView>;
/** Its fields are named without a root. */
export function parseRoomView(value: unknown) {
  const view = fieldsOf(value, "view");
  // The room must be an object before anything else is read, yet its fields come after `next`. So
  // `{}` fails at `room`, and `{ room: {} }` at `next`.
  const room = fieldsOf(view.room, "room");
  // An unknown phase inside the session turns the whole session into null, and the rest of the
  // view survives. An absent session fails.
  return {
    next: nullable(record({ startsAt: time }))(view.next, "next"),
    preview: flag(view.preview, "preview"),
    previous: parsePrevious(view.previous),
    room: readDetails(room, "room"),
    serverNow: time(view.serverNow, "serverNow"),
    session: nullable(optional(parseSession))(view.session, "session"),
    traces: parseTraces(view.traces),
    usualPeakAt: maybe(time)(view.usualPeakAt, "usualPeakAt"),
  };
}

export type WeeklySummary = ReturnType<typeof parseWeeklySummary>;
export const parseWeeklySummary = rooted(
  "summary",
  record({
    code,
    lastWeekFocusSeconds: count,
    memberCount: count,
    name: text(80),
    stats: parseStats,
    thisWeekFocusSeconds: count,
  }),
);

export type RoomHarvest = ReturnType<typeof parseHarvest>;
export const parseHarvest = rooted(
  "harvest",
  record({ focusedSeconds: count, name: shownText(80), people: count }),
);
