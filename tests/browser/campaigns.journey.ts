import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { BANNERS, button as campaignButton, CAMPAIGNS } from "../servers/campaigns/shelf";
import campaigns, {
  CAMPAIGN_ROUTE,
  EVENT_ROUTE,
  LIST_ROUTE,
  REGISTRATION_ROUTE,
} from "../servers/services/campaigns";
import { ROOMS } from "../servers/services/focusRooms";
import imageBanners, { BANNER_EVENT_ROUTE, BANNERS_ROUTE } from "../servers/services/imageBanners";
import type { StandIn } from "../servers/standIn";
import { journey, WINDOWS } from "./journey";
import { setVisibility } from "./setVisibility";
import { visit } from "./visit";

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const now = "2026-03-02T09:00:00";
const EXAMS = "استعدّ لموسم الامتحانات";
/**
 * One sentence serves an unknown campaign, one that has changed since it was drawn, and a server
 * that does not answer.
 */
const UNAVAILABLE = "تعذّر فتح هذا الآن. حاول بعد قليل.";

const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
const heading = (page: Page, name: string) => page.getByRole("heading", { name, exact: true });
const banner = (page: Page, name: string) => page.getByRole("link", { name });
const linkTo = (id: string) => `/campaign?campaignId=${id}`;
/**
 * Counts the dials in the document, hidden ones included. More than one would mean that a link has
 * put a second home screen on top of the first.
 */
const countTimers = (page: Page) => page.locator('[aria-label="مدة جولة التركيز"]').count();
/**
 * The slash keeps a short id from matching the end of a longer one: `/1` does not end
 * `/campaigns/11`.
 */
const countAsked = (servers: StandIn, id: string) =>
  servers.received(CAMPAIGN_ROUTE).filter(({ path }) => path.endsWith(`/${id}`)).length;

async function openTab(page: Page, name: string) {
  await page.getByRole("tab", { name }).click();
  await page.getByRole("tab", { name, selected: true }).waitFor();
}

/** Starts the app, and waits until the app has both lists and has had the time to act on them. */
async function start(page: Page, path = "/") {
  // The waits begin before `goto`, or a quick answer would be missed. The question mark in each
  // pattern picks the list and not the address of a single campaign.
  const answers = [/\/campaigns\?/, /\/image-banners\?/].map((address) =>
    page.waitForEvent("requestfinished", (request) => address.test(request.url())),
  );
  await page.goto(path);
  await Promise.all(answers);
  await page.clock.runFor(2000);
}

/**
 * Moving one clock alone would shift the campaign windows, which the server's clock decides,
 * against the cooldowns, which the device's decides.
 */
async function letPass(page: Page, servers: StandIn, ms: number) {
  servers.moveClock(ms);
  await page.clock.fastForward(ms);
}

