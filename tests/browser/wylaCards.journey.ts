/*
 * Makes cards from a text, photos, PDF pages and a video, then studies them and follows what they
 * cost. The three journeys share the steps of cardSteps and work on the test servers from two
 * sides: a failure or a delay is set just before the tap that should meet it, and afterwards the
 * servers are asked what they received or charged. Steps build on the decks, drafts and wallets
 * left by earlier ones, so their order matters.
 */
import { PDFDocument } from "@cantoo/pdf-lib";
import assert from "node:assert/strict";
import { readFileSync } from "node:fs";
import type { Page } from "playwright-core";
import installations from "../servers/services/installations";
import wylaCards, { CARDS_ROUTE } from "../servers/services/wylaCards";
import wylaReports, { REPORT_ROUTE } from "../servers/services/wylaReports";
import wylaWallets from "../servers/services/wylaWallets";
import { signIn } from "./accountSteps";
import { journey } from "./journey";
import { studySteps } from "./studySteps";
import { visit } from "./visit";

const now = "2027-03-10T10:00:00+02:00";
const SEND = "جهّز البطاقات";
/**
 * Ten short numbered sentences, the first ending in 1 and the last in 10. The count matters later,
 * when the whole deck is reviewed.
 */
const LESSON = [
  "النواة",
  "الغشاء",
  "الجدار",
  "الفجوة",
  "الريبوسوم",
  "البلاستيدة",
  "السيتوبلازم",
  "الميتوكوندريا",
  "الكروموسوم",
  "الإنزيم",
]
  .map((part, place) => `${part} جزء الخلية رقم ${place + 1}.`)
  .join(" ");
const PHOTO = {
  name: "صفحة.jpg",
  mimeType: "image/jpeg",
  buffer: readFileSync(
    "tests/servers/packs/files/29b5e2866c6e09d3fe00e4dc10987e40aeabd50320abb9e18554a6aff57e0dbf.jpg",
  ),
};
/**
 * The extension is in capitals, so picking must not depend on a lower-case name. Text is accepted
 * as well as bytes, which lets a test pass a broken file as a plain string.
 */
const pdfFile = (bytes: Uint8Array | string) => ({
  name: "الأحياء.PDF",
  mimeType: "application/pdf",
  buffer: Buffer.from(bytes),
});

function cardSteps(page: Page) {
  const steps = studySteps(page);
  /** From the tab of cards to its list of ways. */
  async function create() {
    // Goes to the cards first, so it can be called from whatever page the last step ended on.
    await visit(page, "/cards");
    await steps.press(/^إضافة$/, /^أنشئ بطاقات/);
  }
  async function sendLesson() {
    await create();
    await steps.press("الصق درسك");
    await steps.fill("نص الدرس", LESSON);
    await steps.press(SEND);
  }
  return { ...steps, create, sendLesson };
}

