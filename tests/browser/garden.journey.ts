/*
 * Grows flowers by living through focus rounds and checks where they turn up: on the islet, on
 * home, in the summary and in the garden with its book and islands. Journeys that need a past
 * write records into the storage first, either before the app starts or followed by a reload,
 * because the app has to read them as its own. The helpers move the page's clock, and one that
 * stops it leaves it stopped until the journey resumes it. Within a journey the rounds build on
 * each other, so a changed duration shifts what comes after it.
 */
import assert from "node:assert/strict";
import { readFileSync } from "node:fs";
import type { Page } from "playwright-core";
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { journey } from "./journey";
import { storeBeforeStart, storedRecord } from "./storedRecord";

const INTENTION = "قراءة الفصل الثالث";
const HEAD = "@vererazu/focus-growth/v4";
/** A garden as earlier versions stored it. */
const WHOLE = "@vererazu/focus-growth/v3";
const MINUTE = 60_000;
/** A Monday; the week began on Saturday. */
const now = "2026-03-02T09:00:00";

const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name, exact: true });
const wylaSays = (page: Page, name: string | RegExp) =>
  page.getByTestId("companion-speech-bubble").getByRole("button", { name }).waitFor();
/**
 * Matches all flowers at once. Waiting on it without an index passes for exactly one flower, since
 * Playwright refuses several matches; nth(7) asks for at least eight.
 */
const isletFlowers = (page: Page) => page.getByTestId(/^islet-flower-/);

async function press(page: Page, name: string | RegExp) {
  // Sheets can lie over a page that has a button of the same name, and the last match is the one
  // later in the document.
  await button(page, name).last().click();
  // Past the time in which a second tap counts as a slip.
  await page.clock.runFor(700);
}

/** At its rim: Wyla and the pot have the middle. */
async function openFromIslet(page: Page) {
  await button(page, "افتح حديقتي").click({ position: { x: 20, y: 30 } });
  await page.clock.runFor(700);
}

/** Lets time jump and lives through the last seconds. */
async function pass(page: Page, minutes: number) {
  await page.clock.fastForward(minutes * MINUTE - 2000);
  await page.clock.runFor(3000);
}

/** How many pictures of the plant are seen one after the other. */
async function countFrames(page: Page, duration: number) {
  // Samples the plant every 100 ms and keeps the different sets of visible pictures, so 2500 ms
  // give 25 samples. A fade from one picture to the next can count three times: the first, both
  // together, the second.
  const seen = new Set<string>();
  for (let time = 0; time < duration; time += 100) {
    await page.clock.runFor(100);
    const pictures = await page.getByTestId("growing-plant").evaluate((plant) => {
      // Opacity is not inherited in the computed style, so a picture inside a faded wrapper would
      // still report 1. The walk therefore checks each ancestor up to the plant, whose own opacity
      // is left out.
      const isSeen = (part: Element): boolean =>
        part === plant || (Number(getComputedStyle(part).opacity) > 0.5 && isSeen(part.parentElement!));
      return [...plant.querySelectorAll("img")].filter(isSeen).map((picture) => picture.src);
    });
    seen.add(pictures.join());
  }
  return seen.size;
}

/** Stops the time just before the end of a round of so many minutes. */
async function growBud(page: Page, minutes: number) {
  // Reckons from the start of the round, so it must be called right after it: for 25 minutes the
  // jump covers 20.
  await page.clock.fastForward(0.8 * minutes * MINUTE);
  // The bud loads the flower's frames ahead, and then they all have to play.
  await page.getByTestId("growing-plant").locator("img").nth(14).waitFor({ state: "attached" });
  await page.waitForLoadState("networkidle");
  await page.clock.runFor(1000);
  // The clock stands still half a second before the end. The caller's next run thus goes over the
  // end itself and sees the opening from its first picture.
  await page.clock.pauseAt((await readRoundEnd(page)) - 500);
}

async function startFocus(page: Page) {
  await page.goto("/");
  await page.getByLabel("نية التركيز").fill(INTENTION);
  await button(page, "ابدأ التركيز").click();
  await press(page, "ابدأ بلا تنبيه");
  await page.getByRole("tab").first().waitFor({ state: "detached" });
}

async function showControls(page: Page) {
  await page.clock.runFor(2500);
  await page.touchscreen.tap(20, 60);
  await page.clock.runFor(400);
}

async function readRoundEnd(page: Page): Promise<number> {
  // The end comes from the app's own stored state, in milliseconds, so the seconds that earlier
  // steps used up need not be added together.
  return JSON.parse((await storedRecord(page, "@vererazu/timer-state-v6"))!).endsAt;
}

