/*
 * Drives the companion on the app's pages without servers: his hints and readings, the place he is
 * dragged to, his voice over the rain and his company at the pot. The page's clock is moved by
 * hand, so a step that depends on time passing runs it forward before it looks. Checks that
 * something is absent use `count()`, which does not wait, and therefore come after such a run or
 * after a wait for another sign.
 */
import assert from "node:assert/strict";
import type { Locator, Page } from "playwright-core";
import { wylaHelp } from "../../src/core/texts/app/wylaHelp";
import { growthStrings } from "../../src/core/texts/growthStrings";
import { journey } from "./journey";
import { scriptVoice } from "./scriptedVoice";
import { storedRecord } from "./storedRecord";
import { visit } from "./visit";

const HELP_KEY = "@vererazu/wyla-help/preferences-v1";
const MINUTE = 60_000;
const now = "2026-03-02T09:00:00";

/**
 * `exact` applies to a plain string only; a pattern is matched as it is written.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole("button", { name, exact: true });
const bubble = (page: Page) => page.getByTestId("companion-speech-bubble");
/**
 * A plain string matches any part of the name here, so the opening of a text is enough to find it.
 */
const says = (page: Page, text: string | RegExp) =>
  bubble(page).getByRole("button", { name: text }).waitFor();
/**
 * The first 16 characters, or the whole text if it is shorter.
 */
const opening = (text: string) => text.slice(0, 16);
const plays = (page: Page, clip: string) => page.getByTestId(`video-wyla-${clip}`);

async function press(page: Page, name: string | RegExp) {
  // Takes the last match in the document when several buttons share a name.
  await button(page, name).last().click();
  // Past the time in which a second tap counts as a slip.
  await page.clock.runFor(700);
}

async function startFocus(page: Page) {
  await page.getByLabel("نية التركيز").fill("قراءة الفصل الثالث");
  await button(page, "ابدأ التركيز").click();
  await press(page, "ابدأ بلا تنبيه");
  // The locator is looked up anew each time, so "first is detached" means that no tab is left, the
  // sign that the round has taken over the screen.
  await page.getByRole("tab").first().waitFor({ state: "detached" });
}

async function seeHandleBesideWyla(page: Page) {
  const handle = (await button(page, "فتح لوحة الجلسة").boundingBox())!;
  const wyla = (await button(page, "وايلا").boundingBox())!;
  // The handle's right edge may touch his left edge but not pass it. A box is null for something
  // not visible, and reading it then fails the step.
  assert.ok(handle.x + handle.width <= wyla.x);
}

/** On a small phone his words have no other place than theirs. */
const waitForRounds = (page: Page, state: "shown" | "gone") =>
  page.waitForFunction(
    (isShown) =>
      document.querySelector('[role="progressbar"]')!.checkVisibility({ opacityProperty: true }) === isShown,
    state === "shown",
  );

