/*
 * Walks through the cards page as its user would: an exam from first following to its restoring, a
 * subject made by hand, a deck imported and moved, and a deletion from inside a deck. The steps of
 * a journey share one page and one clock, so each starts from the screen, the data and the day
 * that the step before it left. Most waiting is done by `see`, `seeButton` and `waitFor`; a bare
 * `count()` looks once and therefore comes after one of them.
 */
import assert from "node:assert/strict";
import { testCard, testDeck } from "@/cards/content/testCards";
import { asPlainFile, fullBackup } from "../account/fullBackup";
import cardPacks from "../servers/services/cardPacks";
import { journey } from "./journey";
import { studySteps } from "./studySteps";
import { visit } from "./visit";

/**
 * A Wednesday, and the day from which the dates below are counted: Sunday 14 March is four days
 * off, Thursday 18 March eight.
 */
const now = "2027-03-10T10:00:00+02:00";
const DAY_MS = 86_400_000;

journey(
  "An exam is followed, begun, dated, and asks what comes next once it has passed",
  async ({ page, step, reload }) => {
    const { press, see, seeButton, study, text } = studySteps(page);
    // The lookahead refuses a name followed by an Arabic comma. Without it the pattern would also
    // fit the button that reads "اختبار القدرات، 3 مجموعات".
    const follow = () =>
      press(/^إضافة$/, "أضف مادة أو امتحانًا", "من المجموعات الجاهزة", /^اختبار القدرات(?!،)/);
    await step("empty", async () => {
      await page.goto("/cards");
      await seeButton("اختبار القدرات، 3 مجموعات");
    });
    // Undoing must bring back the very button of the empty page, which also lets `follow` run a
    // second time from the same place.
    await step("followed and undone", async () => {
      await follow();
      await see("أُضيف اختبار القدرات إلى موادك");
      await text(/^تراجع$/).click();
      await seeButton("اختبار القدرات، 3 مجموعات");
    });
    await step("followed again", async () => {
      await follow();
      await seeButton("ابدأ أول 5 بطاقات");
      // `count()` does not wait, so the button for the first five cards has to be there before an
      // absence means anything.
      assert.equal(await text("حدّد موعد امتحانك").count(), 0, "a date has no deck to be kept on yet");
      await press("خيارات اختبار القدرات");
      await seeButton("إزالة من قائمتي");
      assert.equal(await text("تعديل الموعد").count(), 0);
      await press("إغلاق");
    });
    // Studying comes before the date: these five cards give the exam a deck, and the choice of a
    // day is offered right after them.
    await step("first five", async () => {
      await press("ابدأ أول 5 بطاقات");
      await study(5);
      await press("الأحد 14 مارس");
    });
    // From the 10th to the 14th makes 4 days. The same line is looked for again after a reload,
    // since before it the page could be showing what it merely holds in memory.
    await step("dated", async () => {
      await press("احفظ الموعد");
      await see("باقي 4 أيام");
      await reload();
      await see("باقي 4 أيام");
      await seeButton(/التأسيس الشامل\. درست 5 من 18/);
      await see("أنجزت 5 اليوم");
    });
    await step("a new pack", async () => {
      await press(/^القدرات: حيل الحل السريع/, "أضف إلى ما أدرسه");
      await see("أُضيفت «القدرات: حيل الحل السريع»");
      await press("ابدأ المجموعة الجديدة");
      await see(/كيف تضرب عددًا/);
      await page.goBack();
    });
    // The clock moves under an open page, with no reload: on the 11th the countdown must fall from
    // 4 to 3 and yesterday's five must leave the count of today.
    await step("past midnight", async () => {
      await page.clock.fastForward(DAY_MS);
      await see("باقي 3 أيام");
      await text("أنجزت 5 اليوم").waitFor({ state: "hidden" });
    });
    // Three more days lead from the 11th to the 14th, the date that was saved. New cards are then
    // offered as an extra, and the journey goes back without studying them.
    await step("the exam's day", async () => {
      await page.clock.fastForward(3 * DAY_MS);
      await see("للمراجعة الأخيرة قبل الامتحان");
      await press("تريد بطاقات جديدة اليوم؟ أضف 7");
      await seeButton("اعرض الجواب");
      await page.goBack();
    });
    // Two days after the exam, on the 16th, the page has to notice by itself that the date is
    // behind it.
    await step("passed", async () => {
      await page.clock.fastForward(2 * DAY_MS);
      await see("انتهى موعد اختبار القدرات");
    });
    // The new date is the 18th, two days from the 16th. The leap of three days ends on the 19th,
    // so the exam is over again and the next step can call it finished.
    await step("retaken", async () => {
      await press("سأقدّمه مرة أخرى", "الخميس 18 مارس", "احفظ الموعد");
      await see("باقي يومان");
      await page.clock.fastForward(3 * DAY_MS);
    });
    await step("done", async () => {
      await press(/^أنهيته/);
      await see("هل تستعد لامتحان آخر؟");
      await press("ليس الآن");
    });
    // Finishing an exam keeps its progress: once restored, the deck still counts the 5 of 18 cards
    // studied at the start.
    await step("restored", async () => {
      await press("استعادة");
      await seeButton(/التأسيس الشامل\. درست 5 من 18/);
    });
  },
  { now, window: "small" },
);

