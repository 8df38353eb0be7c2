import { notifications } from "@/platform/notifications.fake";
import { roomsDevices } from "@tests/rooms/roomsDevice";
import { MINUTE } from "@tests/servers/rooms/world";
import focusRooms, { ROOMS } from "@tests/servers/services/focusRooms";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { parseInstallReferrer } from "./parseInstallReferrer";

const servers = standInForEachTest();
const { addDevice, clock, openDevice, pass, settle } = roomsDevices(servers);
const DEVICE = "@ostrel/focus-rooms/v1";
const people = () => servers.service(focusRooms).people();

test("alone, only the config and the count are asked for; without a server, nothing", async () => {
  await openDevice({ origin: "" });
  expect(servers.received()).toEqual([]);
  (await openDevice()).focus();
  await pass(300_000);
  // The exact list also shows that five minutes of focus alone ask for no identity.
  expect(servers.received().map(({ path }) => path)).toEqual([
    "/api/focus-rooms/config",
    "/api/focus-rooms/lake/count",
  ]);
});

// Bucket 29 lies below the rollout of 30 and bucket 30 does not. An odd profile and config do not
// cost the record its bucket. Broken JSON is replaced by a fresh record, whose bucket is random,
// so `discoverable` is left out of that case. A record of version 2 is neither read nor
// overwritten, and `ready` stays false because the device record never loads.
test.each([
  ['{"version":1,"bucket":29}', { ready: true, discoverable: true }, /"bucket":29/],
  ['{"version":1,"bucket":30,"profile":7,"config":{}}', { ready: true, discoverable: false }, /"bucket":30/],
  ["{broken", { ready: true }, /"bucket":\d/],
  ['{"version":2}', { ready: false, discoverable: false }, /^{"version":2}$/],
])("at a rollout of 30 with the record %s", async (stored, state, after) => {
  servers.service(focusRooms).setRollout(30);
  const { keyValue, launch } = addDevice();
  keyValue.entries.set(DEVICE, stored);
  const app = await launch();
  await settle();
  expect(app.rooms()).toMatchObject(state);
  expect(keyValue.entries.get(DEVICE)).toMatch(after);
});

test("a place waits for the confirmed appearance, and gives way while rooms are off", async () => {
  const app = await openDevice();
  app.setLakeMode("together");
  // `enterRoom` replaces this entry with one for the dawn room. Confirming with the older object
  // must do nothing, since an entry is recognised by identity.
  const older = app.rooms().appearanceEntry;
  app.enterRoom(ROOMS.dawn);
  await app.confirmAppearance(older, await app.api.profile());
  expect(app.rooms().lakeMode).toBe("solo");
  await app.confirm();
  expect(app.rooms()).toMatchObject({ lakeRoom: ROOMS.dawn, appearanceEntry: null });

  // Switching the service off only masks the room. Once it is on again and the config has been
  // refreshed, the mode returns to "room" without the user entering anew.
  servers.service(focusRooms).setEnabled(false);
  await pass(20_000);
  expect(app.rooms()).toMatchObject({ available: false, lakeMode: "solo" });
  servers.service(focusRooms).setEnabled(true);
  await pass(600_000);
  expect(app.rooms().lakeMode).toBe("room");
});

test("an address alone takes nobody into a room, but for the one that they are in", async () => {
  const app = await openDevice();
  app.setLakeMode("together");
  await app.confirm("سلمى");
  app.setLakeMode("solo");
  // The appearance is already confirmed here, yet an untyped invitation still waits as an entry
  // instead of being followed.
  app.enterInvitedRoom(ROOMS.exams, false);
  expect(app.rooms()).toMatchObject({ lakeMode: "solo", appearanceEntry: { room: ROOMS.exams } });
  app.cancelAppearance();
  // A typed code enters at once. The address of that same room then leaves no entry behind, as the
  // user is already there, while the address of another room waits for a confirmation and leaves
  // them in the dawn room until then.
  app.enterInvitedRoom(ROOMS.dawn, true);
  app.enterInvitedRoom(ROOMS.dawn, false);
  expect(app.rooms()).toMatchObject({ lakeRoom: ROOMS.dawn, appearanceEntry: null });
  app.enterInvitedRoom(ROOMS.exams, false);
  expect(app.rooms().lakeRoom).toEqual(ROOMS.dawn);
  await app.confirm();
  expect(app.rooms().lakeRoom).toEqual(ROOMS.exams);
});

