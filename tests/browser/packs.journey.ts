/*
 * Follows card packs from the catalog to a reminder, against test servers that can be stopped,
 * stalled or made to refuse. What the app keeps for itself is proved by reloading while a server
 * is down or holds its answer back, and by counting the requests that arrived. Time belongs to the
 * page's fake clock, which the journeys push forward to reach deadlines and reminders. For that
 * reason the worker that would wake the page is replaced by a timer of the page.
 */
import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { appStrings } from "../../src/core/texts/appStrings";
import files from "../servers/packs/files.json";
import type { ShelfCard } from "../servers/packs/shelfPack";
import cardPacks, { CATALOG_ROUTE, PACK_CONTENT_ROUTE } from "../servers/services/cardPacks";
import { journey } from "./journey";
import { storedRecord } from "./storedRecord";
import { studySteps } from "./studySteps";
import { visit } from "./visit";

const { library, pack: packTexts, reminder, review } = cardsStrings;
const NOW = "2026-03-02T09:00+02:00";
const HOUR = 3_600_000;

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).last();
/**
 * Matched by its beginning only, because the label goes on after the title.
 */
const reminderRow = (page: Page) => button(page, new RegExp(`^${reminder.dailyTitle}`));
const reminderSwitch = (page: Page) => page.getByRole("switch", { name: reminder.enabled });

async function addPack(page: Page, id: string) {
  await page.goto(`/cards-pack?id=${id}`);
  await button(page, /^أضف إلى/).click();
  // The return to the cards shows that the pack has been added, so callers may open its deck right
  // away.
  await page.waitForURL((url) => url.pathname === "/cards");
}

/** Two presses within a moment count as one, so the clock moves between them. */
async function answer(page: Page, grade: string) {
  for (const name of [review.showAnswer, grade]) {
    await button(page, name).waitFor();
    await page.clock.fastForward(1000);
    await button(page, name).click();
  }
  // Waits for the next question, so this may only be used while another card follows the graded
  // one.
  await button(page, review.showAnswer).waitFor();
}

journey(
  "A pack's deck, clips and catalog are there without the server",
  async ({ page, servers, step, reload }) => {
    await addPack(page, "cp-7");
    await visit(page, "/cards-review?deck=d-cp-7&first=1");
    // Played once while the server is up; the same press must work again after the server has
    // stopped and the page has been loaded anew.
    await button(page, review.listen).click();

    servers.stop();
    await reload();
    await page.getByText("focus").first().waitFor();
    await step("clip", () => button(page, review.listen).click());
    await visit(page, "/cards");
    await step("stored catalog", () => page.getByText("اختبار القدرات").first().waitFor());

    servers.resume();
    // One word comes and one goes, which is what the notice of one added and one retired card
    // below reports.
    servers.service(cardPacks).revise("cp-7", { add: [["effort", "جهد"]], retire: ["habit"] });
    await visit(page, "/cards-deck?id=d-cp-7");
    await step("revision", () => page.getByText(packTexts.updated(1, 1)).waitFor());
  },
);

journey("The next start fetches only the pictures that are missing", async ({ page, servers, step }) => {
  const { triangle, cell, water } = files.pictures;
  const route = ({ id }: { id: string }) => `GET /*/${id}.jpg` as const;
  // The order matters: the spoiled picture belongs to the last card, so the first one in the
  // review has a sound picture to show.
  const cards = [cell, triangle, water].map((frontImage, index): ShelfCard => [
    `الشكل ${index + 1}`,
    "رسم",
    { frontImage },
  ]);
  servers.service(cardPacks).addPack({ number: 20, title: "أشكال", chapters: { رسوم: cards } });
  servers.service(cardPacks).spoilFile(`${water.id}.jpg`);

  await addPack(page, "cp-20");
  // The spoiled picture must have been asked for before the page is left, or the request after the
  // reload would be the first and not the second.
  await servers.waitFor(route(water));
  await page.goto("/cards-review?deck=d-cp-20&first=1");
  await step("picture", () => page.getByTestId("review-card").locator('img[src^="blob:"]').waitFor());
  await servers.waitFor(route(water), 2);
  // The two pictures that arrived were kept: over both starts they were requested once each, the
  // spoiled one twice.
  assert.deepEqual(
    [cell, triangle].map((picture) => servers.received(route(picture)).length),
    [1, 1],
  );
});