journey(
  "A newcomer finds Wyla, reads him on a page and in a dialog, and sends him away",
  async ({ page, step, reload }) => {
    await page.goto("/");
    await page.getByTestId("companion-invitation").waitFor();
    await step("hint", () => page.getByText(wylaHelp.firstHint).waitFor());
    // Long enough to count as seen.
    await page.clock.runFor(1000);
    await reload();
    await button(page, wylaHelp.help).waitFor();
    // Gives a hint that comes late three seconds to appear, so that the count of 0 means
    // something.
    await page.clock.runFor(3000);
    assert.equal(await page.getByText(wylaHelp.firstHint).count(), 0);

    await step("reads", async () => {
      await button(page, wylaHelp.help).click();
      await says(page, opening(wylaHelp.transcripts.focus_empty_intention));
    });
    // Tapping the bubble leads on to the next thing he has to say.
    await bubble(page).getByRole("button").click();
    await says(page, /^اكتب أولًا/);

    await step("in-a-dialog", async () => {
      await press(page, "فتح أصوات التركيز");
      // The page's reading has to end as the dialog opens. The same help button then reads the
      // dialog's text instead.
      await bubble(page).waitFor({ state: "detached" });
      await button(page, wylaHelp.help).click();
      await says(page, opening(wylaHelp.transcripts.env_sounds_ambiance));
    });
    await press(page, "إغلاق");

    await step("settings", async () => {
      await visit(page, "/settings-section?section=wyla-companion");
      await press(page, /استمع إلى مثال من أسلوب «إيماني»/);
      await page.getByText(/^أنا معك\./).waitFor();
    });
    // Two separate switches. The stored record proves the first, and a started round without his
    // portrait proves the second.
    await page.getByRole("switch", { name: "إظهار مساعدة وايلا في الصفحات" }).click();
    await page.getByRole("switch", { name: /وايلا بجانب أصيصك/ }).click();
    await press(page, "رجوع");
    assert.equal(JSON.parse((await storedRecord(page, HELP_KEY))!).showInPages, false);
    await page.goto("/");
    await startFocus(page);
    await page.clock.runFor(2000);
    assert.equal(await page.getByTestId("companion-portrait").count(), 0);
  },
  { now, withoutServers: true },
);

journey(
  "Wyla is moved along the edges, is found there again, and lies on no button",
  async ({ page, step, reload }) => {
    const figure = page.getByTestId("companion-portrait");
    const boxOf = async (view: Locator) => (await view.boundingBox())!;
    // Grabs him 10 pixels in from his top left corner, so his corner ends up 10 short of the given
    // point. The moves in between make it a drag, and the clock is run on so that he has settled
    // before he is measured.
    async function drag(x: number, y: number) {
      const { x: left, y: top } = await boxOf(figure);
      await page.mouse.move(left + 10, top + 10);
      await page.mouse.down();
      await page.mouse.move(x, y, { steps: 8 });
      await page.mouse.up();
      await page.clock.runFor(1500);
    }

    await page.goto("/");
    await figure.waitFor();
    await page.clock.runFor(1500);
    await step("to-the-right", () => drag(380, 470));
    const moved = await boxOf(figure);
    // Dropped at 470, his top should be at 470 − 10 = 460, give or take 4. Sideways he need only
    // be past 350.
    assert.ok(moved.x > 350 && Math.abs(moved.y - 460) < 4);
    // A drag must not count as a tap, which would make him speak.
    assert.equal(await bubble(page).count(), 0);
    await reload();
    await figure.waitFor();
    await page.clock.runFor(1500);
    // The place must be the same to the pixel, which is why both measurements wait for him to
    // settle.
    assert.deepEqual(await boxOf(figure), moved);

    await visit(page, "/achievements");
    await figure.waitFor();
    const period = await boxOf(button(page, /آخر 7 أيام/));
    // Aims 20 pixels below the button's top edge, where he would cover it. He has to come to rest
    // at its lower edge or further down.
    await step("gives-way", () => drag(380, period.y + 20));
    assert.ok((await boxOf(figure)).y >= period.y + period.height);
  },
  { now, dark: true, withoutServers: true },
);