journey(
  "A campaign is put off, comes back after its cooldown, and stays away once it is closed",
  async ({ page, step, servers }) => {
    const news = servers.service(campaigns);
    // The server is a day ahead: the window is on its clock, the cooldown on the device's.
    servers.moveClock(24 * HOUR);
    // On the device's clock this start is still 23 hours and 59 minutes away, so an app that
    // trusted that clock would hold the campaign back.
    news.publish(CAMPAIGNS.exams, { startsAt: servers.now() - MINUTE });
    await step("not-after-an-invitation", async () => {
      // The invitation takes the first word in this session. Neither closing it, nor three more
      // seconds, nor another tab brings the campaign up.
      await start(page, `/focus-room?code=${ROOMS.exams.code}`);
      await button(page, "ادخل الغرفة").waitFor();
      await page.keyboard.press("Escape");
      await button(page, "ادخل الغرفة").waitFor({ state: "detached" });
      await page.clock.runFor(3000);
      await openTab(page, "العادات");
    });
    assert.deepEqual(news.events(), []);

    await step("visit", async () => {
      await page.goto("/");
      await heading(page, EXAMS).waitFor();
      // The window has 71 hours and 59 minutes left by the server's clock. Reckoned from the
      // device's, the text would say a day more.
      await page.getByRole("timer", { name: /2 يوم · 23 ساعة/ }).waitFor();
    });
    await button(page, "لاحقًا").click();
    await servers.waitFor(EVENT_ROUTE, 2);
    assert.deepEqual(news.events(), ["11 view", "11 dismiss"]);

    // 23 hours after the "later" the cooldown still holds. `start` waits for both lists, so the
    // count of zero below is not merely an early look.
    await letPass(page, servers, 23 * HOUR);
    await start(page);
    assert.equal(await heading(page, EXAMS).count(), 0);

    await step("on-another-tab", async () => {
      await openTab(page, "العادات");
      await setVisibility(page, "hidden");
      // Now 25 hours have passed since the "later". The campaign returns when the tab is seen
      // again, without a reload and away from the home tab.
      await letPass(page, servers, 2 * HOUR);
      await setVisibility(page, "visible");
      await heading(page, EXAMS).waitFor();
    });
    await button(page, "إغلاق").last().click();
    await servers.waitFor(EVENT_ROUTE, 4);

    // 25 hours would outlast the cooldown, and with 50 hours gone the window is still open. So
    // time alone does not keep the closed campaign away.
    await letPass(page, servers, 25 * HOUR);
    news.publish(CAMPAIGNS.bar);
    await step("the-next-one", async () => {
      await page.goto("/");
      await heading(page, "حزمة بطاقات جديدة").waitFor();
    });
    await button(page, "افتح الحزمة").click();
    await page.waitForURL(/cards-pack\?id=cp-1/);

    await step("news-off", async () => {
      await visit(page, "/settings-section?section=notifications");
      await page.getByText("لا تصل إشعارات الأخبار هنا").scrollIntoViewIfNeeded();
      // Registrations have been sent before, so the switch is judged by the first one after this
      // count.
      const told = servers.received(REGISTRATION_ROUTE).length;
      await page.getByRole("switch", { name: "أخبار أوستريل", checked: true }).click();
      assert.equal((await servers.waitFor(REGISTRATION_ROUTE, told + 1)).json.consent, false);
    });
    await page.reload();
    await page.getByRole("switch", { name: "أخبار أوستريل", checked: false, disabled: false }).waitFor();
    // The app has been loaded several times, and has registered as the same installation
    // throughout.
    assert.equal(news.installations.size, 1);
  },
  { now },
);

journey(
  "Nothing shows during a cycle, and its own campaign comes after its summary",
  async ({ page, step, servers }) => {
    const news = servers.service(campaigns);
    news.publish(CAMPAIGNS.cycle);
    await start(page);
    await button(page, "ابدأ التركيز").click();
    await button(page, "ابدأ بلا تنبيه").click();
    await page.getByRole("tab").first().waitFor({ state: "detached" });
    // Published in the middle of the cycle, as a rival to the campaign that belongs to the cycle's
    // end.
    news.publish(CAMPAIGNS.bar, { priority: 1 });
    for (const round of [2, 3, 4]) {
      await page.clock.fastForward(25 * MINUTE);
      await page.getByText("راحة قصيرة").waitFor();
      await page.clock.fastForward(5 * MINUTE);
      await button(page, `ابدأ الجولة ${round}`).click();
      // The round must have begun before the clock jumps again, or the next 25 minutes would pass
      // during the break.
      await button(page, `ابدأ الجولة ${round}`).waitFor({ state: "detached" });
    }
    // The jump stops five seconds short of the round's end, and the clock ticks through the rest.
    await page.clock.fastForward(25 * MINUTE - 5000);
    await page.getByText("حصيلة تركيزك").waitFor();
    // Neither campaign has been viewed, not even behind the summary, which is still open.
    assert.deepEqual(news.events(), []);
    await step("after-the-summary", async () => {
      await button(page, "متابعة").click();
      await heading(page, "دورة كاملة، أحسنت").waitFor();
    });
    await button(page, "شاهد تقدّمك").click();
    await page.waitForURL(/achievements/);
  },
  { now },
);

