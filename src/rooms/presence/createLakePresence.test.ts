import { moveApp } from "@/platform/appState.fake";
import { roomsDevices } from "@tests/rooms/roomsDevice";
import focusRooms, { ROOMS } from "@tests/servers/services/focusRooms";
import { standInForEachTest } from "@tests/servers/standInForEachTest";

const servers = standInForEachTest();
const { openDevice, pass, settle } = roomsDevices(servers);
const MINUTE = 60_000;
const START = "POST /api/focus-rooms/presence/start";
const LAKE = "GET /api/focus-rooms/lake";
/**
 * The bodies of the requests to one presence step, so a test can check their number and their
 * content.
 */
const sent = (step: string) =>
  servers.received(`POST /api/focus-rooms/presence/${step}`).map(({ json }) => json);

/**
 * Without a room the device joins the common lake. The place is chosen before `confirm`, which
 * answers the entrance to it.
 */
async function onTheLake(room?: { code: string; name: string }, name?: string) {
  const app = await openDevice();
  if (room) app.enterRoom(room);
  else app.setLakeMode("together");
  await app.confirm(name);
  return app;
}

test("two people meet in a room, glow, greet and fill its harvest", async () => {
  const salma = await openDevice();
  const { room } = await salma.api.create({ name: "غرفتنا" });
  salma.enterRoom(room);
  await salma.confirm("سلمى");
  const omar = await onTheLake(room, "عمر");
  // The spaces around the word are deliberate: Omar must read it without them.
  salma.set({ intention: { text: " الفيزياء " } });
  omar.set({ intention: { text: "النحو" } });
  salma.focus();
  omar.focus();
  await pass(MINUTE);
  expect(salma.lake().view!.near).toMatchObject([{ title: "عمر", intention: "النحو", state: "focus" }]);
  expect(omar.lake().view!.near).toMatchObject([{ title: "سلمى", intention: "الفيزياء", host: true }]);

  const { pid } = salma.lake().view!.near[0]!;
  // A second glow to the same person resolves to false instead of counting twice.
  expect([await salma.lake().glow(pid), await salma.lake().glow(pid)]).toEqual([true, false]);
  // Omar pauses after one minute, so the two minutes that follow count for Salma alone.
  omar.set({ timer: { status: "paused" } });
  await pass(2 * MINUTE);
  expect(salma.lake().view!.near[0]!.state).toBe("away");
  expect(omar.lake().received).toMatchObject([{ title: "سلمى" }]);

  // Salma's round is over but its outcome is unanswered, which keeps her light on; Omar has
  // nothing to answer, and his goes out.
  salma.set({ timer: { cycleInProgress: false }, completion: { answered: false } });
  omar.set({ timer: { cycleInProgress: false } });
  await pass(20_000);
  expect([salma.lake().lit, omar.lake().lit]).toEqual([true, false]);
  salma.set({ completion: { answered: true, outcome: "done" } });
  await settle();
  // Omar's end comes first with his 60 seconds. Salma's waits for her answer and carries 60 + 120
  // = 180 with the outcome.
  expect(sent("end")).toMatchObject([{ focusedSeconds: 60 }, { focusedSeconds: 180, outcome: "done" }]);

  expect(await salma.lake().greet()).toBe(true);
  await pass(20_000);
  expect(omar.lake().greeting).toMatchObject({ count: 1 });
  // Once marked as told, a greeting must not come back with the next reading.
  omar.lake().markGreetingTold(omar.lake().greeting!);
  await pass(20_000);
  expect(omar.lake().greeting).toBeNull();
  // The harvest adds up both ends: 60 + 180 = 240 seconds from 2 people.
  expect(await salma.api.harvest(room.code, 0)).toEqual({ name: "غرفتنا", people: 2, focusedSeconds: 240 });
});