/**
 * Builds a garden of at most eight plants, as there are eight names to slice from. Plant 3 gets
 * the id "3:1" and is completed at 03:00 on the given day. What is passed as more is spread last
 * and so wins over the defaults.
 */
function growGarden(count: number, day: string, more: object) {
  const species = ["jasmine", "rose", "iris", "tulip", "daisy", "anemone", "rose", "hibiscus"];
  const plants = species.slice(0, count).map((name, index) => ({
    id: `${index + 1}:1`,
    completedAt: new Date(`${day}T0${index + 1}:00:00+02:00`).getTime(),
    durationSeconds: 1500,
    intentionText: "مراجعة الأحياء",
    look: { species: name, color: "light", dew: false },
  }));
  const flags = { introSeen: false, firstBloomSeen: false, display: "normal" };
  return JSON.stringify({
    version: 3,
    plants,
    cycles: {},
    active: null,
    pausedRound: null,
    ...flags,
    ...more,
  });
}

/** The width and height of the picture that the button saves. */
async function savePicture(page: Page, name: string) {
  // The picture is drawn from a copy of the view, which has to bring the app's font along.
  await page.evaluate(() => {
    // The original is kept and still does the work; the wrapper just looks at its result and
    // reports a missing font on the page's console. It is a plain function because it has to pass
    // on the serializer as this. A reload takes the wrapper away.
    const { serializeToString } = XMLSerializer.prototype;
    XMLSerializer.prototype.serializeToString = function (node) {
      const copy = serializeToString.call(this, node);
      if (!/@font-face[^}]*Tajawal/.test(copy)) console.error("The picture has no font.");
      return copy;
    };
  });
  // The wait starts before the press, or a quick download could be over before anyone listens.
  const download = page.waitForEvent("download");
  await press(page, name);
  const picture = readFileSync(await (await download).path());
  assert.equal(picture.toString("latin1", 1, 4), "PNG");
  // A PNG keeps its width and height as big-endian numbers at bytes 16 and 20, right at the start
  // of its header chunk.
  return [picture.readUInt32BE(16), picture.readUInt32BE(20)];
}

journey(
  "Home shows today's flowers, which open the garden, and an empty garden leads back to the timer",
  async ({ page, step, reload }) => {
    await page.goto("/");
    await step("empty", () => press(page, "أزهار اليوم: 0"));
    await press(page, "ازرع أول نبتة اليوم");
    await page.getByText("كيف تنمو؟").waitFor({ state: "detached" });
    // From the day's goal too, past the two sheets that lie over the timer.
    await press(page, "فتح لوحة الجلسة");
    await press(page, /^هدف تركيزك اليومي/);
    // Until it is there, the only such button is the one on home.
    await page.getByText("نحسب وقت التركيز وحده، دون الراحات.").waitFor();
    await press(page, "أزهار اليوم: 0");
    await press(page, "ازرع أول نبتة اليوم");
    await button(page, "إغلاق لوحة الجلسة").waitFor({ state: "detached" });

    // The id "8:1" belongs to the eighth plant, the hibiscus, which is why the news after the
    // reload speak of that flower.
    await storedRecord(page, WHOLE, growGarden(8, "2026-03-02", { unseen: ["8:1"] }));
    await reload();
    // The news take the place of the sheet's handle.
    await step("news", () => page.getByText(/^أول وايلا الكركديه/).waitFor());
    for (const size of [
      { width: 360, height: 640 },
      { width: 320, height: 568 },
      { width: 390, height: 844 },
    ]) {
      await page.setViewportSize(size);
      await button(page, "فتح لوحة الجلسة").waitFor();
      await step(`home-${size.width}`, () => page.getByText("+3").waitFor());
      const { y: tabs } = (await page.getByRole("tablist").boundingBox())!;
      for (const text of ["أزهار اليوم", "جلستك"]) {
        // Measures the letters and not the element, whose box may reach further down than its
        // text. Both this and the tabs' top are counted from the top of the viewport.
        const foot = await page.getByText(text, { exact: true }).evaluate((element) => {
          const letters = document.createRange();
          letters.selectNodeContents(element);
          return letters.getBoundingClientRect().bottom;
        });
        assert.ok(foot <= tabs, `"${text}" lies under the tabs`);
      }
    }
    await press(page, "أزهار اليوم: 8");
    await step("garden", () => page.getByLabel("منذ البداية: 8").waitFor());
    // Below it the flowers move to another row.
    await page.setViewportSize({ width: 360, height: 640 });
    await page.clock.runFor(1000);
    assert.ok(await page.getByLabel("منذ البداية: 8").isVisible(), "the garden stays open");
  },
  { now, window: "small" },
);

