/*
 * Plays the making of cards inside the chat, from pictures, a camera photo, a PDF, a video and an
 * answer of Wyla's, and then the limits a wallet sets to it. `chatSteps` opens the chat and
 * attaches files, while the server side scripts the answers, breaks or delays them and counts the
 * requests. Wallet and failures are prepared just before the press that meets them. `open` loads
 * the page anew, so calling it again within a journey stands for a restart, and what shows
 * afterwards comes from storage or the server.
 */
import { PDFDocument } from "@cantoo/pdf-lib";
import assert from "node:assert/strict";
import { readFileSync } from "node:fs";
import type { Locator, Page } from "playwright-core";
import wylaCards, { CARDS_ROUTE } from "../servers/services/wylaCards";
import wylaCommands, { COMMAND_ROUTE } from "../servers/services/wylaCommands";
import wylaWallets from "../servers/services/wylaWallets";
import { SILENT_VIDEO } from "../servers/wyla/cardResults";
import { act } from "../servers/wyla/phrases";
import { journey } from "./journey";
import { storedRecord } from "./storedRecord";
import { studySteps } from "./studySteps";

const now = "2027-03-10T10:00:00+02:00";
const DAY_MS = 86_400_000;
const MAKE = /^اصنع بطاقات/;
/**
 * Eight parts give eight numbered sentences, each a fact of its own, which matches the 8 cards
 * made from the whole answer.
 */
const LESSON = ["النواة", "الغشاء", "الجدار", "الفجوة", "الريبوسوم", "البلاستيدة", "السيتوبلازم", "الإنزيم"]
  .map((part, place) => `${part} هو الجزء رقم ${place + 1} من أجزاء الخلية النباتية.`)
  .join(" ");

const file = (name: string, mimeType: string, bytes: Uint8Array | string) => ({
  name,
  mimeType,
  buffer: Buffer.from(bytes),
});
/**
 * The three files share one name and differ in their bytes alone, so they have to be told apart by
 * content. They are read when the module loads, from a path relative to the working directory.
 */
const PHOTOS = [
  "01dbf642b61a597696b09bf76fdb3f4fd7fd50b40361b35ab3d3f3f4587739ed",
  "1bd0b6c042db3d5feb8b458aff99e19e67eabcee4d4cc3cc34ec10d3fb49756f",
  "29b5e2866c6e09d3fe00e4dc10987e40aeabd50320abb9e18554a6aff57e0dbf",
].map((name) => file("صفحة.jpg", "image/jpeg", readFileSync(`tests/servers/packs/files/${name}.jpg`)));

function chatSteps(page: Page) {
  const steps = studySteps(page);
  async function open() {
    await page.goto("/settings-section?section=wyla-companion");
    await steps.press("تحدث مع وايلا");
  }
  async function choose(button: Locator, ...files: ReturnType<typeof file>[]) {
    // The wait for the file chooser begins before the tap, because the chooser could otherwise
    // open before anyone listens for it.
    const [chooser] = await Promise.all([page.waitForEvent("filechooser"), steps.tap(button)]);
    await chooser.setFiles(files);
  }
  async function attach(kind: string, ...files: ReturnType<typeof file>[]) {
    await steps.press(/^إرفاق$/);
    await choose(steps.shown("menuitem", kind), ...files);
  }
  return { ...steps, open, choose, attach };
}

/** Waits until the picture is loaded and fills so many windows, with its left edge at so many. */
async function restsAt(picture: Locator, widths: number, left: number) {
  await picture.page().waitForFunction(
    ({ image, wanted }) => {
      const { x, width } = image.getBoundingClientRect();
      const room = document.body.getBoundingClientRect();
      // Sizes become shares of the window's width, rounded to hundredths. In a window of 390, a
      // picture 975 wide that starts at -292.5 gives 2.5 and -0.75.
      const found = [width / room.width, (x - room.x) / room.width].map(
        (share) => Math.round(share * 100) / 100,
      );
      // Comparing as text treats the two pairs as values and makes a rounded -0 equal to 0. A
      // picture still loading has no natural width and keeps the wait going.
      return (image as HTMLImageElement).naturalWidth > 0 && String(found) === String(wanted);
    },
    { image: (await picture.elementHandle())!, wanted: [widths, left] },
  );
}

