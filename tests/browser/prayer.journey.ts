/*
 * Follows prayer reminders through three journeys: notifications shown on time and tapped, a city
 * list downloaded and then searched with the servers stopped, and a prayer's time read out during
 * a focus round. The first and last seed the preferences record before the page starts, while the
 * second builds it through the settings and reads it back. Each begins at a fixed time on 2 March
 * 2026, so the expected prayer times and notification tags can be written out exactly.
 */
import assert from "node:assert/strict";
import { testPreferences } from "../../src/prayer/testPlaces";
import { journey } from "./journey";
import { storeBeforeStart, storedRecord } from "./storedRecord";
import { shownBy, watchNotifications, weekIsScheduled } from "./watchNotifications";

const RECORD = "@ostrel/prayer-reminders/v1";
const SETTINGS = "/settings-section?section=wyla-companion";
const DOWNLOAD = "GET /wp-content/uploads/*";
const RENEWAL = "حي على الصلاة. افتح أوستريل ليستمر التذكير بعدها.";

journey(
  "Prayers are announced once each, through reloads, and a tap leads to their settings",
  async ({ page, step, reload }) => {
    // Init scripts run on each navigation before the page's own code, so the watcher is in place
    // for the first load and again after both reloads.
    await page.addInitScript(watchNotifications);
    await storeBeforeStart(page, [RECORD, JSON.stringify({ version: 1, preferences: testPreferences() })]);
    await page.goto("/");
    await weekIsScheduled(page);

    await reload();
    await weekIsScheduled(page);
    await page.getByLabel("نية التركيز").waitFor();
    // One notification is expected although the week was scheduled twice, before and after the
    // reload. Its tag joins the date and the prayer.
    assert.deepEqual(await shownBy(page, "2026-03-02T12:08:00+02:00", 1), [
      { title: "حان وقت صلاة الظهر", body: "حي على الصلاة.", tag: "prayer-reminder-v1:2026-03-02:dhuhr" },
    ]);
    await step("tapped", async () => {
      await page.evaluate("watched.shown[0].onclick()");
      await page.waitForURL(/settings-section\?section=wyla-companion&target=prayer/);
    });

    // Ten minutes later dhuhr would be ahead again.
    const adjustments = { ...testPreferences().adjustments, dhuhr: 10 };
    // Moves dhuhr from 12:08 to 12:18 after it has already been announced, so the reload schedules
    // with dhuhr in the future once more.
    await storedRecord(
      page,
      RECORD,
      JSON.stringify({ version: 1, preferences: testPreferences({ adjustments }) }),
    );
    await reload();
    await weekIsScheduled(page);
    // Thirty-five is seven days of five prayers. Starting with asr on 2 March they end with dhuhr
    // on 9 March, well before the 12th.
    const week = await shownBy(page, "2026-03-12T00:00:00+02:00", 35);
    // A set as large as the list means no tag came twice. The first being asr shows that the moved
    // dhuhr was not announced again.
    assert.equal(new Set(week.map(({ tag }) => tag)).size, 35);
    assert.equal(week[0]!.tag, "prayer-reminder-v1:2026-03-02:asr");
    // The renewal text must appear once, on the last reminder of the batch, because nothing is
    // scheduled after it.
    assert.deepEqual(
      week.filter(({ body }) => body === RENEWAL),
      [week[34]],
    );
  },
  { now: "2026-03-02T09:00:00+02:00", withoutServers: true },
);

journey(
  "The cities are downloaded once and found with the server gone, and refused notifications stay off",
  async ({ page, step, reload, servers }) => {
    const search = page.getByLabel("ابحث عن مدينة");
    const cairo = page.getByRole("radio", { name: "القاهرة · مصر" }).first();
    await page.goto(SETTINGS);
    await page.getByRole("switch", { name: "ذكّرني بالصلاة" }).click();
    await page.getByRole("button", { name: "اختر مدينتك" }).click();
    await step("download-failed", async () => {
      // Has to be set before the click, so that the first download gets the 503 and the button
      // turns into the retry one.
      servers.failNext(DOWNLOAD, { status: 503 });
      await page.getByRole("button", { name: /^تنزيل قائمة المدن/ }).click();
      await page.getByRole("button", { name: /^إعادة التنزيل/ }).waitFor();
    });
    await page.clock.runFor(1000);
    await page.getByRole("button", { name: /^إعادة التنزيل/ }).click();
    await search.waitFor();

    // From here on the page, the city list and the search have to work from what the browser kept.
    await servers.stop();
    await reload();
    await page.getByRole("button", { name: "اختر مدينتك" }).click();
    for (const query of ["القاهرة", "cairo", "مصر"]) {
      // A query without matches clears the list first. Otherwise Cairo, still showing from the
      // previous query, would satisfy the wait before the new query had been searched.
      await search.fill("لا مدينة بهذا الاسم");
      await page.getByText("لم نجد مدينة بهذا الاسم.").waitFor();
      await search.fill(query);
      await cairo.waitFor();
    }
    await step("cairo", async () => {
      await cairo.click();
      // The dot lets any one character stand before the time.
      await page.getByText(/الظهر، .12:08/).waitFor();
    });

    await step("refused", async () => {
      // Replaced on the live page before the switch is touched, so the click asks and is refused.
      // The switch must then fall back to off.
      await page.evaluate("Notification.requestPermission = async () => 'denied'");
      await page.getByRole("switch", { name: "إشعارات الصلاة" }).click();
      await page.getByRole("button", { name: "إعادة المحاولة" }).waitFor();
      await page.getByRole("switch", { name: "إشعارات الصلاة", checked: false }).waitFor();
    });
    // Without a value storedRecord reads the record. Choosing Cairo has set the method, and the
    // refusal is stored as well as shown.
    const { preferences } = JSON.parse((await storedRecord(page, RECORD))!);
    assert.deepEqual([preferences.method, preferences.notificationsEnabled], ["egyptian", false]);
  },
  { now: "2026-03-02T09:00:00+02:00" },
);

journey(
  "With prayer notifications off, a prayer's time is read by the pot during a round",
  async ({ page, step }) => {
    const preferences = testPreferences({ notificationsEnabled: false });
    await storeBeforeStart(page, [RECORD, JSON.stringify({ version: 1, preferences })]);
    await page.goto("/");
    await page.getByRole("button", { name: "ابدأ التركيز" }).click();
    await page.getByRole("button", { name: "ابدأ بلا تنبيه" }).click();
    await page.getByRole("tab").first().waitFor({ state: "detached" });
    await step("dhuhr", async () => {
      const line = page.getByRole("button", { name: "حان وقت صلاة الظهر." });
      // The clock starts at 12:06 and moves in steps of two seconds, at most 120 of them, which
      // reaches 12:10 and so passes dhuhr at 12:08. Stopping at the first sight of the line keeps
      // the clock from running on past it.
      for (let seconds = 0; seconds < 240 && !(await line.isVisible()); seconds += 2)
        await page.clock.runFor(2000);
      await line.waitFor();
    });
  },
  { now: "2026-03-02T12:06:00+02:00", withoutServers: true },
);
