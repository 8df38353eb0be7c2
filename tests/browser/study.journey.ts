/*
 * Drives the card screens in four separate journeys: writing and reviewing cards, managing a
 * pasted deck, adding a ready-made pack, and studying without servers during a focus round. The
 * steps of a journey share one page and run in order, each starting on the screen and with the
 * cards that the one before has left. Clicks go mostly through `studySteps`, which moves the
 * page's clock forward before each press, so every journey here sets `now`. The first page is
 * opened with `goto`; later addresses go through `visit`, which needs an app that is already open.
 */
import assert from "node:assert/strict";
import { fileURLToPath } from "node:url";
import files from "../servers/packs/files.json";
import cardPacks, { FOREIGN_PACK_ID, PACK_FILE_ROUTE } from "../servers/services/cardPacks";
import { journey } from "./journey";
import { studySteps } from "./studySteps";
import { visit } from "./visit";

/**
 * A Wednesday. The exam date picked further down, Wednesday 31 March, is three weeks later, so its
 * label fits only this year.
 */
const now = "2027-03-10T10:00:00+02:00";
const PICTURE = fileURLToPath(
  new URL(`../servers/packs/files/${files.pictures.cell.id}.jpg`, import.meta.url),
);

journey(
  "Cards of three kinds are written, reviewed with an undo and a reload, and lead to a focus round",
  async ({ page, step, reload }) => {
    const { press, see, seeButton, fill, shown, study, tap, text, pickFile } = studySteps(page);
    // Waits until the form has emptied its text areas. Without that, the next `fill` could come
    // before the clearing and be wiped.
    async function save() {
      await press(/^احفظ$/);
      await page.waitForFunction(() =>
        [...document.querySelectorAll("textarea")].every(({ value }) => !value),
      );
    }
    await step("a deck", async () => {
      await page.goto("/cards");
      await press("أنشئ بطاقاتك بنفسك", "اكتب بطاقاتك");
      await fill("مجموعة جديدة", "علوم");
      await press(/^أنشئ$/);
    });
    await step("question and answer", async () => {
      await fill("السؤال", "DNA هو الحمض النووي؟");
      await fill("الجواب", "نعم");
      // The question begins with Latin letters but is mostly Arabic. A direction taken from its
      // first letter would be left to right, so this text tells the two apart.
      assert.equal(await shown("textbox", "السؤال").getAttribute("dir"), "rtl");
      await save();
    });
    await step("a picture", async () => {
      // Takes the first button of this name, where `press` would take the last visible one. The
      // question gets no text on this card, only the picture.
      await tap(page.getByRole("button", { name: "أضف صورة" }).first());
      await pickFile("اختر من صورك", PICTURE);
      // `setFiles` returns before the app has dealt with the file. The button for removing the
      // picture shows that it has arrived and can be saved.
      await seeButton("احذف الصورة");
      await fill("الجواب", "خلية");
      await save();
    });
    await step("a gap in a formula", async () => {
      await press("خيارات البطاقة");
      await tap(text("املأ الفراغ"));
      const sentence = shown("textbox", "الجملة مع فراغاتها");
      // The m is at offset 16: two words of five letters with a space after each take 12 places,
      // and "F = " takes four more. The range 16 to 17 therefore selects just that letter, which
      // ends up as {{m}}.
      await sentence.fill("قانون نيوتن F = m × a");
      // As the touch handles do it: without a key or a mouse button.
      await sentence.evaluate((field: HTMLTextAreaElement) => field.setSelectionRange(16, 17));
      await press("أضف فراغًا");
      assert.equal(await sentence.inputValue(), "قانون نيوتن F = {{m}} × a");
      await save();
      await sentence.press("Escape");
      // `text` also matches longer texts that contain these words. The anchored pattern leaves
      // only the exact title, so the wait ends once the form is gone.
      await text("بطاقة جديدة")
        .filter({ hasText: /^بطاقة جديدة$/ })
        .waitFor({ state: "hidden" });
    });
    await step("a double tap grades nothing unseen", async () => {
      await press("ادرس 3 بطاقات اليوم");
      await seeButton("اعرض الجواب");
      await page.clock.fastForward(1000);
      // Both clicks come without a move of the clock between them, unlike two calls of `press`.
      // The second one may land where the grades have just appeared, and the count must still say
      // 1 of 3.
      await shown("button", "اعرض الجواب").dblclick();
      await seeButton("لم أعرفه");
      await see("1 من 3");
    });
    await step("forgotten and undone", async () => {
      await press("لم أعرفه");
      await see("تعود إليك بعد قليل");
      await press("تراجع عن آخر تقييم");
      await see("1 من 3");
    });
    await step("a reload loses no grade", async () => {
      // After the undo the card may show its question or its answer. `isVisible` replies at once,
      // so the answer is turned up only if it is still hidden.
      if (await shown("button", "اعرض الجواب").isVisible()) await press("اعرض الجواب");
      await press(/^عرفته/);
      await see("2 من 3");
      await reload();
      // The reload makes a new round of the cards still due: three less the graded one gives 1 of
      // 2. A lost grade would show 1 of 3.
      await see("1 من 2");
      // An image element can exist without a picture. A `naturalWidth` above zero means that the
      // stored blob was really decoded after the reload.
      await page.waitForFunction(() =>
        [...document.images].some((image) => image.src.startsWith("blob:") && image.naturalWidth > 0),
      );
    });
    // Two cards are left after the reload: one is graded here, which brings up the other for the
    // next step.
    await step("the gap", () => study(1));
    await step("finished", async () => {
      await study(1);
      await see("أنهيت هذه الدفعة");
      await press("ليس الآن");
    });
    await step("focus", async () => {
      await press("ركّز الآن");
      await page.waitForURL((url) => url.pathname === "/");
      await see("مراجعة علوم");
    });
  },
  { now, permissions: ["notifications"] },
);

