import { AccountServiceError } from "@/core/account/accountServiceError";
import { pause } from "@/core/async/pause";
import { clamp } from "@/core/clamp";
import { IMAGE_REQUEST_TIMEOUT_MS } from "./imageRequest";

export const IMAGE_TRANSFER_BUDGET_MS = 30_000;
export const MAX_IMAGES_PER_PASS = 100;
const RETRY_WAIT_MS = 250;

/**
 * The time in which one pass over the pictures may begin with another. It ends early when `isCurrent` no longer holds.
 */
export function transferBudget(isCurrent: () => boolean) {
  const deadline = Date.now() + IMAGE_TRANSFER_BUDGET_MS;
  const timeLeft = () => Math.max(1, deadline - Date.now());
  const active = () => isCurrent() && Date.now() < deadline;

  async function attempt<T>(operation: () => Promise<T>): Promise<T> {
    if (!active()) throw new AccountServiceError("image-transfer-paused");
    return operation();
  }

  async function twice<T>(operation: () => Promise<T>): Promise<T> {
    try {
      return await attempt(operation);
    } catch (error) {
      if (!isWorthRetry(error) || !active()) throw error;
      await pause(RETRY_WAIT_MS);
      return attempt(operation);
    }
  }

  function cutOff<T>(operation: () => Promise<T>): Promise<T> {
    return new Promise((resolve, reject) => {
      const timer = setTimeout(() => reject(new AccountServiceError("connection")), timeLeft());
      void operation()
        .then(resolve, reject)
        .finally(() => clearTimeout(timer));
    });
  }

  return {
    active,
    requestTimeout: () => clamp(timeLeft(), 1, IMAGE_REQUEST_TIMEOUT_MS),
    run: <T>(operation: () => Promise<T>) => twice(() => cutOff(operation)),
    /** A picture is never cut off by the end of the pass: on a slow line the next pass would come no further with it. */
    transfer: twice,
  };
}

function isWorthRetry(error: unknown): boolean {
  return (
    error instanceof AccountServiceError &&
    (error.status === 0 || error.status === 409 || error.status >= 500)
  );
}
