/*
 * These journeys create, record, review, complete and repair habits under a clock that starts at
 * NOW. The first makes its habit through the form; the others write a record into storage before
 * the page loads, built by habit() and stored(). Most actions are then checked through the credit
 * a card shows, so the expected numbers follow from the letters given to habit(). Passing time is
 * simulated, which lets a journey skip days or hold the clock between two taps.
 */
import assert from "node:assert/strict";
import type { Locator, Page } from "playwright-core";
import { journey } from "./journey";
import { storeBeforeStart } from "./storedRecord";

/** A Thursday; the week begins on Saturday. */
const NOW = "2026-03-05T09:00:00+02:00";
const DAY_MS = 86_400_000;

/**
 * When several buttons share a name, the last in document order is taken, as an action on more
 * than one match would throw.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name, exact: true }).last();
/**
 * A card's name begins with its title, a full stop and a space. The title goes into the pattern as
 * it is, so it must hold no characters special to regular expressions.
 */
const card = (page: Page, title: string) => button(page, new RegExp(`^${title}\\. `));
const checks = (page: Page, checked: boolean) => page.getByRole("checkbox", { checked });
const see = (page: Page, text: string | RegExp) =>
  page.getByText(text).filter({ visible: true }).first().waitFor();
/**
 * The number must directly follow its word, so 5 does not match a credit of 15. With several
 * habits, one card showing the credit is enough.
 */
const credit = (page: Page, days: number, target = 30) =>
  button(page, new RegExp(`رصيدك ${days} من ${target}`)).waitFor();
/** Lets the time pass in which a second tap would count as a part of the first. */
const pause = (page: Page) => page.clock.fastForward(400);

/** Its second half comes when the first has had its effect; the clock stands still between them. */
async function doubleTap(page: Page, control: Locator, effect: () => Promise<void>) {
  // A trial click waits until the control can be pressed but does not press it. That wait belongs
  // before the clock stops, since a page in motion may need its timers to come to rest.
  await control.click({ trial: true });
  // Playwright's clock only goes forward, and it keeps running between reading the time and
  // pausing. Twenty seconds ahead is far enough that the moment has not passed already.
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 20_000);
  await control.click();
  await effect();
  // Forced, because the first tap may have changed or covered the control, and the usual checks
  // could wait for something that does not come while the clock stands.
  await control.click({ force: true });
  await page.clock.resume();
}

async function fromMenu(page: Page, item: string) {
  await button(page, "خيارات أخرى").click();
  await page.getByRole("menuitem", { name: item }).click();
}

/** A letter for each day up to yesterday: s a success, m a miss, anything else no entry. */
function habit(id: string, title: string, days: string, fields: object = {}) {
  // The last letter is yesterday. With "ss" and NOW on 5 March, index 0 gives 3 March and index 1
  // gives 4 March; an empty string makes today the first day. The date is cut from UTC, which
  // agrees here because NOW is 07:00 there.
  const dayOf = (index: number) =>
    new Date(Date.parse(NOW) + (index - days.length) * DAY_MS).toISOString().slice(0, 10);
  // A letter missing from this table finds undefined, and the entry is left out, which makes that
  // day an open one.
  const statuses: Record<string, string> = { s: "success", m: "missed" };
  // The given fields are spread last, so they replace the defaults, as a deducting setback does
  // for the keeping one.
  return {
    id: `h-${id}`,
    title,
    goal: "",
    kind: "build",
    createdDay: dayOf(0),
    target: 30,
    setback: { kind: "keep" },
    updatedAt: 1,
    deletedAt: null,
    reminderEnabled: false,
    schedules: [{ from: dayOf(0), weekdays: [0, 1, 2, 3, 4, 5, 6] }],
    entries: [...days].flatMap((letter, index) =>
      statuses[letter] ? [{ day: dayOf(index), status: statuses[letter], note: "", updatedAt: 1 }] : [],
    ),
    ...fields,
  };
}

const stored = (...habits: object[]) => JSON.stringify({ version: 9, reminderMinutes: 1200, habits });