journey(
  "Without servers a subject of one's own is made, filled, renamed and deleted, and no card is lost",
  async ({ page, step, reload }) => {
    const { press, see, seeButton, fill, shown, tap, text, pickFile } = studySteps(page);
    const asFile = (content: string) => ({
      name: "deck.json",
      mimeType: "application/json",
      buffer: Buffer.from(content),
    });
    await step("made with a double press", async () => {
      await page.goto("/cards");
      await press(/^إضافة$/, "أضف مادة أو امتحانًا");
      await fill("اسم المادة", "أحياء");
      await page.clock.fastForward(1000);
      // Two clicks land on the same button before the page has moved on. The second must not get
      // in the way of the new subject's empty page.
      await shown("button", "أنشئ المادة").dblclick();
      await see("أضف أول مجموعة لهذه المادة");
    });
    await step("a pasted list", async () => {
      await press(/^إضافة$/, /^أنشئ بطاقات/, "الصق قائمة");
      // Each line is one card, with the dash between its front and its back, so two lines have to
      // give two cards on the save button and in the deck.
      await fill("قائمتك", "cell - خلية\ntissue - نسيج");
      await fill("اسم المجموعة", "مصطلحات");
      await press("احفظ بطاقتين");
      await see("البطاقات (2)");
    });
    // Kept outside the steps because the file downloaded here is picked again two steps later.
    let shared = "";
    await step("shared", async () => {
      await press("خيارات المجموعة", "أضف فصلًا");
      await fill("اسم الفصل", "الخلية");
      await press(/^أنشئ$/);
      await shown("heading", "الخلية").waitFor();
      await press("رجوع");
      await seeButton(/^الخلية/);
      // The wait for the download is set up before the press, so that a quick download cannot slip
      // by unheard.
      const [download] = await Promise.all([
        page.waitForEvent("download"),
        press("خيارات المجموعة", "شارك المجموعة في ملف"),
      ]);
      shared = await download.path();
    });
    await step("a wrong file", async () => {
      await visit(page, "/cards");
      await press(/^إضافة$/, /^أنشئ بطاقات/);
      // This is valid JSON but no deck, so parsing alone is not enough to accept a file.
      await pickFile("ملف مجموعة", asFile("[1, 2]"));
      await see("هذا ليس ملف مجموعة");
    });
    // The chapter must come back with the file. The import also adds a second deck of the same
    // name beside the first, on which the count of two after the deletion relies.
    await step("the shared file", async () => {
      await press(/^إضافة$/, /^أنشئ بطاقات/);
      await pickFile("ملف مجموعة", shared);
      await seeButton(/^الخلية/);
      await press("رجوع");
    });
    await step("renamed", async () => {
      await press("خيارات أحياء", "تعديل الاسم");
      await fill("اسم المادة", "علوم");
      await press(/^احفظ$/);
      await seeButton("خيارات علوم");
    });
    // Only the subject goes. Its deck moves to the general group, where two decks named alike, the
    // made and the imported one, must each show 0 of 2 after a reload.
    await step("deleted", async () => {
      await press("خيارات علوم", "حذف المادة", "احذف المادة");
      await seeButton("خيارات دراسة حرة");
      await reload();
      await seeButton(/^مصطلحات\. 0 من 2/);
      assert.equal(await page.getByRole("button", { name: /^مصطلحات\. 0 من 2/ }).count(), 2);
    });
    await step("a deck moves to a new subject", async () => {
      await press(/^مصطلحات\. 0 من 2/, "خيارات المجموعة", "انقلها إلى مادة");
      await tap(text("مادة جديدة"));
      await fill("اسم المادة", "لغة");
      await press("أنشئ المادة");
      await see("نُقلت إلى لغة.");
    });
  },
  { now, window: "small", dark: true, withoutServers: true },
);