test("a room's new name outlasts a start, and takes no waiting invitation away", async () => {
  const device = await openDevice();
  device.enterRoom(ROOMS.dawn);
  await device.confirm();
  device.setPendingInvite("EXAM26");
  device.nameRoom({ ...ROOMS.dawn, name: "فجر الفيزياء" });
  // The user is not in this room, so its name must not reach `lakeRoom`; the check after the next
  // start would show it.
  device.nameRoom({ ...ROOMS.exams, name: "غرفة أخرى" });
  expect(device.rooms().pendingInvite).toBe("EXAM26");
  await settle();
  device.quit();
  const next = await device.launch();
  await settle();
  expect(next.rooms().lakeRoom).toEqual({ ...ROOMS.dawn, name: "فجر الفيزياء" });
});

test("first requests share one identity, rejected ones one renewal, and a beat makes none", async () => {
  const { api, client } = await openDevice();
  await expect(client.presenceApi.beat("session-1", "focus")).rejects.toMatchObject({ code: "identity" });
  await Promise.all([api.profile(), api.mine()]);
  // The server no longer knows the token, so both of the next requests are turned away. They share
  // one renewal, which makes two identity requests in all: the first one and this.
  servers.service(focusRooms).forget(people()[0]!);
  await Promise.all([api.profile(), api.mine()]);
  expect(servers.received("POST /api/focus-rooms/identity")).toHaveLength(2);
});

test("whom the server has forgotten keeps their name and what they hide, also when that fails at first", async () => {
  const app = await openDevice();
  await app.confirm("سلمى");
  const chosen = await app.api.updateProfile({ hideIntention: true });
  app.rememberProfile(chosen);
  await settle();
  servers.service(focusRooms).forget(people()[0]!);
  // The renewed identity gets the kept profile through this PATCH. When it fails, `mine` fails
  // with it, and the next request must still restore the profile before the server's copy can
  // equal `chosen`.
  servers.failNext("PATCH /api/focus-rooms/me", { status: 503 });
  await expect(app.api.mine()).rejects.toMatchObject({ status: 503 });

  await app.api.mine();
  expect(await app.api.profile()).toEqual(chosen);
  expect(app.rooms()).toMatchObject({ profile: chosen, privacy: { hideIntention: true } });
});

test("a creation that timed out makes one room when it is repeated", async () => {
  const CREATE = "POST /api/focus-rooms/rooms";
  const { api } = await openDevice();
  const timers = jest.spyOn(globalThis, "setTimeout");
  servers.stallNext(CREATE);
  const lost = api.create({ name: "غرفتنا" });
  await servers.waitFor(CREATE);
  // Finds the request's own limit of 25,000 ms among the timers and fires it by hand, so that the
  // test need not wait for it.
  const [giveUp] = timers.mock.calls.find(([, ms]) => ms === 25_000)!;
  timers.mockRestore();
  giveUp();
  await expect(lost).rejects.toMatchObject({ code: "timeout", status: 0 });
  // The server made the room although its answer was lost. Repeating the creation still leaves one
  // room; after that answered repeat, the same name counts as a new creation and gives a second.
  expect((await api.mine()).rooms).toHaveLength(1);
  await api.create({ name: "غرفتنا" });
  expect((await api.mine()).rooms).toHaveLength(1);
  await api.create({ name: "غرفتنا" });
  expect((await api.mine()).rooms).toHaveLength(2);
});

