/*
 * These journeys write an intention into its field and check what becomes of the text and of the
 * page around it. The first ends the text with Enter, also while a word is still being composed;
 * the second compares the layout before, during and after a long text; the third looks at how a
 * running session cuts off a left-to-right line. Each has a page of its own, so no text carries
 * over from one to the next.
 */
import assert from "node:assert/strict";
import { journey } from "./journey";
import { setKeyboardTop } from "./keyboard";

journey(
  "The return key ends an intention without breaking its line, and a touch goes on writing",
  async ({ page, step }) => {
    await page.goto("/");
    const field = page.getByLabel("نية التركيز");
    await step("write", () => field.fill("قراءة الفصل الثالث"));
    // In the middle of the text, where a new line would stay.
    await field.press("ArrowRight");
    // Filling leaves the caret at the end, and in right-to-left text ArrowRight leads back towards
    // the beginning. Two presses therefore put it inside the last word, where a break would split
    // the word and the label below would no longer match.
    await field.press("ArrowRight");
    await step("end", () => field.press("Enter"));
    await page.getByLabel("تعديل النية: قراءة الفصل الثالث", { exact: true }).click();
    await page.keyboard.type(" ");
    // A phone's keyboard keeps the last word open.
    const keyboard = await page.context().newCDPSession(page);
    // The composition is never committed, so the next Enter arrives while the word is still open.
    // The text has three letters, and selection 3 to 3 puts the caret behind the last.
    await keyboard.send("Input.imeSetComposition", { text: "كله", selectionStart: 3, selectionEnd: 3 });
    assert.equal(await field.inputValue(), "قراءة الفصل الثالث كله");
    await step("end within a word", () => field.press("Enter"));
    await page.getByLabel("تعديل النية: قراءة الفصل الثالث كله", { exact: true }).waitFor();
  },
);

journey("A long intention moves nothing below it, and stays above the keyboard", async ({ page, step }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await page.goto("/");
  const field = page.getByLabel("نية التركيز");
  const handle = page.getByRole("button", { name: "فتح لوحة الجلسة" });
  await field.waitFor();
  // Taken before the field has focus or text, as the measure for the last wait of this journey.
  const place = await handle.boundingBox();

  await field.click();
  const keyboardTop = 350;
  await setKeyboardTop(page, keyboardTop);
  const bottomOfField = () => page.evaluate(() => document.activeElement!.getBoundingClientRect().bottom);
  // Already one line scrolls as far up as four will need.
  await page.waitForFunction(() => document.activeElement!.getBoundingClientRect().top < 240);
  await step("write", () => field.fill("مراجعة المعادلات التفاضلية وحل مسائلها ".repeat(3)));
  assert.ok((await bottomOfField()) < keyboardTop);

  // Taking the override away lets the browser's own height count again, so the final place is
  // compared under the same conditions as the first.
  await setKeyboardTop(page, null);
  await step("end", () => field.press("Enter"));
  await page.getByRole("tab").first().waitFor();
  // The position must be exactly the earlier one, but may take a few frames to get there; a plain
  // assertion could come too early.
  await page.waitForFunction(
    ([label, y]) => document.querySelector(`[aria-label="${label}"]`)!.getBoundingClientRect().y === y,
    ["فتح لوحة الجلسة", place!.y] as const,
  );
});

journey(
  "An English intention that is too long for its line loses its end, not its beginning",
  async ({ page, step }) => {
    await page.goto("/");
    const field = page.getByLabel("نية التركيز");
    await field.fill("Review unit 7: photosynthesis");
    await field.press("Enter");
    await page.getByRole("button", { name: "ابدأ التركيز" }).click();
    await page.getByRole("button", { name: "ابدأ بلا تنبيه" }).click();
    await page.getByRole("button", { name: "إظهار أدوات الجلسة" }).click();
    await step("card", () => page.getByRole("tab", { name: "البطاقات" }).click());
    const isBeginningShown = await page
      .getByText(/^Review unit/)
      .last()
      .evaluate((line) => {
        // The range covers the first letter alone. If the line lost its beginning, that letter
        // would lie left of the line's box: with the box at 40, a letter at 39 still passes as
        // rounding, one at 38 fails.
        const beginning = document.createRange();
        beginning.setStart(line.firstChild!, 0);
        beginning.setEnd(line.firstChild!, 1);
        return beginning.getBoundingClientRect().left >= line.getBoundingClientRect().left - 1;
      });
    assert.ok(isBeginningShown);
  },
);
