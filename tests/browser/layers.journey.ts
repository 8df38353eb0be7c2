/*
 * These journeys check that every sheet and page takes exactly one step in the browser's history,
 * whichever way it is closed. The helpers open and closed wait for a title to come or go and then
 * settle, so that the next press does not meet a layer still on its way. Where timing matters the
 * page's clock is moved by hand, and the way back is pressed by coordinates or slowed down on
 * purpose. What proves a right step is mostly what can be found afterwards: a selected tab, a row
 * or a path.
 */
import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { inOneMoment, settle } from "./doubleTap";
import { journey } from "./journey";
import { studySteps } from "./studySteps";

/**
 * Exactness counts for strings only; a regular expression matches as it is written.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name, exact: true });
/**
 * The name needs to match only at its beginning. Without a value for selected, a tab matches
 * whether it is selected or not.
 */
const tab = (page: Page, name: string, selected?: true) =>
  page.getByRole("tab", { name: new RegExp(`^${name}`), selected });
/**
 * The call returns before the browser has travelled, so callers have to wait for what the step
 * leads to.
 */
const back = (page: Page) => page.evaluate(() => history.back());

async function open(page: Page, opener: string, title: string) {
  await button(page, opener).waitFor();
  await button(page, opener).click();
  await page.getByText(title).waitFor();
  await settle(page);
}

async function closed(page: Page, title: string) {
  // Detached is stricter than hidden: a sheet that has merely slid out of sight still counts as
  // open.
  await page.getByText(title).waitFor({ state: "detached" });
  await settle(page);
}

/**
 * Each pair holds the opener's name and the title of its sheet; as a constant tuple it can be
 * spread into open.
 */
const SOUNDS = ["فتح أصوات التركيز", "مطر على النافذة"] as const;
const CONTROLS = ["فتح لوحة الجلسة", "جلستك ويومك"] as const;
const ALERTS = ["ابدأ التركيز", "أنبّهك حين تنتهي الجولة؟"] as const;

journey(
  "A tap outside, Escape and Back each close a sheet, and the keyboard goes into it and back",
  async ({ page }) => {
    await page.goto("/");
    // The phone's window is 390 wide, so the tap lands in the middle, 6 pixels from the top and
    // above the sheet.
    const ways = [() => page.touchscreen.tap(195, 6), () => page.keyboard.press("Escape"), () => back(page)];
    for (const [opener, title] of [CONTROLS, SOUNDS, ALERTS]) {
      // All nine combinations run on one page without a reload, so a layer or history step left
      // behind by one disturbs those after it.
      for (const close of ways) {
        await open(page, opener, title);
        await close();
        await closed(page, title);
      }
    }
    await open(page, ...CONTROLS);
    // Fifteen steps forward and fifteen back are meant to run past both ends of the sheet. Focus
    // on the body, or on nothing, fails as well as focus on the page below.
    for (const key of [...Array<string>(15).fill("Tab"), ...Array<string>(15).fill("Shift+Tab")]) {
      await page.keyboard.press(key);
      assert.ok(await page.evaluate(() => document.activeElement?.closest("[aria-modal=true]") != null), key);
    }
    await page.keyboard.press("Escape");
    await closed(page, CONTROLS[1]);

    const opener = button(page, CONTROLS[0]);
    // Opening by key puts the focus on the opener first, which gives the last wait of this journey
    // something to return to.
    await opener.press("Enter");
    const sheet = page.getByRole("dialog", { name: CONTROLS[1] });
    // Else the next Enter would press once more what lies below.
    await sheet.and(page.locator(":focus")).waitFor();
    await settle(page);
    await page.keyboard.press("Escape");
    await opener.and(page.locator(":focus")).waitFor();
  },
);

journey("Back takes one layer at a time, and sheets leave no dead step in the history", async ({ page }) => {
  await page.goto("/");
  await open(page, ...CONTROLS);
  await page.keyboard.press("Escape");
  await closed(page, CONTROLS[1]);
  await tab(page, "الاستعداد").click();
  await tab(page, "الاستعداد", true).waitFor();
  // The sheet was closed with Escape before the tab changed. Had it left its entry in the history,
  // this one step would be spent on it and the timer's tab would not be selected.
  await back(page);
  await tab(page, "المؤقت", true).waitFor();

  await open(page, ...ALERTS);
  await button(page, "ابدأ بلا تنبيه").click();
  await tab(page, "المؤقت").waitFor({ state: "detached" });
  await button(page, "إظهار أدوات الجلسة").click();
  await open(page, ...CONTROLS);
  await back(page);
  await closed(page, CONTROLS[1]);
  // This text appears once the quiet focus is left. Counting does not wait, so it tells the state
  // right after the sheet has gone: that step back must have taken the sheet alone.
  const restore = page.getByText("شاشة التركيز");
  assert.equal(await restore.count(), 0, "the quiet focus went with the sheet");
  await back(page);
  await restore.waitFor();

  assert.ok(await button(page, "إيقاف مؤقت").isEnabled());
  await back(page);
  // The blank page is where the tab stood before the first address. Reaching it with this step
  // shows that nothing else was left in between.
  await page.waitForURL("about:blank");
});

