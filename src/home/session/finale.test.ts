/*
 * Begins a finale on a stopped clock, watched and unwatched, to check how long the ended round
 * stands in the timer's place.
 */
import type { VererazuTimer } from "@/timer/engine/vererazuTimer";
import { stopClock } from "@tests/clock";
import { createFinale } from "./finale";

const ended = { phase: "focus", currentRound: 4 } as VererazuTimer;

test("home shows the last round until its flower has opened, but for nobody who does not watch", async () => {
  const clock = stopClock("2026-03-02T09:00");
  const finale = createFinale();
  finale.begin(ended);
  expect(finale.timer.get()).toBeNull();

  const leave = finale.watch();
  finale.begin(ended);
  expect(finale.timer.get()?.time.get()).toMatchObject({ currentRound: 4, remainingSeconds: 0 });
  await clock.advance(2000);
  expect(finale.timer.get()).not.toBeNull();
  // Now 2500 ms have passed, beyond the 2200 ms of FINALE_MS, so the timeout has emptied the
  // signal.
  await clock.advance(500);
  expect(finale.timer.get()).toBeNull();

  finale.begin(ended);
  leave();
  expect(finale.timer.get()).toBeNull();
});
