/*
 * Lets things happen at the same time: rounds end while something else is open, reminders fall
 * into a round, and midnight passes on an open page. The first two journeys start a cycle, open a
 * page or sheet, end the phase with endPhase, and check that neither side disturbed the other.
 * Dialogs are counted because a second one on top would be the typical failure. The third journey
 * needs no cycle and follows addresses and the way back.
 */
import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { appStrings } from "@/core/texts/appStrings";
import { testData, testHabit } from "@/habits/records/testHabits";
import { testPreferences } from "@/prayer/testPlaces";
import { asPlainFile, fullBackup } from "../account/fullBackup";
import { CAMPAIGNS } from "../servers/campaigns/shelf";
import campaigns from "../servers/services/campaigns";
import guidedContent from "../servers/services/guidedContent";
import { pickBackup } from "./accountSteps";
import { openHome, startCycle } from "./cycleSteps";
import { endPhase } from "./endPhase";
import { journey } from "./journey";
import { studySteps } from "./studySteps";
import { shownBy, watchNotifications, weekIsScheduled } from "./watchNotifications";

const { focusGoal, mentalExercises, preferences } = appStrings;
const MINUTE = 60_000;
const SUMMARY = "حصيلة تركيزك";

/**
 * Counts the modal dialogs in the whole document, including covered ones.
 */
const countDialogs = (page: Page) => page.locator('[aria-modal="true"]').count();

journey(
  "Rounds end during a review, an exercise, a meditation and an import, and each counts once",
  async ({ page, step, servers }) => {
    const { press, see, seeButton, shown, tap } = studySteps(page);
    const openTab = (name: RegExp) => tap(shown("tab", name));
    // Works only during a short break: it ends that break and starts the round with the given
    // number.
    async function beginRound(round: number) {
      await endPhase(page, "shortBreak");
      await press(`ابدأ الجولة ${round}`);
    }
    servers.service(guidedContent).publish();
    await openHome(page, 4);
    await startCycle(page);

    await step("review", async () => {
      await openTab(/^البطاقات/);
      await press("ابدأ بطاقات اليوم", "اعرض الجواب");
      // The round ends between showing the answer and grading it. The grade given afterwards must
      // still move the review on to 2 of 3.
      await endPhase(page, "focus");
      await seeButton(/^راحة، الوقت المتبقي/);
      await press(/^عرفته/);
      await see("2 من 3");
    });
    await page.goBack();

    await beginRound(2);
    await step("exercise", async () => {
      await openTab(/^الاستعداد/);
      await press(/^تفريغ الذهن/);
      await page.getByLabel("ما يشغلك الآن").fill("أتصل بأمي");
      await endPhase(page, "focus");
      await see("راحة قصيرة");
      // The text was typed before the round ended, so finding it unchanged shows that the exercise
      // was not built anew.
      assert.equal(await page.getByLabel("ما يشغلك الآن").inputValue(), "أتصل بأمي");
    });

    await beginRound(3);
    await page.getByLabel("ما يشغلك الآن").fill("");
    await press(mentalExercises.back);
    await step("meditation", async () => {
      await openTab(/^التأملات/);
      await press("فتح «استراحة تحت المطر»", /^تشغيل$/);
      // A handle stays with this one element, where a locator would search again. If the player
      // were replaced, the old slider would stand still and the wait below would fail.
      const bar = await shown("slider", "موضع التشغيل").elementHandle();
      const playsPast = (seconds: number) =>
        page.waitForFunction(([at, least]) => Number(at!.ariaValueNow) > least, [bar, seconds] as const);
      await playsPast(0);
      await endPhase(page, "focus");
      // Reads the position after the round has ended and waits for a later one. A position that
      // was merely kept, with the sound stopped, would not pass.
      await playsPast(Number(await bar!.getAttribute("aria-valuenow")));
    });
    await press("رجوع", "إيقاف المشغّل وإغلاقه");

    await beginRound(4);
    await step("import", async () => {
      await openTab(/^المؤقت/);
      await press("فتح الإعدادات", "الخصوصية والبيانات");
      await pickBackup(page, asPlainFile(fullBackup()));
      await press(preferences.backup.importConfirm);
      // The first confirmation meets a running round and gives only a hint. After the round's end,
      // the same dialog must still be the single one open, and the same button now imports.
      await see(preferences.backup.activeSessionHint);
      await endPhase(page, "focus");
      assert.equal(await countDialogs(page), 1);
      await press(preferences.backup.importConfirm);
      await see(preferences.backup.importSuccessTitle);
    });

    // The end of the last round was held back by the import. Its summary comes only after the
    // settings are left.
    await step("summary", async () => {
      await press(appStrings.common.done, "رجوع", "رجوع");
      await see(SUMMARY);
    });
    await step("today", async () => {
      await press(/^متابعة$/, "فتح لوحة الجلسة");
      // The four rounds, and the backup's one.
      await see(focusGoal.rowValue(5 * 25 * 60));
    });
    // A second match would mean that going back had put another timer page on top of the first.
    assert.equal(await page.locator('[aria-label="مدة جولة التركيز"]').count(), 1);
  },
  { now: "2026-03-02T09:00:00+02:00" },
);