journey(
  "The shelf is reached with a mouse; a deck moves to an exam, which is paced, archived and chosen again",
  async ({ page, step, reload, servers }) => {
    const { press, see, seeButton, shown, tap, text, pickFile, study } = studySteps(page);
    const cards = Array.from({ length: 40 }, (_, index) => ({ front: `سؤال ${index}`, back: "جواب" }));
    const file = JSON.stringify({ format: "ostrel-cards", version: 1, title: "ملخصي", cards });
    const chooseScope = async (name: RegExp) => press(/^بطاقات، /, name);
    await step("a deck and a subject", async () => {
      await page.goto("/cards");
      await press("أنشئ بطاقاتك بنفسك");
      // The name has no extension and the type is plain text, so the deck has to be recognised by
      // its content.
      await pickFile("ملف مجموعة", { name: "deck", mimeType: "text/plain", buffer: Buffer.from(file) });
      await see("البطاقات (40)");
      await press("رجوع", /^إضافة$/, "أضف مادة أو امتحانًا", "من المجموعات الجاهزة", /^الثانوية العامة(?!،)/);
      await tap(shown("checkbox", "الأحياء"));
      await press("تابع");
    });
    await step("the shelf", async () => {
      const shelf = page.getByTestId("pack-shelf");
      await shelf.hover();
      // Here `scrollLeft` counts from the left edge, so a value above 0 means the strip rests away
      // from it. A vertical turn of the wheel must then carry it sideways down to 0.
      assert.ok((await shelf.evaluate((strip) => strip.scrollLeft)) > 0, "it opens at its right end");
      await page.mouse.wheel(0, 2000);
      await page.waitForFunction(() => document.querySelector("[data-testid=pack-shelf]")?.scrollLeft === 0);
    });
    await step("moved", async () => {
      await press(/^انقلها/, "التالي (1)", /^اختبار القدرات$/);
      await see("نُقلت إلى اختبار القدرات.");
      await chooseScope(/^اختبار القدرات/);
      await seeButton(/^ملخصي\. 0 من 40/);
    });
    // The exam is paced by a number of cards instead of a date. Five new cards a day is the number
    // saved untouched, and it has to survive the reload.
    await step("paced", async () => {
      await press("حدّد موعد امتحانك");
      await tap(text("بعدد البطاقات"));
      await press("احفظ العدد");
      await shown("img", "5 جديدة لليوم").waitFor();
      await reload();
      await shown("img", "5 جديدة لليوم").waitFor();
    });
    // One card is studied before archiving, so that the return has some progress to prove: 1 of 40
    // rather than 0 of 40.
    await step("archived", async () => {
      await press("ابدأ بطاقات اليوم");
      await study(1);
      await page.goBack();
      await press("خيارات اختبار القدرات", "أنهِ وأرشف", "أرشفها");
      await seeButton("خيارات الأحياء");
    });
    await step("chosen again", async () => {
      await press(/^إضافة$/, "أضف مادة أو امتحانًا", "من المجموعات الجاهزة", /^اختبار القدرات\./, "استعده");
      await seeButton(/^ملخصي\. درست 1 من 40/);
    });
    await step("a refused region has no library", async () => {
      // The refusal arrives in the middle of the journey, after the library has been shown. It
      // must disappear from the page, and adding a subject must lead straight to the name field,
      // with no ready-made packs to choose from first.
      servers.service(cardPacks).refuseRegion();
      await press(/^ملخصي/, "رجوع");
      await text("مجموعات أخرى في").waitFor({ state: "hidden" });
      await press(/^إضافة$/, "أضف مادة أو امتحانًا");
      await shown("textbox", "اسم المادة").waitFor();
    });
  },
  { now, window: "desktop" },
);

journey(
  "What is deleted over the cards tab is gone on the way back to it",
  async ({ page, step }) => {
    const { press, see, seeButton, fill, tap, text, pickFile } = studySteps(page);
    // Five days before `now`, the 5th of March. With `due` nine days later, on the 14th, the cards
    // are studied but none is due yet.
    const at = Date.parse(now) - 5 * DAY_MS;
    const memory = { stability: 6, difficulty: 5, reps: 3, lapses: 0 };
    const cards = Array.from({ length: 10 }, (_, place) => testCard(`c-${place}`, "cells"));
    // As many as Wyla needs to offer a test, which looks at when each was last studied.
    const schedules = cards.map(({ id }) => ({
      ...{ cardId: id, state: "review", due: at + 9 * DAY_MS, lastReview: at },
      ...memory,
    }));
    const decks = [testDeck("cells", { title: "الخلية" })];
    // The history is brought in through the restoring of a backup, which puts ten reviewed cards
    // in place without studying them one by one.
    await step("studied", async () => {
      await page.goto("/settings-section?section=privacy-data");
      const buffer = Buffer.from(
        asPlainFile({ ...fullBackup(), cards: { version: 1, decks, cards, schedules } }),
      );
      await pickFile("استيراد نسخة", { name: "a.ostrel", mimeType: "application/json", buffer });
      await press("استعد النسخة");
      await see("عادت بياناتك");
      await visit(page, "/cards");
    });
    // The deletion happens on the deck's own page, and the list beneath it must already count 9
    // studied cards, not 10, when it is uncovered.
    await step("a card", async () => {
      await press(/^الخلية/);
      await tap(text(/سؤال .*c-0/));
      await press("حذف البطاقة", "احذف");
      await see("البطاقات (9)");
      await press("رجوع");
      await seeButton(/^الخلية. درست 9/);
    });
    // Viewing the deck from the chat opens its page again above the one already open. Deleting it
    // there has to lead past both, back to the list, and the deck must be gone from that too.
    await step("a deck whose page was opened twice", async () => {
      await press(/^الخلية/, "خيارات المجموعة", "أضف بطاقات مع وايلا", /^نص/);
      await fill("نص الدرس", "النواة جزء من الخلية، والغشاء جزء آخر منها. ".repeat(4));
      await press("جهّز البطاقات", "أوافق", "أضفها كلها", "عرض المجموعة");
      await press("خيارات المجموعة", "حذف المجموعة", "احذف");
      await seeButton(/^إضافة$/);
      await text(/^الخلية/).waitFor({ state: "hidden" });
    });
  },
  { now },
);