journey(
  "Links open campaigns, their buttons lead on, and what fails says so",
  async ({ page, step, servers }) => {
    const news = servers.service(campaigns);
    // The fields come last, so a journey can override the presentation too. The campaigns here are
    // reached by their links.
    const publish = (id: string, fields = {}) => news.publish(id, { presentation: "none", ...fields });
    news.publishCourse();

    await step("preview", async () => {
      // This campaign has not been published: the preview parameter alone lets it open. Afterwards
      // the address loses its whole query.
      await page.goto(`${linkTo(CAMPAIGNS.preview)}&campaignPreview=1`);
      await page.getByText("معاينة").waitFor();
      await page.waitForURL((url) => url.search === "");
    });
    await button(page, "حسنًا").click();
    await step("unknown", async () => {
      await visit(page, linkTo("999"));
      await page.getByText(UNAVAILABLE).waitFor();
    });
    // Neither a preview nor a failed link counts as a view.
    assert.deepEqual(news.events(), []);

    publish(CAMPAIGNS.primary);
    await visit(page, linkTo(CAMPAIGNS.primary));
    await heading(page, "ذاكر بذكاء").waitFor();

    publish(CAMPAIGNS.cycle);
    await page.goto(linkTo(CAMPAIGNS.cycle));
    await button(page, "شاهد تقدّمك").click();
    await page.waitForURL(/achievements/);
    await page.goBack();
    await openTab(page, "العادات");
    assert.equal(countAsked(servers, CAMPAIGNS.cycle), 2, "Back does not follow the link again");

    publish(CAMPAIGNS.exams);
    await visit(page, linkTo(CAMPAIGNS.exams));
    await heading(page, EXAMS).waitFor();
    const buttons = [campaignButton("screen", "خطّط لأسبوعك", "library")];
    // Replaces the campaign while its earlier form is on the screen. The press on the old button
    // is refused with a message, and only a new visit to the link gets the button that leads to
    // the library.
    publish(CAMPAIGNS.exams, { buttons });
    await step("changed", async () => {
      await button(page, "خطّط لأسبوعك").click();
      // A click proves that nothing lies over it.
      await page.getByText(UNAVAILABLE).click();
    });
    await visit(page, linkTo(CAMPAIGNS.exams));
    await button(page, "خطّط لأسبوعك").click();
    await page.getByRole("tab", { name: "المكتبة", selected: true }).waitFor();
    assert.equal(await countTimers(page), 1);

    await step("ended", async () => {
      await visit(page, linkTo(CAMPAIGNS.exams));
      await heading(page, EXAMS).waitFor();
      // The screen stays open while the window runs out, and has to change by itself, without a
      // reload.
      await letPass(page, servers, 73 * HOUR);
      await heading(page, "انتهى العرض").waitFor();
    });

    publish(CAMPAIGNS.picture);
    await step("picture", async () => {
      await page.goto(linkTo(CAMPAIGNS.picture));
      await button(page, "أسبوع التركيز").locator("img").waitFor();
    });
    // The wait for the new page is set up together with the click, since the page could open
    // before a later wait began.
    const [outside] = await Promise.all([
      page.context().waitForEvent("page"),
      button(page, "أسبوع التركيز").click(),
    ]);
    await outside.waitForURL(/campaign-page/);
    await outside.close();

    // With no picture to show, the campaign falls back to a heading and a button in words.
    publish(CAMPAIGNS.picture, { imageUrl: `${servers.origin}/missing.jpg` });
    await step("broken-picture-and-no-server", async () => {
      await page.goto(linkTo(CAMPAIGNS.picture));
      await heading(page, "أسبوع التركيز").waitFor();
      // Stopped only after the campaign is on the screen, so what fails is the press and not the
      // opening.
      servers.stop();
      await button(page, "اقرأ التفاصيل").click();
      await page.getByText(UNAVAILABLE).waitFor();
    });
  },
  { now },
);

