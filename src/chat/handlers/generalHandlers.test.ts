/*
 * Tests the general commands (settings, focus reminder, prayer, thoughts, memory, navigation and
 * sounds) by sending them through ask or askAll and then reading the result, the stores or what
 * shown() returns. Platform fakes hold the permissions, links and storage that a test changes
 * beforehand, and the router is a mock. The recurring question is whether a command claims success
 * only when the change has really been made, and whether undo brings back the exact earlier state.
 */
import { router } from "expo-router";
import { registerCommands } from "@/chat/commands/commandRegistry";
import { readCommandData } from "@/chat/commands/journal";
import { WYLA_ROUTES } from "@/chat/commands/wylaPlaces";
import { WYLA_SETTINGS, type WylaSetting } from "@/chat/declarations/wylaSettings";
import type { ActionArgs } from "@/chat/plans/wylaAction";
import { describeAction } from "@/chat/receipts/describeAction";
import { claimPageOpen, resetPageOpenGuard } from "@/core/kit/pageOpenGuard";
import { allowExactAlarms } from "@/platform/exactAlarms.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { refusedLinks } from "@/platform/links.fake";
import { notifications } from "@/platform/notifications.fake";
import { parsePrayerLocation } from "@/prayer/times/prayerLocation";
import { PARKED_THOUGHTS_STORAGE_KEY, readParkedThoughts } from "@/readiness/vault/parkedThoughts";
import { ask, askAll, INVALID, restart, shown, stores, undo } from "./testCommands";

// Jest lifts this call above the imports, so the handlers loaded there already get the mocked
// router.
jest.mock("expo-router", () => ({ router: { push: jest.fn(), dismissTo: jest.fn() } }));

const REFUSED = { granted: false, canAskAgain: false, status: "denied" } as const;
const unavailable = (detail?: string) => ({ status: "unavailable", detail });

/**
 * Makes writes fail for the keys that isHit picks; the rest still reach the fake store. The real
 * setItem must be taken before the spy is set, or the replacement would call itself. The spy is
 * returned so that a test can restore it midway.
 */
function failWrites(isHit: (key: string) => boolean) {
  const { setItem } = keyValueStore;
  return jest
    .spyOn(keyValueStore, "setItem")
    .mockImplementation((key, text) => (isHit(key) ? Promise.reject(new Error("full")) : setItem(key, text)));
}

describe("settings", () => {
  test("each is changed by itself, and stays so after a restart", async () => {
    // This object is changed along with the settings, round by round. Comparing the whole of it
    // also catches a command that alters a second setting.
    const expected = (await shown()).app.settings;
    expect(Object.keys(expected)).toEqual(Object.keys(WYLA_SETTINGS));
    for (const [key, { values }] of Object.entries<WylaSetting>(WYLA_SETTINGS)) {
      // A setting with named values takes the first one that differs from the present; one without
      // them is a switch and is flipped.
      const value = values && Object.keys(values).find((one) => one !== expected[key]);
      expected[key] = value ?? !expected[key];
      const result = await ask("settings.set", value ? { key, value } : { key, enabled: expected[key] });
      // The key is part of the comparison so that a failure names the setting it happened on.
      expect([key, result.status, (await shown()).app.settings]).toEqual([key, "done", expected]);
    }
    await restart();
    expect((await shown()).app.settings).toEqual(expected);
  });

  test("none is called done that the device refused or could not keep", async () => {
    const alerts = (value: string) => ask("settings.set", { key: "timerAlerts", value });
    const reminder = () => ask("reminder.set", { enabled: true, days: [1], time: 600 });
    // Restored after one use, because the next steps must fail for the permission and not for the
    // missing channels.
    const channels = jest.replaceProperty(notifications as { hasChannels: boolean }, "hasChannels", false);
    expect(await alerts("assured")).toEqual(unavailable("unsupported"));
    channels.restore();
    // Sets both the present permission and the answer to a request, so asking would not help
    // either.
    notifications.current = notifications.answer = REFUSED;
    expect(await alerts("standard")).toEqual(unavailable("notifications_blocked"));
    expect(await reminder()).toEqual(unavailable("reminder_blocked"));
    // The permission is still refused here, yet the answer changes to "unsupported": lack of
    // support is reported ahead of the refusal.
    jest.replaceProperty(notifications as { supported: boolean }, "supported", false);
    expect([await alerts("standard"), await reminder()]).toEqual([
      unavailable("unsupported"),
      unavailable("unsupported"),
    ]);

    jest.spyOn(console, "warn").mockImplementation(() => undefined);
    // A write that fails must surface as "failed" and not be lost behind a setting that already
    // looks changed.
    failWrites((key) => key.startsWith("@vererazu/"));
    expect(await ask("settings.set", { key: "themeMode", value: "dark" })).toEqual({ status: "failed" });
  });

  test("alerts that need an alarm are not called set while the user withholds it", async () => {
    // The same command is sent twice and nothing but the alarm permission changes between, so that
    // alone decides the outcome.
    refusedLinks.add("exactAlarms");
    const assured = () => ask("settings.set", { key: "timerAlerts", value: "assured" });
    expect(await assured()).toEqual(unavailable("alarm_permission"));
    allowExactAlarms(true);
    expect(await assured()).toEqual({ status: "done", detail: "applied" });
  });

  test("the focus reminder goes back to its days, and to off", async () => {
    await ask("reminder.set", { enabled: true, days: [1], time: 600 });
    // There was no reminder before, so undoing the first one leaves it off.
    expect([await undo(), (await shown()).app.reminder.enabled]).toEqual(["done", false]);
    await ask("reminder.set", { enabled: true, days: [1], time: 600 });
    // Names neither days nor time, so the undo below must find both in the state from before the
    // command.
    await ask("reminder.set", { enabled: false });
    expect([await undo(), (await shown()).app.reminder]).toEqual([
      "done",
      { enabled: true, days: [1], time: 600 },
    ]);
  });
});

