import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import cardTests from "../servers/services/cardTests";
import { journey } from "./journey";
import { storeBeforeStart, storedRecord } from "./storedRecord";
import { studySteps } from "./studySteps";
import { visit } from "./visit";

const now = "2027-03-10T10:00:00+02:00";
/** A wrong option of each question of the drill, wherever it is shuffled to. */
const WRONG = /\. (45|48|x = 10|عند الغروب|لتدفأ|قرب المطر)$/;

/** From the device's own copy, not from what the browser remembers of the server. */
const figureIsDrawn = (page: Page) =>
  page.waitForFunction(() =>
    [...document.images].some((image) => image.naturalWidth === 720 && image.src.startsWith("blob:")),
  );

journey(
  "A drill is left and resumed, and its mistakes become cards",
  async ({ page, step, reload, servers }) => {
    const { press, see, seeButton, shown, tap, text, study } = studySteps(page);
    const options = () => page.getByRole("radiogroup").filter({ visible: true }).innerText();
    async function miss() {
      await tap(shown("radio", WRONG));
      await shown("radio", /أخطأت فيه/).waitFor();
    }
    await step("hub", async () => {
      await page.goto("/cards-pack?id=cp-1");
      await press("أضف إلى ما أدرسه");
      await press("نماذج واختبارات");
      await see("ثم يجهّز لك وايلا اختبارًا");
    });
    await step("resumed as it was", async () => {
      await press("تدريب متنوع");
      await miss();
      await press("التالي");
      await see("السؤال 2 من 6");
      const before = await options();
      await press("الخروج من الاختبار");
      await see("توقفت عند السؤال 2 من 6");
      await reload();
      await press("تدريب متنوع");
      await see("السؤال 2 من 6");
      assert.equal(await options(), before);
    });
    await step("reported", async () => {
      await press("خيارات السؤال");
      await tap(shown("menuitem", "أبلغ عن خطأ في السؤال"));
      await tap(text("السؤال غير واضح"));
      await press("أرسل البلاغ");
      await see("وصلنا بلاغك");
      assert.match(JSON.stringify(servers.service(cardTests).reports), /"test":"t-1".*"reason":"unclear"/);
    });
    await step("handed in", async () => {
      for (let left = 5; left > 0; left -= 1) {
        await miss();
        await press(left > 1 ? "التالي" : "سلّم الاختبار");
      }
      await see("تسليم الاختبار؟");
      await press("سلّم الاختبار");
      await see("أصبت في 0 من 6");
      await reload();
      await see("أصبت في 0 من 6");
    });
    await step("lettered cards with their figure", async () => {
      await press("احفظ في أخطائي (6)", "راجعها الآن");
      await see("1 من 6");
      await reload();
      for (let card = 1; card <= 6; card += 1) {
        await see(`${card} من 6`);
        if (await text("ما طول الوتر").isVisible()) return void (await figureIsDrawn(page));
        await study(1);
      }
      assert.fail("no card asks about the triangle");
    });
    await step("nothing to save twice", async () => {
      await visit(page, "/cards-test?subject=s-1");
      await press(/نتيجتك 0%/);
      await see("أصبت في 0 من 6");
      assert.equal(await shown("button", /^احفظ في أخطائي/).count(), 0);
    });
    await step("a retry of the mistakes leaves the result", async () => {
      await press("أعد ما أخطأت فيه");
      await tap(shown("radio", /\. (30|10|x = 4|في الصباح|لتدل على الغذاء|بُعد الغذاء)$/));
      await press("التالي");
      await reload();
      await see("السؤال 2 من 6");
      for (let left = 4; left > 0; left -= 1) await press("تخطَّ");
      await press("سلّم الاختبار", /سلّمه الآن/);
      await see("أصبت في 1 من");
      await visit(page, "/cards-test?subject=s-1");
      await seeButton(/نتيجتك 0% · راجع/);
    });
    await step("without the server", async () => {
      await servers.stop();
      await page.goto("/cards-test-run?test=t-1&subject=s-1");
      for (let number = 1; number <= 6; number += 1) {
        await see(`السؤال ${number} من 6`);
        if (await text("ما طول الوتر").isVisible()) return void (await figureIsDrawn(page));
        await press("تخطَّ");
      }
      assert.fail("no question asks about the triangle");
    });
  },
  { now },
);

