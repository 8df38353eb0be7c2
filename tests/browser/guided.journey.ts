/*
 * These browser journeys walk through guided content: courses, meditations, downloads, refusals
 * and tabs that come and go. The helpers find controls by role and accessible name and wait for
 * effects instead of sleeping. The journeys that use the guided content service publish it before
 * the first page load, then change its shelf or answers while the page stays open. Steps within a
 * journey build on each other, since positions, files and open pages carry over from one to the
 * next.
 */
import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { CONTENT_ROOT } from "../servers/route";
import guidedContent from "../servers/services/guidedContent";
import { settle } from "./doubleTap";
import { journey } from "./journey";
import { visit } from "./visit";

/**
 * Playwright applies exact to strings only. A pattern matches anywhere in the name unless it
 * brings its own ^ or $.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name, exact: true });
const tab = (page: Page, name: string) => page.getByRole("tab", { name });
/**
 * Taking the first visible match keeps hidden copies of a text, or several shown at once, from
 * failing the wait.
 */
const see = (page: Page, text: string | RegExp) =>
  page.getByText(text).filter({ visible: true }).first().waitFor();
const seekBar = (page: Page) => page.getByRole("slider", { name: "موضع التشغيل" });
const position = async (page: Page) => Number(await seekBar(page).getAttribute("aria-valuenow"));

/** Presses until it shows its effect: a page that has only just opened, or a toggle just pressed, ignores a tap. */
async function pressFor(page: Page, name: string | RegExp, effect: ReturnType<Page["locator"]>) {
  // Up to ten presses, each given three seconds to work. A timeout here is swallowed because the
  // next round presses again.
  for (let tries = 0; tries < 10; tries += 1) {
    // Looked at before each press, so that a toggle whose effect came late is not pressed back.
    if (await effect.isVisible()) return;
    await button(page, name).click();
    await effect.waitFor({ timeout: 3000 }).catch(() => undefined);
  }
  // After the last try this throws the locator's own error instead of returning as if all were
  // well. The timeout is 1 because Playwright takes 0 as no limit.
  await effect.waitFor({ timeout: 1 });
}

const open = (page: Page, name: string | RegExp, heading: string) =>
  pressFor(page, name, page.getByRole("heading", { name: heading, exact: true }));

async function listenUntil(page: Page, seconds: number) {
  // The handle is taken once, so the slider must stay the same element while this waits. A slider
  // without a value reads as 0 and keeps the wait going.
  const bar = await seekBar(page).elementHandle();
  await page.waitForFunction(([shown, least]) => Number(shown!.ariaValueNow) >= least, [
    bar,
    seconds,
  ] as const);
}

/**
 * The share counts from the left edge of the bar, whichever way the page reads: 0.5 presses its
 * middle, and 0.985 lands just before the end.
 */
async function seekTo(page: Page, share: number) {
  const { width, height } = (await seekBar(page).boundingBox())!;
  await seekBar(page).click({ position: { x: width * share, y: height / 2 } });
}

/** The film's own controls lie inside the browser's element, where no locator reaches. */
async function watch(page: Page, untilSeconds: number) {
  // Runs inside the page. A play() that is refused rejects and fails the step. The loop yields one
  // frame at a time, and it would not end if the film were shorter than the seconds asked for.
  await page.locator("video[controls]").evaluate(async (film: HTMLVideoElement, until) => {
    await film.play();
    while (film.currentTime < until) await new Promise(requestAnimationFrame);
  }, untilSeconds);
}

async function pullDown(page: Page) {
  await settle(page);
  await page.mouse.move(195, 200);
  await page.mouse.down();
  // Five moves of 44 pixels each, 220 in all, so the page sees a drag and not a single jump.
  await page.mouse.move(195, 420, { steps: 5 });
  await page.mouse.up();
}

function downloadedFiles(page: Page) {
  return page.evaluate(async () => {
    // Reads the origin's private file system. Neither folder is created here, so the call rejects
    // until something has been downloaded. Sorting makes the names comparable, as their order is
    // not promised.
    const documents = await (await navigator.storage.getDirectory()).getDirectoryHandle("documents");
    const names = [];
    for await (const name of (await documents.getDirectoryHandle("guided-content")).keys()) names.push(name);
    return names.sort();
  });
}

