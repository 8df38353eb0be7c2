/*
 * Checks that the cards tab, the deck pages and the end of a review agree on how many cards are
 * left today. The journey first builds its decks, one of them in an archived subject, then lives
 * through four days on a clock that it sets itself. Each day it compares the numbers, reviews with
 * a reload in between, and compares again. The amounts are read out of the Arabic sentences on the
 * screen, so a change of wording there can break the reading here.
 */
import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { journey } from "./journey";
import { studySteps } from "./studySteps";
import { visit } from "./visit";

const now = "2027-03-10T10:00:00+02:00";
const DAY_MS = 86_400_000;

/** "بطاقة واحدة", "بطاقتان", "5 بطاقات", also several of them in one line. */
function amount(words: string): number {
  // "5 بطاقات وبطاقتان" splits into 5 and a dual, which makes 7. A part with neither digits nor a
  // dual counts as 1, even if it names no amount, so the callers deal with zero themselves.
  return words
    .split(/ و(?=\d|بطاق|مراجع)/)
    .reduce((sum, part) => sum + Number(/\d+/.exec(part)?.[0] ?? (/تان|تين/.test(part) ? 2 : 1)), 0);
}

/** What is left today, in the words of each screen. */
function todaySteps(page: Page) {
  const { see, seeButton, text, shown } = studySteps(page);
  const decks: { title: string; address: string }[] = [];

  async function onTab(): Promise<number> {
    await visit(page, "/cards");
    await seeButton(/^بطاقات، /);
    const ring = shown("img", /لليوم$/);
    await ring
      .or(text(/أنهيت مراجعة/))
      .first()
      .waitFor();
    // One of the two has appeared by now, so a missing ring means that nothing is left.
    return (await ring.isVisible()) ? amount((await ring.getAttribute("aria-label"))!) : 0;
  }

  async function onDeckPages(): Promise<number> {
    let sum = 0;
    for (const { title, address } of decks) {
      await visit(page, address);
      await shown("heading", title).waitFor();
      // Once this heading is there, a missing plan means that the deck has none for today, and it
      // adds nothing.
      await see(/^البطاقات \(/);
      const plan = text(/^خطة اليوم: /);
      // The label "خطة اليوم: " takes 11 characters. What stands between it and the first dot is
      // the amount.
      if (await plan.isVisible()) sum += amount((await plan.innerText()).split("·")[0]!.slice(11));
    }
    return sum;
  }

  return {
    onTab,
    /** On the page of a deck that counts. */
    addDeck: (title: string) => void decks.push({ title, address: page.url() }),
    async tellOneNumber(): Promise<number> {
      // One after the other, because both steer the same page.
      const [tab, pages] = [await onTab(), await onDeckPages()];
      assert.equal(pages, tab, "the decks' pages and the tab");
      return tab;
    },
    async onEnd(): Promise<number> {
      const left = text(/بقيت? .* لليوم/);
      await left.or(text("أنهيت مراجعة اليوم")).first().waitFor();
      if (!(await left.isVisible())) return 0;
      // From "بقيت 5 بطاقات لليوم" only the middle is read, which gives 5.
      return amount(/بقيت (.*) لليوم/.exec(await left.innerText())![1]!);
    },
  };
}

journey(
  "Over four days the tab, the decks, the reminder and the end of each review tell one number",
  async ({ page, step, reload }) => {
    const { press, see, seeButton, fill, study, shown, text } = studySteps(page);
    const { addDeck, onTab, tellOneNumber, onEnd } = todaySteps(page);

    async function addSubject(name: string) {
      await visit(page, "/cards");
      await press(/^إضافة$/, "أضف مادة أو امتحانًا");
      await fill("اسم المادة", name);
      await press("أنشئ المادة");
      await seeButton(`خيارات ${name}`);
    }
    async function paste(title: string, count: number) {
      // Adds to whatever screen is open, so the subject has to be created or the tab opened just
      // before.
      await press(/^إضافة$/, /^أنشئ بطاقات/, "الصق قائمة");
      const lines = Array.from({ length: count }, (_, place) => `${title} ${place + 1} = جواب ${place + 1}`);
      await fill("قائمتك", lines.join("\n"));
      await fill("اسم المجموعة", title);
      await press(/^احفظ/);
      await see(`البطاقات (${count})`);
    }
    const next = shown("button", "اعرض الجواب");
    async function hasNext(): Promise<boolean> {
      await next
        .or(text(/راجعت .*\./))
        .first()
        .waitFor();
      return next.isVisible();
    }
    /** One sitting, in which the first card is forgotten and comes back. */
    async function sitting(): Promise<void> {
      await study(1, "لم أعرفه");
      // The forgotten card returns within the sitting, so the number of cards is not known
      // beforehand and the loop runs until the summary.
      while (await hasNext()) await study(1, /^بصعوبة/);
    }

    await step("no demo deck", async () => {
      await page.goto("/cards");
      await press(/^مجموعة تجريبية/, "خيارات المجموعة", "حذف المجموعة", /^احذف$/);
      await seeButton("أنشئ بطاقاتك بنفسك");
    });
    // This deck is never handed to `addDeck`. If the tab still counted its cards, it would
    // disagree with the deck pages.
    await step("an archived subject", async () => {
      await addSubject("كيمياء");
      await paste("عناصر", 2);
      await press(/^ادرس/);
      await study(2, /^بصعوبة/);
      await visit(page, "/cards");
      await press("خيارات كيمياء", "أرشفة", "أرشفها");
      await see("هل تستعد لامتحان آخر؟");
    });
    await step("free study", async () => {
      await paste("كلمات", 3);
      addDeck("كلمات");
    });
    await step("an exam ahead", async () => {
      await addSubject("أحياء");
      await paste("خلايا", 8);
      addDeck("خلايا");
      // Eight cards with the exam five days away make two new ones a day.
      await press("متى امتحانك؟", "الاثنين 15 مارس", /^(احفظ|تم)$/);
      await see("تكفيك بطاقتان جديدتان كل يوم");
      await visit(page, "/cards");
      await press(/^بطاقات، /, /^كل المواد/);
    });

    for (let day = 1; day <= 4; day += 1) {
      await step(`day ${day}`, async () => {
        if (day > 1) {
          // Reckoned from the first morning, so the time the journey itself takes does not add up.
          // Day 4 is 13 March, still before the exam.
          await page.clock.setSystemTime(Date.parse(now) + (day - 1) * DAY_MS);
          await reload();
        }
        const morning = await tellOneNumber();
        await visit(page, "/cards-review?reminder=1");
        // On the first day there are only new cards and nothing is due, so the review has to be
        // started by hand.
        if (day === 1) {
          await see("لا مراجعات مستحقة الآن.");
          await press(/^ابدأ/);
        }
        await study(1, /^بصعوبة/);
        // Breaks off after one card. The review has to go on from there, and the graded card must
        // stay counted.
        await reload();
        await sitting();
        const left = await onEnd();
        // Strictly fewer, so a morning that had nothing to review fails here too.
        assert.ok(left < morning, `${left} are left of ${morning}`);
        assert.equal(await onTab(), left);
      });
    }
  },
  { now, window: "small", withoutServers: true, isLong: true },
);
