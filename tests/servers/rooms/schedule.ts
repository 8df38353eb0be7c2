/*
 * Turns a room's schedule into start times and finds the session that is running, coming or past.
 * `startsAround` lists the starts near now in ascending order, and the lookups take the first that
 * fits. Meetings are created when first asked for and then kept in the room under their start,
 * which is how RSVPs and presence survive between requests.
 */
import { roomPhaseAt, sessionDurationMs } from "@/rooms/client/roomClock";
import type { RoomSchedule } from "@/rooms/contract/schedule";
import type { PreviousRoomSession, RoomSession } from "@/rooms/contract/session";
import { DAY, type Meeting, MINUTE, type Person, type Room, type World } from "./world";

/** What a zone's clock is ahead of UTC. */
function zoneOffset(timeZone: string, at: number): number {
  // The printed wall time has no milliseconds; starting from a whole minute keeps the difference
  // exact.
  const whole = Math.floor(at / MINUTE) * MINUTE;
  // The Swedish format is close to ISO, so it can be read back as if it were UTC. At 12:00 UTC a
  // zone two hours ahead prints 14:00, which gives 7,200,000.
  const wall = new Date(whole).toLocaleString("sv-SE", { timeZone });
  return Date.parse(`${wall.replace(" ", "T")}Z`) - whole;
}

/** A weekly schedule of all seven days. */
export function everyDayAt(time: number): RoomSchedule {
  // The minute of the UTC day: 90,000,000 ms are 1500 minutes, which leaves 60, or 01:00.
  const minutes = Math.floor(time / MINUTE) % 1440;
  return { kind: "weekly", days: [0, 1, 2, 3, 4, 5, 6], minutes, timeZone: "UTC" };
}

/** The starts from yesterday until a week from now. */
function startsAround(schedule: RoomSchedule, now: number): number[] {
  // Given even when it is past; the callers compare it with now.
  if (schedule.kind === "once") return [schedule.startsAt];
  const offset = zoneOffset(schedule.timeZone, now);
  // Midnight of yesterday on the zone's clock, written as if it were UTC. Taking `offset` off
  // again at the end gives the real instant. Yesterday is included because a session may run past
  // midnight.
  const yesterday = Math.floor((now + offset) / DAY - 1) * DAY;
  if (schedule.kind === "weekly") {
    // Nine days reach from yesterday to the same weekday next week. A schedule with one day thus
    // still has a start ahead once today's has passed.
    return Array.from({ length: 9 }, (_, day) => yesterday + day * DAY)
      .filter((day) => schedule.days.includes(new Date(day).getUTCDay()))
      .map((day) => day + schedule.minutes * MINUTE - offset);
  }
  // Covers three days from yesterday's midnight: every 90 minutes makes 4320 / 90 = 48 starts.
  const every = schedule.everyMinutes * MINUTE;
  return Array.from(
    { length: Math.ceil((3 * DAY) / every) },
    (_, count) => yesterday + schedule.offsetMinutes * MINUTE + count * every - offset,
  );
}

const starts = ({ schedule }: Room, now: number) => (schedule ? startsAround(schedule, now) : []);

export const nextStart = (room: Room, now: number) => starts(room, now).find((start) => start > now) ?? null;

/**
 * Creates what it does not find, so check a start that comes from a request before calling this.
 * Later calls return the same object, and the seats at the tables are keyed by it.
 */
export function meetingAt(room: Room, startsAt: number): Meeting {
  const meeting = room.meetings.get(startsAt) ?? { coming: new Set(), present: new Set() };
  room.meetings.set(startsAt, meeting);
  return meeting;
}

/** The session that runs, or else the next one. Whoever has a light in the room is present. */
export function sessionOf(world: World, room: Room, reader: Person | null): RoomSession | null {
  const now = world.now();
  // At the very moment a session ends, the next one takes over.
  const startsAt = starts(room, now).find((start) => start + sessionDurationMs(room.plan) > now);
  if (startsAt === undefined || room.archived) return null;
  const { coming, present } = meetingAt(room, startsAt);
  const lights = world.lights().filter((light) => light.room === room);
  // A set of people, so someone who joined and also has a light counts once.
  const here = new Set([...present, ...lights.map(({ person }) => person)]);
  return {
    focusSeconds: 0,
    iAmPresent: reader !== null && here.has(reader),
    iRsvped: reader !== null && coming.has(reader),
    phase: roomPhaseAt(startsAt, room.plan, now),
    presentCount: here.size,
    rsvpCount: coming.size,
    startsAt,
  };
}

export function previousMeeting(room: Room, now: number): PreviousRoomSession | null {
  // Meetings that nobody was present at are passed over, even if people had said they would come.
  const ended = [...room.meetings].filter(
    ([startsAt, { present }]) => present.size > 0 && startsAt + sessionDurationMs(room.plan) <= now,
  );
  const [last] = ended.sort(([a], [b]) => b - a);
  if (!last) return null;
  const [startsAt, { present }] = last;
  // At most twelve auras, while `count` below covers all who were present.
  const auras = [...present].slice(0, 12).map(({ profile }) => profile.aura);
  return { auras, count: present.size, followers: 0, startsAt };
}
