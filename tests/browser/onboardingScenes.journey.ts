/*
 * Drives the onboarding scenes in a real browser and checks both what a person would see and what
 * each scene reports. The page keeps a running log of those reports, which starts afresh with a
 * navigation, so a journey opens a scene, acts on it, and then compares the whole log. Drags go
 * through raw browser input whose event times are set here, so that slides, flicks and rests have
 * a fixed speed. Positions and opacity are awaited inside the page instead of being read once,
 * because the scenes animate.
 */
import assert from "node:assert/strict";
import type { Locator, Page } from "playwright-core";
import { journeysOfComponents } from "./components/build";
import { setVisibility } from "./setVisibility";

const journey = journeysOfComponents("onboardingScenes");

const HINT = "المس الشاشة للمتابعة.";
const TRACK = { name: "إقفال التطبيقات التي تشتتك" };
const FILE = { name: "ملخص الدرس. ملف للتجربة" };
/**
 * Three copies of the phrase run past 120 characters, so the cut gives a text of exactly 120 that
 * breaks off inside the third copy. It puts the layout checks under a long text.
 */
const LONG_INTENTION = "مراجعة الفصل الثالث من كتاب الأحياء وحل أسئلة الوحدة ".repeat(3).slice(0, 120);

journey(
  "The story plays muted, rests in a hidden tab, and follows the fastest taps",
  async ({ page, step }) => {
    // Has to come before the first navigation: an init script takes effect only in pages loaded
    // after it is added.
    await excuseSlowFilms(page);
    await open(page, "story");
    await step("first words", () => page.getByText(HINT).waitFor());
    await page.getByTestId("music-plays").waitFor();
    // A journey's own calls count as a touch, which an untouched page would need for a film with sound.
    const muted = await page
      .locator("video")
      .evaluateAll((all: HTMLVideoElement[]) => all.map((v) => v.muted));
    assert.deepEqual(muted, [true, true]);

    await setVisibility(page, "hidden");
    await page.getByTestId("music-rests").waitFor();
    await page.waitForFunction(() => [...document.querySelectorAll("video")].every((film) => film.paused));
    await setVisibility(page, "visible");
    await page.getByTestId("music-plays").waitFor();
    await page.waitForFunction(() => [...document.querySelectorAll("video")].some((film) => !film.paused));

    // Twice as many taps as there are beats, with no wait between them. The log below must still
    // name each beat once and in order, and "done" must come from the button alone.
    for (let tap = 0; tap < 6; tap += 1) await page.touchscreen.tap(195, 500);
    await step("told", () => page.getByRole("button", { name: "لنبدأ" }).click());
    await told(page, "beat0 beat1 beat2 done");
    await page.waitForFunction(() =>
      [...document.querySelectorAll("video")].some((film) => film.src.includes("loop-3") && !film.paused),
    );

    // The capture flag is needed because "ended" does not bubble. The title then holds the address
    // of the last film that played out, which tells a real ending from a scene that merely
    // reported "done".
    await page.addInitScript(
      `addEventListener("ended", (event) => (document.title = event.target.src), true)`,
    );
    await open(page, "sprout");
    await step("sprout", () => told(page, "done"));
    assert.match(await page.title(), /onboarding-sprout/, "the film has not played to its end");
  },
);

for (const obstacle of ["blocked films", "reduced motion"]) {
  journey(
    `With ${obstacle} the stills tell the story, and the sprout ends by itself`,
    async ({ page, step }) => {
      if (obstacle === "blocked films") await page.route("**/*.mp4", (route) => route.abort());
      else await page.emulateMedia({ reducedMotion: "reduce" });
      await open(page, "story");
      // Enter is pressed after beats 0 and 1 only. The third beat has nothing to go on to and
      // offers the closing button instead.
      for (const [beat, word] of ["كثيرة.", "حقًا.", "معه."].entries()) {
        await opaque(page.getByTestId("story-word").filter({ hasText: word }));
        await opaque(page.getByTestId("still").nth(beat));
        await step(`beat ${beat + 1}`, () => page.getByTestId("music-plays").waitFor());
        if (beat < 2) await page.getByRole("button", { name: HINT }).press("Enter");
      }
      await page.getByRole("button", { name: "لنبدأ" }).waitFor();
      // No film element may be left in the page, neither a failed one nor a paused one.
      assert.equal(await page.locator("video").count(), 0);

      await open(page, `sprout&intention=${LONG_INTENTION}`);
      await step("sprout", () => told(page, "done"));
      const words = await boxOf(page.getByText(LONG_INTENTION.trim()));
      assert.ok(words.y + words.height < 300, "the intention reaches down over the sprout");
    },
    { window: "small", expectedErrors: /Failed to load resource: net::ERR_FAILED/ },
  );
}

