/*
 * These journeys walk through the first opening of the app and the welcome after a long absence,
 * each on a device that has not met the onboarding. Most steps go through onboardingSteps, which
 * is bound to one page, so a second person needs a set of their own. What must be there at the
 * start is stored before the page is opened. What must outlast a reload is awaited in storage
 * first, because the app does not wait for those writes itself.
 */
import assert from "node:assert/strict";
import { setTimeout as wait } from "node:timers/promises";
import type { Page } from "playwright-core";
import { testHistory } from "../../src/statistics/testHistory";
import cardPacks, { PACK_CONTENT_ROUTE } from "../servers/services/cardPacks";
import { journey } from "./journey";
import { onboardingSteps } from "./onboardingSteps";
import { storeBeforeStart, storedRecord } from "./storedRecord";
import { visit } from "./visit";

/**
 * The offset is Cairo's in March, the time zone of the test's devices, so the page reads five past
 * six in the evening.
 */
const NOW = "2026-03-02T18:05:00+02:00";
const PLEDGE = "أعد نفسي بذلك";

/** A browser under test has answered every question already; this one has still to be asked. */
function askForNotificationsAgain() {
  // This script runs anew at each load. Session storage carries the answer over a reload; a
  // variable would be back at the unanswered state.
  Object.defineProperty(Notification, "permission", { get: () => sessionStorage.answer ?? "default" });
  Notification.requestPermission = async () => (sessionStorage.answer = "granted");
}

/** Waits for a write that the app does not wait for. */
async function untilStored(page: Page, key: string, text: string) {
  // A record that does not exist yet counts as not written. The pause runs on real time, whatever
  // the page's clock does, and only the journey's own timeout ends the loop.
  while (!(await storedRecord(page, key))?.includes(text)) await wait(100);
}

journey(
  "A newcomer without a server goes from the story to a first round, and never meets the onboarding again",
  async ({ page, step, reload }) => {
    const { find, press, see, passStory } = onboardingSteps(page);
    await page.addInitScript(askForNotificationsAgain);
    await page.goto("/");
    await step("story", passStory);
    // Without a server there is no account to restore from, so the offer must be missing. The
    // story has been passed by now, so the screen is there to be counted on.
    assert.equal(await find("استعادة بياناتي من حسابي").count(), 0);
    await press("لنبدأ");
    await step("goals", () => press("أركّز بلا مشتتات", "checkbox"));
    // A handle stays with this one element, while a locator would quietly find its replacement.
    // That lets the later check tell whether the same figure is still in the document.
    const figure = await page.getByTestId("companion-portrait").elementHandle();
    await press("التالي");
    await press("قراءة 10 صفحات");
    await step("planted", () => find("التالي").waitFor());
    await press("التالي");

    const honest = page.getByText("إقفال التطبيقات غير متاح على هذا الجهاز");
    const before = await honest.boundingBox();
    await press("إقفال التطبيقات التي تشتتك");
    await step("locked", () => page.getByLabel("هكذا يبتعد عنك").waitFor());
    // Position and size are both compared, so the line may neither move nor grow.
    assert.deepEqual(await honest.boundingBox(), before, "the longer line moves nothing");
    await press("التالي");

    // A trial click waits until the button could be pressed but does not press it, so the picture
    // shows the screen ready and the next line does the pressing.
    await step("week", () => find(PLEDGE).click({ trial: true }));
    await press(PLEDGE);
    await step("reminder", () => press(/4:00/));
    assert.ok(await figure!.evaluate((view) => view.isConnected), "one figure stands through it all");
    await press(/^ذكّرني في .?4:00/);
    await press("ابدأ بلا تنبيه");
    // The clock runs on, so any second of that minute will do.
    await step("round", () => see(/^09:\d\d$/));
    await see("قراءة 10 صفحات");

    await untilStored(page, "@ostrel/onboarding/v1", "done");
    const fetched: string[] = [];
    // Listening starts only now, so the list holds what the reload and the visit after it fetch.
    // The first opening did need the onboarding's code; from here on none of it may be loaded.
    page.on("request", (request) => fetched.push(request.url()));
    await reload();
    await see("قراءة 10 صفحات");
    await visit(page, "/settings-section?section=notifications");
    // The reminder chosen during the onboarding must have reached the settings, not just the
    // flow's own screen.
    await page.getByRole("switch", { name: "تذكير أسبوعي", checked: true }).waitFor();
    assert.deepEqual(
      fetched.filter((address) => /onboarding|\/flows-/.test(address)),
      [],
    );
  },
  { freshInstall: true, withoutServers: true, window: "small", now: NOW, permissions: ["notifications"] },
);

