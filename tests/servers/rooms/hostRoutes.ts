/*
 * Answers the requests by which owners and hosts run a room: changing its settings, locking it,
 * claiming it, and reading its log and weekly numbers. Each route names who may call it, and its
 * handler then works directly on the room held by the world. Sent settings pass through a table of
 * readers that check them and translate them into the room's own fields. The routes that change a
 * room finish by noting the deed, and the log route reads such notes back.
 */
import { lightIndex } from "@/rooms/contract/checks";
import { integer, list, maybe, nullable, oneOf, shownText } from "@/rooms/contract/readers";
import { parsePlan, parseSchedule } from "@/rooms/contract/schedule";
import {
  ANNOUNCEMENT_MAX,
  CLOSING_LINE_MAX,
  PRESET_INTENTION_MAX,
  ROOM_ACCESS,
} from "@/rooms/contract/vocabulary";
import { WEEK, weekNumber, weekStats } from "./roomAnswers";
import { deny, HOSTS, OWNER, readText, type Routes } from "./routes";
import { canClaim, MINUTE, membersOf, note, type Room, secondsOf, type World } from "./world";

export const readName = (value: unknown) => readText(value, 40) ?? deny(400, "invalid");

/** What an owner may change, each with what it makes of the sent value. */
const SETTINGS: Record<string, (value: unknown) => Partial<Room>> = {
  name: (value) => ({ name: readName(value) }),
  announcement: (value) => ({ announcement: readText(value, ANNOUNCEMENT_MAX) }),
  access: (value) => ({ access: oneOf(ROOM_ACCESS)(value, "access") }),
  // The wire has a word, the room a boolean: "unlisted" is stored as `listed: false`.
  visibility: (value) => ({ listed: oneOf(["listed", "unlisted"])(value, "visibility") === "listed" }),
  plan: (value) => ({ plan: parsePlan(value) }),
  schedule: (value) => ({ schedule: nullable(parseSchedule)(value, "schedule") }),
  closingLine: (value) => ({ closingLine: readText(value, CLOSING_LINE_MAX) }),
  // Sent as `{ hours: 50 }` but kept as the plain number 50 in `goalHours`; the lake's view wraps
  // it again.
  goal: (value) => ({
    goalHours: maybe((goal, path) => integer(1, 1_000_000)((goal as { hours: unknown }).hours, path))(
      value,
      "goal",
    ),
  }),
  presetIntentions: (value) => ({ presets: list(PRESET_INTENTION_MAX, shownText(120))(value, "presets") }),
  lightColor: (value) => ({ lightColor: maybe(lightIndex)(value, "lightColor") }),
};

/**
 * Every value is read before the room is touched, so one bad value leaves all settings as they
 * were. A name that has no reader yields undefined, which Object.assign skips, so unknown fields
 * are ignored and not refused.
 */
function readSettings(sent: object): Partial<Room> {
  try {
    return Object.assign({}, ...Object.entries(sent).map(([name, value]) => SETTINGS[name]?.(value)));
  } catch {
    return deny(400, "invalid");
  }
}

/** What a host does with a room itself. */
export function addHostRoutes({ onRoom }: Routes, world: World): void {
  onRoom("PATCH /rooms/:code", OWNER, (room, owner, { json }) => {
    Object.assign(room, readSettings(json));
    note(world, room, "update", owner);
  });

  onRoom("POST /rooms/:code/lock", HOSTS, (room, host, { json: { minutes } }) => {
    if (!Number.isInteger(minutes) || minutes < 0 || minutes > 1440) deny(400, "invalid");
    // Zero minutes sets the end to this moment. As a room counts as locked only while
    // `lockedUntil` is later than now, that unlocks it at once, and it is noted as "unlock".
    room.lockedUntil = world.now() + minutes * MINUTE;
    note(world, room, minutes > 0 ? "lock" : "unlock", host);
  });

  onRoom("POST /rooms/:code/claim", null, (room, person) => {
    if (!canClaim(room, person)) deny(403, "forbidden");
    world.setRole(room, person, "owner");
    note(world, room, "claim", person);
  });

  onRoom("GET /rooms/:code/modlog", HOSTS, ({ log }) => ({ entries: log.slice(0, 200) }));

  onRoom("GET /rooms/:code/summary", HOSTS, (room) => {
    // Week 0 is the present one and week 1 the one before. Reaching two weeks back covers both,
    // and the filter drops what is older.
    const finished = world.finished(room, world.now() - 2 * WEEK);
    const secondsIn = (week: number) =>
      secondsOf(finished.filter(({ ended }) => weekNumber(world, ended.at) === week));
    return {
      code: room.code,
      lastWeekFocusSeconds: secondsIn(1),
      memberCount: membersOf(room).length,
      name: room.name,
      stats: weekStats(world, room),
      thisWeekFocusSeconds: secondsIn(0),
    };
  });
}