journey(
  "A pack that does not arrive says why and leaves no deck; the exam's second pack takes its date",
  async ({ page, servers, step, reload }) => {
    const { press, see, seeButton, study, shown } = studySteps(page);
    await page.goto("/cards");
    await press(library.showAll, /^القدرات: التأسيس/);

    servers.stallNext(PACK_CONTENT_ROUTE, "body");
    await press(/^ابدأ أول/);
    // The clock may jump only once the request is under way, as a deadline that has not begun
    // cannot run out.
    await servers.waitFor(PACK_CONTENT_ROUTE);
    await page.clock.fastForward(45_000);
    await step("too slow", () => see(packTexts.errors.connection));
    servers.breakNext(PACK_CONTENT_ROUTE);
    await press(/^ابدأ أول/);
    await see(packTexts.errors.server);
    servers.failNext(PACK_CONTENT_ROUTE, { status: 429 });
    await press(/^ابدأ أول/);
    await see(packTexts.errors.busy);
    // Three failures in a row must not have left a deck that could be opened.
    assert.equal(await shown("button", packTexts.open).count(), 0);

    // Each disturbance above was spent on one request, so this fourth try gets through.
    await press(/^ابدأ أول/);
    await study(5);
    await press("الأحد 14 مارس", "احفظ الموعد");
    // The clock stands on 10 March, and 14 - 10 gives the four days.
    await see("باقي 4 أيام");
    await visit(page, "/cards-review?deck=d-cp-1&more=1");
    await study(7);
    await see(review.reviewed(7));
    await reload();
    await step("no further cards unasked", () => see(cardsStrings.deck.nothingToday));
    await addPack(page, "cp-2");
    await visit(page, "/cards-deck?id=d-cp-2");
    await step("same date", () => seeButton(/موعد الامتحان.*14 مارس/));
  },
  { now: "2027-03-10T10:00+02:00" },
);

journey(
  "Two views share the catalog's request, and a refused region takes the stored catalog away",
  async ({ page, servers, step, reload }) => {
    const { press, seeButton, shown } = studySteps(page);
    const CATALOG_KEY = "@ostrel/cards/pack-catalog/v1";
    // The answer is held until the function returned here is called. Both views are thus open and
    // in need of the catalog while the one request is still on its way.
    const answerCatalog = servers.stallNext(CATALOG_ROUTE);
    await page.goto("/cards");
    await press("ابدأ بمجموعات جاهزة");
    await page.getByRole("heading", { name: library.title }).waitFor();
    answerCatalog();
    await seeButton(/^القدرات: التأسيس/);
    assert.equal(servers.received(CATALOG_ROUTE).length, 1);
    await press("رجوع");
    await seeButton(/^اختبار القدرات،/);
    assert.ok(await storedRecord(page, CATALOG_KEY));

    servers.service(cardPacks).refuseRegion();
    const refuse = servers.stallNext(CATALOG_ROUTE);
    // The stored catalog has to show while the answer is pending. Only the refusal itself may take
    // it off the screen and out of storage.
    await reload();
    await seeButton(/^اختبار القدرات،/);
    refuse();
    await step("refused", () => shown("button", /^اختبار القدرات،/).waitFor({ state: "hidden" }));
    assert.equal(await storedRecord(page, CATALOG_KEY), undefined);
  },
  { now: NOW, window: "tablet" },
);

/** The worker that wakes the page knows nothing of a journey's clock; this one is timed by the page. */
function watchNotifications() {
  const RealWorker = Worker;
  class Alarm {
    timer = 0;
    onmessage = () => {};
    postMessage(delay: number | null) {
      // A new message replaces the alarm that was set, and null only cancels it.
      clearTimeout(this.timer);
      if (delay !== null) this.timer = window.setTimeout(() => this.onmessage(), delay);
    }
  }
  const shown: Notification[] = [];
  Object.assign(globalThis, {
    shown,
    Worker: function (address: string, options?: WorkerOptions) {
      return String(address).endsWith("alarm.js") ? new Alarm() : new RealWorker(address, options);
    },
    Notification: class extends Notification {
      constructor(title: string, options?: NotificationOptions) {
        super(title, options);
        shown.push(this);
      }
    },
  });
}
/**
 * Only tells the compiler of the list that the function above puts on the page's global object;
 * the callbacks that read it run in the page.
 */
declare const shown: Notification[];