journey(
  "Right after a way back another press counts and the page scrolls, while a double tap is one step",
  async ({ page }) => {
    const row = (name: RegExp) => page.getByRole("button", { name });
    const isAt = (path: string) => page.waitForURL(({ pathname }) => pathname === path);
    // Playwright's touchscreen can only tap, so a drag is sent as raw touch events. The end of a
    // touch carries no points.
    const finger = await page.context().newCDPSession(page);
    const touch = (type: "touchStart" | "touchMove" | "touchEnd", y?: number) =>
      finger.send("Input.dispatchTouchEvent", { type, touchPoints: y === undefined ? [] : [{ x: 180, y }] });
    let wayBack = { x: 0, y: 0 };
    async function openSection(name: RegExp) {
      // For a moment after one page has opened no other does; 1600 ms on the page's clock get past
      // that, here and after the click.
      await page.clock.runFor(1600);
      await row(name).click();
      await isAt("/settings-section");
      await page.clock.runFor(1600);
      // The page below may still be in the document with a button of the same name, so the last
      // one is taken. Its centre is kept as a point because the second press has to land there
      // when the button itself is gone.
      const { x, y, width, height } = (await button(page, "رجوع").last().boundingBox())!;
      wayBack = { x: x + width / 2, y: y + height / 2 };
    }
    // The next action begins only when the path has changed and the guard is in place, that is, in
    // the very moment in which a second tap could do harm.
    const backThen = (next: () => Promise<unknown>) =>
      inOneMoment(page, async () => {
        await page.mouse.click(wayBack.x, wayBack.y);
        await isAt("/settings");
        await page.getByTestId("double-tap-guard").waitFor();
        await next();
      });
    await page.goto("/");
    await open(page, "فتح الإعدادات", "المؤقت والهدف");

    await openSection(/^المؤقت والهدف/);
    await backThen(() => page.mouse.click(wayBack.x, wayBack.y));
    // This also checks the double tap before it: the row is on the settings page, so a second step
    // back would leave nothing here to click.
    await openSection(/^المؤقت والهدف/);
    await backThen(() => row(/^المظهر/).click());
    await page.getByRole("radio", { name: "داكن" }).waitFor();

    await page.clock.runFor(1600);
    await backThen(async () => {
      // The finger moves 300 pixels up in four steps, while the guard is there; scrolling by more
      // than 40 is proof enough that the page followed.
      await touch("touchStart", 500);
      for (const y of [450, 400, 300, 200]) await touch("touchMove", y);
      await touch("touchEnd");
    });
    await page.waitForFunction(() =>
      [...document.querySelectorAll("div")].some(({ scrollTop }) => scrollTop > 40),
    );
  },
  { now: "2026-03-02T09:00:00+02:00", window: "small" },
);

journey(
  "Going back leads one page back, also when the browser takes its time over it",
  async ({ page }) => {
    await page.addInitScript(() => {
      // The bound original is kept so that the replacement does not call itself. Each travel
      // starts 300 ms late, and the mark on the body tells when one has really arrived.
      const go = history.go.bind(history);
      history.go = (steps) => void setTimeout(() => go(steps), 300);
      addEventListener("popstate", () => (document.body.dataset.hasTravelled = "true"));
    });
    await page.goto("/");
    await open(page, "فتح الإعدادات", "المؤقت والهدف");
    for (const name of [/^المؤقت والهدف/, /^إعدادات المؤقت/]) {
      await page.getByRole("button", { name }).waitFor();
      // Right after one page no other opens.
      await page.clock.runFor(1600);
      await page.getByRole("button", { name }).click();
    }
    await page.getByText("عدد الجولات").waitFor();
    await page.keyboard.press("Escape");
    await page.locator("body[data-has-travelled]").waitFor();
    await closed(page, "عدد الجولات");
    await page.clock.runFor(1600);
    // Two pages were opened on top of the settings and Escape took one, so this press must end at
    // the settings. A step counted twice would have gone past them.
    await button(page, "رجوع").last().click();
    await page.getByRole("button", { name: /^المظهر/ }).waitFor();
    await page.waitForURL((url) => url.pathname === "/settings");
  },
  { now: "2026-03-02T09:00:00+02:00" },
);

journey(
  "Back over a reload leaves what was begun since then",
  async ({ page, reload }) => {
    const { press, fill, shown } = studySteps(page);
    const thoughts = "ما يشغلك الآن";
    await page.goto("/readiness");
    await press(/^تفريغ الذهن/);
    await shown("textbox", thoughts).waitFor();
    await reload();
    await fill(thoughts, "أتصل بخالتي");
    // The entry that this returns to dates from before the reload, while the text was written
    // after it. Opening the page again must not bring back the older, empty state.
    await back(page);
    await press(/^تفريغ الذهن/);
    assert.equal(await shown("textbox", thoughts).inputValue(), "أتصل بخالتي");
  },
  { now: "2026-03-02T09:00:00+02:00" },
);