journey(
  "Three pictures are sent, found again and looked at closely",
  async ({ page, step, servers }) => {
    const { open, attach, choose, press, see, seeButton, shown, tap } = chatSteps(page);
    async function drag(from: number, to: number) {
      await page.mouse.move(from, 400);
      await page.mouse.down();
      await page.mouse.move(to, 400, { steps: 6 });
      await page.mouse.up();
    }
    servers.service(wylaWallets).issue("points");
    await step("a bad picture", async () => {
      await open();
      await attach("الصور", file("صورة.jpg", "image/jpeg", "nothing"));
      await see("تعذّرت قراءة الصورة");
    });
    // The file refused before leaves no picture behind: three are chosen, one is removed and two
    // are counted.
    await step("two and a place for more", async () => {
      await attach("الصور", ...PHOTOS);
      await press("إزالة الصورة 3");
      await see("صورتان مرفقتان");
    });
    await step("the price of three", async () => {
      // The removed picture can be chosen again. With three attached the limit is reached, so the
      // button for another must be gone once the price is shown.
      await choose(shown("button", "أضف صورة"), PHOTOS[2]!);
      await seeButton("اشرحها لي · 6 نقاط");
      assert.equal(await shown("button", "أضف صورة").count(), 0);
    });
    await step("sent", async () => {
      servers.service(wylaCommands).script("ماذا في هذه الصورة؟", { message: "هذه ثلاث صور من كتابك." });
      await press("اشرحها لي", /^أوافق$/);
      await see("هذه ثلاث صور من كتابك");
      // A set drops repeated values, so a size of 3 means that three different pictures were sent,
      // not one of them several times.
      assert.equal(new Set(servers.received(COMMAND_ROUTE)[0]!.json.images).size, 3);
    });
    await step("after a restart", async () => {
      // The record of sent pictures is written a little later, so the clock runs on until it
      // exists; the restart would come too early otherwise.
      while (!(await storedRecord(page, "@ostrel/smart-wyla/sent-images/v1"))) await page.clock.runFor(100);
      await open();
      // Counted from 0, this is the second picture, and the viewer has to open at it and not at
      // the first.
      await tap(page.getByRole("button", { name: "افتح الصورة" }).nth(1));
      await restsAt(shown("img", "2 من 3"), 1, 0);
    });
    await step("the next", async () => {
      // The order runs from right to left, so a pull to the right brings the next picture.
      await drag(100, 300);
      await restsAt(shown("img", "3 من 3"), 1, 0);
    });
    await step("zoomed and moved", async () => {
      // A busy machine must not pull the two taps apart.
      await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 60_000);
      await page.mouse.dblclick(195, 400);
      await page.clock.resume();
      // Zooming about the middle to 2.5 widths leaves 1.5 over, half of it on each side, hence a
      // left edge at -0.75.
      await restsAt(shown("img", "3 من 3"), 2.5, -0.75);
      // In a window of 390 the picture has 292.5 pixels hidden on the left. A pull of 370 would
      // pass its edge, but it must stop at 0, and picture 3 must stay instead of giving way to
      // another.
      await drag(10, 380);
      await restsAt(shown("img", "3 من 3"), 2.5, 0);
    });
    await step("back closes only the viewer", async () => {
      await page.keyboard.press("Escape");
      await shown("button", "إغلاق الصورة").waitFor({ state: "hidden" });
      await press(/^إرفاق$/);
      await shown("menuitem", "الكاميرا").waitFor();
    });
  },
  { now },
);