journey("A campaign's video stops a meditation", async ({ page, step, servers }) => {
  const news = servers.service(campaigns);
  news.publishCourse();
  await page.goto("/meditations");
  await button(page, "فتح «استراحة تحت المطر»").click();
  await button(page, "تشغيل").click();
  await button(page, "إيقاف مؤقت").first().waitFor();
  await page.goBack();
  await openTab(page, "المؤقت");
  await button(page, "إيقاف المشغّل وإغلاقه").waitFor();

  // The list has already been fetched without the video, so the campaign can arrive only with a
  // later request.
  await servers.waitFor(LIST_ROUTE);
  news.publish(CAMPAIGNS.video);
  // The page stays visible. The event alone makes the app look for news again.
  await page.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
  await step("poster", () => button(page, "شغّل الفيديو").waitFor());
  await step("playing", async () => {
    await button(page, "شغّل الفيديو").click();
    // Zero and a missing player both keep the wait going, so this passes only once the video has
    // really moved on.
    await page.waitForFunction(
      () => document.querySelector<HTMLVideoElement>("video[controls]")?.currentTime,
    );
    await page.getByLabel("إيقاف المشغّل وإغلاقه").waitFor({ state: "detached" });
  });
  await button(page, "ابدأ التأمل").click();
  await page.waitForURL(/content-player\?contentId=p-302/);
});

