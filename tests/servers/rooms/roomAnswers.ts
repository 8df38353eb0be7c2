/*
 * Builds the two shapes in which a room is sent out: a short card for lists and a full view for
 * the room itself. Both are worked out anew from the world at each call, with the schedule
 * supplying the session and `world.finished` supplying the past. The same room looks different to
 * different readers, since role, requests and RSVP depend on the person passed in. Reading is not
 * quite free of effects, because `sessionOf` records the meeting that it looks up.
 */
import { groupBy } from "@/core/groupBy";
import type { RoomCard } from "@/rooms/contract/roomLists";
import type { RoomView } from "@/rooms/contract/roomView";
import { nextStart, previousMeeting, sessionOf } from "./schedule";
import {
  canClaim,
  DAY,
  hosts,
  type Person,
  roleIn,
  type Room,
  secondsOf,
  waitingFor,
  type World,
} from "./world";

export const lakeCountOf = (world: World, room: Room) =>
  world.lights().filter((one) => one.room === room).length;
/**
 * Others get 0, whether or not somebody waits.
 */
export const requestsCountFor = (room: Room, person: Person) =>
  hosts(room, person) ? waitingFor(room).length : 0;
/**
 * Midnight in the time zone of the running process, not in that of the room's schedule.
 */
export const startOfToday = (world: World) => new Date(world.now()).setHours(0, 0, 0, 0);

function tracesOf(world: World, room: Room) {
  // The 0 keeps `Math.max` from giving -Infinity for a room without finished sessions; `|| null`
  // then turns it into "not seen yet".
  const lastSeenAt = Math.max(0, ...world.finished(room, 0).map(({ ended }) => ended.at)) || null;
  return { lastSeenAt, today: world.finished(room, startOfToday(world)).length };
}

export const WEEK = 7 * DAY;
/** 0 is the week that ends now. */
export const weekNumber = (world: World, at: number) => Math.floor((world.now() - at) / WEEK);

/**
 * Nights are cut at 06:00 UTC, as DAY / 4 is six hours: a session that ended at 03:00 counts for
 * the day before, one at 07:00 for its own day. The best night is the largest sum over all people,
 * not one person's best.
 */
export function weekStats(world: World, room: Room): RoomView["room"]["stats"] {
  const finished = world.finished(room, 0);
  // A night belongs to the day on which it began.
  const nights = groupBy(finished, ({ ended }) => Math.floor((ended.at - DAY / 4) / DAY));
  const weeks = new Set(finished.map(({ ended }) => weekNumber(world, ended.at)));
  let streakWeeks = 0;
  // Counts back from the current week to the first gap. Weeks 0, 1 and 3 give 2; if week 0 is
  // empty the streak is 0.
  while (weeks.has(streakWeeks)) streakWeeks += 1;
  return {
    bestNightSeconds: Math.max(0, ...[...nights.values()].map(secondsOf)),
    sessionsHeld: finished.length,
    streakWeeks,
    totalFocusSeconds: secondsOf(finished),
  };
}

export function roomCard(world: World, room: Room, person: Person): RoomCard {
  const { archived, code, name, official, plan, scene } = room;
  // Null for an archived room or one with nothing scheduled; the card then falls back to zeros and
  // nulls.
  const session = sessionOf(world, room, person);
  return {
    archived,
    code,
    iRsvped: session?.iRsvped ?? false,
    name,
    official,
    phase: session?.phase.kind ?? null,
    plan,
    presentCount: session?.presentCount ?? 0,
    lakeCount: lakeCountOf(world, room),
    role: roleIn(room, person),
    rsvpCount: session?.rsvpCount ?? 0,
    scene,
    startsAt: session?.startsAt ?? null,
    traces: tracesOf(world, room),
  };
}

export function roomView(world: World, room: Room, person: Person): RoomView {
  const { access, announcement, archived, code, listed, name, official, plan, schedule } = room;
  // A start strictly in the future, while `session` below may be the one that is running. During a
  // session the two therefore name different starts.
  const startsAt = nextStart(room, world.now());
  const finished = world.finished(room, 0);
  return {
    next: startsAt === null ? null : { startsAt },
    preview: person.previewUntil > world.now(),
    previous: previousMeeting(room, world.now()),
    room: {
      access,
      announcement,
      archived,
      archivedReason: archived ? "owner" : null,
      canClaim: canClaim(room, person),
      code,
      listed,
      locked: room.lockedUntil > world.now(),
      moderatorCount: [...room.roles.values()].filter(({ role }) => role === "moderator").length,
      mySessions: finished.filter((session) => session.person === person).length,
      name,
      official,
      plan,
      requestsCount: requestsCountFor(room, person),
      role: roleIn(room, person),
      scene: room.scene,
      schedule,
      stats: weekStats(world, room),
      visibility: listed ? "listed" : "unlisted",
      watching: room.watchers.has(person),
    },
    serverNow: world.now(),
    session: sessionOf(world, room, person),
    traces: tracesOf(world, room),
    usualPeakAt: null,
  };
}
