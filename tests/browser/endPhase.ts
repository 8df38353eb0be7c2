import assert from "node:assert/strict";
import type { Page } from "playwright-core";
import type { TimerSessionRecord } from "@/timer/engine/timerSession";
import { storedRecord } from "./storedRecord";

const MINUTE = 60_000;

/** Waits until the stored timer is such; the screen in front need not show it. */
export async function timerOnce(page: Page, holds: (timer: TimerSessionRecord) => boolean) {
  for (const giveUpAt = Date.now() + MINUTE; Date.now() < giveUpAt;) {
    const timer = JSON.parse((await storedRecord(page, "@vererazu/timer-state-v6")) ?? "null");
    if (timer && holds(timer)) return timer as TimerSessionRecord;
    await page.waitForTimeout(50);
  }
  assert.fail(`The timer never came to ${holds}`);
}

/** Lets the running phase end while the app is in front. */
export async function endPhase(page: Page, phase: "focus" | "shortBreak") {
  const { endsAt } = await timerOnce(page, (timer) => timer.phase === phase && timer.endsAt !== null);
  await page.clock.fastForward(endsAt! - (await page.evaluate(() => Date.now())) - 1000);
  await timerOnce(page, (timer) => timer.endsAt !== endsAt);
}
