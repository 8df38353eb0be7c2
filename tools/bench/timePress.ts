import type { Locator } from "playwright-core";

interface Mark {
  /** The clock and the thread's processor time, in microseconds. */
  ts: number;
  tts: number;
  args?: { data?: { message?: string } };
}

/** In ms; `work` is the main thread's share of `wait`, whatever else the machine does. */
export interface Wait {
  wait: number;
  work: number;
}

/** Lets what the last press began come to rest; also longer than two taps count as one. */
const PAUSE_MS = 1000;

/** From a press to the end of the first frame that differs. The page must stand still otherwise. */
export async function timePress(target: Locator, outcome: Locator): Promise<Wait> {
  const page = target.page();
  await target.waitFor();
  await page.waitForTimeout(PAUSE_MS);
  // Only now: the first to come may have belonged to a view that was fading away.
  const element = await target.elementHandle();
  const browser = page.context().browser()!;
  await browser.startTracing(page, { categories: ["devtools.timeline"] });
  await element!.evaluate(async (pressed) => {
    const change = new Promise((resolve, reject) => {
      const observer = new MutationObserver(() => resolve(observer.disconnect()));
      observer.observe(document.body, {
        attributes: true,
        characterData: true,
        childList: true,
        subtree: true,
      });
      // A press that missed would otherwise hold up the whole run without a word.
      setTimeout(() => reject(new Error(`Nothing answers: ${(pressed as HTMLElement).outerHTML}`)), 30_000);
    });
    console.timeStamp("press");
    (pressed as HTMLElement).click();
    await change;
    await new Promise(requestAnimationFrame);
    // A message of the highest rank is the first thing after the frame.
    await scheduler.postTask(() => console.timeStamp("answer"), { priority: "user-blocking" });
  });
  const marks: Mark[] = JSON.parse(String(await browser.stopTracing())).traceEvents;
  const find = (name: string) => marks.find(({ args }) => args?.data?.message === name)!;
  const [press, answer] = [find("press"), find("answer")];
  await outcome.waitFor();
  return { wait: (answer.ts - press.ts) / 1000, work: (answer.tts - press.tts) / 1000 };
}
