import { roomsDevices } from "@tests/rooms/roomsDevice";
import { everyDayAt } from "@tests/servers/rooms/schedule";
import focusRooms from "@tests/servers/services/focusRooms";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { createTableSeat } from "./tableSeat";

const servers = standInForEachTest();
const { clock, openDevice, pass, settle } = roomsDevices(servers);
const MINUTE = 60_000;
const plan = { focusMinutes: 10, breakMinutes: 5, rounds: 2 };

/** Two members of a room whose session starts in five minutes. */
async function beforeSession() {
  const salma = await openDevice();
  const { room } = await salma.api.create({ name: "غرفتنا" });
  // Rounded up to a whole minute, the start lies five to six minutes ahead: at 09:00:20 it becomes
  // 09:06.
  const startsAt = Math.ceil(servers.now() / MINUTE + 5) * MINUTE;
  // Plan and start are written straight into the service's own room, so that it agrees with the
  // `session` given to the seats.
  const kept = servers.service(focusRooms).room(room.code)!;
  Object.assign(kept, { plan, schedule: everyDayAt(startsAt) });
  const omar = await openDevice();
  await omar.client.presenceApi.lake({ mode: "room", room: room.code });
  const session = { code: room.code, startsAt, plan };
  const seatOf = ({ api }: typeof salma) => createTableSeat({ api, clock, now: servers.now }, session);
  return { seats: [seatOf(salma), seatOf(omar)] as const, salma, room, startsAt };
}

test("two people sit down before the start, tell their tasks, step away, and cheer in the break", async () => {
  const { seats, salma, room, startsAt } = await beforeSession();
  const [own, others] = seats;
  const standUp = own.sit();
  others.sit();
  let stopWatching = own.watch(null);
  await settle();
  expect(own.state.get().table).toMatchObject({ phase: { kind: "lobby" }, hall: { count: 2 } });

  await own.setTask({ text: " مسائل الفصل " });
  await others.setTask({ preset: "read" });
  await others.setAway(true);
  // One to two minutes into the first focus. There is no break to cheer in yet, so the cheer below
  // is refused and `act` turns the refusal into `error`.
  await pass(7 * MINUTE);
  expect(own.state.get().table!.seats).toMatchObject([
    { self: true, task: { text: "مسائل الفصل" } },
    { self: false, task: { preset: "read" }, away: true },
  ]);
  await own.cheer(1, 3);
  expect(own.state.get().error).not.toBeNull();

  // Sixteen minutes in all, less the five to six before the start: the ten minutes of focus are
  // over and the break of round 1 is on. Watching must name that round, or `pause` would not be
  // read.
  await pass(9 * MINUTE);
  stopWatching();
  stopWatching = own.watch(1);
  await others.cheer(1, 3);
  await others.react(1, "tea");
  await own.react(1, "tea");
  await pass(MINUTE);
  expect(own.state.get()).toMatchObject({
    error: null,
    pause: { cheers: [3], iCheered: false, myReactions: ["tea"], reactions: { tea: 2 } },
    table: { seats: [{ signal: { reaction: "tea" } }, { signal: { cheer: 3, reaction: "tea" } }] },
  });
  await own.setOutcome("done");
  expect(own.state.get().table!.seats[0]!.outcome).toBe("done");

  stopWatching();
  // This runs past the session's end, where each seat gets up by itself with `completed: true`.
  // `standUp` then finds no place held and sends no second leave.
  await pass(20 * MINUTE);
  standUp();
  await settle();
  expect(servers.received("POST /api/focus-rooms/rooms/:code/leave").map(({ json }) => json)).toEqual([
    { completed: true, startsAt },
    { completed: true, startsAt },
  ]);
  expect((await salma.api.get(room.code)).previous).toMatchObject({ count: 2, startsAt });
});

test("a reading that was under way does not take the user's new task off the table", async () => {
  const { seats } = await beforeSession();
  const [own] = seats;
  own.sit();
  await settle();
  // The held reading has noted the number of acts before the task is set. `setTask` raises that
  // number, so the late answer is dropped.
  const answer = servers.stallNext("GET /api/focus-rooms/rooms/:code/table");
  const stopWatching = own.watch(null);
  await settle(1);
  await own.setTask({ preset: "write" });
  answer();
  await settle();
  expect(own.state.get().table!.seats[0]!.task).toEqual({ preset: "write" });
  stopWatching();
});

test("a place that was given away while the app slept is taken again", async () => {
  const { seats, startsAt } = await beforeSession();
  const standUp = seats[0].sit();
  await settle();
  // The failed beat, after one minute, marks the place as lost; the report after two minutes
  // therefore joins again instead of beating.
  servers.failNext("POST /api/focus-rooms/rooms/:code/beat", { status: 409, code: "not_present" });
  await pass(3 * MINUTE);
  expect(servers.received("POST /api/focus-rooms/rooms/:code/join")).toHaveLength(2);
  standUp();
  await settle();
  expect(servers.received("POST /api/focus-rooms/rooms/:code/leave")[0]!.json).toEqual({
    completed: false,
    startsAt,
  });
});

test("whoever deletes their data at the table gets no new identity, neither by a late reading nor by leaving", async () => {
  const { seats, salma } = await beforeSession();
  const [own] = seats;
  const standUp = own.sit();
  await settle();
  const answer = servers.stallNext("POST /api/focus-rooms/rooms/:code/join");
  // This second join is held back, and the reading that starts next waits for it before it asks
  // for the table.
  own.sit();
  const stopWatching = own.watch(null);
  await settle(1);
  await salma.deleteRoomData();
  stopWatching();
  answer();
  await settle();
  expect(servers.service(focusRooms).people()).toHaveLength(1);
  standUp();
  await settle();
  expect(servers.service(focusRooms).people()).toHaveLength(1);
});