journey(
  "A lesson becomes cards, which Wyla explains, hears and tests",
  async ({ page, step, servers }) => {
    const { press, see, seeButton, fill, tap, text, shown, study, sendLesson } = cardSteps(page);
    await step("consent", async () => {
      await page.goto("/cards");
      await sendLesson();
      await press("ليس الآن");
      // Declining must keep the lesson on the device, so no request at all may have gone to these
      // routes.
      assert.deepEqual(servers.received("* /api/smart-wyla/*"), []);
      // The lesson is still filled in after the refusal, and sending it again brings the consent
      // back.
      await press(SEND, "التفاصيل");
      await see("قد يخطئ وايلا");
    });
    await step("drafts", async () => {
      await press("أوافق");
      await see("راجع ما كتبه وايلا");
    });
    await step("a draft is edited", async () => {
      await tap(text("ماذا تعرف عن النواة"));
      // The new answer is looked for again in the saved deck, which shows that the edit and not
      // the first draft was kept.
      await fill(/^الجواب/, "تحفظ المادة الوراثية");
    });
    await step("deck", async () => {
      await press(/^احفظ/, "أضفها كلها", "عرض المجموعة");
      await see("تحفظ المادة الوراثية");
    });
    // Kept because the journey leaves the deck: its id opens the review, and the address leads
    // back for the refining.
    const deckAddress = page.url();
    await step("recitation", async () => {
      await press("خيارات المجموعة", "سمّع لي مع وايلا", "ابدأ التسميع");
      await fill("اكتب إجابتك", "جزء فيه المادة");
      await press("أرسلها لوايلا");
      await see("أحسنت، هذا هو الجواب");
    });
    await step("a report fails", async () => {
      await press("إبلاغ عن الرد");
      await tap(shown("radio", "معلومة خاطئة"));
      servers.failNext(REPORT_ROUTE, { status: 503 });
      await press("إرسال البلاغ");
      await seeButton("إعادة الإرسال");
    });
    await step("and is sent again", async () => {
      // Expired tokens add a second obstacle, so the repeated report has to get through with a
      // renewed one.
      servers.service(installations).expireTokens();
      await press("إعادة الإرسال");
      await see("وصلنا بلاغك");
      // One report is stored although it was sent more than once, and it equals the body of the
      // first, failed request, so a retry must not change what is sent.
      assert.deepEqual(servers.service(wylaReports).reports(), [servers.received(REPORT_ROUTE)[0]!.json]);
    });
    await step("explained", async () => {
      // Counted before the page opens, to tell new requests from those already made for the
      // drafts.
      const asked = servers.received(CARDS_ROUTE).length;
      await page.goto(`/cards-review?deck=${new URL(deckAddress).searchParams.get("id")}`);
      // Holds back the wallet's reply until readWallet is called. Meanwhile the explanation is
      // already on screen but no request for it may go out, which the unchanged count proves.
      const readWallet = servers.stallNext("GET /api/smart-wyla/wallet");
      await press("اعرض الجواب", "اشرح لي");
      await see("وايلا يشرح البطاقة");
      assert.equal(servers.received(CARDS_ROUTE).length, asked);
      readWallet();
      await press("احفظ الشرح في البطاقة");
      await see("حُفظ الشرح");
    });
    await step("quick test", async () => {
      await press(/^عرفته/);
      // One card was answered above, four follow here and five after the offer is declined: 1 + 4
      // + 5 = 10, one for each sentence of the lesson.
      await study(4);
      await press("ليس الآن", "واصل المراجعة");
      await study(5);
      await shown("button", /^عرفته/).waitFor({ state: "hidden" });
      await visit(page, "/cards-test");
      await press("ابدأ الاختبار السريع");
      await see("السؤال 1 من 5");
    });
    await step("refined", async () => {
      await visit(page, deckAddress);
      await tap(text("ماذا تعرف عن الغشاء"));
      // Must come right before the tap, since it breaks the next request to this route, whichever
      // that is.
      servers.breakNext(CARDS_ROUTE);
      await press("حسّن صياغتها مع وايلا");
      await see("انقطع الاتصال بوايلا");
      // Paid for once, as the usage below tells.
      await press("حسّن صياغتها مع وايلا");
      await see("تحل محل بطاقتك");
    });
    await step("usage", async () => {
      await press("أضف البطاقة", "عرض البطاقة");
      await see("باختصار");
      await visit(page, "/settings-section?section=wyla-companion");
      await press("تُحسب حصتك");
      await see("89%");
    });
  },
  { now },
);

journey(
  "Photos, pages and a video become drafts, and nothing is paid twice",
  async ({ page, step, reload, servers }) => {
    const { press, see, seeButton, fill, tap, text, pickFile, create } = cardSteps(page);
    await step("photos", async () => {
      await page.goto("/cards");
      await create();
      await press("صورة درس");
      await pickFile("اختر من صورك", PHOTO);
      await seeButton("احذف الصورة 1");
      await pickFile("التقط صورة", PHOTO);
      await seeButton("احذف الصورة 2");
    });
    await step("a lost reply", async () => {
      servers.breakNext(CARDS_ROUTE);
      await press(SEND, "أوافق");
      await see("انقطع الاتصال بوايلا");
    });
    await step("a damaged file", async () => {
      // Takes up the request whose reply was lost in place of sending the photos anew.
      await press("تابع طلبك السابق");
      // Between the words and the number anything but a digit may stand, so "2" matches and "12"
      // does not. A draft about the second photo shows that both arrived.
      await see(/ما موضوع الصورة \D*2/);
      await create();
      // Starts as a PDF does but has nothing after it, so the fault shows only when the file is
      // opened.
      await pickFile("ملف PDF", pdfFile("%PDF-1.7 nothing"));
      await see("تعذّر فتح الملف");
    });
    await step("pages", async () => {
      const book = await PDFDocument.create();
      for (let count = 0; count < 30; count += 1) book.addPage();
      await create();
      await pickFile("ملف PDF", pdfFile(await book.save()));
      await fill("من صفحة", "12");
      await fill("إلى صفحة", "13");
    });
    await step("a refused video", async () => {
      await press(SEND);
      // Pages 12 and 13 of 30 were chosen, and the draft speaks of 13, so pages keep their numbers
      // in the book and are not counted anew from 1.
      await see(/ما أهم ما في الصفحة \D*13/);
      await create();
      await press("فيديو YouTube");
      await fill("رابط الفيديو", "https://youtu.be/abcdefghijk");
      servers.failNext(CARDS_ROUTE, { status: 422, code: "video_too_long" });
      await press(SEND);
      await see("هذا الفيديو أطول");
    });
    await step("a job outlives a reload", async () => {
      // Set before the tap, so that the job stays unfinished until finish is called and the reload
      // falls in the middle of it.
      const finish = servers.service(wylaCards).takeLong();
      await press(SEND);
      // A reload before the request has arrived would leave no job to come back to.
      await servers.waitFor(CARDS_ROUTE, 4);
      await reload();
      await see("ما زال وايلا يعمل");
      finish();
      await press("عرض المسودات");
      await see(/ماذا شرح المعلم في الدقيقة \D*2/);
      // The three charges are the photos, the pages and the finished video. The lost reply and the
      // refused video have added none.
      assert.equal(servers.service(wylaWallets).wallets[0]!.charges.length, 3);
    });
    await step("a photographed mistake", async () => {
      await press("أضف كل المسودات");
      await see("أُضيفت 6 بطاقات");
      await create();
      await press("سؤال أخطأت فيه");
      await pickFile("التقط صورة", PHOTO);
      await press("احفظه في");
      await see("نسيان القسمة على اثنين");
    });
    await step("a similar question", async () => {
      await press("عرض البطاقة");
      // The deck's id is read from the address next, so the deck must have opened by then.
      await page.waitForURL(/cards-deck/);
      await visit(page, `/cards-review?deck=${new URL(page.url()).searchParams.get("id")}`);
      await press("اعرض الجواب", "اسألني سؤالًا مشابهًا");
      await tap(text("ما قلته أول مرة"));
      await see("وقعت في الفخّ نفسه");
    });
  },
  { now, window: "small", dark: true },
);

