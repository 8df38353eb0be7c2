/*
 * These journeys follow a focus session from home to its summary, undo and outlive a skip, and try
 * the sound mixes. startFocus() brings the page into a running session, and the checks that follow
 * judge what a person could really see or touch: whether a control is covered, whether a text has
 * faded in, whether it contrasts enough. The clock is simulated, so minutes are skipped and short
 * waits are run through on purpose.
 */
import assert from "node:assert/strict";
import type { Locator, Page } from "playwright-core";
import { journey } from "./journey";
import { measureContrast } from "./measureContrast";

const NOW = "2026-03-02T09:00:00";
const MINUTE = 60_000;
const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name, exact: true });

async function startFocus(page: Page, intention: string) {
  await page.goto("/");
  await page.getByLabel("نية التركيز").fill(intention);
  await page.getByLabel("نية التركيز").press("Enter");
  await button(page, "ابدأ التركيز").click();
  await button(page, "ابدأ بلا تنبيه").click();
  // The tabs leaving the page is the sign that the session has taken over.
  await page.getByRole("tab").first().waitFor({ state: "detached" });
}

/** Whether a finger would reach its upper and its lower edge, without scrolling. */
function isUncovered(target: Locator): Promise<boolean> {
  return target.evaluate((element) => {
    const { x, width, top, bottom } = element.getBoundingClientRect();
    // Both points lie 2 pixels inside the element, at the middle of its width. Outside the
    // viewport elementFromPoint gives null, which no element contains, so a control that needs
    // scrolling counts as covered.
    return [top + 2, bottom - 2].every((y) => element.contains(document.elementFromPoint(x + width / 2, y)));
  });
}

function isInSight(element: Element | null): boolean {
  // An ancestor that is still fading hides its content too, so the walk goes up to the root and
  // accepts nothing but full opacity. This runs inside the page and can use nothing else defined
  // here.
  for (let at = element; at; at = at.parentElement) if (getComputedStyle(at).opacity !== "1") return false;
  return element !== null;
}

for (const [window, dark] of [
  ["small", false],
  ["phone", false],
  ["small", true],
] as const) {
  journey(
    `The summary shows all its answers, and what it leaves on the lake can be read: ${window}${dark ? " at night" : ""}`,
    async ({ page, step }) => {
      await startFocus(page, "مراجعة C++ للامتحان");
      await page.clock.fastForward(2 * MINUTE);
      // The time alone would not say what one is at.
      const intention = await page.getByText("مراجعة").elementHandle();
      await step("quiet", () => page.waitForFunction(isInSight, intention));
      // No unseen button is in the keyboard's way.
      await page.keyboard.press("Tab");
      // The locator matches only while the button has the focus, so a single Tab must have led
      // straight to it.
      await button(page, "إظهار أدوات الجلسة").and(page.locator(":focus")).press("Enter");
      await step("round", () => button(page, "إيقاف مؤقت").and(page.locator(":focus")).press("Enter"));
      // Measured now, while the round is on screen, and judged with the others at the end.
      const contrasts = [await measureContrast(page.getByText("إيقاف مؤقت", { exact: true }))];
      await button(page, "إنهاء الجلسة").click();
      await button(page, "أنهِ الجلسة").click();
      const answers = ["أنجزتها", "تقدمت فيها", "لم أتمكن"].map((name) =>
        button(page, new RegExp(`^${name}`)),
      );
      await step("summary", async () => {
        await answers[0]!.waitFor();
        // runFor() fires the timers on the way one after another, so the summary can finish its
        // entrance before the edges are measured.
        await page.clock.runFor(2500);
      });
      for (const answer of answers) assert.ok(await isUncovered(answer), await answer.innerText());

      const keep = button(page, "احتفظ بالنية للمتابعة");
      await step("answered", async () => {
        await answers[1]!.click();
        await keep.click();
        await keep.waitFor({ state: "detached" });
      });
      await step("kept", async () => {
        await button(page, "متابعة").click();
        await page.getByText("نية احتفظت بها").waitFor();
        const notice = page.getByText("حفظنا نيتك لتكملها لاحقًا");
        await page.clock.runFor(9000);
        // Waits until the notice has gone, so that it does not lie over the texts measured next.
        await notice.waitFor({ state: "detached" });
      });
      const kept = page.getByRole("button").filter({ hasText: "نية احتفظت بها" });
      const texts = [
        kept.getByText("نية احتفظت بها"),
        kept.getByText("C++"),
        page.getByText("جلستك", { exact: true }),
        page.getByText("التنبيهات متوقفة"),
        page.getByText(/^4\sجولات/).last(),
      ];
      for (const text of texts) contrasts.push(await measureContrast(text));
      // WCAG asks for at least 4.5 to 1 for normal text at level AA. The lowest value decides, so
      // one faint text fails the journey.
      assert.ok(Math.min(...contrasts) >= 4.5, `contrasts of ${contrasts.join(", ")}`);
    },
    { now: NOW, window, dark },
  );
}

journey(
  "A skip can be undone beside the session's card, and is final once the page is left",
  async ({ page, step }) => {
    await startFocus(page, "رياضيات");
    await page.clock.fastForward(2 * MINUTE);
    await page.keyboard.press("Escape");
    await page.getByText("شاشة التركيز").waitFor();
    const intentions = page.getByText("رياضيات").filter({ visible: true });
    assert.equal(await intentions.count(), 1, "the session's card shows on home");

    await button(page, "إيقاف مؤقت").click();
    await button(page, "تخطي جولة التركيز").waitFor();
    // However busy the machine is, the seconds for an undo do not run out. A whole minute would bring the booster.
    await page.clock.pauseAt((await page.evaluate(() => Date.now())) + MINUTE / 3);
    // The clock stands from here on and moves only by the second run below, which keeps the undo
    // on offer while the page is checked.
    await button(page, "تخطي جولة التركيز").click();
    await page.getByRole("tab", { name: "الاستعداد" }).click();
    await step("notice", async () => {
      await page.clock.runFor(1000);
      await page.getByText("بعد الجولة 1").waitFor();
      await button(page, "تراجع").waitFor();
    });
    assert.ok(await isUncovered(button(page, "إنهاء الجلسة")), "the notice covers the card");

    await page.clock.resume();
    await page.goto("/");
    // Leaving the page ended the chance to undo, so the session must go on with the short rest and
    // not return to the skipped round.
    await page.getByText("راحة قصيرة").first().waitFor();
  },
  { now: NOW },
);

journey(
  "Without servers, only mixes that can play are offered",
  async ({ page, step }) => {
    await page.goto("/");
    await button(page, "فتح أصوات التركيز").click();
    const mixes = page.getByRole("button", { name: /^مزيج / });
    // all() takes the list as it is at that moment, so the first mix has to be there before the
    // loop.
    await step("sheet", () => mixes.first().waitFor());
    for (const mix of await mixes.all()) {
      await mix.click();
      // Each mix must report itself as pressed before the next is tried, even with no server to
      // fetch sounds from.
      await mix.and(page.locator("[aria-pressed=true]")).waitFor();
    }
  },
  { withoutServers: true },
);