journey(
  "A reload starts again before the checkpoint and opens home after it; a link's page waits for the flow",
  async ({ page, step, reload, addPerson }) => {
    async function plantOwn(own: Page) {
      const { find, enter, tick, passStory } = onboardingSteps(own);
      await passStory();
      await enter("لنبدأ");
      await tick("أدرس وأحفظ");
      await enter("التالي");
      await enter("أكتب نيتي بنفسي");
      // Leaving the field empty must not use up the choice: the same option is pressed again, and
      // this time the field gets its text.
      await own.getByLabel("نيتك", { exact: true }).blur();
      await enter("أكتب نيتي بنفسي");
      await own.getByLabel("نيتك", { exact: true }).fill("تلخيص الفصل الثالث");
      await own.keyboard.press("Enter");
      await enter("التالي");
      await find(/ملخص الدرس/).waitFor();
    }

    const { find, enter, see, passStory } = onboardingSteps(page);
    await page.emulateMedia({ reducedMotion: "reduce" });
    await page.goto("/");
    await passStory();
    await enter(/صوت وايلا/);
    await enter("لنبدأ");
    await find("أرتّب يومي", "checkbox").waitFor();
    await page.keyboard.press("Escape");
    await step("back to the story", () => find("لنبدأ").waitFor());
    // The checkpoint is not reached yet, so the flow has to begin with the story again; plantOwn
    // starts there and would get stuck anywhere else.
    await reload();
    await step("file", () => plantOwn(page));
    await untilStored(page, "@ostrel/onboarding/progress-v1", "introductionDone");
    // The second round shows that opening home is no single event: the first reload after the
    // checkpoint must not change what the next one finds.
    for (const start of ["home", "home again"]) {
      await reload();
      await step(start, () => find("ابدأ التركيز").waitFor());
      await see("تلخيص الفصل الثالث");
    }
    await page.close();

    // The guest takes over this journey's options, and so is a newcomer without servers too, but
    // with a storage of their own.
    const guest = await addPerson();
    const theirs = onboardingSteps(guest.page);
    await guest.page.emulateMedia({ reducedMotion: "reduce" });
    await guest.page.goto("/habits");
    await plantOwn(guest.page);
    await theirs.enter(/ملخص الدرس/);
    await theirs.enter(/ما أقرب كوكب/);
    await theirs.enter(/^عرفته/);
    await theirs.enter("التالي");
    await theirs.enter(PLEDGE);
    // The trial click fails if anything of the flow still covers the page, so it shows that the
    // link's page is really free.
    await guest.step("the link's page", () => theirs.find("ابدأ عادتك الأولى").click({ trial: true }));
  },
  { freshInstall: true, withoutServers: true, window: "desktop" },
);

