import type { Page } from "playwright-core";

const LIMIT_MS = 10_000;

interface Saves {
  /** What the page has asked its stores for, and was not answered. */
  unanswered: number;
  /** All that it ever asked. */
  asked: number;
}

/** Runs in each page before the app. */
export function countSaves(): void {
  const saves: Saves = { unanswered: 0, asked: 0 };
  Object.assign(globalThis, { saves });
  const ask = () => {
    saves.asked += 1;
    saves.unanswered += 1;
  };
  const answer = () => (saves.unanswered -= 1);

  const { transaction } = IDBDatabase.prototype;
  IDBDatabase.prototype.transaction = function (...given) {
    const started = transaction.apply(this, given);
    ask();
    for (const end of ["complete", "abort"]) started.addEventListener(end, answer);
    return started;
  };

  const { postMessage } = Worker.prototype;
  const answering = new WeakSet<Worker>();
  Worker.prototype.postMessage = function (message, ...rest) {
    if (message?.id) {
      ask();
      if (!answering.has(this)) this.addEventListener("message", ({ data }) => void (data?.id && answer()));
      answering.add(this);
    }
    postMessage.call(this, message, ...(rest as [StructuredSerializeOptions]));
  };
}

/** Once the page has nothing left to save. A store that never answers is not waited for. */
export async function savesEnd(page: Page): Promise<void> {
  let before = -1;
  for (const giveUpAt = Date.now() + LIMIT_MS; Date.now() < giveUpAt;) {
    const { unanswered, asked } = await page.evaluate(
      () => (globalThis as unknown as { saves: Saves }).saves,
    );
    if (unanswered <= 0 && asked === before) return;
    before = asked;
    await page.waitForTimeout(50);
  }
}