journey(
  "Banners lead on, and each stays closed for as long as its rule says",
  async ({ page, step, servers }) => {
    const banners = servers.service(imageBanners);
    servers.service(campaigns).publishCourse();
    servers.service(campaigns).publish(CAMPAIGNS.exams, { presentation: "none" });
    banners.publishAll();
    // Each tab with the banner on it that can be closed. The order counts: `shown` visits the tabs
    // in it and returns them in it.
    const closable = { التخطيط: "مكتبة الحي", العادات: "كم ركّزت هذا الشهر؟", التأملات: "دورة ذاكر بذكاء" };
    async function shown() {
      const tabs = [];
      for (const [tab, name] of Object.entries(closable)) {
        await openTab(page, tab);
        await heading(page, tab).waitFor();
        // This looks once and does not wait, which is why the tab's heading has to be there first.
        if (await banner(page, name).isVisible()) tabs.push(tab);
      }
      return tabs;
    }

    await start(page);
    const dial = page.getByRole("slider", { name: "مدة جولة التركيز" });
    // Taken while the home tab has no banner, to compare with its place once there is one.
    const place = await dial.boundingBox();
    assert.equal(await banner(page, "موسم الامتحانات").count(), 0, "a late catalog adds nothing");
    await step("sponsored, with a picture that takes long", async () => {
      const picture = "GET /wp-content/uploads/campaigns/library.jpg";
      // Holds back the picture's body until `goOn` is called. The 15 seconds pass on the page's
      // clock, so a limit on loading would have struck by then.
      const goOn = servers.stallNext(picture, "body");
      await openTab(page, "التخطيط");
      await servers.waitFor(picture);
      await page.clock.runFor(15_000);
      goOn();
      await servers.waitFor(BANNER_EVENT_ROUTE);
    });
    // One view for the one banner whose picture has been seen. The others have not been reported
    // in advance.
    assert.deepEqual(banners.events(), ["21 view planning"]);
    const [outside] = await Promise.all([
      page.context().waitForEvent("page"),
      banner(page, "مكتبة الحي").click(),
    ]);
    await outside.close();

    await step("home", async () => {
      // The catalog came too late for the first look at this tab, but coming back to it shows the
      // banner.
      await openTab(page, "المؤقت");
      await banner(page, "موسم الامتحانات").waitFor();
    });
    // The rows above it make room.
    await page.waitForFunction(() => {
      const area = document.querySelector('[data-testid="image-banner-home"]')!;
      const tabs = document.querySelector('[role="tablist"]')!;
      return area.getBoundingClientRect().bottom < tabs.getBoundingClientRect().top;
    });
    await step("home-small", async () => {
      // A trial click checks that a row is visible and that nothing covers it, without pressing
      // it.
      await page.setViewportSize(WINDOWS.small);
      // Too little for all, and no row gives way to an advertisement.
      for (const row of ["تمارين الاستعداد", "فتح لوحة الجلسة"])
        await button(page, row).click({ trial: true });
    });
    // With the banner in place, the dial has to return to the very height it had without one.
    await page.setViewportSize(WINDOWS.phone);
    // The rows take their places some frames after the window has grown.
    await page.waitForFunction(
      (y) => document.querySelector('[role="slider"]')!.getBoundingClientRect().y === y,
      place!.y,
    );
    await banner(page, "موسم الامتحانات").click();
    await heading(page, EXAMS).waitFor();
    await button(page, "إغلاق").last().click();
    // Closing the campaign also takes away the banner that leads to it.
    await banner(page, "موسم الامتحانات").waitFor({ state: "detached" });

    for (const [tab, name, address] of [
      ["الاستعداد", "تأمل تحت المطر", /content-player/],
      ["التأملات", "دورة ذاكر بذكاء", /library-course/],
      ["العادات", "كم ركّزت هذا الشهر؟", /achievements/],
    ] as const) {
      await step(tab, () => openTab(page, tab));
      await banner(page, name).click();
      await page.waitForURL(address);
      await page.clock.runFor(600);
      await page.goBack();
    }
    assert.equal(await countTimers(page), 1);

    for (const [tab, placement] of [
      ["البطاقات", "cards"],
      ["المكتبة", "library"],
      ["الاستعداد", "readiness"],
    ] as const) {
      await openTab(page, tab);
      await page.getByTestId(`image-banner-${placement}`).waitFor();
    }
    await page.getByRole("button", { name: /^تمارين التنفس/ }).click();
    await page.getByTestId("image-banner-breathing").waitFor();
    await page.clock.runFor(600);
    await page.goBack();

    for (const [tab, name] of Object.entries(closable)) {
      await openTab(page, tab);
      await button(page, "إغلاق الإعلان").click();
      await banner(page, name).waitFor({ state: "detached" });
    }
    assert.deepEqual(await shown(), []);
    // Three rules show here. The habits banner stays closed until the app starts again, the
    // meditations banner comes back within 25 hours, and the planning banner is still closed after
    // both.
    await start(page);
    assert.deepEqual(await shown(), ["العادات"]);
    await letPass(page, servers, 25 * HOUR);
    assert.deepEqual(await shown(), ["العادات", "التأملات"]);

    // The page still shows the banner from the earlier catalog. Pressing it asks the server again,
    // finds it changed, and leads nowhere.
    banners.publish(BANNERS.course, { priority: 51 });
    const asked = servers.received(BANNERS_ROUTE).length;
    await step("changed", async () => {
      await banner(page, "دورة ذاكر بذكاء").click();
      await servers.waitFor(BANNERS_ROUTE, asked + 2);
      await page.getByText(UNAVAILABLE).waitFor();
    });
  },
  { now },
);

journey(
  "Without a content server there are no campaigns, and no word of them",
  async ({ page }) => {
    await page.goto(linkTo(CAMPAIGNS.exams));
    await openTab(page, "العادات");
    await openTab(page, "المؤقت");
    // An error could come late, and the count below does not wait, so the page's timers get three
    // seconds first.
    await page.clock.runFor(3000);
    assert.equal(await page.getByRole("alert").count(), 0);
    await visit(page, "/settings-section?section=notifications");
    // A switch on the screen shows that the settings are drawn, so the missing news switch is not
    // just a slow one.
    await page.getByRole("switch").first().waitFor();
    await page.clock.runFor(3000);
    assert.equal(await page.getByText("أخبار أوستريل").count(), 0);
  },
  { now, withoutServers: true },
);