test("ten minutes of focus cost one start, ten beats and some twenty readings; the background costs nothing", async () => {
  const app = await onTheLake();
  app.focus();
  for (let drawing = 0; drawing < 20; drawing += 1) {
    // The same intention in a new object each time, as a redrawing screen would pass it; it must
    // cause no request. Twenty steps of half a minute make the ten minutes.
    app.set({ intention: { text: "قراءة" } });
    await pass(MINUTE / 2);
  }
  await settle();
  expect([sent("start").length, sent("beat").length]).toEqual([1, 10]);
  // Readings may vary in their timing, so 18 to 26 of them pass.
  expect(Math.abs(servers.received(LAKE).length - 22)).toBeLessThanOrEqual(4);

  moveApp("background");
  const before = servers.received().length;
  await pass(11 * MINUTE);
  expect(servers.received()).toHaveLength(before);
  moveApp("active");
  await settle();
  // Eleven minutes in the background are made up for by a single beat on return: 10 + 1.
  expect(sent("beat")).toHaveLength(11);
});

// The last number is how many starts the service should have seen in all: one when the old session
// is taken up again, two when it had run out.
test.each([
  ["goes on with its session", MINUTE, 1],
  ["replaces an expired session", 30 * MINUTE, 2],
])("a restart in mid-round %s", async (_, away, starts) => {
  const first = await onTheLake();
  first.focus();
  await settle();
  first.quit();
  await pass(away);
  const second = await first.launch();
  second.focus();
  await settle();
  // The restarted app must not ask at the entrance again.
  expect(second.lake()).toMatchObject({ lit: true, entrance: null });
  expect(sent("start")).toHaveLength(starts);
  // Even when a new session was started, the old light must not burn beside it.
  expect(servers.service(focusRooms).lights()).toHaveLength(1);
});

test.each([
  ["lay in a pocket", false],
  ["was closed", true],
])("a round that ended while the app %s counts its own minutes, not the hours since", async (_, isClosed) => {
  const first = await onTheLake();
  first.focus();
  await pass(MINUTE);
  if (isClosed) first.quit();
  else moveApp("background");
  await pass(180 * MINUTE);
  const app = isClosed ? await first.launch() : first;
  app.set({ timer: { cycleInProgress: false } });
  moveApp("active");
  await pass(5000);
  // 181 minutes have gone by since the start, but the planned end of the round limits the count to
  // 25 × 60 = 1500 seconds.
  expect(sent("end")).toMatchObject([{ focusedSeconds: 25 * 60 }]);
});

test("a timer that counts up has no planned end, before and after a restart", async () => {
  const first = await onTheLake();
  // Running, with no end given. The first 40 minutes must survive the restart for the sum to reach
  // 40 + 50 = 90.
  const timer = { cycleInProgress: true, cycleKey: 1, status: "running" };
  first.set({ timer });
  await pass(40 * MINUTE);
  first.quit();
  const app = await first.launch();
  app.set({ timer });
  await pass(50 * MINUTE);
  app.set({ timer: { cycleInProgress: false } });
  await pass(5000);
  expect(sent("end")).toMatchObject([{ focusedSeconds: 90 * 60 }]);
});

test("a last round that home still shows for a moment never becomes one without an end", async () => {
  const app = await onTheLake();
  app.focus();
  // One second past the end of the round, while the timer inputs still say it is in progress.
  await pass(25 * MINUTE + 1000);
  app.set({ completion: { answered: false } });
  await settle();
  // A beat without `endsAt` would turn the finished round into one that counts up with no end.
  expect(sent("beat").filter(({ endsAt }) => !endsAt)).toEqual([]);
});

