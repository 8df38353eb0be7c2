/*
 * Builds what one reader sees of a lake at this moment, either a room's or, with a null room,
 * everybody's. It takes the current lights and the finished sessions from the world, drops those
 * the reader may not see, and shapes the rest into neighbours, a horizon, glows, a greeting and
 * traces. The reader's own session is set apart first, since the neighbours are described in
 * relation to it. Everything is computed anew on each call and the world is only read.
 */
import type { LakePerson, LakeRoom, LakeView } from "@/rooms/contract/lake";
import { lakeCountOf, requestsCountFor, startOfToday } from "./roomAnswers";
import { nextStart } from "./schedule";
import {
  belongs,
  DAY,
  focusedMsOf,
  hosts,
  intentionOf,
  membersOf,
  MINUTE,
  type Person,
  roleIn,
  type Room,
  secondsOf,
  type Session,
  titleOf,
  type World,
} from "./world";

export const GREETING_MS = 10 * MINUTE;
const NEAR = 8;
const BIG_ROOM = 30;

/**
 * Rounds down and stops at a day: 125 seconds give 2.
 */
const minutesOf = (seconds: number) => Math.min(1440, Math.floor(seconds / 60));

/**
 * `own` is the reader's session in the same place. Without one, `glowedYou` and `startedWithYou`
 * are both false; with one, starts at most a minute apart count as together.
 */
function light(session: Session, own: Session | undefined, now: number): LakePerson {
  const { person, room, state, startedAt } = session;
  const seconds = Math.min(86_400, Math.floor(focusedMsOf(session, now) / 1000));
  return {
    glowedYou: !!own?.glows.some(({ from }) => from.person === person),
    host: !!room && hosts(room, person),
    intention: intentionOf(session),
    light: person.profile.aura.palette % 8,
    minutes: minutesOf(seconds),
    pid: person.pid,
    seconds,
    startedWithYou: !!own && Math.abs(own.startedAt - startedAt) <= MINUTE,
    state,
    title: titleOf(session),
  };
}

function lakeRoom(world: World, room: Room, reader: Person): LakeRoom {
  const { access, announcement, closingLine, code, name, goalHours, presets } = room;
  // Someone who does not belong to the room gets an empty list here, and so an empty `today`
  // below.
  const finishedToday = belongs(room, reader) ? world.finished(room, startOfToday(world)) : [];
  const today = [...new Set(finishedToday.map(({ person }) => person))].map((person) => {
    const own = finishedToday.filter((session) => session.person === person);
    // Cannot be missing, because each person was taken from this same list.
    const last = own.at(-1)!;
    return {
      focusedSeconds: secondsOf(own),
      lastAt: last.ended.at,
      pid: person.pid,
      sessions: own.length,
      title: titleOf(last),
    };
  });
  const memberCount = membersOf(room).length;
  return {
    access,
    announcement,
    big: memberCount >= BIG_ROOM,
    closingLine,
    code,
    daily: room.schedule?.kind === "weekly" ? room.schedule : null,
    goal: goalHours ? { doneSeconds: secondsOf(world.finished(room, 0)), hours: goalHours } : null,
    lightColor: room.lightColor,
    liveCount: belongs(room, reader) ? lakeCountOf(world, room) : 0,
    locked: room.lockedUntil > world.now(),
    memberCount,
    name,
    nextAt: nextStart(room, world.now()),
    presetIntentions: presets,
    requestsCount: requestsCountFor(room, reader),
    role: roleIn(room, reader),
    today: today.slice(0, 200),
  };
}

export function lakeView(world: World, room: Room | null, reader: Person): LakeView {
  const now = world.now();
  // In a room one must belong to see anybody; on everybody's lake that test falls away. People the
  // reader has hidden are left out in both. `totalNow` does not pass through this and counts the
  // lights everywhere.
  const sees = ({ person }: Session) => (!room || belongs(room, reader)) && !reader.hidden.has(person.pid);
  const lights = world.lights();
  const own = lights.find((session) => session.person === reader && session.room === room);
  const others = lights.filter((session) => session.room === room && session !== own && sees(session));
  // Those past the first eight are only counted. With 20 others, 8 are near and 12 beyond, which
  // gives a density of 12 / 8 rounded up, so 2; from 33 beyond it stays at 5.
  const beyond = Math.max(0, others.length - NEAR);
  const finished = world.finished(room, now - DAY).filter(sees);
  // Searches from the end for a session of the reader that somebody greeted. It counts while it
  // runs and for ten minutes after its end, so a greeting can still be seen once the session is
  // over.
  const greeted = [...world.sessions].findLast(
    ({ person, ended, greeters }) =>
      person === reader && greeters.size > 0 && (!ended || now - ended.at <= GREETING_MS),
  );
  return {
    glows: (own?.glows ?? [])
      .filter(({ from }) => sees(from))
      .slice(-50)
      .map(({ at, from }) => ({ at, pid: from.person.pid, title: titleOf(from) })),
    greeting: greeted ? { count: greeted.greeters.size, sessionId: greeted.id } : null,
    horizon: { count: beyond, density: Math.min(5, Math.ceil(beyond / 8)) },
    near: others.slice(0, NEAR).map((session) => light(session, own, now)),
    room: room && lakeRoom(world, room, reader),
    self: { pid: reader.pid, sessionId: own?.id ?? null },
    serverNow: now,
    totalNow: lights.length,
    traces: {
      finished24h: finished.length,
      recent: finished
        .sort((a, b) => b.ended.at - a.ended.at)
        .slice(0, 5)
        .map((session) => ({
          endedAt: session.ended.at,
          intention: intentionOf(session),
          minutes: minutesOf(session.ended.seconds),
          title: titleOf(session),
        })),
    },
  };
}