for (const tool of ["mouse", "finger"] as const) {
  const window = tool === "mouse" ? "desktop" : "small";

  journey(
    `The lock follows a ${tool}, returns from a short slide, and locks once`,
    async ({ page, step }) => {
      await open(page, `shield&intention=${LONG_INTENTION}`);
      const handle = page.getByTestId("lock-handle");
      const rest = await centreOf(handle);
      // The lengths of the slides are fractions of this. A track 356 wide gives a travel of 300:
      // the short slide goes 240 to the left and springs back, the long one 261 and locks, so the
      // limit for a slow slide lies between the two.
      const travel = (await boxOf(page.getByRole("button", TRACK))).width - 56;

      const short = await hold(page, tool, rest);
      await short.move(-0.8 * travel, 0);
      await step("held", () => short.brings(handle, { x: rest.x - 0.8 * travel }));
      await short.release();
      await arrives(handle, rest);

      // A fast slide that comes to a stop before release must not count as a flick. The same 120
      // points, released at once, do lock further down.
      const rested = await hold(page, tool, rest);
      await rested.move(-120, 0, "fast");
      await rested.brings(handle, { x: rest.x - 120 });
      // At least as long as a finger must rest; longer does no harm.
      await page.waitForTimeout(150);
      await rested.release();
      await arrives(handle, rest);
      await told(page, "");

      // Slow, so it is the distance that locks and not the speed. The log then has to read "lock"
      // once, before "next".
      const long = await hold(page, tool, rest);
      await long.move(-0.87 * travel, 0);
      await long.release();
      await step("locked", () => page.getByRole("button", { name: "التالي" }).press("Enter"));
      await told(page, "lock next");

      await open(page, "shield");
      // However busy the machine is, the flick has not rested before it is let go.
      await page.evaluate(() => void (Date.now = () => 1e12));
      // With the fast pace this covers 120 points in 60 ms of event time, about 2000 points a
      // second, far short of the distance that locks a slow slide.
      const flick = await hold(page, tool, await centreOf(handle));
      await flick.move(-120, 0, "fast");
      await flick.release();
      await told(page, "lock");
    },
    { window },
  );

  journey(
    `The file follows a ${tool}, returns from a miss, and becomes a card that flies to its day`,
    async ({ page, step }) => {
      await open(page, "file");
      const file = page.getByRole("button", FILE);
      // Its place between two hops.
      const rest = await file.evaluate((node) => {
        const { x, y, width, height } = node.getBoundingClientRect();
        // The parent carries the hop as a vertical shift, and taking it off gives the resting
        // centre whatever the moment of measuring. A box at 400 with a height of 60, caught 8 up,
        // gives 400 + 30 + 8 = 438.
        const hop = new DOMMatrix(getComputedStyle(node.parentElement!).transform).f;
        return { x: x + width / 2, y: y + height / 2 - hop };
      });

      const miss = await hold(page, tool, rest);
      await miss.move(20, -45);
      await step("held", () => miss.brings(file, { x: rest.x + 20, y: rest.y - 45 }));
      await miss.release();
      await arrives(file, rest);
      // The upward drag must move the file and not scroll the stage beneath it.
      assert.equal(await page.getByTestId("stage").evaluate((stage) => stage.scrollTop), 0);
      assert.ok(await file.isEnabled(), "the miss counted as a tap");

      const hit = await hold(page, tool, rest);
      await hit.move(0, -120);
      await hit.release();
      await step("card", () => page.getByText("المس البطاقة لترى جوابها").waitFor());
      // Each tool takes another grade, so the two runs cover two days to fly to and two words in
      // the log.
      if (tool === "mouse") await gradeCard(page, "لم أعرفه", "بعد قليل");
      else await gradeCard(page, "عرفته", "بعد أيام");
      await step("landed", () => told(page, `upload flip ${tool === "mouse" ? "again" : "good"}`));
    },
    { window },
  );
}