journey(
  "A course is read, heard and watched, and goes on after a reload",
  async ({ page, step, reload, servers }) => {
    const content = servers.service(guidedContent);
    content.publish();
    await step("library", async () => {
      await page.goto("/");
      await tab(page, "المكتبة").click();
      await button(page, "فتح دورة «النوم والذاكرة»").waitFor();
    });
    await button(page, "التركيز").click();
    // The other course leaving the page is the proof that the filter works.
    await button(page, "فتح دورة «النوم والذاكرة»").waitFor({ state: "detached" });

    await step("course", async () => {
      await open(page, "فتح دورة «أساسيات التركيز»", "الدروس");
      await see(page, /^تعرف ما يشتّت انتباهك$/);
      await button(page, "اقرأ المزيد").click();
      await button(page, "عرض أقل").click();
    });
    await step("text lesson", async () => {
      await open(page, "ابدأ الدورة", "لماذا يشرد الذهن؟");
      await see(page, "ثلاثة أسباب");
      // The second click of the pair must not take the completion back, so the lesson still has to
      // read as completed afterwards.
      await button(page, /أكملت الدرس/).dblclick();
      await button(page, /مكتمل$/).waitFor();
    });
    await step("audio lesson", async () => {
      await open(page, "الدرس التالي", "جهّز مكانك");
      await button(page, "تشغيل").click();
      await listenUntil(page, 1);
    });
    await step("outline", async () => {
      await button(page, "الدروس").click();
      await button(page, /^لماذا يشرد الذهن؟.*مكتمل$/)
        .last()
        .waitFor();
    });
    await step("video lesson", async () => {
      await button(page, /^جلستك الأولى/).click();
      // The button's name carries the present speed. One press goes from 1 to 1.25, which is then
      // read from the film element itself.
      await button(page, "سرعة التشغيل 1").click();
      // Leaves a place well past the 5 seconds that the end of this journey asks for.
      await watch(page, 6.5);
      assert.equal(
        await page.locator("video[controls]").evaluate((film: HTMLVideoElement) => film.playbackRate),
        1.25,
      );
    });
    await step("course under way", async () => {
      await button(page, "رجوع").click();
      await button(page, /^جلستك الأولى.*أكمل من هنا$/).waitFor();
    });

    await step("resume card", async () => {
      await button(page, "رجوع").click();
      await button(page, "متابعة درس «جلستك الأولى»").waitFor();
      // count() does not wait, so it comes after the resume card has appeared. The audio lesson
      // had begun to play and would otherwise still be on offer here.
      assert.equal(await button(page, "فتح «جهّز مكانك»").count(), 0, "the film has stopped the audio lesson");
      await reload();
      // Only the text lesson counts as completed. The audio and the film were begun but not
      // finished, hence 1 of 4.
      await button(page, "فتح دورة «أساسيات التركيز». أكملت 1 من 4 دروس").waitFor();
    });

    await step("a refresh brings a course", async () => {
      content.shelf.courses.unshift({ id: "exams", title: "يوم الامتحان", description: "", topic: "الذاكرة" });
      content.shelf.items.push({ id: "p-401", title: "ورقة الأسئلة", description: "", courseId: "exams" });
      // The first refresh meets this error and must say so. The second finds the server answering
      // again and brings the new course.
      servers.failNext(`GET ${CONTENT_ROOT}/catalog`, { status: 500 });
      await pullDown(page);
      await see(page, "تعذّر التحديث");
      await pullDown(page);
      await button(page, "فتح دورة «يوم الامتحان»").waitFor();
    });

    await open(page, "متابعة درس «جلستك الأولى»", "جلستك الأولى");
    const resumedAt = await page
      .locator("video[controls]")
      .evaluate((film: HTMLVideoElement) => film.currentTime);
    // The film was watched to 6.5 seconds, so a place saved up to a second and a half earlier
    // still passes.
    assert.ok(resumedAt >= 5, `the film goes on at ${resumedAt}`);
  },
);