async function openWith(page: Page, text: string) {
  // The record has to be in place before the page loads, so this comes ahead of goto.
  await storeBeforeStart(page, ["@vererazu/habits-v1", text]);
  await page.goto("/habits");
}

journey(
  "A habit is created from a suggestion, recorded, changed and kept",
  async ({ page, step, reload }) => {
    await step("welcome", async () => {
      await page.goto("/");
      await page.getByRole("tab", { name: /العادات/ }).click();
      await see(page, "ابدأ بعادة صغيرة");
    });
    await step("no-title", async () => {
      await button(page, "قراءة 10 صفحات").click();
      // A single space must count as no title.
      await page.getByLabel("ما عادتك؟").fill(" ");
      await button(page, "ابدأ الرحلة").click();
      await see(page, "اكتب اسم العادة.");
      // Filling whichever input has the focus also checks that the refusal put the focus into a
      // field.
      await page.locator("input:focus").fill("قراءة");
    });
    await step("earlier-days", async () => {
      await button(page, "المزيد من الخيارات").click();
      await button(page, /^هل بدأتها من قبل/).click();
      for (let days = 0; days < 5; days += 1) await button(page, "إضافة يوم سابق").click();
      await see(page, "تبدأ رحلتك وفيها 5");
    });
    await step("reminder", async () => {
      await button(page, "العودة إلى العادة").click();
      await button(page, /^التذكير:/).click();
      await page.getByRole("switch", { name: "ذكّرني بهذه العادة" }).click();
      await page.getByRole("slider", { name: "الدقيقة" }).hover();
      // Fifteen rows of 44 pixels take the minutes from 0 to 15. The next line waits for that
      // value before the hour is touched.
      await page.mouse.wheel(0, 15 * 44);
      await page.locator('[role="slider"][aria-valuetext="15"]').waitFor();
      await page.getByRole("slider", { name: "الساعة" }).press("ArrowDown");
    });
    await step("card", async () => {
      await button(page, "العودة إلى العادة").click();
      // Each dot beside the time stands for exactly one character, whatever it is.
      await button(page, /^التذكير: .9:15. م/).waitFor();
      await button(page, "ابدأ الرحلة").click();
      await credit(page, 5);
    });
    await step("recorded", async () => {
      // The five earlier days plus today make 6. If the second tap undid the first, the following
      // line would find no checked box.
      await doubleTap(page, page.getByRole("checkbox"), () => credit(page, 6));
      // Without this pause the next click could pass for part of the double tap. With it, each
      // click counts: 6 to 5, then back to 6.
      await pause(page);
      await checks(page, true).click();
      await credit(page, 5);
      await pause(page);
      await checks(page, false).click();
      await credit(page, 6);
    });
    await step("day", async () => {
      // The third square of the rightmost column.
      const grid = button(page, "اضغط على مربع لتفتح يومه.");
      // Squares repeat every 22 pixels, and 9 reaches into the middle of one. The rightmost column
      // is the present week from Saturday 28 February, so its third square is Monday 2 March.
      await grid.click({ position: { x: (await grid.boundingBox())!.width - 9, y: 2 * 22 + 9 } });
      await see(page, "الاثنين، 2 مارس");
      await button(page, "فاتني").click();
      // This habit keeps its credit on a setback, so the miss costs only the day itself: 6 to 5.
      await see(page, "ينخفض رصيدك من 6 إلى 5");
      await page.getByLabel("ماذا حدث؟").fill("كنت مسافرًا");
    });
    await step("unsaved", async () => {
      await page.getByLabel("ماذا حدث؟").press("Escape");
      await see(page, "لم تحفظ تغييراتك");
    });
    await step("details", async () => {
      await button(page, "تابع التعديل").click();
      await button(page, "احفظ").click();
      await button(page, "2 مارس 2026. فاتك").waitFor();
    });
    await step("kept", async () => {
      await reload();
      await credit(page, 5);
      await button(page, "اضغط على مربع لتفتح يومه.").press("Enter");
      await see(page, "اليوم، 5 مارس");
      await button(page, "رجوع").click();
      await button(page, "2 مارس 2026. فاتك").click();
      // The note was typed before the Escape and the reload, so finding it here covers both the
      // continued edit and the saving.
      assert.equal(await page.getByLabel("ماذا حدث؟").inputValue(), "كنت مسافرًا");
      await button(page, "رجوع").click();
      await button(page, "إغلاق").click();
      await button(page, "تذكير العادات").click();
      await see(page, /9:15/);
    });
  },
  { now: NOW, window: "small", permissions: ["notifications"] },
);