test("a deletion that cannot read the token, or that the server refuses, fails and loses nothing", async () => {
  const device = await openDevice();
  await device.confirm("سلمى");
  device.quit();
  const app = await device.launch();
  await settle();
  // An unreadable token must not pass for a missing one: both calls reject, and the server still
  // has one person afterwards, so no second identity was made.
  device.secrets.failReads = new Error("locked");
  await expect(app.deleteRoomData()).rejects.toThrow("locked");
  await expect(app.api.profile()).rejects.toThrow("locked");
  device.secrets.failReads = null;
  servers.failNext("DELETE /api/focus-rooms/me", { status: 500 });
  await expect(app.deleteRoomData()).rejects.toMatchObject({ status: 500 });
  expect(app.rooms()).toMatchObject({ hasIdentity: true, profile: { customName: "سلمى" } });
  expect(people()).toHaveLength(1);

  // Once nothing fails, the same call clears the server's person, the stored secrets and the
  // visible profile.
  await app.deleteRoomData();
  expect(app.rooms()).toMatchObject({ hasIdentity: false, profile: null });
  expect([people().length, device.secrets.entries.size]).toEqual([0, 0]);
});

test("a deletion during which the app is closed ends at the next start, and nothing makes a new identity", async () => {
  const device = await openDevice();
  device.enterRoom(ROOMS.dawn);
  await device.confirm("سلمى");
  // The answer is held back, so the app is closed while its deletion is still open. It is released
  // only after the last check, which keeps the first request unanswered throughout the next run.
  const answer = servers.stallNext("DELETE /api/focus-rooms/me");
  void device.deleteRoomData();
  await settle(1);
  device.quit();
  const next = await device.launch();
  await settle(1);
  next.focus();
  await settle(1);
  expect(next.rooms()).toMatchObject({ ready: true, hasIdentity: false, lakeMode: "solo", profile: null });
  expect(people()).toEqual([]);
  answer();
});

test("a deletion that was cut short outlasts offline starts, and spares whoever comes back before it has ended", async () => {
  const device = await openDevice();
  device.enterRoom(ROOMS.dawn);
  await device.confirm("سلمى");
  device.quit();
  servers.stop();
  // As the app leaves it when it is closed before the service has answered.
  device.keyValue.entries.set("@ostrel/focus-rooms/deletion-begun-v1", "1");
  // Two starts, because the mark has to survive the first of them as well. The device already
  // shows no identity or place, while `isDeletionOwed` tells that the server has yet to follow.
  // Status 0 means that no answer came.
  for (const _ of [1, 2]) {
    const offline = await device.launch();
    await settle();
    const told = { ready: true, hasIdentity: false, isDeletionOwed: true, lakeMode: "solo" };
    expect(offline.rooms()).toMatchObject(told);
    await expect(offline.deleteRoomData()).rejects.toMatchObject({ status: 0 });
    offline.quit();
  }
  const next = await device.launch();
  await settle();
  servers.resume();
  // The user comes back while the deletion is still owed. The old person must go and the new one
  // stay, so the server ends with one person, under the new name.
  next.enterRoom(ROOMS.exams);
  await next.confirm("ليلى");
  expect(people()).toMatchObject([{ profile: { customName: "ليلى" } }]);

  next.quit();
  // One more start shows that the old deletion does not strike the new identity.
  const later = await device.launch();
  await settle();
  expect(later.rooms()).toMatchObject({ lakeRoom: ROOMS.exams, profile: { customName: "ليلى" } });
  expect(people()).toHaveLength(1);
});

test("a service that refuses to end such a deletion keeps nobody out of the rooms", async () => {
  const device = await openDevice();
  await device.confirm("سلمى");
  device.quit();
  device.keyValue.entries.set("@ostrel/focus-rooms/deletion-begun-v1", "1");
  // The refusal lasts through each later start, so the user can get in only if the deletion does
  // not have to succeed first. The last launch shows that the debt is then gone and the new
  // identity kept.
  servers.failNext("DELETE /api/focus-rooms/me", { status: 404, times: Infinity });
  const next = await device.launch();
  await settle();
  expect(next.rooms().isDeletionOwed).toBe(true);
  next.enterRoom(ROOMS.exams);
  await next.confirm("ليلى");
  next.quit();
  const later = await device.launch();
  await settle();
  expect(later.rooms()).toMatchObject({ lakeRoom: ROOMS.exams, hasIdentity: true, isDeletionOwed: false });
});