journey(
  "A meditation keeps its place, and its end counts as calm time",
  async ({ page, step, reload, servers }) => {
    servers.service(guidedContent).publish();
    await step("meditations", async () => {
      await page.goto("/meditations");
      await see(page, "اختر جلستك");
    });
    await step("player", async () => {
      await open(page, "فتح «استراحة تحت المطر»", "استراحة تحت المطر");
      // Both clicks fall on the same control. If the second paused what the first began, the next
      // line would wait in vain.
      await button(page, "تشغيل").dblclick();
      await listenUntil(page, 1);
      await seekTo(page, 0.5);
      await button(page, /^تقديم/).click();
      await listenUntil(page, 100);
      await button(page, "سرعة التشغيل 1").click();
    });
    await step("mini player", async () => {
      await button(page, "رجوع").click();
      await tab(page, "العادات").click();
      await button(page, "إيقاف مؤقت").click();
      // The play button returning shows that the pause has taken effect. The place read below has
      // to stand still to be compared.
      await button(page, "تشغيل").waitFor();
    });
    await open(page, "فتح «استراحة تحت المطر»", "استراحة تحت المطر");
    const pausedAt = await position(page);
    await reload();
    // The assertion below reads the slider once, without retrying, so both restored buttons are
    // awaited first.
    await button(page, "تشغيل").waitFor();
    await button(page, "سرعة التشغيل 1.25").waitFor();
    assert.equal(await position(page), pausedAt);

    await step("complete", async () => {
      // Leaves 1.5% to be heard: 3 seconds of a recording of 200.
      await seekTo(page, 0.985);
      await button(page, "تشغيل").click();
      await see(page, "اكتمل التأمل");
    });
    await step("calm time", async () => {
      await visit(page, "/achievements");
      // Less than a minute is expected although the meditation reached its end, so the stretches
      // jumped over do not count as calm time.
      await see(page, /^أقل من د$/);
    });
  },
);

journey(
  "Downloads play without the server, until they are deleted or withdrawn",
  async ({ page, step, servers }) => {
    const content = servers.service(guidedContent);
    content.publish();
    await step("an error page is no download", async () => {
      await page.goto("/content-player?contentId=p-302");
      await button(page, "تشغيل").waitFor();
      // The media request gets a page instead of a file until mend() is called. The download has
      // to fail and not store that page.
      const mend = content.answerWithPage("p-302");
      await button(page, /تنزيل$/).click();
      await see(page, "تعذّر التنزيل");
      mend();
      await pressFor(page, /تنزيل$/, page.getByText("محفوظ على جهازك"));
    });
    await step("a slow download", async () => {
      await visit(page, "/content-player?contentId=p-103");
      await page.locator("video[controls]").waitFor();
      // Set right before the press that starts the download, which then stands at 50% until
      // release() is called.
      const release = servers.stallNext(content.mediaRoute("p-103"), "body");
      await button(page, /تنزيل الفيديو/).click();
      await see(page, "جارٍ التنزيل، 50%");
      // The action is empty because the step is there for the state of the page, held at half.
      await step("half way", async () => undefined);
      release();
      await see(page, "محفوظ على جهازك");
    });
    assert.deepEqual(await downloadedFiles(page), ["p-103-r1.mp4", "p-302-r1.m4a"]);

    // From here until resume(), what plays has to come from the device.
    servers.stop();
    await step("offline film", async () => {
      await page.goto("/library");
      await tab(page, "المحفوظة").click();
      await open(page, "متابعة درس «جلستك الأولى»", "جلستك الأولى");
      await see(page, "اكتب نيّتك في جملة واحدة");
      await watch(page, 1);
    });
    await step("deleted", async () => {
      await button(page, /حذف الفيديو من الجهاز/).click();
      // With its file deleted and no server to ask, the film has nothing left to play, while the
      // other download stays untouched.
      await see(page, "تعذّر تشغيل الفيديو.");
      assert.deepEqual(await downloadedFiles(page), ["p-302-r1.m4a"]);
    });
    await visit(page, "/meditations");
    await open(page, "فتح «استراحة تحت المطر»", "استراحة تحت المطر");
    await button(page, "تشغيل").click();
    // The meditation must be under way before it is withdrawn, as the next step expects its player
    // to be open.
    await listenUntil(page, 1);

    await step("withdrawn", async () => {
      servers.resume();
      content.withdraw("p-302");
      await button(page, "رجوع").click();
      await button(page, "إيقاف المشغّل وإغلاقه").waitFor();
      await pullDown(page);
      await button(page, "إيقاف المشغّل وإغلاقه").waitFor({ state: "detached" });
      // Read once, right after the player has gone, so the file must be deleted by then.
      assert.deepEqual(await downloadedFiles(page), []);
    });
  },
);