journey(
  "A setback makes the journey longer, and open days are reviewed",
  async ({ page, step }) => {
    // Ten successes from 23 February to 4 March. Thirty days counted from the first end on 24
    // March, the last day the preview may show.
    const sugar = habit("sugar", "سكر أقل", "s".repeat(10), {
      kind: "reduce",
      setback: { kind: "deduct", days: 3 },
      reminderEnabled: true,
    });
    await step("refused", async () => {
      await openWith(page, stored(sugar));
      await see(page, "الإشعارات ممنوعة");
    });
    await step("preview", async () => {
      await card(page, "سكر أقل").click();
      await button(page, "24 مارس 2026. قادم").waitFor();
      assert.equal(await button(page, /^28 مارس/).count(), 0);
      await button(page, "لم ألتزم").click();
      // Three days are deducted, 10 to 7, and today no longer counts as a success. The end
      // therefore moves by 3 + 1 days, from 24 to 28 March.
      await see(page, "ينخفض رصيدك من 10 إلى 7، وتمتد رحلتك 4");
    });
    await step("longer", async () => {
      await button(page, "سجّله").click();
      await button(page, "28 مارس 2026. قادم").waitFor();
      await page.locator('[role="progressbar"][aria-valuenow="7"]').waitFor();
    });
    await step("tip", async () => {
      await button(page, "أضف سبب اليوم الفائت").click();
      await page.getByRole("radio", { name: "نسيت" }).click();
      await see(page, "اربطها بشيء");
    });
    await step("review", async () => {
      // The clock goes from 5 to 10 March. The days from 6 to 9 March are open, which makes 4, as
      // today is not yet due for review.
      await page.clock.fastForward(5 * DAY_MS);
      await page.goto("/habits?review=1");
      await button(page, /^أيام تنتظر تسجيلك: 4/).click();
      assert.equal(new URL(page.url()).search, "");
      // Review goes backwards from 9 March. The second tap must not answer 8 March, which by then
      // is on show with the same buttons.
      await doubleTap(page, button(page, "التزمت"), () => see(page, "الأحد، 8 مارس"));
    });
    const place = async () => {
      const answer = button(page, "لم ألتزم");
      // Once the sheet rests. On a busy machine one that still slides can look so for a moment.
      const heights: number[] = [];
      // Stops once the last three heights agree: 400, 380, 380, 380 ends after the fourth. Two
      // equal ones are not enough, hence the check on the length.
      while (new Set(heights.slice(-3)).size !== 1 || heights.length < 3) {
        await answer.click({ trial: true });
        heights.push((await answer.boundingBox())!.y);
      }
      return heights.at(-1)!;
    };
    const before = await place();
    await step("price", async () => {
      await pause(page);
      await button(page, "لم ألتزم").click();
      // The 7 left after the setback became 8 with 9 March kept, and missing 8 March takes 3 away.
      await see(page, "يصير رصيدك 5 من 30.");
    });
    await step("put-off", async () => {
      // Each pair is an answer and the day that must follow it. The first confirms the miss on 8
      // March, the second leaves 7 March without an answer.
      for (const [answer, next] of [
        ["سجّله", "السبت، 7 مارس"],
        ["لا أذكر", "الجمعة، 6 مارس"],
      ] as const) {
        await pause(page);
        await button(page, answer).click();
        await see(page, next);
        const moved = Math.abs((await place()) - before);
        // The buttons may not shift by a pixel from one day to the next, so that a finger can stay
        // where it is.
        assert.ok(moved < 1, `the next day has its answers ${moved} away from where this one had them`);
      }
      await pause(page);
      await button(page, "لاحقًا").click();
      await button(page, "راجع أيامك").waitFor();
      // Neither the day not remembered nor the one put off changes the credit.
      await credit(page, 5);
    });
  },
  { now: NOW, dark: true },
);

