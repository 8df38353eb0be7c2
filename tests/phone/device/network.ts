import { runInThisContext } from "node:vm";
import { waitReally } from "./clock";

/** A request that takes longer is one that the test has stalled. */
const LONGEST_WAIT_MS = 3000;
const BODY_MS = 30;

/** From outside the test's sandbox. Expo's own `fetch` needs its native half. */
const node: typeof globalThis = runInThisContext("globalThis");
const underWay = new Set<Promise<unknown>>();

export function connectNetwork(): void {
  const { AbortController, AbortSignal, Blob, FormData, Headers, ReadableStream, Request, Response } = node;
  Object.assign(globalThis, {
    AbortController,
    AbortSignal,
    Blob,
    FormData,
    Headers,
    ReadableStream,
    Request,
    Response,
  });
  globalThis.fetch = (...request: Parameters<typeof node.fetch>) => {
    const answer = node.fetch(...request);
    underWay.add(Promise.race([answer, waitReally(LONGEST_WAIT_MS)]).catch(() => undefined));
    return answer;
  };
}

/** The app's clock waits for a server's answer, or every time limit would run out first. */
export async function waitForAnswers(): Promise<void> {
  if (underWay.size === 0) return;
  const answers = [...underWay];
  underWay.clear();
  await Promise.all(answers);
  await waitReally(BODY_MS);
}