journey(
  "The flower of a cycle's only round opens before the summary covers it, and home then says what it is",
  async ({ page, step }) => {
    // With one round to a cycle and no long break, the first flower and the summary fall due at
    // the same moment.
    const settings = {
      ...createVererazuSettings("icebreaker"),
      roundsBeforeLongBreak: 1,
      longBreakMinutes: 0,
    };
    await storeBeforeStart(
      page,
      ["@vererazu/settings-v1", JSON.stringify(settings)],
      ["@vererazu/focus-reminder-v1", JSON.stringify({ completedFocusSessions: 1 })],
    );
    await startFocus(page);
    await growBud(page, settings.focusMinutes);
    const summary = page.getByText("حصيلة تركيزك");
    await step("bloom", async () => {
      // The clock stands 500 ms before the end, so these 2500 ms show two seconds of opening. Then
      // it stands still again, and the summary must not have come yet.
      assert.ok((await countFrames(page, 2500)) > 8, "the flower opens");
      assert.equal(await summary.count(), 0);
    });
    await page.clock.resume();
    await step("summary", async () => {
      await summary.waitFor();
      await page.getByText(INTENTION).last().waitFor();
      await page.clock.runFor(2500);
    });
    await press(page, "متابعة");
    await step("news", () => page.getByText("أول وايلا الياسمين في حديقتك · 1 من 28.").click());
    await page.getByLabel("منذ البداية: 1").waitFor();
    await page.keyboard.press("Escape");
    await step("card", () => page.getByText("هل تريد موعدًا ثابتًا للتركيز؟").waitFor());
    await page.mouse.move(180, 200);
    await page.mouse.wheel(0, 600);
    await press(page, "أزهار اليوم: 1");
  },
  { now, window: "small" },
);

journey(
  "Rounds grow flowers on the islet, and the garden keeps them",
  async ({ page, step, reload }) => {
    await startFocus(page);
    await step("first-flower", async () => {
      await growBud(page, 25);
      assert.ok((await countFrames(page, 3000)) > 8, "the flower opens at once");
      await page.clock.resume();
      await wylaSays(page, /^انظر، أزهرت أول نبتة لك/);
      await wylaSays(page, "أول وايلا الياسمين في حديقتك · 1 من 28.");
    });
    await step("garden", async () => {
      await page.clock.runFor(5000);
      await openFromIslet(page);
      await page.getByLabel("منذ البداية: 1").waitFor();
      await page.clock.runFor(700);
    });
    await step("card", async () => {
      await press(page, `وايلا الياسمين · ${INTENTION}`);
      await page.getByText("الأولى من نوعها في حديقتك · 1 من 28").waitFor();
    });
    const [width = 0] = await savePicture(page, "مشاركة");
    assert.ok(width > 600);
    await step("book", async () => {
      await page.keyboard.press("Escape");
      await button(page, "مشاركة").waitFor({ state: "detached" });
      await page.getByRole("tab", { name: "الدفتر" }).click();
      await page.getByText("المكتشفة: 1 من 28").waitFor();
      await page.getByText("0 من 10 ساعات").waitFor();
    });

    await reload();
    await page.getByTestId("growing-plant").waitFor();
    await pass(page, 5);
    await isletFlowers(page).waitFor();
    await press(page, "ابدأ الجولة 2");
    await showControls(page);
    await press(page, "إيقاف مؤقت");
    await press(page, "متابعة");
    // This leaves under a minute of the 25. The end is read after the pause and the going on, so
    // that any shift they bring is in it, and the clock then stops half a second past it.
    await pass(page, 24);
    // In the middle of its opening: the flower waits until Wyla is back.
    await page.clock.pauseAt((await readRoundEnd(page)) + 500);
    await reload();
    await page.clock.resume();
    await wylaSays(page, /· 2\sمن 28\.$/);
    // Said once, and only with flowers round him: not in the first break, for all its reload.
    await wylaSays(page, /^أزهار أسبوعك تنمو هنا/);
    for (const round of [3, 4]) {
      await pass(page, 5);
      await press(page, `ابدأ الجولة ${round}`);
      await pass(page, 25);
      if (round === 3) await wylaSays(page, /وعليها قطرات ندى/);
    }
    await step("summary", async () => {
      await page.getByLabel("أزهار مكتسبة: 4").waitFor();
      await page.getByText("نادرة", { exact: true }).waitFor();
      // Four flowers came out of the cycle, and three of them are marked as new. The count does
      // not wait; the lines above make sure the list is there.
      assert.equal(await page.getByText("جديدة", { exact: true }).count(), 3);
      await page.clock.runFor(2500);
    });
    await step("garden-over-summary", async () => {
      await press(page, "حديقتي");
      await page.getByLabel("منذ البداية: 4").waitFor();
      await page.clock.runFor(700);
      await press(page, /^وايلا عبّاد الشمس/);
      await page.getByText("زهرة نادرة ظهرت لأنك أكملت دورة كاملة").waitFor();
    });
  },
  { now },
);

