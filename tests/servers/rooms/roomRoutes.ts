/*
 * Creates, lists, archives and reports rooms, and hands out their views. Creating a room and
 * changing its code go through `once`, which remembers the resulting room by person and
 * idempotency key. The other routes about one room use `onRoom`, which checks the role first and
 * sends the room's view when the handler returns nothing. Archiving is a flag, so a restored room
 * still has its members, meetings and finished sessions.
 */
import type { Route } from "../route";
import { readName } from "./hostRoutes";
import { lakeCountOf, roomCard, roomView } from "./roomAnswers";
import { type Asked, deny, MEMBERS, OK, OWNER, type Routes } from "./routes";
import { nextStart } from "./schedule";
import { belongs, note, type Person, type Room, secondsOf, type World } from "./world";

export function addRoomRoutes({ open, known, onRoom, roomFor }: Routes, world: World): void {
  const done = new Map<string, Room>();

  /** A repeat under the same key is answered, not done again. */
  function once(route: Route, work: (person: Person, request: Asked) => Room) {
    // The person's pid is part of the key, so two people may send the same header value. A request
    // without the header is refused.
    known(route, (person, request) => {
      const key = `${person.pid} ${request.headers["x-idempotency-key"] ?? deny(400, "invalid")}`;
      // Stored only after `work` has returned. A refusal leaves no entry, and the next try with
      // that key runs in full.
      if (!done.has(key)) done.set(key, work(person, request));
      // The map holds the room object, not the answer, so a repeat shows the room as it is by
      // then.
      return roomView(world, done.get(key)!, person);
    });
  }

  open("GET /public/directory", () => {
    // Routes added with `open` skip the check in `known`, so this one looks at the switch itself.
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
    // `addRoom` leaves the roles empty; without this step nobody could pass the OWNER check.
    world.setRole(room, person, "owner");
    return room;
  });
  once("POST /rooms/:code/rotate", (person, request) => {
    // A repeat still carries the old code, which no longer finds the room. It gets its answer
    // because `once` does not run this lookup again.
    const room = roomFor(person, request, OWNER);
    note(world, room, "rotate", person);
    // The same object gets the new code, so roles, meetings and sessions stay attached.
    return Object.assign(room, { code: world.newCode() });
  });

  onRoom("GET /rooms/:code", null, () => undefined);
  // After the route above, which would take "mine" for a code.
  known("GET /rooms/mine", (person) => ({
    rooms: [...world.rooms]
      .filter((room) => belongs(room, person))
      .map((room) => roomCard(world, room, person)),
    serverNow: world.now(),
  }));

  onRoom("DELETE /rooms/:code", OWNER, (room, owner) => {
    room.archived = true;
    note(world, room, "archive", owner);
    // Unfinished lights go out at once, and their later beats or ends get a 404. Finished sessions
    // stay, since the statistics are summed from them.
    for (const session of world.sessions)
      if (session.room === room && !session.ended) world.sessions.delete(session);
    return OK;
  });
  // Returns nothing, so the owner gets the restored room's view.
  onRoom("POST /rooms/:code/restore", OWNER, (room, owner) => {
    room.archived = false;
    note(world, room, "restore", owner);
  });

  onRoom("POST /rooms/:code/report", null, ({ code }, { pid }, { json }) => {
    // Set after the spread, so `by` and `room` come from the request's sender and path, not from
    // its body.
    world.reports.push({ ...json, by: pid, room: code });
    return OK;
  });
  onRoom("GET /rooms/:code/harvest", MEMBERS, (room, _, { query }) => {
    // A `since` of null becomes 0 and takes in all finished sessions. Text that is no number
    // becomes NaN, with which no comparison holds, so the sums are 0.
    const finished = world.finished(room, Number(query.get("since")));
    const people = new Set(finished.map(({ person }) => person)).size;
    return { focusedSeconds: secondsOf(finished), name: room.name, people };
  });
}
