/*
 * Drives the component page in a browser through its address and its visible Arabic labels, and
 * checks layout, stores, gestures and animation. The first loop walks the sections in both themes;
 * the later journeys each open one section and act on it. The sheet journeys lean on the helpers
 * in the middle: `surface` finds the moving part, `waitForRest` measures it once it is still, and
 * `drag` and `swipe` move it by mouse and by touch. Measurements must come after `waitForRest`,
 * since a sheet in motion has no stable position to compare.
 */
import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import { journeysOfComponents } from "./components/build";

const journey = journeysOfComponents("components");

// Registers one journey for each theme. `dark` goes into the title, the page address and the
// journey's options, so the three agree.
for (const dark of [false, true]) {
  journey(
    `Every component, ${dark ? "dark" : "light"}`,
    async ({ page, step }) => {
      await page.setViewportSize({ width: 390, height: 1750 });
      // Written by hand: each name must be a key of `sections` in ComponentPage, and a new section
      // is visited here only after it is added to this list.
      for (const section of [
        "rows",
        "controls",
        "figures",
        "shell",
        "dialogs",
        "cards",
        "garden",
        "companion",
        "chat",
        "watch",
        "meeting",
      ])
        await step(section, async () => {
          // Gives `/?section=rows&dark` or `/?section=rows`. The page tests only whether `dark` is
          // present, so the light run has to leave the word out altogether.
          await page.goto(`/?section=${section}${dark ? "&dark" : ""}`);
          // The page renders nothing until its fonts have loaded, so the tab list appearing means
          // that the fonts are ready and the section is mounted.
          await page.getByRole("tablist", { name: "الأقسام" }).waitFor();
        });
    },
    { dark },
  );
}

journey(
  "Long figures shrink instead of ending in dots, and a view becomes a picture",
  async ({ page, step }) => {
    await page.setViewportSize({ width: 360, height: 640 });
    await page.goto("/?section=figures");
    const figure = page.getByText(/^123/);
    // An element's scroll width exceeds its client width when its text does not fit. Less or equal
    // therefore means that the whole figure is visible at this narrow width.
    assert.ok(await figure.evaluate((text) => text.scrollWidth <= text.clientWidth));
    await step("picture", async () => {
      await page.getByText("صورة الأرقام").click();
      // Polls inside the page. Without a blob image the expression is undefined, and before the
      // image has loaded its natural width is 0, so both cases keep waiting until a picture 960
      // pixels wide exists.
      await page.waitForFunction(
        () => document.querySelector<HTMLImageElement>('img[src^="blob:"]')?.naturalWidth === 960,
      );
    });
  },
);

journey("A dialog reads and writes the app's stores", async ({ page, step }) => {
  await page.goto("/?section=dialogs");
  await page.getByText("لوح سفلي", { exact: true }).click();
  // One click adds one round, so the 5 awaited next means that the store held 4 before. The
  // sentence is rendered again inside the open dialog, which shows that both writing and reading
  // reach the store from there.
  await step("write", () => page.getByText("جولة أخرى").click());
  await page.getByText("هدفك اليوم: 5 جولات تركيز.").waitFor();
  await page.keyboard.press("Escape");
  await page.getByText("هدف اليوم", { exact: true }).waitFor({ state: "hidden" });
});

journey("A sheet returns from 95 points and closes from 96", async ({ page }) => {
  await page.goto("/?section=dialogs");
  await page.getByText("لوح سفلي", { exact: true }).click();
  // Taken before any drag, because the sheet enters from below and an earlier reading would catch
  // it on its way.
  const rest = await waitForRest(page);
  await drag(page, 95);
  assert.equal(await waitForRest(page), rest);
  // One point more than the drag that just came back, so the pair pins the closing distance from
  // both sides.
  await drag(page, 96);
  await surface(page).waitFor({ state: "detached" });
});

journey("A list scrolls, and at its top the same drag moves its sheet", async ({ page }) => {
  await page.goto("/?section=dialogs");
  await page.getByText("لوح بقائمة", { exact: true }).click();
  const rest = await waitForRest(page);
  const list = page.getByTestId("sheet-list");
  const scrolled = () => list.evaluate((element) => element.scrollTop);

  // A negative distance moves the finger up, from 600 to 400, which scrolls the list down.
  await swipe(page, -200);
  assert.ok((await scrolled()) > 100);
  const before = await scrolled();
  // The list stands more than 100 from its top and the finger travels only 80, so the list can
  // absorb the whole movement. The sheet must therefore be found at its old place afterwards.
  await swipe(page, 80);
  assert.ok((await scrolled()) < before);
  assert.equal(await waitForRest(page), rest);

  await list.evaluate((element) => element.scrollTo(0, 0));
  // The sheet allows a content drag only after the list's scroll handler has noted the new offset.
  // Waiting for rest leaves time for that event to arrive before the finger goes down.
  await waitForRest(page);
  await swipe(page, 130);
  await surface(page).waitFor({ state: "detached" });
});

const surface = (page: Page) => page.getByTestId("swipe-dialog-tint");