journey(
  "A student goes from the exams to a pack's first cards, and another, who came by a link, restores an account",
  async ({ page, step, servers, addPerson }) => {
    const packs = servers.service(cardPacks);
    packs.extras.experiments = { welcomeV2: "all" };
    packs.extras.texts = { studySubtitle: "{count} بطاقة في {exam}، نوزّعها على أيامك" };
    // A chapter's name leads to its cards, each a pair of question and answer. Without the cast
    // the pair would be taken for a list of any length.
    const chapters = { الوراثة: [["ما وحدة الوراثة؟", "الجين"] as [string, string]] };
    packs.addPack({
      number: 20,
      title: "الأحياء: الوراثة",
      summary: { sectionId: "s-2", subject: "biology" },
      chapters,
    });

    /** The catalog has two seconds to choose the version; a busy machine must not decide it. */
    async function openWithCatalog(own: Page, address = "/") {
      await own.emulateMedia({ reducedMotion: "reduce" });
      // With the version already on record, the opening does not depend on whether the catalog
      // arrives in time.
      await storeBeforeStart(own, [
        "@ostrel/onboarding/progress-v1",
        JSON.stringify({ version: 1, welcomeVersion: "new" }),
      ]);
      await own.goto(address);
      // The exams are those that are known when the opening is left.
      await untilStored(own, "@ostrel/cards/pack-catalog/v1", "الثانوية العامة");
    }

    const { find, press, see } = onboardingSteps(page);
    await openWithCatalog(page);
    await step("opening", () => find("لنبدأ").click({ trial: true }));
    await press("لنبدأ");
    await press(/^أدرس وأحفظ\. ومعها بطاقات/, "checkbox");
    await press("التالي");
    await press("اختبار القدرات", "checkbox");
    await step("exams", () => press("الثانوية العامة", "checkbox"));
    await press("التالي");
    await step("subjects", () => press("الأحياء", "checkbox"));
    await press("التالي");
    await see("بأي امتحان نبدأ؟");
    await press("الأحياء");
    await press("بعد أسابيع");
    await see(/هذه بطاقة من/);
    await page.getByTestId("demo-card").click();
    await step("card", () => press(/^عرفته/));
    await press("التالي");
    await step("plan", async () => {
      await see("خطتك جاهزة في اختبار القدرات والأحياء");
      // The server's text has places for the count and the exams; finding both exams in it shows
      // that they were filled in.
      await see(/بطاقة في اختبار القدرات والأحياء، نوزّعها/);
    });
    await press("ابدأ خطتي");

    await press("الوراثة", "radio");
    await servers.waitFor(PACK_CONTENT_ROUTE);
    // The connection goes just before the first cards are wanted. After the message the same
    // button must work again once the servers are back, without a reload and without losing the
    // chosen chapter.
    servers.stop();
    await press("ابدأ البطاقات");
    await step("no connection", () => see("تعذّر الاتصال"));
    servers.resume();
    await press("ابدأ البطاقات");
    await step("first cards", () => see("ما وحدة الوراثة؟"));
    await page.goBack();
    // Going back from the first cards must lead to the list of cards, not into the finished
    // onboarding.
    await page.waitForURL("/cards");
    await step("cards", () => see("الأحياء"));
    await page.close();

    const other = await addPerson();
    await openWithCatalog(other.page, "/habits");
    // The servers are there in this journey, so the offer that the first newcomer must not see has
    // to appear.
    await onboardingSteps(other.page).press("استعادة بياناتي من حسابي");
    await other.page.waitForURL("/account");
    await other.step("account", () =>
      onboardingSteps(other.page)
        .find(/Google/)
        .waitFor(),
    );
  },
  { freshInstall: true, dark: true },
);

journey(
  "Someone who was long away is welcomed once, and starts one short round",
  async ({ page, step, reload }) => {
    const { find, press, see } = onboardingSteps(page);
    // The history has to be stored before the first load, since it is what makes this a returning
    // user and not a newcomer.
    await storeBeforeStart(page, testHistory(6, "+02:00"));
    await page.goto("/");
    await see("أهلًا بعودتك");
    await step("hello", () => page.getByTestId("wyla-speech-bubble").waitFor());
    await press("أرني الجديد");
    await step("demo", () => see("درسك يصير بطاقات"));
    // Leaving the demo must lead back to the welcome, where the short round can still be chosen.
    await page.keyboard.press("Escape");
    await press("ابدأ بجلسة قصيرة");
    await press("ابدأ بلا تنبيه");
    await step("round", () => see(/^09:\d\d$/));
    await untilStored(page, "@ostrel/onboarding/v1", "done");
    await reload();
    // The round goes on over the reload, and its minutes may have dropped meanwhile, so only the
    // first digit is fixed.
    await see(/^0\d:\d\d$/);
    assert.equal(await find("أرني الجديد").count(), 0);
  },
  { freshInstall: true, withoutServers: true, window: "tablet", now: "2026-05-02T18:05:00+02:00" },
);

journey(
  "The welcome waits for a room that a link leads to, though the room's sheet comes late",
  async ({ page, step }) => {
    const { find, press, see } = onboardingSteps(page);
    await page.emulateMedia({ reducedMotion: "reduce" });
    await storeBeforeStart(page, testHistory(6, "+02:00"));
    const sheetCode = /RoomsSheet-/;
    // Waiting begins before the page is opened; a request that came earlier would be missed and
    // the flow's code held for good.
    const sheetAsked = page.waitForRequest(sheetCode);
    // The two routes force the worst order: the flow's code is let through once the sheet has been
    // asked for, and the sheet only once one of the two texts is in sight. The welcome thus has
    // every chance to come first.
    await page.route(/flows-/, async (route) => {
      await sheetAsked;
      await route.continue();
    });
    await page.route(sheetCode, async (route) => {
      await see(/أهلًا بعودتك|أشرح لك هذه الصفحة؟/);
      await route.continue();
    });
    await page.goto("/focus-room?code=ABC234");
    await see("لم نجد هذه الغرفة");
    // Counting does not wait, but the room's message is already there, so a welcome on top of it
    // would be found. Only closing the room may bring it.
    await step("room", async () => assert.equal(await find("إلى التطبيق").count(), 0));
    await press("إغلاق");
    await step("welcome", () => press("إلى التطبيق"));
  },
  { freshInstall: true, now: "2026-05-02T18:05:00+02:00" },
);
