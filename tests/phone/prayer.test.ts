/*
 * Checks that a week of prayer reminders is planned from stored preferences, planned again after a
 * restart, and filled up once one has come. Permission and preferences are set before the start,
 * so the app finds them when it opens.
 */
import { prayerReminders as texts } from "@/core/texts/app/prayerReminders";
import { testPreferences } from "@/prayer/testPlaces";
import { storedValues } from "./device/asyncStorage";
import { tray } from "./device/notifications";
import { openApp } from "./openApp";

const DHUHR = "prayer-reminder-v1:2026-03-02:dhuhr";
const prayers = () => [...tray.planned.values()].filter(({ identifier }) => identifier.startsWith("prayer-"));
const renewals = () => prayers().filter(({ content }) => content.body === texts.notificationRenewBody);

test("a week of prayers is pending, outlasts a restart, and is renewed after one has come", async () => {
  tray.permission = "granted";
  storedValues.set(
    "@ostrel/prayer-reminders/v1",
    JSON.stringify({ version: 1, preferences: testPreferences() }),
  );
  const app = await openApp({ now: "2026-03-02T09:00" });
  // Seven days of five prayers.
  await app.until(() => prayers().length === 35);
  const week = prayers();
  expect(week[0]).toMatchObject({
    identifier: DHUHR,
    trigger: { timestamp: new Date("2026-03-02T12:08").getTime(), channelId: "prayer-reminder-v2-dhuhr" },
  });
  expect(tray.channels.get("prayer-reminder-v2-dhuhr")).toMatchObject({ sound: "prayer_dhuhr.wav" });

  await app.restart();
  // `!==` compares the objects, so this waits until the restarted app has planned its own; only
  // then does comparing the contents prove anything.
  await app.until(() => prayers().length === 35 && prayers()[0] !== week[0]);
  expect(prayers()).toEqual(week);

  await app.leave();
  // From 09:00 this leads to about 12:10, just past the prayer at 12:08.
  await app.pass(190 * 60_000);
  await app.does(() => {
    tray.tap(DHUHR);
    // A reminder that has come is no longer pending, which leaves 34. To reach 35 again, the app
    // has to add the same prayer of 9 March, which then carries the renewal text.
    tray.planned.delete(DHUHR);
  });
  await app.comeBack();
  await app.until(() => app.path() === "/settings-section" && prayers().length === 35);
  expect(renewals().map(({ identifier }) => identifier)).toEqual(["prayer-reminder-v1:2026-03-09:dhuhr"]);
});
