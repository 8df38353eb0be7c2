import type { Page } from "playwright-core";
import { median } from "./figures";

interface Fiber {
  flags: number;
  child: Fiber | null;
  sibling: Fiber | null;
  alternate: Fiber | null;
}

declare const drawn: { components: number; isCounted: boolean };

const SECONDS = 3;

/** Runs in the page before the app: React tells its developer tools of every drawing. */
export function watchDrawings() {
  const HAS_RUN = 1;
  const seen = { components: 0, isCounted: false };
  function count(first: Fiber | null) {
    for (let fiber = first; fiber; fiber = fiber.sibling) {
      if (fiber.flags & HAS_RUN) seen.components += 1;
      if (fiber.child !== fiber.alternate?.child) count(fiber.child);
    }
  }
  const hook = {
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot: (_: number, root: { current: Fiber }) => seen.isCounted && count(root.current),
  };
  Object.assign(globalThis, { drawn: seen, __REACT_DEVTOOLS_GLOBAL_HOOK__: hook });
}

/** What a page draws by itself: components in a second, and the elements that changed but for digits and ring. */
export async function countRedraws(page: Page): Promise<{ components: number; others: string[] }> {
  const { counts, others } = await page.evaluate(async (seconds) => {
    const changed = new Set<Element>();
    const observer = new MutationObserver((changes) => {
      for (const { target, attributeName } of changes) {
        // What a screen reader is told draws nothing.
        if (attributeName?.startsWith("aria-")) continue;
        changed.add(target instanceof Element ? target : target.parentElement!);
      }
    });
    observer.observe(document.body, {
      attributes: true,
      characterData: true,
      childList: true,
      subtree: true,
    });
    drawn.isCounted = true;
    const seen: number[] = [];
    for (let second = 0; second < seconds; second += 1) {
      const before = drawn.components;
      await new Promise((resolve) => setTimeout(resolve, 1000));
      seen.push(drawn.components - before);
    }
    observer.disconnect();
    const isDigits = (element: Element) => /^\D{0,2}\d+:\d\d\D{0,2}$/.test(element.textContent);
    const isRing = (element: Element) =>
      element.matches('path[stroke^="url(#dial"], circle[stroke-dashoffset]');
    if (![...changed].some(isDigits)) throw new Error("No round is running");
    return {
      counts: seen,
      others: [...changed]
        .filter((one) => !isDigits(one) && !isRing(one))
        .map((one) => one.outerHTML.slice(0, 300)),
    };
  }, SECONDS);
  // What a screen draws once, because its data has just arrived, is not drawn in every second.
  return { components: median(counts), others };
}