journey(
  "The wallet is asked before it pays much, and follows the account",
  async ({ page, step, servers }) => {
    const { press, see, seeButton, tap, shown, sendLesson } = cardSteps(page);
    // These are the servers' own wallets, so a change made to one here shows in the next reply,
    // and a charge can be read back from it.
    const { wallets, add } = servers.service(wylaWallets);
    async function open(path: string, words: string) {
      await visit(page, path);
      await see(words);
    }
    /** The wallet is read each time its page opens. */
    async function reopenUsage() {
      await visit(page, "/cards");
      // Makes sure that the usage page has really been left, or it would not open anew.
      await seeButton(/^إضافة$/);
      await visit(page, "/wyla-usage");
    }
    await step("no server", async () => {
      servers.stop();
      await page.goto("/wyla-usage");
      await see("تعذّر تحميل رصيدك");
    });
    await step("extra credit", async () => {
      servers.resume();
      await press("تحديث");
      await see("100%");
      // With nothing left of the current allowance, a lesson can be paid from the extra credit
      // alone, which brings up the question in the next step.
      Object.assign(wallets[0]!, { currentMicros: 0, extraMicros: 80_000 });
      await reopenUsage();
      await tap(shown("switch", "المتابعة منه تلقائيًا"));
    });
    await step("the extra question", async () => {
      await sendLesson();
      await press("أوافق");
      await see("هل تكمل من رصيدك الإضافي");
    });
    await step("the approval", async () => {
      await press("أكمل منه");
      await see("قد يأخذ حتى 20%");
    });
    await step("too few points", async () => {
      await press("ليس الآن");
      // Consent was given and the extra credit agreed to, but the last approval was declined, so
      // still nothing may have been sent.
      assert.deepEqual(servers.received(CARDS_ROUTE), []);
      await press(SEND, "أكمل الطلب");
      await see("راجع ما كتبه وايلا");
      // The lesson took 50,000 of the 80,000 extra, and the empty allowance had no part in it.
      assert.equal(wallets[0]!.extraMicros, 30_000);
      // Turns the same wallet into one of points with too few for a lesson: 4 are refused here,
      // and 9 are enough two steps later.
      Object.assign(wallets[0]!, { kind: "points", balance: 4 });
      await sendLesson();
      await see("ما في رصيدك");
      await shown("textbox", "نص الدرس").waitFor({ state: "hidden" });
    });
    await step("the lesson has waited", async () => {
      await page.goBack();
      // The lesson was hidden when the wallet refused it. Going back must bring it up word for
      // word, or the student would have to paste it again.
      assert.equal(await shown("textbox", "نص الدرس").inputValue(), LESSON);
    });
    await step("and goes on when points have come", async () => {
      wallets[0]!.balance = 9;
      await press(SEND);
      await servers.waitFor(CARDS_ROUTE, 2);
      await page.getByTestId("chat-sheet").waitFor({ state: "detached" });
      await see("راجع ما كتبه وايلا");
    });
    await step("the points", () => open("/wyla-usage", "ما في رصيدك"));
    await step("a sample", async () => {
      wallets[0]!.kind = "sample";
      await reopenUsage();
      await see("رسائل متبقية");
    });
    await step("the account's allowance", async () => {
      // Added before signing in, so that the account finds its wallet at its first reading.
      add({ owner: "apple:salma", kind: "allowance", used: { chat: 20, cardSets: 1 } });
      await visit(page, "/account");
      await signIn(page);
      await see("salma@example.org");
      await open("/wyla-usage", "دقائق الفيديو");
    });
    await step("the guest's again", async () => {
      await visit(page, "/account");
      await press("تسجيل الخروج");
      await see("تسجيل الخروج؟");
      await press("تسجيل الخروج");
      await see("المتابعة بحساب Apple");
      // The 9 points less 5 for the lesson leave 4, so signing out leads back to the guest's
      // wallet and not to the account's allowance.
      await open("/wyla-wallet", "4 نقاط");
    });
  },
  { now },
);
