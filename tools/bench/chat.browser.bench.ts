import { readFileSync } from "node:fs";
import { chromium } from "playwright-core";
import { require } from "tsx/cjs/api";
import { smartWyla as texts } from "../../src/core/texts/app/smartWyla";
import { storedRecord } from "../../tests/browser/storedRecord";
import { skipOnboarding } from "../../tests/pastOnboarding";
import { inPieces, LONG_LESSON } from "../../tests/servers/wyla/longLesson";
import { findBrowser } from "../findBrowser";
import { serveApp } from "../serveApp";
import { median, print } from "./figures";

/**
 * Relative to the working directory, so the bench has to start from the root of the project.
 */
const PHOTO =
  "tests/servers/packs/files/29b5e2866c6e09d3fe00e4dc10987e40aeabd50320abb9e18554a6aff57e0dbf.jpg";
/**
 * The closing words mark the end of the answer: the observer below waits for them, so they must
 * stay the same in both places and not occur in the lesson.
 */
const ANSWER = `${LONG_LESSON.repeat(3).slice(0, 15_980)}\n\nنهاية القياس.`;
const ms = (time: number) => `${time.toFixed(1)} ms`;

// The stand-in finds its services by their files, so it cannot be bundled.
const {
  startStandIn,
}: typeof import("../../tests/servers/standIn") = require("../../tests/servers/standIn.ts", import.meta.url);
const commands: typeof import("../../tests/servers/services/wylaCommands") = require("../../tests/servers/services/wylaCommands.ts", import.meta
  .url);

const servers = await startStandIn();
const app = await serveApp({ servers: servers.origin });
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const page = await browser.newPage({
  viewport: { width: 390, height: 844 },
});
await skipOnboarding(page);
page.setDefaultTimeout(120_000);
const button = (name: string | RegExp) => page.getByRole("button", { name, exact: true }).last();
const field = page.getByTestId("chat-sheet").getByRole("textbox");

// All that the history keeps; only a call shows more rows, and no call outlasts the sheet.
const history = Array.from({ length: 20 }, (_, row) =>
  row % 2 === 0
    ? { id: `user:${row}`, role: "user", text: "اشرح لي المعادلة التربيعية" }
    : { id: `answer:${row}`, role: "assistant", text: LONG_LESSON.slice(row, row + 2000) },
);
const workflow = { version: 1, task: "", expiresAt: 0, history, request: null, requestAt: 0, paused: false };
// The page must be on the app's origin before its storage can be written. The second `goto` loads
// the app again, now with the records in place.
await page.goto(app.origin);
await storedRecord(page, "@ostrel/smart-wyla/consent/v7", "true");
await storedRecord(page, "@ostrel/smart-wyla/workflow/v1", JSON.stringify(workflow));
await page.goto(`${app.origin}/cards`);

/** From the tap to the frame that shows the thread. */
async function open(): Promise<number> {
  await page.waitForTimeout(1000);
  // Runs inside the page, so the trips between the bench and the browser are not counted.
  return button(texts.open).evaluate(async (figure) => {
    const start = performance.now();
    (figure as HTMLElement).click();
    while (!document.querySelector('[data-testid="chat-thread"]')) await new Promise(requestAnimationFrame);
    // A frame's callback runs before that frame is painted. The timeout set in it fires
    // afterwards, so the painting falls within the time.
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
    return performance.now() - start;
  });
}

const first = await open();
await button(texts.chat.attach.open).click();
const [chooser] = await Promise.all([
  page.waitForEvent("filechooser"),
  page.getByRole("menuitem", { name: new RegExp(`^${texts.chat.attach.photos}`) }).click(),
]);
await chooser.setFiles(
  [1, 2, 3].map((number) => ({ name: `${number}.jpg`, mimeType: "image/jpeg", buffer: readFileSync(PHOTO) })),
);
await button(texts.send).click();
await page.getByText("أنا هنا للتجربة").waitFor();

const openings: number[] = [];
for (let run = 0; run < 5; run += 1) {
  await button(texts.chat.header.close).click();
  openings.push(await open());
}

await field.click();
const keystrokes = await field.evaluate(async (input) => {
  const times: number[] = [];
  for (let key = 0; key < 60; key += 1) {
    await new Promise((resolve) => setTimeout(resolve, 40));
    const start = performance.now();
    // `insertText` fires the input events that typing does. Every sixth key is a space, which
    // breaks the text into words of five letters.
    document.execCommand("insertText", false, key % 6 === 5 ? " " : "س");
    // Lets updates that wait in microtasks run before the clock stops.
    await Promise.resolve();
    // Asking for the box forces the layout now; otherwise the browser would put it off until after
    // the clock has stopped.
    input.getBoundingClientRect();
    times.push(performance.now() - start);
  }
  return times;
});

const session = await page.context().newCDPSession(page);
// Counts the thread's processor time, so waiting for the next piece of the answer costs nothing.
await session.send("Performance.enable", { timeDomain: "threadTicks" });
async function workSoFar(): Promise<number> {
  const { metrics } = await session.send("Performance.getMetrics");
  const counted = metrics.filter(({ name }) => /^(Script|Layout|RecalcStyle)Duration$/.test(name));
  // The counters are in seconds and only grow, so a single stretch of work is the difference
  // between two readings, here in milliseconds.
  return 1000 * counted.reduce((sum, { value }) => sum + value, 0);
}
servers.service(commands.default).script("اشرح", { stream: inPieces(ANSWER, 100) });
await field.fill("اشرح");
// Counted in the page: a locator that looks for the last words would be most of the work.
const growth = await page.getByTestId("chat-thread").evaluateHandle((thread) => ({
  steps: new Promise<number>((resolve) => {
    let steps = 0;
    // The browser hands over changes in batches, so a step is one batch, however many nodes it
    // touched.
    new MutationObserver((changes) => {
      steps += 1;
      // A change of text adds no nodes, so its target is searched instead.
      const shown = changes.flatMap(({ target, addedNodes }) =>
        addedNodes.length > 0 ? [...addedNodes] : [target],
      );
      if (shown.some(({ textContent }) => textContent?.includes("نهاية القياس"))) resolve(steps);
    }).observe(thread, { childList: true, characterData: true, subtree: true });
  }),
}));
const before = await workSoFar();
await button(texts.send).click();
/**
 * `evaluateHandle` would wait for a bare promise, and the question would never be sent. Wrapped in
 * an object, the promise is awaited only here, after the press.
 */
const steps = await growth.evaluate((counting) => counting.steps);
const work = (await workSoFar()) - before;

console.log("\nThe chat, with a full history of long lessons and three pictures");
print("the first opening, with its code", ms(first));
print("a later opening (200 ms at the most)", ms(median(openings)));
print("a keystroke (16 ms at the most)", ms(median(keystrokes)));
print(`one of ${steps} steps of a 16,000-character answer, on average (16 ms at the most)`, ms(work / steps));
await browser.close();
app.close();
servers.close();