journey(
  "A timed test runs out under an open dialog, and its retake is handed in early",
  async ({ page, step, servers }) => {
    const { press, see, seeButton, shown, study, tap, text } = studySteps(page);
    await step("unknown", async () => {
      await page.goto("/cards-test-run?test=t-99&subject=s-1");
      await see("لم يعد هذا النموذج متاحًا");
    });
    await step("never opened, and no connection", async () => {
      await visit(page, "/cards-pack?id=cp-1");
      await press("أضف إلى ما أدرسه", "نماذج واختبارات");
      await seeButton("محاكاة الدقيقة");
      await servers.stop();
      await press("محاكاة الدقيقة");
      await see("لا اتصال");
    });
    await step("introduction", async () => {
      await servers.resume();
      await press("إعادة المحاولة");
      await seeButton("ابدأ المحاكاة");
    });
    await step("overview", async () => {
      await press("ابدأ المحاكاة");
      await tap(shown("radio", "56"));
      await press("علّمه لأرجع إليه", /^السؤال 1 من 4/);
      await seeButton("السؤال 1، مجاب، معلَّم");
    });
    await step("time is up", async () => {
      await page.clock.runFor(60_000);
      await see("انتهى الوقت");
      await see("أصبت في 1 من");
      await shown("button", "السؤال 1، مجاب").waitFor({ state: "hidden" });
    });
    await step("retaken", async () => {
      await press("أعد الاختبار كله", "ابدأ المحاكاة");
      await tap(shown("radio", "56"));
      await press("التالي");
      await tap(shown("radio", "الكرم"));
      await press(/^السؤال 2 من 4/, "سلّم الاختبار");
      await see("بقي سؤالان بلا جواب");
      await press("سلّم الاختبار");
      await see("أصبت في 2 من");
      assert.equal(await text("انتهى الوقت").count(), 0);
    });
    await step("both results", async () => {
      await press(/^تم$/);
      await seeButton("نتيجتك 50% · كانت 25%");
    });
    await step("from the day's mistakes on to the rest of the exam", async () => {
      await press("نتيجتك 50% · كانت 25%", /^احفظ في أخطائي/, "راجعها الآن");
      await study(2);
      await press("ليس الآن");
      await see(/أنهيت أخطاء اليوم\. باقي .* في اختبار القدرات/);
      await press(/^أكمل اختبار القدرات/);
      await see("1 من 6");
    });
    await step("none of its questions is left", async () => {
      servers.service(cardTests).revise("t-2", [["سؤال جديد", ["أ", "ب"], 0, { id: "q-9" }]]);
      await page.goto("/cards-test-run?test=t-2&subject=s-1&mode=review");
      await see("أصبت في 2 من");
      assert.equal(await shown("button", /^عرض كل الأسئلة/).count(), 0);
    });
  },
  { now, window: "small", dark: true },
);

journey(
  "Without servers a kept quick test runs, shows its explanation, and outlasts double taps",
  async ({ page, step }) => {
    const { press, see, seeButton, shown, tap, text } = studySteps(page);
    const key = "@ostrel/cards/self-tests/v1";
    await step("a damaged record is an empty one", async () => {
      await storeBeforeStart(page, [key, "{"]);
      await page.goto("/cards-test");
      await see("الاختبار السريع غير متاح الآن");
    });
    await step("the explanation comes into sight", async () => {
      const o = ["الصواب", "خطأ أول", "خطأ ثانٍ", "خطأ ثالث"];
      const questions = [1, 2, 3].map((k) => ({
        k: `c-${k}`,
        t: "سؤال طويل جدًّا ".repeat(13),
        o,
        a: 0,
        e: "وهذا شرحه",
      }));
      const quick = { "n-00000001": { subjectId: "free", at: Date.parse(now), questions } };
      await storedRecord(page, key, JSON.stringify({ version: 1, quick }));
      await page.reload();
      await press(/^اختبار سريع · 3/);
      await tap(shown("radio", "خطأ أول"));
      await page.waitForFunction(
        ([explanation, next]) =>
          explanation!.getBoundingClientRect().bottom < next!.getBoundingClientRect().top,
        [await text("وهذا شرحه").elementHandle(), await shown("button", "التالي").elementHandle()],
      );
    });
    await step("a double tap skips nothing", async () => {
      await shown("button", "التالي").evaluate((next: HTMLElement) => {
        next.click();
        return new Promise((resolve) => setTimeout(() => resolve(next.click())));
      });
      await see("السؤال 2 من 3");
      await press("كل الأسئلة", "سلّم الاختبار", "سلّمه الآن");
      await see("أصبت في 0 من");
    });
    await step("back leads from the answers to the result, then to the hub", async () => {
      await press("عرض كل الأسئلة");
      await seeButton("العودة إلى النتيجة");
      await page.goBack();
      await press("الخروج من الاختبار");
      await seeButton(/اليوم · 0 من 3/);
    });
  },
  { now, window: "small", withoutServers: true },
);