/** The surface's place once it has stopped moving. */
async function waitForRest(page: Page): Promise<number> {
  // Rounded to whole pixels, so that fractions do not make two readings of a resting surface
  // differ.
  const place = () => surface(page).evaluate((element) => Math.round(element.getBoundingClientRect().top));
  // NaN equals nothing, itself included, so the first reading can't count as still.
  let last = Number.NaN;
  let still = 0;
  // Needs five repeats after a first reading, so at least six readings 60 ms apart, or about 360
  // ms. The loop has no limit of its own while the surface keeps moving.
  while (still < 5) {
    await page.waitForTimeout(60);
    const next = await place();
    still = next === last ? still + 1 : 0;
    last = next;
  }
  return last;
}

/** Slowly, by the handle: a fast drag closes at any distance. */
async function drag(page: Page, distance: number): Promise<void> {
  // The box is null when the handle is not visible, hence the assertion before its position is
  // used.
  const handle = await page.getByLabel("اسحب للأسفل للإغلاق").boundingBox();
  assert.ok(handle);
  const y = handle.y + 17;
  await page.mouse.move(200, y);
  await page.mouse.down();
  // Moves in steps of 8. Distances 95 and 96 both give the twelve stops 0 to 88, and the move
  // after the loop lands on the exact distance, so the two drags differ only in their last point.
  for (let moved = 0; moved < distance; moved += 8) {
    await page.mouse.move(200, y + moved);
    await page.waitForTimeout(20);
  }
  await page.mouse.move(200, y + distance);
  // Holding still before letting go takes the speed out of the drag, so that distance alone
  // decides.
  await page.waitForTimeout(200);
  await page.mouse.up();
}

/** A finger on the list, which only the browser's own protocol can play. */
async function swipe(page: Page, distance: number): Promise<void> {
  const touch = await page.context().newCDPSession(page);
  const at = (y: number) => [{ x: 200, y }];
  await touch.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: at(600) });
  // Fifteen equal moves, 20 ms apart. With a distance of -200 the first lands near 587 and the
  // last exactly on 400.
  for (let step = 1; step <= 15; step++) {
    await touch.send("Input.dispatchTouchEvent", {
      type: "touchMove",
      touchPoints: at(600 + (distance * step) / 15),
    });
    await page.waitForTimeout(20);
  }
  // The finger rests before it lifts, so the list does not glide on and change the offset that the
  // caller reads next.
  await page.waitForTimeout(200);
  await touch.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
}

for (const reducedMotion of ["no-preference", "reduce"] as const) {
  journey(`The pot plays its stages and blooms once, motion: ${reducedMotion}`, async ({ page, step }) => {
    // Set before the page opens, so that the first render already sees the preference.
    await page.emulateMedia({ reducedMotion });
    await page.goto("/?section=garden");
    const grow = () => page.getByText("المرحلة التالية").click();
    // The slash and the dot enclose the whole file name: "9" matches `/9.` but not `/19.`.
    const picture = (name: string) => page.getByTestId("growing-plant").locator(`img[src*="/${name}."]`);
    const waitForPicture = async (name: string) =>
      page.waitForFunction(
        (image) => (image as HTMLImageElement).complete,
        await picture(name).first().elementHandle(),
      );
    await step("sprout", () => waitForPicture("sprout"));
    await grow();
    await step("leaves", () => waitForPicture("leaves"));
    await grow();
    // With motion, the pot passes through three numbered pictures before the bud; with reduced
    // motion a single picture, `dew`, stands in their place.
    for (const name of reducedMotion === "reduce" ? ["dew"] : ["9", "10", "11"]) await waitForPicture(name);
    await step("bud", () => waitForPicture("bud"));

    // Notes what the pot shows in each drawn frame, until the bloom has ended.
    const watching = page.getByTestId("growing-plant").evaluate(async (pot) => {
      const frames: string[][] = [];
      // Ends when the counter on the page reads one bloom, so this promise can't settle before the
      // pot is pressed again.
      while (!document.body.textContent.includes("مرات التفتح: 1")) {
        await new Promise(requestAnimationFrame);
        // With `opacityProperty` a fully transparent picture counts as hidden. Pictures that are
        // mounted but not yet faded in are therefore left out of the frame.
        const shown = [...pot.querySelectorAll("img")].filter((image) =>
          image.checkVisibility({ opacityProperty: true }),
        );
        frames.push(shown.map((image) => image.src));
      }
      return frames;
    });
    // Pressed while the watcher is already pending. Awaiting the watcher first would wait forever,
    // and starting it after the press could miss the first frames.
    await grow();
    const frames = await watching;
    assert.ok(
      frames.every((shown) => shown.length > 0),
      "the plant blinked",
    );
    // Matches a source whose name is only digits, such as `/12.abc.webp`, but not
    // `/flower.abc.webp`. At least one such frame must be seen with motion, and none with reduced
    // motion.
    assert.equal(
      frames.flat().some((source) => /\/\d+\.\w+\.webp$/.test(source)),
      reducedMotion !== "reduce",
    );
    await step("flower", () => page.getByText("مرات التفتح: 1").waitFor());
  });
}