journey(
  "The app opens on the cards after an answer, and reminds of the forgotten card at the chosen time",
  async ({ page, step }) => {
    await page.addInitScript(watchNotifications);
    await page.goto("/cards-pack?id=cp-3");
    await button(page, /^ابدأ أول/).click();
    await answer(page, review.again);

    await page.goto("/");
    await step("opens on the cards", () => reminderRow(page).click());
    await reminderSwitch(page).click();
    await reminderSwitch(page).and(page.locator("[aria-checked=true]")).waitFor();
    await button(page, reminder.time).click();
    const wheel = page.getByRole("slider", { name: reminder.time });
    await wheel.getByText(/8:10.*م/).click();
    // Minutes since midnight: 20 × 60 + 10 = 1210 for ten past eight in the evening. The focus is
    // awaited too, or the arrow key would go elsewhere; it then takes off five minutes, to 1205.
    await wheel.and(page.locator('[aria-valuenow="1210"]:focus')).waitFor();
    await page.keyboard.press("ArrowUp");
    await step("wheel", () => wheel.and(page.locator('[aria-valuenow="1205"]')).waitFor());
    await button(page, /^تم$/).click();
    await step("set", () =>
      page.locator(`[aria-label^="${reminder.dailyTitle}"][aria-label*="8:05"]`).waitFor(),
    );
    await button(page, cardsStrings.review.close).click();

    // From about 9:00 this leads to 19:50, before the chosen 20:05, so nothing may have been
    // shown. The next 20 minutes pass that time.
    await page.clock.fastForward(11 * HOUR - 10 * 60_000);
    assert.equal(await page.evaluate(() => shown.length), 0);
    await page.clock.fastForward(HOUR / 3);
    await page.waitForFunction((title) => shown[0]?.title === title, reminder.notificationTitle);
    await page.evaluate(() => shown[0]!.dispatchEvent(new Event("click")));
    await step("tapped", () => button(page, review.showAnswer).waitFor());
    assert.match(page.url(), /cards-review\?reminder=1/);
  },
  { now: NOW, permissions: ["notifications"], window: "desktop" },
);

journey(
  "Without servers or a permission the cards tab is whole, and says why it cannot remind",
  async ({ page, servers, step }) => {
    await page.goto("/cards");
    await reminderRow(page).click();
    await reminderSwitch(page).click();
    await step("refused", () => page.getByText(reminder.deniedInBrowser).waitFor());
    assert.equal(await reminderSwitch(page).getAttribute("aria-checked"), "false");
    // The page must not even have tried to reach a server.
    assert.deepEqual(servers.received(), []);
  },
  { withoutServers: true, window: "small", dark: true },
);

journey(
  "A damaged reminder stays as it is and is retried from the settings, which also hide the tab",
  async ({ page, step }) => {
    const { press, see, shown, tap } = studySteps(page);
    const REMINDER_KEY = "@ostrel/cards/reminder/v1";
    const cardsTab = shown("tab", /^البطاقات/);
    // A sound record to be read later: 457 minutes are 7 × 60 + 37, which the screen has to show
    // as 7:37.
    const whole = {
      version: 1,
      enabled: true,
      timeMinutes: 457,
      offerUsed: true,
      lastOpenedAt: 0,
      lastBatchAt: null,
    };
    // Before the app runs, which writes the record at every start.
    await page.goto("/metadata.json");
    await storedRecord(page, REMINDER_KEY, "{broken");
    await page.goto("/");
    await cardsTab.waitFor();

    await press("فتح الإعدادات", /^البطاقات/, new RegExp(`^${reminder.title}`), reminder.retry);
    await step("damaged", () => see(appStrings.unreadable.cardReminder.failed));
    // The failed reading must leave the damaged text untouched and not put a fresh record in its
    // place.
    assert.equal(await storedRecord(page, REMINDER_KEY), "{broken");
    await storedRecord(page, REMINDER_KEY, JSON.stringify(whole));
    await press(reminder.retry);
    await step("read again", () => reminderSwitch(page).and(page.locator("[aria-checked=true]")).waitFor());
    await see(/7:37/);

    await press(review.close);
    await tap(shown("switch", cardsStrings.settings.showInTabBar));
    await press("رجوع", "رجوع");
    await shown("tab", /^المؤقت/).waitFor();
    assert.equal(await cardsTab.count(), 0);
  },
  { now: NOW, permissions: ["notifications"], window: "small" },
);