journey(
  "A journey is completed, extended, started over and deleted",
  async ({ page, step }) => {
    await step("columns", async () => {
      await openWith(
        page,
        stored(
          habit("walk", "مشي", `${"s".repeat(20)}m${"s".repeat(9)}`),
          habit("read", "قراءة", "ss"),
          habit("sleep", "نوم مبكر", ""),
        ),
      );
      await see(page, "0 من 3");
      const [first, second] = [
        await card(page, "مشي").boundingBox(),
        await card(page, "قراءة").boundingBox(),
      ];
      // Both cards share a row, and the first stands to the right, as the page reads from right to
      // left.
      assert.ok(first!.y === second!.y && first!.x > second!.x);
    });
    await step("completed", async () => {
      // The first card holds 29 successes and one miss in its thirty days, so checking today
      // brings the thirtieth and completes the journey.
      await checks(page, false).first().click();
      await see(page, "ما تكرر كل هذه الأيام");
    });
    await step("start-over", async () => {
      await button(page, "أضف 30 يومًا").click();
      await credit(page, 30, 60);
      await card(page, "مشي").click();
      await fromMenu(page, "ابدأ رحلة جديدة");
      await see(page, "يومك الأول هو اليوم.");
    });
    await step("archive", async () => {
      await button(page, "ابدأ من جديد").click();
      await button(page, "السجل").click();
      await button(page, "الأقدم").click();
      await button(page, "الشهر السابق").click();
      // The m is letter 21 of 30, ten days before 5 March, which makes it 23 February.
      await button(page, "23 فبراير 2026. فاتك").click();
      await see(page, "تسجيل 23 فبراير 2026");
      // A day of a finished journey can be looked at but not changed. Its title is awaited first,
      // because count() does not wait.
      assert.equal(await button(page, "احفظ").count(), 0);
    });
    await step("deleted", async () => {
      await button(page, "رجوع").click();
      await fromMenu(page, "حذف العادة");
      // The menu entry of the same name has the role menuitem, so this finds the button that
      // confirms.
      await button(page, "حذف العادة").click();
      await card(page, "مشي").waitFor({ state: "detached" });
    });
    await step("recorded-once", async () => {
      await card(page, "قراءة").click();
      // The first tap renames the button, so the pattern holds both names and the second tap still
      // finds it.
      await doubleTap(page, button(page, /^(التزمت اليوم|تعديل تسجيل اليوم)$/), () => see(page, "نلتقي غدًا"));
    });
    await step("focus", async () => {
      await button(page, "ابدأ جلسة تركيز لها").click();
      await page.waitForURL("/");
      await page.getByRole("button", { name: /قراءة/ }).filter({ visible: true }).first().waitFor();
    });
  },
  { now: NOW, window: { width: 1000, height: 1300 } },
);

journey(
  "Damaged habits are repaired, and every sound day is kept",
  async ({ page, step, reload }) => {
    await step("damaged", async () => {
      const text = stored(habit("walk", "مشي", "s"), habit("read", "قراءة", "sss"));
      // Cutting 20 characters ends the text inside the last entry of the second habit. It no
      // longer parses, and of three days two remain whole, hence credits of 1 and 2 after the
      // repair.
      await openWith(page, text.slice(0, -20));
      await see(page, "تلف جزء من سجل عاداتك");
    });
    await step("repaired", async () => {
      await button(page, "إصلاح العادات").click();
      await credit(page, 1);
      await credit(page, 2);
      await checks(page, false).first().click();
      await checks(page, true).first().waitFor();
      // A change that outlasts a reload shows that the repaired record can be written again as
      // well as read.
      await reload();
      await checks(page, true).first().waitFor();
    });
  },
  { now: NOW, withoutServers: true },
);
