import { appStrings } from "@/core/texts/appStrings";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { everyDayAt } from "@tests/servers/rooms/schedule";
import { MINUTE } from "@tests/servers/rooms/world";
import focusRooms, { ROOMS } from "@tests/servers/services/focusRooms";
import { startStandIn } from "@tests/servers/standIn";
import { tray } from "./device/notifications";
import { secrets } from "./device/secureStore";
import { takeFaults } from "./faults";
import { answer } from "./onboardingSteps";
import { openApp } from "./openApp";

const TOKEN_KEY = "focus-rooms.identity.v1";
const texts = appStrings.preferences.settingsNavigation.privacyData.rooms;

test("the privacy settings delete the rooms' identity, and keep it while the server refuses", async () => {
  const servers = await startStandIn();
  try {
    const rooms = servers.service(focusRooms);
    // Both sides have to know the same person: addPerson makes one on the server, and the token
    // goes to the place where the app looks for it.
    secrets.set(TOKEN_KEY, rooms.addPerson().token);
    const app = await openApp({ settings: { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin } });
    await app.press(appStrings.preferences.openCustomization);
    await app.press("الخصوصية والبيانات");
    // Answers what is left afterwards as a pair: the people on the server, then whether the phone
    // still has the token. [1, true] means that nothing was deleted, [0, false] that both sides
    // were.
    async function remove(outcome: string) {
      await app.press(texts.title);
      await app.press(texts.confirm);
      await app.see(outcome);
      return [rooms.people().length, secrets.has(TOKEN_KEY)];
    }
    servers.failNext("DELETE /api/focus-rooms/me", { status: 500 });
    expect(await remove(texts.failed)).toEqual([1, true]);
    // Taking the faults also empties the list, which the check after each test expects to be
    // empty.
    const reported = takeFaults().join();
    expect(reported).toContain("http_500");
    // The token is still stored here, as the refused deletion has just shown, so this compares
    // with a real value.
    expect(reported).not.toContain(secrets.get(TOKEN_KEY));
    expect(await remove(texts.deleted)).toEqual([0, false]);
  } finally {
    servers.close();
  }
});

test("deleting the account deletes the rooms' identity first, and stops when that fails", async () => {
  const servers = await startStandIn();
  try {
    // The mock has to stand before the app is opened, since doMock only affects modules that are
    // required after it.
    jest.doMock("expo-web-browser", () => ({
      async openAuthSessionAsync(address: string) {
        // Plays the browser: it loads the sign-in page and answers with the app link found in its
        // text, up to the closing quote.
        return { type: "success", url: /vererazu:[^"]+/.exec(await (await fetch(address)).text())![0] };
      },
    }));
    const rooms = servers.service(focusRooms);
    secrets.set(TOKEN_KEY, rooms.addPerson().token);
    const app = await openApp({
      settings: {
        EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin,
        EXPO_PUBLIC_APPLE_SIGN_IN_ORIGIN: servers.origin,
      },
    });
    const { account } = appStrings;
    await app.go("/account");
    await app.press(account.apple);
    await app.see(account.backupPrivacyShort);
    async function remove() {
      await app.press(account.deleteAccount);
      await app.see(account.deleteDescriptionWithRooms);
      await app.press(account.continue);
      await app.press(account.deleteConfirm);
    }
    // One entry for each deletion that the server has received so far, in order: true for the
    // rooms' identity, false for another one. The list grows over both attempts.
    const deletions = () => servers.received("DELETE /*").map(({ path }) => path.includes("focus-rooms"));
    servers.failNext("DELETE /api/focus-rooms/me", { status: 500 });
    await remove();
    // Leaves time for a second deletion, which would show in the list if the refusal did not stop
    // the rest.
    await app.pass(2000);
    expect([deletions(), secrets.has(TOKEN_KEY)]).toEqual([[true], true]);
    takeFaults();

    await remove();
    await app.see(account.apple);
    // The first true is the refused attempt. The second attempt adds true and then false, so the
    // account goes only after the rooms' identity.
    expect([deletions(), rooms.people(), secrets.has(TOKEN_KEY)]).toEqual([[true, true, false], [], false]);
  } finally {
    servers.close();
  }
});

test("whom a friend's link led to the store lands in the friend's room, not in a first round", async () => {
  const servers = await startStandIn();
  try {
    // The first question fails as busy, and later ones get the link's room, so the room is found
    // only if the app asks again.
    const getInstallReferrerAsync = jest
      .fn(async () => "utm_source=link&room=EXAM26")
      .mockRejectedValueOnce(Object.assign(new Error("busy"), { code: "ERR_APPLICATION_INSTALL_REFERRER" }));
    jest.doMock("expo-application", () => ({
      ...jest.requireActual("expo-application"),
      getInstallReferrerAsync,
    }));
    const app = await openApp({
      freshInstall: true,
      settings: { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin },
    });
    // The failing answer has to be used up before the restart, or the second start would be the
    // one that gets it.
    await app.until(() => getInstallReferrerAsync.mock.calls.length === 1);
    await app.restart();
    await app.see(/كل يوم/);
    while (!app.shows("لنبدأ")) await app.press(/\. المس الشاشة/);
    for (const name of ["لنبدأ", "أركّز بلا مشتتات", "التالي", "قراءة 10 صفحات"]) await answer(app, name);
    await app.skip(30_000);
    for (const name of ["التالي", "إقفال التطبيقات التي تشتتك", "التالي", "أعد نفسي بذلك", "ليس الآن"])
      await answer(app, name);
    await app.see(focusRoomsStrings.appearance.enterRoom);
    expect(app.shows("ابدأ بلا تنبيه")).toBe(false);
  } finally {
    // The next phone was not led to the store by anybody.
    jest.dontMock("expo-application");
    servers.close();
  }
});

test("whoever says that they will come is reminded over a restart and in a round, and a tap leads into the room", async () => {
  const servers = await startStandIn();
  try {
    const { code, name } = ROOMS.evening;
    const app = await openApp({ settings: { EXPO_PUBLIC_BACKEND_ORIGIN: servers.origin } });
    servers.service(focusRooms).room(code)!.schedule = everyDayAt(servers.now() + 30 * MINUTE);
    const { found, coming, notifications, appearance } = focusRoomsStrings;
    await app.go("/focus-room");
    await app.press(found.more);
    await app.press(coming.comeTo(name));
    await app.see(new RegExp(coming.reminded));
    // Looked up anew at each use, because a restart may plan the notification again under another
    // identifier.
    const reminder = () =>
      [...tray.planned.values()].find(({ content }) => content.title === notifications.title(name));
    expect(reminder()?.trigger?.value).toBe(Date.parse("2026-03-02T09:20"));

    await app.restart();
    // The host may have moved the session, which the start looks up.
    await servers.waitFor(`GET /api/focus-rooms/rooms/${code}`);
    // The request has reached the server, but the app still needs time to act on the answer before
    // the round starts.
    await app.pass(2000);
    await app.press(/^ابدأ التركيز/);
    await app.press("ابدأ بلا تنبيه");
    await app.does(() => tray.arrive(reminder()!.identifier));
    await app.see(notifications.title(name));
    await app.does(() => tray.tap(reminder()!.identifier));
    await app.see(appearance.enterRoom);
  } finally {
    servers.close();
  }
});