journey(
  "With a voice a tap speaks over the lowered rain, and a second tap stops it",
  async ({ page, step }) => {
    const voice = await scriptVoice(page);
    // Has to be in place before the page loads, so that it catches the app's first change of
    // volume.
    await page.addInitScript(() => {
      // Keeps the browser's own method, since the replacement still calls it and the sound really
      // changes.
      const { setTargetAtTime } = AudioParam.prototype;
      AudioParam.prototype.setTargetAtTime = function (level, ...timing) {
        Object.assign(window, { loudness: level });
        return setTargetAtTime.call(this, level, ...timing);
      };
    });
    // Before any level is set the comparison is false, so "above" goes on waiting while "below"
    // would pass at once. That is why the rain is first awaited above 0.25 and only then below
    // 0.2.
    const loudnessIs = (side: "above" | "below", limit: number) =>
      page.waitForFunction(
        (wish) =>
          (window as unknown as { loudness: number }).loudness > wish.limit === (wish.side === "above"),
        { side, limit },
      );

    await page.goto("/");
    await press(page, "فتح أصوات التركيز");
    await page.getByText(/^مطر/).first().click();
    await loudnessIs("above", 0.25);
    assert.deepEqual(await voice.spoken(), []);
    await step("speaks", async () => {
      await button(page, wylaHelp.help).click();
      await page.getByRole("img", { name: "وايلا يتكلم" }).waitFor();
      await loudnessIs("below", 0.2);
    });
    // One tap, one sentence: the list must hold nothing else.
    assert.deepEqual(await voice.spoken(), ["الصوت المناسب يغطي الضجيج من حولك."]);
    await button(page, wylaHelp.help).click();
    // Stopping takes three things: the voice ends, the rain comes back up and the bubble goes.
    await voice.waitUntilSilent();
    await loudnessIs("above", 0.25);
    assert.equal(await bubble(page).count(), 0);
  },
  { now, withoutServers: true },
);

journey(
  "Wyla reads by the pot, tells how the plant is, and shows its flower",
  async ({ page, step }) => {
    const voice = await scriptVoice(page, { sentenceMs: 500 });
    await page.goto("/");
    await startFocus(page);
    await step("reads", () => plays(page, "seat").waitFor());

    // Noted by the page itself, since the gesture is short. Under one address it would play only once.
    const addresses = await page.evaluateHandle(() => {
      // A set, so an address that loads twice counts once.
      const seen = new Set<string>();
      const note = ({ target }: Event) =>
        target instanceof HTMLImageElement &&
        target.dataset.testid === "video-wyla-up" &&
        seen.add(target.src);
      // `load` does not bubble, so the document hears of an image only in the capture phase, which
      // `true` asks for.
      document.addEventListener("load", note, true);
      // The handle keeps this set alive in the page, where the listener goes on filling it between
      // the taps.
      return seen;
    });
    // Each tap waits until every layer shows him seated again. The second round needs two
    // different addresses, so a repeat under the first one would not pass.
    for (const count of [1, 2]) {
      await page.waitForFunction(() => {
        const layers = [...document.querySelectorAll<HTMLElement>('[data-testid^="video-wyla-layer-"]')];
        return layers.every(({ dataset }) => dataset.testid === "video-wyla-layer-seat");
      });
      await button(page, "وايلا").click();
      await page.waitForFunction(({ seen, least }) => seen.size >= least, { seen: addresses, least: count });
      if (count === 1) await step("beside-the-controls", () => seeHandleBesideWyla(page));
    }

    // Touching him makes him look up without a word; it is the pot that gets an answer.
    assert.deepEqual(await voice.spoken(), []);
    await step("the-pot-answers", async () => {
      await button(page, growthStrings.title).click();
      await says(page, opening(growthStrings.potStatus.calm.sprout[0]!));
    });
    assert.match((await voice.spoken())[0]!, /^بدأت البذرة/);
    assert.ok((await storedRecord(page, HELP_KEY))!.includes("focus_touch_pot"));

    // The jump fires due timers at most once, and the run after it lets what they started play on.
    // With the next jump, 20 + 5 makes 25 minutes, when the flower is announced.
    await page.clock.fastForward(20 * MINUTE);
    await step("bud", () => page.clock.runFor(1500));
    await page.clock.fastForward(5 * MINUTE);
    await step("blooms", () => says(page, /أول وايلا الياسمين/));
    // The progress marks give way while he speaks and return once the bubble is gone, so the three
    // waits have to stay in this order.
    await waitForRounds(page, "gone");
    await bubble(page).waitFor({ state: "detached" });
    await waitForRounds(page, "shown");
    assert.equal(await page.getByText(/أول وايلا الياسمين/).count(), 0);
    await step("rests", () => plays(page, "idle").waitFor());
  },
  // With a backend, a touch on him opens the chat.
  { now, window: "small", withoutServers: true },
);
