import { appStrings } from "@/core/texts/appStrings";
import appUpdates from "@tests/servers/services/appUpdates";
import { startStandIn } from "@tests/servers/standIn";
import { storedValues } from "./device/asyncStorage";
import { surroundings } from "./device/location";
import { tray } from "./device/notifications";
import { store } from "./device/storeReview";
import { type App, openApp } from "./openApp";

// A build tells the app its version; the preset's modules have none.
jest.mock("expo-application", () => ({
  ...jest.requireActual("expo-application"),
  nativeApplicationVersion: "1.0.0",
}));
// The review record below is expected to carry this same version.
jest.mock("@/settings/about/getAppVersion", () => ({ getAppVersion: () => "1.0.0" }));

const MINUTE = 60_000;
const { preferences, prayerReminders, whatsNew } = appStrings;

async function openTimerSheet(app: App) {
  await app.press(preferences.openCustomization);
  await app.press("المؤقت والهدف");
  await app.press("إعدادات المؤقت");
}

test("a timer chosen in the sheet starts from it, and a later choice leaves the running round alone", async () => {
  // Stored before the app opens, so that it starts with this preference.
  storedValues.set("@vererazu/experience-preferences-v9", JSON.stringify({ simplifyFocusScreen: false }));
  const app = await openApp();
  await openTimerSheet(app);
  await app.press("كسر الجليد");
  await app.press("ابدأ التركيز");
  await app.press("ابدأ بلا تنبيه");
  expect(app.path()).toBe("/");
  await app.skip(3 * MINUTE);

  await openTimerSheet(app);
  await app.press("متوازن");
  // No start is offered after the second choice, because a round is already running.
  expect(app.shows("ابدأ التركيز")).toBe(false);
  await app.back();
  await app.back();
  await app.press("المظهر");
  await app.press("داكن");
  await app.back();
  await app.back();
  // Three minutes were skipped, so 06:30 to 06:59 fits a round of ten minutes, with less than half
  // a minute for the steps in between. A round that had taken over the later choice would show
  // another time.
  await app.see(/^06:[345]\d$/);
});

test("the store is asked for a review on the second day of focus, once the summary is out of the way", async () => {
  const oneRound = { modeId: "custom", focusMinutes: 20, shortBreakMinutes: 5, longBreakMinutes: 0 };
  storedValues.set(
    "@vererazu/settings-v1",
    JSON.stringify({ ...oneRound, roundsBeforeLongBreak: 1, longBreakSilent: false }),
  );
  const app = await openApp();
  async function focusToTheEnd() {
    // 19 minutes and one more make up the round of 20, and the last ten seconds let its end reach
    // the screen.
    await app.skip(19 * MINUTE);
    await app.pass(MINUTE + 10_000);
    // The summary is still open here. Asking now would cover it, on the second day as well as on
    // the first.
    expect(store.reviewRequests).toBe(0);
    await app.back();
    await app.pass(5000);
  }

  await app.press("ابدأ التركيز");
  await app.press("ابدأ بلا تنبيه");
  await focusToTheEnd();
  await app.skip(24 * 60 * MINUTE);
  await app.press("ابدأ التركيز");
  await focusToTheEnd();
  // The offer of a reminder goes first.
  if (app.shows(preferences.focusReminder.discoveryTitle))
    await app.press(preferences.focusReminder.discoveryDismiss);
  await app.until(() => store.reviewRequests === 1);
  // Two days with one round each: 2 × 20 minutes × 60 = 2400 seconds.
  expect(JSON.parse(storedValues.get("@vererazu/app-review-v1")!).attempts).toMatchObject([
    { appVersion: "1.0.0", focusDayCount: 2, totalFocusSeconds: 2400 },
  ]);
});

test("after an update home tells the news, then the next update, and a required one covers any page", async () => {
  const servers = await startStandIn();
  try {
    servers.service(appUpdates).recommend();
    storedValues.set("@vererazu/whats-new-seen-v1", "100");
    const app = await openApp({ settings: { EXPO_PUBLIC_CONTENT_ORIGIN: servers.origin } });
    await app.see(whatsNew.releases.current.cardSubjects.title);
    await app.pass(2000);
    expect(app.shows(whatsNew.releases.current.mistakeCorrector.title)).toBe(false);
    // An update is already recommended, but it has to wait until the news is closed.
    expect(app.shows(preferences.appUpdates.title)).toBe(false);
    await app.press(whatsNew.continueAction);
    await app.press(preferences.appUpdates.later);

    await app.restart();
    await app.pass(3000);
    // Both were answered before the restart, the news by continuing and the update by putting it
    // off, so neither may come back.
    expect([app.shows(whatsNew.title), app.shows(preferences.appUpdates.title)]).toEqual([false, false]);
    servers.service(appUpdates).require();
    await app.go("/settings-section?section=about");
    await app.press(preferences.appUpdates.check);
    await app.press(preferences.appUpdates.continueLocally);
    expect(app.shows(preferences.appUpdates.requiredTitle)).toBe(false);
  } finally {
    servers.close();
  }
});

test("the phone's position gives prayer notifications on the clock of that place", async () => {
  const app = await openApp({ now: "2026-03-02T09:00" });
  await app.go("/settings-section?section=wyla-companion&target=prayer");
  await app.press(prayerReminders.enabled);
  // The refusal comes first, so that the retry is tried from the error that it leaves.
  surroundings.answer = "denied";
  await app.press(prayerReminders.locate);
  await app.see(prayerReminders.locationError);
  surroundings.answer = "granted";
  await app.press(prayerReminders.retry);
  await app.see("الفاتح");
  await app.see(/الظهر.*13:1\d/);
  await app.press(prayerReminders.notifications);
  // The key holds the day and the prayer. The clock started at 09:00 and this prayer is shown for
  // shortly after 13:10, so it is still ahead and can be planned for the same day.
  await app.until(() => tray.planned.has("prayer-reminder-v1:2026-03-02:dhuhr"));
});