journey(
  "A pasted deck is planned, practised, searched, merged and deleted",
  async ({ page, step }) => {
    const { press, see, seeButton, fill, shown, tap, text } = studySteps(page);
    // Numbers the cards from 1, one to a line, and ends on the page of the new deck. The steps
    // that follow work on the deck pasted last.
    async function pasteDeck(title: string, count: number) {
      await visit(page, "/cards-paste");
      await fill(
        "قائمتك",
        Array.from({ length: count }, (_, n) => `${title} ${n + 1} = جواب ${n + 1}`).join("\n"),
      );
      await fill("اسم المجموعة", title);
      await press(/^احفظ/);
      await see(`البطاقات (${count})`);
    }
    await step("a refused clipboard", async () => {
      await page.goto("/cards-paste");
      await press("الصق ما نسخته");
      await see("لا يوجد نص منسوخ.");
    });
    await step("pasted", async () => {
      await pasteDeck("تاريخ", 60);
      await pasteDeck("جغرافيا", 3);
    });
    await step("practised without a grade", async () => {
      await press("خيارات المجموعة", "تدرّب عليها بلا تقييم");
      for (let card = 0; card < 3; card += 1) await press("اعرض الجواب", "التالية");
      await see("أنهيت التدريب");
      await press("إغلاق");
      // All three cards still count as new, which shows that practising left no grade behind.
      await shown("group", "جديدة: 3").waitFor();
    });
    await step("merged", async () => {
      await press("خيارات المجموعة", "ادمجها في مجموعة أخرى");
      // Allows one more character on either side of the title, such as a quotation mark. The sum
      // afterwards is 60 + 3 = 63 new cards.
      await tap(text(/^.?تاريخ.?$/));
      await see("صارت بطاقاتها في «تاريخ».");
      await shown("group", "جديدة: 63").waitFor();
    });
    await step("study options", async () => {
      await press("خيارات الدراسة", "وقتك كل يوم");
      await tap(text("15 دقيقة"));
    });
    await step("an exam date", async () => {
      await press("العودة إلى الخيارات", "احفظ الخيارات", "متى امتحانك؟", "الأربعاء 31 مارس");
    });
    await step("planned", async () => {
      await press(/^(احفظ|تم)$/);
      await seeButton("ابدأ خطة اليوم");
    });
    await step("searched", async () => {
      // Only one of the 63 cards matches, as this title was numbered just to 3. In the deck of 60,
      // a search for 2 would also find 20 to 29.
      await page.getByPlaceholder("ابحث في البطاقات").fill("جغرافيا 2");
      await see("البطاقات (1)");
      await press("مسح البحث");
    });
    // Has to be read before the deletion, which leads away from this address.
    const deckAddress = page.url();
    await step("deleted", async () => {
      await press("خيارات المجموعة", "حذف المجموعة", /^احذف$/);
      await page.waitForURL((url) => url.pathname !== "/cards-deck");
      await visit(page, deckAddress);
      await see("لم نجد هذه المجموعة");
    });
  },
  { now, window: "desktop" },
);