describe("prayer", () => {
  const configure = (args: ActionArgs) => ask("prayer.configure", args);
  const now = () => stores.prayer.get().preferences;

  test("what needs a place or the permission leads to its page, and asks for nothing itself", async () => {
    const leadsToPage = async (key: string, detail: string) => {
      // An earlier page opening would hold back the next one, so the guard is cleared for each
      // step.
      resetPageOpenGuard();
      // Forgets earlier pushes; otherwise the first step's call would satisfy the check in the
      // later ones.
      jest.mocked(router.push).mockClear();
      expect(await configure({ key, enabled: true })).toEqual(unavailable(detail));
      expect(router.push).toHaveBeenCalledWith(WYLA_ROUTES.prayerReminders, undefined);
    };
    // The three steps follow the order of what is missing: first a place, then prayer itself being
    // set up, and last the permission, once update has supplied the other two.
    await leadsToPage("enabled", "prayer_location");
    await leadsToPage("notifications", "prayer_setup");
    const place = {
      id: "geonames:1",
      label: "القاهرة",
      latitude: 30.06,
      longitude: 31.25,
      countryCode: "EG",
    };
    const location = parsePrayerLocation({ ...place, timeZone: "Africa/Cairo", source: "city" });
    await stores.prayer.get().update({ enabled: true, location });
    // The device would still let the app ask, which makes the zero count below meaningful: the
    // command chose to open the page instead.
    notifications.current = { ...REFUSED, canAskAgain: true };
    await leadsToPage("notifications", "prayer_permission");
    expect([notifications.timesAsked, now().notificationsEnabled]).toEqual([0, false]);
    // The latitude of the chosen place must not appear in what shown() returns.
    expect(JSON.stringify(await shown())).not.toContain("30.06");
  });

  test("one plan changes several settings, the last prayer stays, and an adjustment is undone", async () => {
    const off = ["fajr", "dhuhr", "asr", "maghrib", "isha"].map(
      (id) => ({ kind: "prayer.configure", args: { key: "prayer", id, enabled: false } }) as const,
    );
    // Five prayers are switched off in turn; the first four succeed, and the fifth is refused
    // because it would leave none.
    expect((await askAll(off)).at(-1)).toEqual(INVALID);
    expect(now().prayers).toEqual(["isha"]);
    await configure({ key: "adjustment", id: "asr", value: "-7" });
    await configure({ key: "adjustment", id: "asr", value: "12" });
    // Undo returns to -7, the value just before, and not to the state without an adjustment.
    expect([await undo(), now().adjustments.asr]).toEqual(["done", -7]);
  });
});

