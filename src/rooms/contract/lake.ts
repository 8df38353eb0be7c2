/*
 * Checks the lake's answers and derives the app's types from the readers, so that changing a
 * reader changes its type too. Small records for lights, goals and glows are built up into
 * `readRoomFields` and `readView`, and `parseLakeView` runs the whole. A fault is reported with
 * the path at which it was found, which starts at "lake" for the view.
 */
import { code, lakePid, lightIndex, sessionId } from "./checks";
import {
  boolean,
  count,
  defaulted,
  droppingList,
  fail,
  fieldsOf,
  flag,
  integer,
  known,
  list,
  maybe,
  oneOf,
  orEmpty,
  record,
  rooted,
  shownText,
  time,
} from "./readers";
import { minuteOfDay, timeZone, weekdays } from "./schedule";
import { PRESENCE_STATES, PRESET_INTENTION_MAX, ROOM_ACCESS, ROOM_ROLES } from "./vocabulary";

const title = shownText(80);
const intention = shownText(120);
/**
 * Up to a whole day, like the 86,400 allowed for a light's `seconds`.
 */
const minutes = integer(0, 1440);

export type LakePerson = ReturnType<typeof parseLight>;
const parseLight = record({
  glowedYou: flag,
  host: flag,
  intention: maybe(intention),
  light: lightIndex,
  minutes,
  pid: lakePid,
  seconds: maybe(integer(0, 86_400)),
  startedWithYou: flag,
  state: oneOf(PRESENCE_STATES),
  title,
});

export type LakeRoomDaily = ReturnType<typeof readDaily>;
const readDaily = record({
  // Beyond what `weekdays` checks, the list must not be empty or repeat a day: two equal days make
  // a set of one and fail.
  days(value: unknown, path: string) {
    const days = weekdays(value, path);
    return days.length > 0 && new Set(days).size === days.length ? days : fail(path);
  },
  minutes: minuteOfDay,
  timeZone,
});

export type LakeRoomGoal = ReturnType<typeof readGoal>;
/**
 * Progress is in seconds but the goal in hours, so compare `doneSeconds` with `hours * 3600`. At
 * least one hour means that a share of it never divides by zero.
 */
const readGoal = record({ doneSeconds: count, hours: integer(1, 1_000_000) });

const readTodayEntry = record({
  focusedSeconds: count,
  lastAt: time,
  pid: lakePid,
  sessions: integer(0, 1000),
  title,
});

const readRoomFields = record({
  access: known(ROOM_ACCESS, "approval"),
  announcement: maybe(shownText(240)),
  big: boolean,
  closingLine: maybe(shownText(240)),
  code,
  daily: maybe(readDaily),
  goal: maybe(readGoal),
  lightColor: maybe(lightIndex),
  liveCount: maybe(count),
  locked: boolean,
  memberCount: count,
  name: title,
  nextAt: maybe(time),
  presetIntentions: defaulted(list(PRESET_INTENTION_MAX, intention), []),
  requestsCount: defaulted(count, 0),
  role: known(ROOM_ROLES, "guest"),
  today: orEmpty(droppingList(200, readTodayEntry)),
});

export type LakeRoom = ReturnType<typeof readRoom>;
function readRoom(value: unknown, path: string) {
  // Run only for its check, as the result is discarded: a `goal` that is present must have fields,
  // and this is settled before the room is read in full.
  record({ goal: maybe(fieldsOf) })(value, path);
  return readRoomFields(value, path);
}

export type LakeGlow = ReturnType<typeof readGlow>;
const readGlow = record({ at: time, pid: maybe(lakePid), title: maybe(title) });

export type LakeGreeting = ReturnType<typeof readGreeting>;
const readGreeting = record({ count: integer(1, 10_000), sessionId });

const readRecent = record({ endedAt: time, intention: maybe(intention), minutes, title });

const readView = record({
  glows: orEmpty(list(50, readGlow)),
  greeting: maybe(readGreeting),
  horizon: record({ count, density: integer(0, 5) }),
  near: droppingList(8, parseLight),
  room: maybe(readRoom),
  self: record({ pid: maybe(lakePid), sessionId: maybe(sessionId) }),
  serverNow: time,
  totalNow: count,
  traces: record({ finished24h: count, recent: list(5, readRecent) }),
});

/** `totalNow` includes the user while `self.sessionId` is set. */
export type LakeView = ReturnType<typeof parseLakeView>;
export type LakeHorizon = LakeView["horizon"];

export function parseLakeView(value: unknown) {
  // Settles that these three parts have fields before `readView` looks inside them; here too the
  // result is discarded.
  record({ self: fieldsOf, horizon: fieldsOf, traces: fieldsOf })(value, "lake");
  return readView(value, "lake");
}

/**
 * Carries no `self`, in keeping with a request that is sent without a token.
 */
export const parseLakeCount = rooted("lakeCount", record({ serverNow: time, totalNow: count }));