journey(
  "Under reduced motion the keyboard locks, drops and grades, and the week blooms once in each play",
  async ({ page, step }) => {
    await open(page, "shield", "reduce");
    await page.getByRole("button", TRACK).press("Enter");
    await told(page, "lock");

    await open(page, "file");
    // The click of a key must not be taken for the end of this drag.
    const miss = await hold(page, "finger", await centreOf(page.getByRole("button", FILE)));
    await miss.move(0, -30);
    await miss.release();
    await page.getByRole("button", FILE).press("Enter");
    await page.getByText("المس البطاقة لترى جوابها").waitFor();
    await gradeCard(page, "بصعوبة", "غدًا");
    await page.getByRole("status").getByText("تعود إليك هذه البطاقة غدًا.").waitFor({ state: "attached" });
    await told(page, "upload flip hard");

    // Each round navigates anew and so starts with an empty log: one "bloom" comes by itself, and
    // the tap on the card adds exactly one more.
    for (const motion of ["reduce", "no-preference"] as const) {
      await open(page, `week&intention=${LONG_INTENTION}`, motion);
      await told(page, "bloom");
      await step(`week, ${motion}`, () => opaque(page.getByTestId("week-day").last()));
      const card = page.getByRole("button", { name: "نية واضحة" });
      assert.ok((await boxOf(card)).height < 230, "the intention has stretched the card");
      await card.tap();
      await told(page, "bloom bloom");
    }
  },
  { window: "small" },
);

journey("A tap drops the file, turns the small card and locks the small shield", async ({ page, step }) => {
  await open(page, "file", "reduce");
  await page.getByRole("button", FILE).tap();
  await told(page, "upload");

  // The emulated preference outlives a navigation, so it has to be set back here or this scene
  // would still run with reduced motion.
  await open(page, "plan", "no-preference");
  await page.getByRole("button", { name: "4:00" }).tap();
  // The opacity is read from the parent of the text, since a computed opacity says nothing about
  // an ancestor that is still fading in.
  await step("plan", () => opaque(page.getByText("وجولة تركيز كلما جلست للدراسة").locator("..")));

  await page.goto("/?section=scenes&dark");
  await page.getByRole("button", { name: "حوّلها إلى بطاقات" }).tap();
  // Both clicks together may turn the card only once: the log at the end holds a single "flip".
  await page.getByRole("button", { name: "اقلبها لترى الجواب" }).dblclick();
  await page.getByText("القلب", { exact: true }).waitFor();
  await page.getByRole("button", TRACK).tap();
  const track = await boxOf(page.getByRole("button", TRACK));
  await step("small demos", () => arrives(page.getByTestId("lock-handle"), { x: track.x + 26 }));
  await told(page, "flip lock");
});

/**
 * The scene may bring further query parts along, as in "shield&intention=…". The preference is set
 * before loading so that the first render already sees it; left out, the earlier one stays in
 * force.
 */
async function open(page: Page, scene: string, reducedMotion?: "reduce" | "no-preference") {
  if (reducedMotion) await page.emulateMedia({ reducedMotion });
  await page.goto(`/?section=scenes&scene=${scene}`);
  await page.getByTestId("told").waitFor({ state: "attached" });
}

/** All that the scene has told its caller so far. */
async function told(page: Page, what: string) {
  const log = page.getByTestId("told");
  // This waits for a part of the log, and the next line demands the whole. Waiting for "lock" also
  // lets "lock lock" through, which then fails the comparison, so a repeated or unexpected report
  // is caught.
  await log.filter({ hasText: what }).waitFor({ state: "attached" });
  assert.equal(await log.textContent(), what);
}

async function gradeCard(page: Page, grade: string, slot: string) {
  const card = page.getByTestId("demo-card");
  const button = page.getByRole("button", { name: grade, exact: true });
  // Without this check a grade shown too early would go unnoticed, since the presses below would
  // succeed all the same.
  assert.equal(await button.count(), 0, "a grade is offered before the answer");
  await card.press("Enter");
  await button.press("Enter");
  // Only the horizontal place is compared, as the card has to end in the column of its day and not
  // on the label itself.
  await arrives(card, { x: (await centreOf(page.getByText(slot, { exact: true }))).x });
}

interface Point {
  x: number;
  y: number;
}

/**
 * A place without y asks for the horizontal position alone.
 */