describe("thoughts", () => {
  // Registers a paused timer without commands of its own, which is enough to count as a session.
  // The returned function ends it.
  const duringFocus = () =>
    registerCommands({}, "timer", () => ({ ready: true, status: "paused", intention: "قراءة" }));

  test("one is parked during a session, and goes to the vault outside it", async () => {
    // Outside a session parking is invalid, while inside one it is the vault that is unavailable.
    // Both refusals must leave no entry, as the final lists show.
    expect(await ask("idea.save", { text: "أ", scope: "parked" })).toEqual(INVALID);
    expect((await ask("idea.save", { text: "أ", scope: "vault" })).detail).toBe("vault");
    const end = duringFocus();
    expect(await ask("idea.save", { text: "ب", scope: "vault" })).toEqual(unavailable());
    await ask("idea.save", { text: "ب", scope: "parked" });
    end();
    // The intention was not in the command; it comes from the timer's state at the time of
    // parking.
    expect((await shown()).app).toMatchObject({
      vault: [{ text: "أ" }],
      parked: [{ text: "ب", intention: "قراءة" }],
    });
  });

  test("a move that broke off says so, loses nothing, and makes no second copy", async () => {
    const end = duringFocus();
    await ask("idea.save", { text: "اتصل بسلمى", scope: "parked" });
    end();
    const args = { id: (await readParkedThoughts())[0]!.id, scope: "planning" };
    // Only writes of the parked list fail, so the move can't be completed and must report
    // "partial_transfer" instead of a plain failure.
    const failing = failWrites((key) => key === PARKED_THOUGHTS_STORAGE_KEY);
    expect(await ask("idea.move", args)).toEqual({ status: "failed", detail: "partial_transfer" });
    failing.mockRestore();
    // The thought is not in the vault, so naming that scope is refused and the retry still finds
    // it.
    expect(await ask("idea.remove", { ...args, scope: "vault" })).toEqual(INVALID);
    expect(await ask("idea.move", args)).toEqual({ status: "done" });
    // One entry in planning after two attempts shows that the retry did not add the thought again.
    expect((await shown()).app).toMatchObject({
      parked: [],
      planning: [{ text: "اتصل بسلمى", occurrenceDate: null }],
    });
    // By now the thought has left the parked list, and the receipt must still be able to quote it.
    expect(describeAction({ kind: "idea.move", args })).toContain("«اتصل بسلمى»");
  });
});

test("one plan keeps two notes and forgets a third", async () => {
  await ask("memory.set", { key: "place", text: "المكتبة" });
  // Memory commands in one plan must build on each other: if each started from the same old state,
  // the last would drop the notes before it.
  await askAll([
    { kind: "memory.set", args: { key: "time", text: "الفجر" } },
    { kind: "memory.set", args: { key: "tone", text: "باختصار" } },
    { kind: "memory.delete", args: { key: "place" } },
  ]);
  expect((await readCommandData()).memory).toEqual({ time: "الفجر", tone: "باختصار" });
});

test("a key that objects have by themselves is not remembered", async () => {
  // Plain objects inherit "constructor", so a lookup that ignored ownership would take it for an
  // existing key.
  expect(await ask("memory.set", { key: "constructor", text: "أ" })).toEqual(INVALID);
  // Deleting what was never kept counts as done, since the wanted state already holds.
  expect(await ask("memory.delete", { key: "never" })).toEqual({ status: "done" });
  expect((await readCommandData()).memory).toEqual({});
});

test("a hidden tab or a page that did not open is not called opened", async () => {
  jest.mocked(router.push).mockClear();
  expect(await ask("navigate", { key: "library" })).toEqual(unavailable());
  // Claims the opening of a page for 900 ms ahead, so "stats" is turned away as if another page
  // were just opening.
  claimPageOpen(Date.now() + 900);
  expect(await ask("navigate", { key: "stats" })).toEqual(unavailable());
  await ask("navigate", { key: "planning", date: "2026-03-09" });
  // Planning goes through dismissTo and still opens during that claim, with the date carried as
  // the day parameter.
  expect(jest.mocked(router.dismissTo).mock.calls).toEqual([["/planning?day=2026-03-09"]]);
  expect(router.push).not.toHaveBeenCalled();
});

test("a sound that is not there refuses the plan before its first action", async () => {
  const results = await askAll([
    { kind: "habit.create", args: { text: "القراءة" } },
    { kind: "audio.select", args: { id: "name:صوت لا وجود له", enabled: true } },
  ]);
  // One result for two actions, and no habit: the missing sound is noticed before the first action
  // runs.
  expect([results, stores.habits.get().data.habits]).toEqual([[unavailable("audio_catalog_loading")], []]);
});