journey(
  "Only the prayer interrupts a round, its dialogs come one by one, and midnight begins a new day",
  async ({ page, step, servers }) => {
    const { press, see, shown, tap } = studySteps(page);
    const news = servers.service(campaigns);
    // The minutes count from 19:00: 10 gives 1150 minutes of the day, or 19:10, and 50 gives 1190,
    // or 19:50.
    const remindedAt = (id: string, minutes: number) =>
      testHabit("", { id, reminderEnabled: true, reminderMinutes: 19 * 60 + minutes });
    const shownTags = async (time: string, count: number) =>
      (await shownBy(page, `2026-03-02T${time}:00+02:00`, count)).map(({ tag }) => tag);
    async function passMidnightOf(day: string) {
      // T24:00 is the first instant of the next day. fastForward takes a duration, so the page's
      // own present time is subtracted; the added minute lands at 00:01.
      const midnight = Date.parse(`${day}T24:00:00+02:00`);
      await page.clock.fastForward(midnight + MINUTE - (await page.evaluate(() => Date.now())));
    }
    news.publish(CAMPAIGNS.cycle);
    // An init script runs only in documents loaded after it is added, so this must come before the
    // home page opens.
    await page.addInitScript(watchNotifications);
    // One habit is due while the round runs and the other after it, which makes the difference
    // visible.
    await openHome(page, 1, {
      "@ostrel/prayer-reminders/v1": { version: 1, preferences: testPreferences() },
      "@vererazu/habits-v1": testData(remindedAt("h-during", 10), remindedAt("h-after", 50)),
    });
    await weekIsScheduled(page);
    await startCycle(page);
    const ISHA = "prayer-reminder-v1:2026-03-02:isha";
    // The habit due at 19:10 is missing by 19:15: during the round, only the prayer comes through.
    assert.deepEqual(await shownTags("19:15", 1), [ISHA]);

    await step("behind a sheet", async () => {
      await press("فتح أصوات التركيز");
      await shown("tab", "القرآن").waitFor();
      await endPhase(page, "focus");
      await page.getByLabel("مدة جولة التركيز").waitFor({ state: "attached" });
      await page.clock.runFor(1000);
      // The second on the page's clock gives a summary time to appear. It must wait behind the
      // sheet instead.
      assert.equal(await countDialogs(page), 1);
    });
    await step("summary", async () => {
      await page.keyboard.press("Escape");
      await see(SUMMARY);
      // No event yet: the campaign must not count as seen while the summary is in front.
      assert.deepEqual(news.events(), []);
    });
    await step("campaign", async () => {
      await press(/^متابعة$/);
      await see("دورة كاملة، أحسنت");
    });
    await page.keyboard.press("Escape");
    // The full list again, not just what is new. The reminder of 19:50 came, and that of 19:10 was
    // not made up for.
    assert.deepEqual(await shownTags("19:51", 2), [ISHA, "habit-review-v1-2026-03-02-1190"]);

    await step("midnight on home", async () => {
      await press("فتح لوحة الجلسة");
      await see(focusGoal.rowValue(25 * 60));
      await passMidnightOf("2026-03-02");
      // The 1500 seconds belong to the day that has passed. The exact match keeps a longer text
      // that contains the zero value from passing.
      await page.getByText(focusGoal.rowValue(0), { exact: true }).waitFor();
    });
    await page.keyboard.press("Escape");
    await step("midnight in the habits", async () => {
      await tap(shown("tab", /^العادات/));
      await tap(page.getByRole("checkbox").first());
      // The locator searches again at each use, so the last wait ends once no ticked box is left,
      // even if the list was drawn anew.
      const tick = page.getByRole("checkbox", { checked: true });
      await tick.waitFor();
      // The page is already on 3 March after the step before, so this is the next midnight.
      await passMidnightOf("2026-03-03");
      await tick.waitFor({ state: "detached" });
    });
  },
  { now: "2026-03-02T19:00:00+02:00" },
);

journey(
  "Back from a page that was opened by its address leads to its parent, and an exercise has a plain address",
  async ({ page }) => {
    const { press, see, shown, tap } = studySteps(page);
    // Compares the path and the query as a whole, so a leftover parameter in the address fails the
    // wait.
    const isAt = (address: string) => page.waitForURL((url) => url.pathname + url.search === address);
    // Opened directly, the page has no earlier page of the app to return to, so back must find the
    // parent by itself.
    await page.goto("/cards-paste");
    await press("رجوع");
    await isAt("/cards");

    await tap(shown("tab", /^المؤقت/));
    await press(mentalExercises.readinessSheet.capsuleAccessibility, /^التركيز البصري/);
    await see(mentalExercises.visualFocus.start);
    await isAt("/readiness/visual-focus");
    await press(mentalExercises.back);
    await isAt("/readiness");
    assert.equal(await page.locator('[aria-label="مدة جولة التركيز"]').count(), 1);
  },
  { now: "2026-03-02T09:00:00+02:00", withoutServers: true },
);