journey(
  "The library recovers from a failure, and a pack is added, heard and begun",
  async ({ page, step, servers }) => {
    const { press, see, seeButton, study } = studySteps(page);
    await step("failed", async () => {
      await servers.stop();
      await page.goto("/cards-library");
      await see("تعذّر تحميل المجموعات");
    });
    await step("tried again", async () => {
      await servers.resume();
      await press("إعادة المحاولة");
      await see("مجموعات أخرى");
    });
    await step("packs that are not there", async () => {
      await visit(page, `/cards-pack?id=${FOREIGN_PACK_ID}`);
      await see("غير متاحة في منطقتك");
      await visit(page, "/cards-pack?id=cp-77");
      await see("المجموعة غير موجودة");
    });
    await step("the pack", async () => {
      await visit(page, "/cards-pack?id=cp-7");
      await seeButton(/^ابدأ أول 5/);
    });
    await step("heard", async () => {
      // The audio element may not be in the document, so `play` is wrapped for all of them and the
      // `playing` event leaves a mark on the body. That event comes when playback really begins,
      // not when it is asked for. The wrapper lasts as long as the document, so no `goto` or
      // reload may come between this and the press.
      await page.evaluate(() => {
        const { play } = HTMLMediaElement.prototype;
        HTMLMediaElement.prototype.play = function () {
          if (this instanceof HTMLAudioElement)
            this.addEventListener("playing", () => (document.body.dataset.heard = "yes"));
          return play.call(this);
        };
      });
      await press(/^ابدأ أول 5/);
      // Waits for the request for the pack's file before the sound is asked for.
      await servers.waitFor(PACK_FILE_ROUTE);
      await press("استمع إلى النطق");
      await page.locator("body[data-heard]").waitFor();
    });
    await step("first five", async () => {
      await study(5);
      await see("راجعت 5 بطاقات");
    });
    await step("a region without packs", async () => {
      // The servers still answer here but refuse the region, so the message differs from that of
      // the failed loading at the start. Writing cards by hand must stay open.
      servers.service(cardPacks).refuseRegion();
      await visit(page, "/cards-library");
      await see("المجموعات الجاهزة غير متاحة في منطقتك");
      await press(/^أنشئ بطاقاتك$/);
      await page.waitForURL((url) => url.pathname === "/cards");
    });
  },
  { now, window: "tablet", dark: true },
);

journey(
  "Without servers a long card is studied during a focus round, which stays in sight",
  async ({ page, step }) => {
    const { press, see, seeButton, fill, shown, tap, text } = studySteps(page);
    await step("no library", async () => {
      await page.goto("/cards-library");
      await see("تعذّر تحميل المجموعات");
      await seeButton("إعادة المحاولة");
    });
    await step("no such chapter", async () => {
      await visit(page, "/cards-paste");
      // Seventeen sentences make a question of nearly 500 characters, enough to push the answer
      // out of a small window.
      await fill("قائمتك", `${"سؤال طويل يملأ البطاقة كلها. ".repeat(17)} = الجواب المنتظر`);
      await press(/^احفظ/);
      await see("البطاقات (1)");
      await visit(page, `${page.url()}&chapter=ch-00000000`);
      await see("لم نجد هذا الفصل");
    });
    await step("a round", async () => {
      await visit(page, "/cards");
      await tap(shown("tab", "المؤقت"));
      await shown("button", "ابدأ التركيز").click();
      await press("ابدأ بلا تنبيه");
      // The tabs leave the document while the round fills the screen. Escape is pressed only after
      // that, and brings back the tab needed next.
      await page.getByRole("tab").first().waitFor({ state: "detached" });
      await page.clock.fastForward(1000);
      await page.keyboard.press("Escape");
      await tap(shown("tab", "البطاقات"));
      await press(/بطاقات من قائمة/, /^ادرس/);
    });
    await step("the answer comes into sight", async () => {
      await press("اعرض الجواب");
      const answer = await text("الجواب المنتظر").elementHandle();
      // Playwright also calls an element visible when it is scrolled out of view. This asks what
      // lies at the centre of the answer: outside the window that is null, and under a bar it is
      // another element, so both keep the wait going.
      await page.waitForFunction((element) => {
        const { x, y, width, height } = element!.getBoundingClientRect();
        return element!.contains(document.elementFromPoint(x + width / 2, y + height / 2));
      }, answer);
    });
    await step("paused from the cards", async () => {
      await press(/^تركيز، الوقت المتبقي/, "إيقاف مؤقت");
      await see("تركيز · متوقف مؤقتًا");
    });
    await step("back at the card", async () => {
      // The grade can be pressed without turning the card again, so the answer must have stayed
      // open during the visit to the timer.
      await press("العودة إلى البطاقات", /^عرفته/);
      await seeButton(/^تركيز · متوقف مؤقتًا/);
    });
  },
  { now, window: "small", withoutServers: true },
);