journey(
  "The first flower of a new week puts the old meadow away as an island",
  async ({ page, step }) => {
    // The flowers date from a Thursday in the week of Saturday, 21 February; weekStartDay 6 is
    // Saturday when Sunday is 0. On 2 March that week is over, yet its eight flowers still stand
    // on the islet until a new one takes it.
    const garden = growGarden(8, "2026-02-26", { meadow: { week: "2026-02-21", weekStartDay: 6 } });
    await storeBeforeStart(page, [WHOLE, garden]);

    await step("old-week", async () => {
      await startFocus(page);
      await isletFlowers(page).nth(7).waitFor();
    });
    await step("new-week", async () => {
      await pass(page, 25);
      // The new flower stands in the pot until the next round, and only then takes the islet.
      await pass(page, 5);
      await press(page, "ابدأ الجولة 2");
      // No second flower means the old ones have gone, but also holds for an empty islet. The next
      // line therefore asks for exactly one.
      await isletFlowers(page).nth(1).waitFor({ state: "detached" });
      await isletFlowers(page).waitFor();
      await wylaSays(page, "حفظتُ جزيرة أسبوعك الماضي");
      await pass(page, 25);
    });
    await step("island", async () => {
      await openFromIslet(page);
      await button(page, "أسبوع 21 – 27 فبراير 2026، 8 أزهار").scrollIntoViewIfNeeded();
      await page.clock.runFor(700);
    });
    await step("photo", () => press(page, "افتح صورة أسبوع 21 – 27 فبراير 2026"));
    // The picture for a story has a fixed size, whatever the window.
    assert.deepEqual(await savePicture(page, "مشاركة في القصة"), [1080, 1920]);
    await page.keyboard.press("Escape");
    await page.getByRole("tab", { name: "الدفتر" }).click();
    await step("nearest", () => page.getByText("أكمل جولة في نية «مراجعة الأحياء» من جديد").waitFor());
  },
  { now, dark: true },
);

journey(
  "A damaged garden says so, stays untouched until it is repaired, and stops neither the timer nor the summary",
  async ({ page, step }) => {
    const damaged = '{"layout":1,"pieces":1,"state":{}}';
    await storeBeforeStart(page, [HEAD, damaged]);
    await startFocus(page);
    await pass(page, 25);
    await page.getByText("راحة قصيرة").waitFor();
    await showControls(page);
    // On a short phone the controls stand on the islet, and each keeps its own taps.
    await button(page, "افتح حديقتي").click({ position: { x: 20, y: 30 }, trial: true });
    await step("answer", async () => {
      await press(page, "إنهاء الجلسة");
      await press(page, "أنهِ الجلسة");
      await page.getByText("حصيلة تركيزك").waitFor();
      await page.clock.runFor(2500);
      await press(page, "أنجزتها");
      await page.getByText("أنجزت نيتك ✓").waitFor();
      await press(page, "متابعة");
    });
    await step("row", () => press(page, "فتح لوحة الجلسة"));
    await step("damaged", async () => {
      await press(page, "حديقتي، تعذّر حفظ الغرس");
      await page
        .getByRole("alert")
        .getByText(/تلف جزء من سجل الحديقة/)
        .waitFor();
    });
    // Compared letter by letter: a finished round, an answered summary and a look into the garden
    // have not written over the record.
    assert.equal(await storedRecord(page, HEAD), damaged);

    // The round's flower has waited for the garden.
    await press(page, "إصلاح الحديقة");
    // The app begins anew.
    await button(page, "إصلاح الحديقة").waitFor({ state: "detached" });
    await press(page, "فتح لوحة الجلسة");
    await step("settings", async () => {
      // The first name already counts one flower, so the round lived through with the damaged
      // garden has been planted after the repair.
      for (const name of ["حديقتي، زهرة واحدة", "كيف تنمو؟", "إعدادات وايلا"]) await press(page, name);
      await page.getByText("ما يتذكره وايلا").waitFor();
      // Home's sheet must not lie over the page.
      await button(page, "إغلاق لوحة الجلسة").waitFor({ state: "detached" });
    });
  },
  { now, window: "small" },
);