type Place = Pick<Point, "x"> & Partial<Point>;

async function boxOf(element: Locator) {
  // The box is null for an element that is not visible, which fails here and not later in the
  // arithmetic.
  const box = await element.boundingBox();
  assert.ok(box);
  return box;
}

async function centreOf(element: Locator): Promise<Point> {
  const { x, y, width, height } = await boxOf(element);
  return { x: x + width / 2, y: y + height / 2 };
}

/** Waits until the element's centre is within a point of the place. */
async function arrives(element: Locator, place: Place, timeout?: number) {
  // The check runs in the page until it holds, so it follows an animation to its end. Without a
  // timeout of its own the default one applies.
  await element.page().waitForFunction(
    ([node, { x, y }]) => {
      const box = node!.getBoundingClientRect();
      const isLevel = y === undefined || Math.abs(box.y + box.height / 2 - y) < 1;
      return isLevel && Math.abs(box.x + box.width / 2 - x) < 1;
    },
    [await element.elementHandle(), place] as const,
    { timeout },
  );
}

async function opaque(element: Locator) {
  await element
    .page()
    .waitForFunction((node) => getComputedStyle(node!).opacity === "1", await element.elementHandle());
}

/** A pointer whose events carry their own times, so that its speed is the same on every machine. */
async function hold(page: Page, tool: "mouse" | "finger", from: Point) {
  const input = await page.context().newCDPSession(page);
  // The protocol counts in seconds, hence the division. From here on only the moves advance this
  // time, never the real clock.
  let timestamp = Date.now() / 1000;
  let at = from;
  // The phase picks the event's name from either list: 0 presses, 1 moves, 2 lets go. A finger
  // that ends must send no touch points, and a mouse that ends reports no button held.
  async function send(phase: 0 | 1 | 2) {
    if (tool === "finger") {
      const type = (["touchStart", "touchMove", "touchEnd"] as const)[phase];
      return input.send("Input.dispatchTouchEvent", {
        type,
        timestamp,
        touchPoints: phase === 2 ? [] : [at],
      });
    }
    const type = (["mousePressed", "mouseMoved", "mouseReleased"] as const)[phase];
    const press = { button: "left", buttons: phase === 2 ? 0 : 1, clickCount: 1 } as const;
    return input.send("Input.dispatchMouseEvent", { type, timestamp, ...at, ...press });
  }
  await send(0);
  return {
    async move(dx: number, dy: number, pace?: "fast") {
      // The offsets count from where the hold began and not from the last position. A move of -120
      // passes -20, -40 and so on to -120, in 0.6 s at the normal pace or 0.06 s at the fast one.
      for (let part = 1; part <= 6; part += 1) {
        timestamp += pace === "fast" ? 0.01 : 0.1;
        at = { x: from.x + (dx * part) / 6, y: from.y + (dy * part) / 6 };
        await send(1);
        // The browser would merge the moves of one frame.
        await page.evaluate(() => new Promise(requestAnimationFrame));
      }
    },
    /**
     * The gesture library does not pass on the one move that leaves what is dragged, which happens when a busy
     * machine draws late. A real hand is never so still that no other follows.
     */
    async brings(element: Locator, place: Place) {
      for (let tries = 0; tries < 5; tries += 1) {
        const isThere = await arrives(element, place, 3000).then(
          () => true,
          () => false,
        );
        if (isThere) return;
        const goal = at;
        // The loop assigns the outer position, which is what gets sent: two points aside and then
        // back, so that the pointer ends where the move had left it.
        for (at of [{ ...goal, x: goal.x + 2 }, goal]) {
          await send(1);
          await page.evaluate(() => new Promise(requestAnimationFrame));
        }
      }
      // After five vain tries this last wait is allowed to throw, and so names the failure.
      await arrives(element, place);
    },
    // Sent with the time of the last move, so the release adds no pause to the event times.
    release: () => send(2),
  };
}

/** A film has 8 s for its first frame, which a busy machine may miss. */
function excuseSlowFilms(page: Page) {
  // Only a delay of exactly 8000 ms is stretched, to two minutes; all other timers keep theirs.
  // The native function is kept first, as the replacement would otherwise call itself.
  return page.addInitScript(`{
    const wait = setTimeout;
    window.setTimeout = (run, ms, ...rest) => wait(run, ms === 8000 ? 120000 : ms, ...rest);
  }`);
}