journey("What cannot be had says so, and offers a way on", async ({ page, step, servers }) => {
  const content = servers.service(guidedContent);
  content.publish();
  await step("unknown", async () => {
    await page.goto("/content-player?contentId=nothing");
    await see(page, "هذا المحتوى غير متاح الآن.");
  });
  await open(page, "إلى المحتوى المتاح", "المكتبة");
  await step("refused region", async () => {
    content.refuseRegion("p-201");
    await open(page, "فتح دورة «النوم والذاكرة»", "الدروس");
    await open(page, "ابدأ الدورة", "هذا المحتوى غير متاح في بلدك.");
  });
  const mend = content.answerWithPage("p-104");
  await step("broken file", async () => {
    await visit(page, "/content-player?contentId=p-104");
    await see(page, "تعذّر التشغيل.");
  });
  mend();
  // Tried again on the same page without a reload, so the player itself has to recover from the
  // broken answer.
  await button(page, "إعادة التشغيل").click();
  await listenUntil(page, 1);
});

journey(
  "Whoever began offline gets both tabs with the first connection, and is told when one runs empty",
  async ({ page, step, servers }) => {
    const content = servers.service(guidedContent);
    content.publish();
    servers.stop();
    await page.goto("/");
    await tab(page, "العادات").waitFor();
    // The habits tab is awaited first, because a count on a page still loading would be 0 in any
    // case.
    assert.equal(await tab(page, "المكتبة").count(), 0);
    servers.resume();
    // Stands in for coming back to the app: the event makes the open page ask the servers again
    // without a reload.
    await page.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));

    const cover = page.locator('img[src*="uploads/guided"]').first();
    // Cover requests are cut off in the browser while the catalog still arrives, so the course
    // must be listed without its picture.
    await page.route(/uploads\/guided/, (route) => route.abort());
    await step("no covers", async () => {
      await tab(page, "المكتبة").click();
      await button(page, "فتح دورة «النوم والذاكرة»").waitFor();
      await cover.waitFor({ state: "detached" });
    });
    await page.unroute(/uploads\/guided/);
    await pullDown(page);
    await step("covers", () => cover.waitFor());

    await tab(page, "التأملات").click();
    await see(page, "اختر جلستك");
    // Items without a course are the meditations. The filtered list is an array of its own, so
    // withdrawing does not disturb the loop, and the items can be pushed back later.
    const meditations = content.shelf.items.filter((item) => !item.courseId);
    for (const { id } of meditations) content.withdraw(id);
    await pullDown(page);
    await step("the last is gone", () => see(page, "لا يوجد محتوى متاح الآن."));
    await tab(page, "التأملات").waitFor({ state: "detached" });
    content.shelf.items.push(...meditations);
    await button(page, "إعادة المحاولة").click();
    await tab(page, "التأملات").waitFor();
    for (const { id } of meditations) content.withdraw(id);
    await pullDown(page);
    await see(page, "لا يوجد محتوى متاح الآن.");
    // The empty page must survive a reload too, and not only the moment in which the last item
    // vanished.
    await page.reload();
    await see(page, "لا يوجد محتوى متاح الآن.");
    await tab(page, "العادات").click();
    // Going back must not return to a page whose tab no longer exists.
    await page.goBack();
    await step("left", async () => assert.notEqual(new URL(page.url()).pathname, "/meditations"));
  },
);

journey(
  "Without a content server there is no library and there are no meditations",
  async ({ page }) => {
    await page.goto("/meditations");
    await tab(page, "العادات").waitFor();
    assert.equal(await page.getByRole("tab", { name: /المكتبة|التأملات/ }).count(), 0);
    // Asking for the meditations directly has to end on home.
    assert.equal(new URL(page.url()).pathname, "/");
  },
  { withoutServers: true },
);
