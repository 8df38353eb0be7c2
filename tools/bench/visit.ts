import type { Page } from "playwright-core";

/** Milliseconds since the address was asked for. */
interface Start {
  /** A tab can be tapped. */
  usable: number;
  /** The launch screen has faded away too. */
  uncovered: number;
}

/** What a start costs, however busy the machine is. */
export interface Visit extends Start {
  /** Processor time of the page's main thread, in ms. */
  work: number;
  scriptBytes: number;
}

/** Runs in the page: Playwright's own waiting would add pauses of up to half a second. */
export function watchStart() {
  const start = new Promise<Start>((resolve, reject) => {
    let usable = 0;
    (function look() {
      const tab = document.querySelector('[role="tab"]');
      if (tab && !usable) {
        const { x, y, width, height } = tab.getBoundingClientRect();
        if (tab.contains(document.elementFromPoint(x + width / 2, y + height / 2)))
          usable = performance.now();
      }
      if (usable && !tab?.closest('[aria-hidden="true"]')) resolve({ usable, uncovered: performance.now() });
      else requestAnimationFrame(look);
    })();
    setTimeout(() => reject(new Error(`No tab can be tapped: ${document.body?.innerText}`)), 60_000);
  });
  Object.assign(globalThis, { start });
}

function countScriptBytes(): number {
  const sizeOf = ({ src }: HTMLScriptElement) =>
    (performance.getEntriesByName(src)[0] as PerformanceResourceTiming | undefined)?.decodedBodySize ?? 0;
  return [...document.scripts].reduce((sum, script) => sum + sizeOf(script), 0);
}

/** Opens the app anew in a page whose context runs `watchStart`. */
export async function visit(page: Page): Promise<Visit> {
  await page.goto("about:blank");
  const session = await page.context().newCDPSession(page);
  await session.send("Performance.enable", { timeDomain: "threadTicks" });
  await page.goto("/");
  const start = await page.evaluate<Start>("start");
  const { metrics } = await session.send("Performance.getMetrics");
  await session.detach();
  const work = metrics.find(({ name }) => name === "TaskDuration")!.value * 1000;
  return { ...start, work, scriptBytes: await page.evaluate(countScriptBytes) };
}
