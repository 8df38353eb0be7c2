/*
 * Measures the app in a desktop window: first the width and place of its column, then how a strip
 * of cards follows the mouse. Positions are read from the boxes on the page, and since a layout or
 * a scroll can take some frames to arrive, both journeys wait for a position before they judge it.
 */
import assert from "node:assert/strict";
import type { Locator, Page } from "playwright-core";
import { journey, WINDOWS } from "./journey";

async function boxOf(part: Locator) {
  // The box is null while the part is not visible, and taking it apart then throws, so callers
  // wait for the part beforehand.
  const { x, width, y, height } = (await part.boundingBox())!;
  return { left: x, right: x + width, width, middleY: y + height / 2 };
}

async function waitUntilTabsAreInside(page: Page) {
  await page.waitForFunction(() => {
    const room = document.body.getBoundingClientRect();
    const tabs = [...document.querySelectorAll("[role=tab]")].map((tab) => tab.getBoundingClientRect());
    // With no tabs yet, the check of each tab passes on the empty list, but the span comes to
    // -Infinity and keeps the wait going. The 70% also holds back tabs that still stand in a
    // narrower column after a resize.
    const span = Math.max(...tabs.map((tab) => tab.right)) - Math.min(...tabs.map((tab) => tab.left));
    return tabs.every((tab) => tab.left >= room.left && tab.right <= room.right) && span > room.width * 0.7;
  });
}

journey(
  "On a desktop the app is a column in the middle, and fills the window when that is upright",
  async ({ page, step }) => {
    await page.goto("/");
    await step("desktop", () => page.getByRole("tab", { name: /^المؤقت/ }).waitFor());
    await waitUntilTabsAreInside(page);
    const column = await boxOf(page.locator("#root"));
    assert.ok(column.width < 480, `the column is ${column.width} wide`);
    // The sum equals the window's width just when both margins are equal: a column from 420 to 860
    // in a window of 1280 gives 1280.
    assert.equal(column.left + column.right, WINDOWS.desktop.width);

    await page.setViewportSize(WINDOWS.tablet);
    await step("tablet", () => waitUntilTabsAreInside(page));
    assert.equal((await boxOf(page.locator("#root"))).width, WINDOWS.tablet.width);
  },
  { window: "desktop" },
);

journey(
  "A mouse scrolls a sideways strip by dragging and by its wheel, and a drag presses nothing",
  async ({ page, step }) => {
    await page.goto("/");
    await page.getByRole("button", { name: "فتح أصوات التركيز" }).first().click();
    const card = page.getByRole("button", { name: /^مزيج / }).last();
    // Hovering scrolls the card into view, so the box measured next is where the drag really
    // starts.
    await card.hover({ position: { x: 10, y: 40 } });
    const start = await boxOf(card);
    // Distances count from the first position, not from the last one. It looks once a frame, for
    // up to 600 frames, and accepts less than 2 pixels of difference.
    const hasMovedBy = (distance: number) =>
      card.evaluate(async (element, left) => {
        for (let frame = 0; frame < 600; frame += 1) {
          if (Math.abs(element.getBoundingClientRect().left - left) < 2) return;
          await new Promise(requestAnimationFrame);
        }
        throw new Error(`The card stands at ${element.getBoundingClientRect().left}, not at ${left}.`);
      }, start.left + distance);

    await page.mouse.move(start.left + 10, start.middleY);
    await page.mouse.down();
    await page.mouse.move(start.left + 70, start.middleY, { steps: 6 });
    await page.mouse.up();
    await step("dragged", () => hasMovedBy(60));
    await page.mouse.wheel(0, -50);
    // The drag went from 10 to 70, which is 60 to the right, and the wheel takes 50 back, which
    // leaves 10.
    await step("turned", () => hasMovedBy(10));
    assert.equal(await card.getAttribute("aria-pressed"), "false");
    assert.equal(await card.getAttribute("aria-busy"), "false");

    // A plain click does press the card, which shows that the drag was ignored for being a drag
    // and not because the card is dead.
    await card.click();
    await card.and(page.locator("[aria-pressed=true]")).waitFor();
  },
  { window: "desktop" },
);
