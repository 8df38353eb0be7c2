import { ANNOUNCEMENT_MAX, ROOM_ACCESS } from "@/rooms/contract/vocabulary";
import type { Route } from "../route";
import { lakeCountOf, roomCard, roomView } from "./roomAnswers";
import { nextStart } from "./schedule";
import { type Asked, deny, HOSTS, MEMBERS, OK, OWNER, readText, type Routes } from "./routes";
import {
  belongs,
  hosts,
  membersOf,
  type Person,
  roleIn,
  type Room,
  secondsOf,
  shownName,
  waitingFor,
  type World,
} from "./world";

const PAGE = 100;

const readName = (value: unknown) => readText(value, 40) ?? deny(400, "invalid");

function requestsOf(room: Room) {
  const requests = waitingFor(room).map(([person, { since }]) => ({
    at: since,
    aura: person.profile.aura,
    customName: shownName(person),
    kind: "join",
    pid: person.pid,
  }));
  return { requests: requests.slice(0, PAGE) };
}

export function addRoomRoutes({ open, known, onRoom, roomFor }: Routes, world: World): void {
  const done = new Map<string, Room>();

  /** A repeat under the same key is answered, not done again. */
  function once(route: Route, work: (person: Person, request: Asked) => Room) {
    known(route, (person, request) => {
      const key = `${person.pid} ${request.headers["x-idempotency-key"] ?? deny(400, "invalid")}`;
      if (!done.has(key)) done.set(key, work(person, request));
      return roomView(world, done.get(key)!, person);
    });
  }

  function otherMember(room: Room, pid: unknown): Person {
    const member = membersOf(room).find((person) => person.pid === pid) ?? deny(404, "not_found");
    return roleIn(room, member) === "owner" ? deny(403, "forbidden") : member;
  }

  open("GET /public/directory", () => {
    if (!world.settings.enabled) deny(503, "unavailable");
    const rooms = [...world.rooms]
      .filter(({ official, archived }) => official && !archived)
      .map((room) => ({
        code: room.code,
        name: room.name,
        nextAt: nextStart(room, world.now()),
        lakeCount: lakeCountOf(world, room),
      }));
    return { rooms, serverNow: world.now() };
  });

  once("POST /rooms", (person, { json }) => {
    const room = world.addRoom({ name: readName(json.name) });
    world.setRole(room, person, "owner");
    return room;
  });
  once("POST /rooms/:code/rotate", (person, request) =>
    Object.assign(roomFor(person, request, OWNER), { code: world.newCode() }),
  );

  onRoom("GET /rooms/:code", null, () => undefined);
  // After the route above, which would take "mine" for a code.
  known("GET /rooms/mine", (person) => ({
    rooms: [...world.rooms]
      .filter((room) => belongs(room, person))
      .map((room) => roomCard(world, room, person)),
    serverNow: world.now(),
  }));

  onRoom("PATCH /rooms/:code", OWNER, (room, _, { json }) => {
    const { name, announcement, access } = { ...room, ...json };
    if (!ROOM_ACCESS.includes(access)) deny(400, "invalid");
    Object.assign(room, {
      name: readName(name),
      announcement: readText(announcement, ANNOUNCEMENT_MAX),
      access,
    });
  });
  onRoom("DELETE /rooms/:code", OWNER, (room) => {
    room.archived = true;
    for (const session of world.sessions)
      if (session.room === room && !session.ended) world.sessions.delete(session);
    return OK;
  });
  onRoom("POST /rooms/:code/restore", OWNER, (room) => void (room.archived = false));

  onRoom("GET /rooms/:code/members", MEMBERS, (room, reader, { query }) => {
    const all = membersOf(room);
    const offset = Number(query.get("offset"));
    const members = all.slice(offset, offset + PAGE).map((person) => {
      const finished = world.finished(room, 0).filter((session) => session.person === person);
      const light = world.lights().find((session) => session.person === person && session.room === room);
      return {
        aura: person.profile.aura,
        away: light?.state === "away",
        customName: shownName(person),
        minutes: Math.floor(secondsOf(finished) / 60),
        pid: person.pid,
        role: hosts(room, person) ? roleIn(room, person) : null,
        self: person === reader,
        sessions: finished.length,
        state: light ? "present" : "left",
      };
    });
    return { members, nextOffset: offset + PAGE < all.length ? offset + PAGE : null, total: all.length };
  });
  onRoom("POST /rooms/:code/members/:pid/kick", HOSTS, (room, host, { params }) => {
    const member = otherMember(room, params.pid);
    if (hosts(room, member) && roleIn(room, host) !== "owner") deny(403, "forbidden");
    world.setRole(room, member, "banned");
    return OK;
  });
  onRoom("POST /rooms/:code/members/:pid/role", OWNER, (room, _, { params, json }) => {
    if (!["moderator", "member"].includes(json.role)) deny(400, "invalid");
    world.setRole(room, otherMember(room, params.pid), json.role);
  });
  onRoom("POST /rooms/:code/transfer", OWNER, (room, owner, { json }) => {
    world.setRole(room, otherMember(room, json.pid), "owner");
    world.setRole(room, owner, "member");
  });

  onRoom("GET /rooms/:code/requests", HOSTS, requestsOf);
  onRoom("POST /rooms/:code/requests/:pid", HOSTS, (room, _, { params, json }) => {
    const [asker] = waitingFor(room).find(([{ pid }]) => pid === params.pid) ?? deny(404, "not_found");
    // As a guest again, their next reading of the lake would ask anew.
    world.setRole(room, asker, json.approve === true ? "member" : "banned");
    return requestsOf(room);
  });

  onRoom("POST /rooms/:code/report", null, ({ code }, { pid }, { json }) => {
    world.reports.push({ ...json, by: pid, room: code });
    return OK;
  });
  onRoom("GET /rooms/:code/harvest", MEMBERS, (room, _, { query }) => {
    const finished = world.finished(room, Number(query.get("since")));
    const people = new Set(finished.map(({ person }) => person)).size;
    return { focusedSeconds: secondsOf(finished), name: room.name, people };
  });
}