type App = Awaited<ReturnType<typeof onTheLake>>;
test.each<[string, (app: App) => unknown]>([
  ["goes solo", (app) => app.setLakeMode("solo")],
  ["ends the cycle", (app) => app.set({ timer: { cycleInProgress: false } })],
  ["deletes their data", (app) => app.deleteRoomData()],
])("no light stays when the user %s while the start is under way", async (_, act) => {
  const app = await onTheLake();
  // The answer to the start is held back until `answer()` is called, so the user acts when the
  // service knows of the light and the app does not yet.
  const answer = servers.stallNext(START);
  app.focus();
  await servers.waitFor(START);
  await act(app);
  answer();
  await settle();
  expect(app.lake().lit).toBe(false);
  // Hiding the light on the device is not enough: the service must have dropped it too, although
  // its start succeeded.
  expect(servers.service(focusRooms).lights()).toEqual([]);
});

// `times` is how many end requests fail with 503; at 0 each one goes through.
test.each([
  ["in mid-round", true, 0],
  ["in mid-round while the service is away", true, 1],
  ["right after a round", false, 0],
  ["right after a round whose end got lost", false, 1],
])("who goes solo %s is not counted as somebody else", async (_, cycleInProgress, times) => {
  const app = await onTheLake();
  servers.service(focusRooms).addPerson({ name: "عمر" });
  app.focus();
  await settle();
  app.lake().refresh();
  await settle();
  expect(app.lake()).toMatchObject({ totalNow: 2, countsSelf: true });

  // The total without the user. Omar is the only other person, so it must stay 1 whether or not
  // the service still counts the user's old light.
  const others = () => app.lake().totalNow! - Number(app.lake().countsSelf);
  servers.failNext("POST /api/focus-rooms/presence/end", { status: 503, times });
  app.set({ timer: { cycleInProgress } });
  app.setLakeMode("solo");
  await settle();
  expect(others()).toBe(1);
  app.set({ timer: { cycleInProgress: false } });
  await settle();
  expect(others()).toBe(1);
});

test("a late reading of the old place never shows in the new one", async () => {
  const app = await onTheLake();
  // This reading belongs to the common lake and is answered only after the room has been entered.
  const answer = servers.stallNext(LAKE);
  app.lake().refresh();
  await settle(1);
  app.enterRoom(ROOMS.exams);
  // The old view goes at once, before any reading of the new place has arrived.
  expect(app.lake()).toMatchObject({ view: null, entrance: { mode: "room", room: "EXAM26" } });
  await settle(1);
  answer();
  await settle();
  expect(app.lake().view!.room!.code).toBe("EXAM26");
});

test("after a deletion no prefetch, rejected reading or late appeal makes a new identity", async () => {
  const app = await onTheLake(ROOMS.exams);
  app.set({ prefetchTogether: true });
  await settle();
  // Three things that could create an identity meet here: the prefetch, a reading refused for its
  // identity, and, after the deletion, an appeal.
  servers.failNext(LAKE, { status: 401, code: "identity" });
  const answer = servers.stallNext("DELETE /api/focus-rooms/me");
  const deletion = app.deleteRoomData();
  app.lake().refresh();
  await settle(1);
  answer();
  await deletion;
  await expect(app.api.appeal(ROOMS.exams.code)).rejects.toMatchObject({ code: "identity" });
  await pass(5 * MINUTE);
  expect(servers.service(focusRooms).people()).toEqual([]);
  // Nothing may be left on the device either, not only in the service.
  expect(app.secrets.entries.size).toBe(0);
});

test("a failing server is asked ever more slowly, and not before the time it names", async () => {
  const app = await onTheLake();
  servers.failNext(START, { status: 429, retryAfter: 200 });
  servers.failNext(LAKE, { status: 503, code: "unavailable", times: 100 });
  app.focus();
  // One second short of the 200 the server named, so the start must not have been repeated yet.
  await pass(199_000);
  expect(sent("start")).toHaveLength(1);
  await pass(7 * MINUTE);
  // The light comes on although the readings keep failing: the two are retried independently.
  expect(app.lake().lit).toBe(true);
  expect(servers.received(LAKE).length).toBeLessThanOrEqual(6);
});

