import type { RoomCard } from "@/rooms/contract/roomLists";
import type { RoomView } from "@/rooms/contract/roomView";
import { hosts, type Person, roleIn, type Room, secondsOf, waitingFor, type World } from "./world";

export const lakeCountOf = (world: World, room: Room) =>
  world.lights().filter((one) => one.room === room).length;
export const requestsCountFor = (room: Room, person: Person) =>
  hosts(room, person) ? waitingFor(room).length : 0;
export const startOfToday = (world: World) => new Date(world.now()).setHours(0, 0, 0, 0);

function tracesOf(world: World, room: Room) {
  const lastSeenAt = Math.max(0, ...world.finished(room, 0).map(({ ended }) => ended.at)) || null;
  return { lastSeenAt, today: world.finished(room, startOfToday(world)).length };
}

export function roomCard(world: World, room: Room, person: Person): RoomCard {
  const { archived, code, name, official, plan } = room;
  return {
    archived,
    code,
    iRsvped: false,
    name,
    official,
    phase: null,
    plan,
    presentCount: 0,
    lakeCount: lakeCountOf(world, room),
    role: roleIn(room, person),
    rsvpCount: 0,
    scene: null,
    startsAt: null,
    traces: tracesOf(world, room),
  };
}

/** No room here has a schedule, so none has sessions at a table. */
export function roomView(world: World, room: Room, person: Person): RoomView {
  const { access, announcement, archived, code, listed, name, official, plan, schedule } = room;
  const finished = world.finished(room, 0);
  return {
    next: null,
    preview: person.previewUntil > world.now(),
    previous: null,
    room: {
      access,
      announcement,
      archived,
      archivedReason: archived ? "owner" : null,
      canClaim: false,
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
      scene: null,
      schedule,
      stats: { bestNightSeconds: 0, sessionsHeld: 0, streakWeeks: 0, totalFocusSeconds: secondsOf(finished) },
      visibility: listed ? "listed" : "unlisted",
      watching: false,
    },
    serverNow: world.now(),
    session: null,
    traces: tracesOf(world, room),
    usualPeakAt: null,
  };
}