test("a request made while the deleted token is being forgotten makes no new identity", async () => {
  const app = await openDevice();
  await app.confirm();
  app.quit();
  const { removeItem } = app.secrets;
  let late: Promise<unknown> | undefined;
  // Sends a request at the very moment the token is being removed. `next` is declared further down
  // and can be used here because the removal happens only after the launch has returned. The
  // failure is caught into a value, so that it can be checked later without an unhandled
  // rejection.
  app.secrets.removeItem = (key) => {
    late = next.api.profile().catch((error: unknown) => error);
    return removeItem(key);
  };
  const next = await app.launch();
  await next.deleteRoomData();
  expect(await late).toMatchObject({ code: "identity" });
  expect(people()).toEqual([]);
});

test("an invitation from the store is offered until it lands, and each step is reported once", async () => {
  // The first read fails, so the first start offers nothing and leaves the referrer unchecked. The
  // second start reads "exam26" and offers it as "EXAM26". The third takes it from the stored
  // record, which is why the calls stay at two.
  const referrer = jest.fn(async () => "room=exam26").mockRejectedValueOnce(new Error("busy"));
  const device = await openDevice({ referrer });
  async function restart() {
    const run = await device.launch();
    await settle();
    return run;
  }
  expect(device.rooms().pendingInvite).toBeNull();
  expect((await restart()).rooms().pendingInvite).toBe("EXAM26");
  const app = await restart();
  expect([app.rooms().pendingInvite, referrer.mock.calls.length]).toEqual(["EXAM26", 2]);
  app.enterInvitedRoom(ROOMS.exams, false);
  await app.confirm();
  app.inviteOpened("EXAM26");
  // Two cycles in the invited room, but one "first_session" report: the stored flag stops the
  // second.
  for (const cycle of [1, 2]) {
    await settle();
    app.focus(cycle);
  }
  expect((await restart()).rooms().pendingInvite).toBeNull();
  expect(servers.received("POST /*/invite").map(({ json }) => json.step)).toEqual([
    "landed",
    "first_session",
  ]);
});

// Codes come out in capitals. The second referrer is encoded in layers: `%25253D` becomes `%253D`,
// then `%3D`, then `=`. In the third, the unusable first code gives null although a valid one
// follows in the nested referrer. A broken percent sequence gives null instead of an error.
test.each([
  ["utm_source=store&room=k7m2qx", "K7M2QX"],
  ["referrer%253Droom%25253DK7M2QX", "K7M2QX"],
  ["room=K7M2QI&referrer=room%3DK7M2QX", null],
  ["room=%E0%A4%A", null],
])("the referrer %s names %s", (referrer, code) => expect(parseInstallReferrer(referrer)).toBe(code));

test("the three earliest reminders last over a start, unless the host has moved the session", async () => {
  const app = await openDevice();
  const { code } = ROOMS.evening;
  const room = servers.service(focusRooms).room(code)!;
  const minutesFromNow = (minutes: number) => clock.now() + minutes * MINUTE;
  const due = async () =>
    (await notifications.scheduled()).map(({ at }) => Math.round((at! - clock.now()) / MINUTE)).sort();
  async function come(minutes: number) {
    // Moves the room's single session on the server to the tested time, so that the answer given
    // next is for a session that exists.
    room.schedule = { kind: "once", startsAt: minutesFromNow(minutes) };
    const { reminder } = await app.attendance.come(ROOMS.evening, minutesFromNow(minutes), true);
    return reminder;
  }
  // Reminders are due ten minutes before the start. At 10.2 minutes that leaves too little time,
  // hence "none". The session in 30 minutes is the fourth to be set and pushes out the latest, the
  // one in 60.
  expect([await come(60), await come(40), await come(10.2), await come(50), await come(30)]).toEqual([
    "set",
    "set",
    "none",
    "set",
    "set",
  ]);
  // Later than the three that are kept, so it gets no reminder. Those for 30, 40 and 50 minutes
  // remain, due in 20, 30 and 40.
  expect(await come(70)).toBe("none");
  expect(await due()).toEqual([20, 30, 40]);

  app.quit();
  // The room's session is now the one in 40 minutes. At the next start, the reminders for 30 and
  // 50 no longer match it and are cancelled, which leaves a single one, due in 30.
  await come(40);
  await app.launch();
  await settle();
  expect(await due()).toEqual([30]);
});