journey(
  "An answer, a photo, pages and a link become cards in the chat",
  async ({ page, step, servers }) => {
    const { open, attach, choose, press, see, seeButton, fill, shown, study, tap } = chatSteps(page);
    const sent = () => servers.received(CARDS_ROUTE).map(({ json }) => json);
    await step("an answer is offered", async () => {
      servers.service(wylaCommands).script("اشرح الخلية", { answerText: LESSON });
      await open();
      await fill("اكتب لوايلا", "اشرح الخلية");
      await press(/^إرسال$/, /^أوافق$/, "اصنع منه بطاقات");
    });
    await step("its cards", async () => {
      // Opens the first card and begins to edit it, so the answer found next is read from the
      // editing form.
      await press(MAKE, "البطاقة 1:", /^عدّل$/);
      await seeButton(/جواب البطاقة 1: هو الجزء/);
      await see("صنعتُ لك 8 بطاقات");
    });
    await step("fewer", async () => {
      await press("بطاقات أقل");
      await see("ستحل هذه البطاقات محل السابقة");
    });
    // The smaller set replaces the larger one: the 8 cards are taken back when the 5 arrive, and
    // only the 5 are saved.
    await step("saved", async () => {
      await press(MAKE);
      await see("صنعتُ لك 5 بطاقات");
      await see("تراجعتُ عن البطاقات");
      await press(/^احفظها$/);
      await see("تبدأ مراجعتها اليوم");
    });
    await step("a photo", async () => {
      await attach("الكاميرا", PHOTOS[0]!);
      await seeButton(MAKE);
    });
    await step("its answer is lost", async () => {
      // The server gets the request, but its reply does not reach the page. The cards may exist
      // although the chat cannot show them.
      servers.breakNext(CARDS_ROUTE);
      await press(MAKE);
      await see("لم تصلني النتيجة");
    });
    await step("fetched after a restart, and undone", async () => {
      await open();
      await press("استعادة النتيجة");
      await seeButton("ما موضوع الصورة 1");
      await press(/^عدّل$/, /^تراجع$/);
      await shown("button", "ما موضوع الصورة 1").waitFor({ state: "hidden" });
      // Three requests: the 8 cards, the 5 and the photo. Fetching the lost result has not asked
      // for the photo's cards a second time.
      assert.equal(sent().length, 3);
    });
    await step("a bad file", async () => {
      await press("درس آخر");
      // Begins as a PDF does and then holds nothing of one, so the first bytes are not enough to
      // accept it.
      await choose(shown("menuitem", "ملف PDF"), file("الأحياء.pdf", "application/pdf", "%PDF-1.7 nothing"));
      await see("تعذّر فتح الملف");
    });
    await step("too many pages", async () => {
      const book = await PDFDocument.create();
      for (let count = 0; count < 30; count += 1) book.addPage();
      await choose(shown("button", "اختر ملف PDF"), file("الأحياء.pdf", "application/pdf", await book.save()));
      // Typed in Arabic digits and meaning 13. With the start not yet moved, the range is too long
      // and must be refused before anything is sent.
      await fill("إلى صفحة", "١٣");
      await see("اختر صفحات متتالية");
    });
    await step("pages", async () => {
      await fill("من صفحة", "12");
      await press(MAKE);
      await seeButton("ما أهم ما في الصفحة 13");
      // Both ends count, so pages 12 and 13 are asked for, and the two ways of writing digits
      // arrive as plain numbers.
      assert.deepEqual(sent().at(-1).pages, { from: 12, to: 13 });
    });
    await step("a video without text", async () => {
      // A link typed into the message field is recognised and offered as a source of cards.
      await fill("اكتب لوايلا", `https://youtu.be/${SILENT_VIDEO}`);
      await press("اصنع بطاقات من الفيديو", MAKE);
      await see("هذا الفيديو بلا نص مكتوب");
    });
    // From here the making takes until `finish` is called, and this must be set before the press
    // that starts it.
    const finish = servers.service(wylaCards).takeLong();
    await step("another works", async () => {
      await press("جرّب فيديو آخر");
      await fill("فيديو من يوتيوب", "https://youtu.be/abcdefghijk");
      await press(MAKE);
      await see("أقرأ كلام الفيديو");
    });
    // The work ends while the chat is closed. Opening it again has to show the cards without
    // another request from the user.
    await step("and ends behind the closed chat", async () => {
      await press("أكمل لاحقًا");
      finish();
      await press("تحدث مع وايلا");
      await seeButton("ماذا شرح المعلم في الدقيقة 2");
    });
    await step("reviewed", async () => {
      await press("راجعها الآن");
      await study(2);
      // After two cards no button for an answer is left, so the review has come to its end.
      await shown("button", /^عرفته/).waitFor({ state: "hidden" });
    });
    await step("days later", async () => {
      await page.clock.fastForward(20 * DAY_MS);
      await open();
      await see("حُفظت في بطاقاتك");
      // What has been saved for days can no longer be taken back from the chat.
      assert.equal(await shown("button", /^تراجع/).count(), 0);
      await press("خيارات المحادثة");
      await tap(shown("menuitem", "محادثة جديدة"));
      await seeButton("لمراجعة اليوم");
    });
    await step("the due cards", async () => {
      await press("لمراجعة اليوم");
      await page.waitForURL("/cards");
    });
  },
  { now, window: "small", dark: true },
);