test("a newcomer sees nobody until the host approves, and is told of a kick", async () => {
  const host = await openDevice();
  const { room } = await host.api.create({ name: "غرفتنا" });
  await host.api.update(room.code, { access: "approval" });
  servers.service(focusRooms).addPerson({ room: room.code });
  const guest = await onTheLake(room);
  const onRoomGone = jest.fn();
  guest.set({ onRoomGone });
  // Somebody is in the room, yet a guest's view of it stays empty.
  expect(guest.lake().view).toMatchObject({ near: [], room: { role: "guest" } });
  expect((await guest.api.requestAccess(room.code)).room.role).toBe("pending");
  await expect(guest.api.requests(room.code)).rejects.toMatchObject({ status: 403 });

  const { pid } = (await host.api.requests(room.code))[0]!;
  await host.api.decide(room.code, pid, true);
  await pass(20_000);
  expect(guest.lake().view!.near).toHaveLength(1);
  // The host, the added person and the approved guest.
  expect((await host.api.members(room.code)).total).toBe(3);
  expect((await host.api.mine()).rooms).toMatchObject([{ role: "owner", lakeCount: 1 }]);
  await host.api.kick(room.code, pid);
  await pass(20_000);
  expect(onRoomGone).toHaveBeenCalledWith(room.code, "banned");

  expect(await guest.api.appeal(room.code)).toBe("pending");
  expect(await host.api.requests(room.code)).toMatchObject([{ kind: "appeal", pid }]);
  // For an appeal, a refusal by the host shows up as "declined" when the guest asks again.
  await host.api.decide(room.code, pid, false);
  expect(await guest.api.appeal(room.code)).toBe("declined");
});

test("a change of place counts the focus so far, even when the new start overtakes the old end", async () => {
  const app = await onTheLake(ROOMS.dawn);
  app.focus();
  await pass(2 * MINUTE);
  const { id } = servers.service(focusRooms).lights()[0]!;
  const next = { endsAt: servers.now(), focusMinutes: 25, hideIntention: false, hideName: false };
  // The new start is sent first and the end of the old session after it, the reverse of the usual
  // order.
  await app.client.presenceApi.start({ ...next, mode: "together" });
  await app.client.presenceApi.end(id, 120);
  // The late end must close only the session it names: the new light stays, outside any room, and
  // the old room still gets its 120 seconds.
  expect(servers.service(focusRooms).lights()).toMatchObject([{ room: null }]);
  expect(await app.api.harvest(ROOMS.dawn.code, 0)).toMatchObject({ focusedSeconds: 120 });
});

test("an owner's changes reach the members: a new code, an archive, a transfer", async () => {
  const owner = await openDevice();
  const { room: first } = await owner.api.create({ name: "غرفتنا" });
  const member = await onTheLake(first);
  const onRoomGone = jest.fn();
  member.set({ onRoomGone });
  const { room } = await owner.api.rotate(first.code);
  await pass(20_000);
  // Whoever holds the replaced code learns that it no longer exists, not what the new one is.
  expect(onRoomGone).toHaveBeenLastCalledWith(first.code, "not_found");

  await owner.api.archive(room.code);
  member.enterRoom(room);
  await settle();
  expect(onRoomGone).toHaveBeenLastCalledWith(room.code, "archived");
  await expect(member.api.restore(room.code)).rejects.toMatchObject({ status: 403 });
  await owner.api.restore(room.code);

  const { pid } = (await owner.api.members(room.code)).members.find(({ self }) => !self)!;
  await owner.api.setRole(room.code, pid, "moderator");
  await pass(MINUTE);
  expect(member.lake().view!.room!.role).toBe("moderator");
  // The transfer answers with the room as the former owner now sees it: a plain member, who can no
  // longer archive it.
  expect((await owner.api.transfer(room.code, pid)).room.role).toBe("member");
  await expect(owner.api.archive(room.code)).rejects.toMatchObject({ status: 403 });
});