journey(
  "Cards that were asked for in words meet the limits of the wallet",
  async ({ page, step, servers }) => {
    const { open, choose, press, see, seeButton, fill, shown } = chatSteps(page);
    const { wallets, issue } = servers.service(wylaWallets);
    await step("which source", async () => {
      issue("allowance");
      servers.service(wylaCommands).script("أريد بطاقات", act("cards.prepare", { target: 7 }));
      await open();
      await fill("اكتب لوايلا", "أريد بطاقات");
      await press(/^إرسال$/, /^أوافق$/);
      await seeButton("صورة صفحة");
    });
    await step("too few minutes", async () => {
      await press("فيديو من يوتيوب");
      await fill("فيديو من يوتيوب", "https://youtu.be/abcdefghijk");
      // The refusal brings its own numbers, 120 minutes needed and 55 left, and the page shows the
      // 120 from here.
      const body = { minutesNeeded: 120, minutesLeft: 55, extra: 40 };
      servers.failNext(CARDS_ROUTE, { status: 402, code: "balance", body });
      await press(MAKE);
      await see(/مدة الفيديو: 120/);
    });
    await step("set aside", async () => {
      await press("إخفاء تجهيز البطاقات");
      await seeButton("أكمل تجهيز البطاقات");
    });
    await step("the day's limit", async () => {
      // The wallet is changed along with the refusal, so what the chat reads of the day's use
      // agrees with the answer it gets.
      wallets[0]!.used.cardSets = 3;
      const body = { limit: "cards", extra: 40, price: 2 };
      servers.failNext(CARDS_ROUTE, { status: 429, code: "daily_limit", body });
      await press("أكمل تجهيز البطاقات", /^إرفاق$/);
      await choose(shown("menuitem", "الصور"), PHOTOS[2]!);
      await press(MAKE);
      await seeButton("راجع بطاقات اليوم");
    });
    await step("extra points pay", async () => {
      await press("أكمل بالنقاط الإضافية");
      await see("هذا كل ما في الدرس");
      await seeButton("درس آخر");
      // The price of 2 is taken from the 40 extra points, which leaves 38.
      assert.equal(wallets[0]!.balance, 38);
    });
    await step("too few points", async () => {
      // The wallet's object is changed in place, as the server goes on using the same one. The
      // chat is then closed and opened so that it meets the new balance.
      Object.assign(wallets[0]!, { kind: "points", balance: 4 });
      await press("إغلاق المحادثة", "تحدث مع وايلا");
      await fill("اكتب لوايلا", "https://youtu.be/abcdefghijk");
      await see("رصيدك 4 نقاط، ويكفي");
    });
    await step("nothing is sent", async () => {
      await press(/^إرسال$/, MAKE);
      await see("ثمن هذا 20 نقطة");
      // The 20 points exceed the 4 that are left, so the last press sends nothing. The three
      // requests are the video refused, the picture refused and the same picture paid for with
      // extra points.
      assert.equal(servers.received(CARDS_ROUTE).length, 3);
    });
  },
  { now },
);
