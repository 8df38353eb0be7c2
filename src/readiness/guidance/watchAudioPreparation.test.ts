/*
 * Reports phases by hand on two fake players and checks which states the watcher tells, under fake
 * time.
 */
import { audio } from "@/platform/audio.fake";
import { type AudioPreparationState, watchAudioPreparation } from "./watchAudioPreparation";

beforeEach(() => jest.useFakeTimers());

function watchTwo(holdReady: boolean) {
  const players = [audio.createPlayer(), audio.createPlayer()] as const;
  const seen: AudioPreparationState[] = [];
  // The watcher tells after every report, so repeats are dropped and `seen` lists changes.
  watchAudioPreparation(players, holdReady, (state) => seen.at(-1) !== state && seen.push(state));
  return { players, seen };
}

test("the limit is one for the whole set, and a late set is still taken", () => {
  const { players, seen } = watchTwo(true);
  players[0].report({ phase: "failed" });
  jest.advanceTimersByTime(5000);
  players[0].report({ phase: "ready" });
  // 5000 and 2999 make 7999, one short of the limit of 8000. The recovery of the first player did
  // not restart the clock.
  jest.advanceTimersByTime(2999);
  expect(seen).toEqual(["loading", "failed", "loading"]);
  jest.advanceTimersByTime(1);
  players[1].report({ phase: "ready" });
  expect(seen.slice(3)).toEqual(["failed", "ready"]);
});

test.each([
  [true, "ready"],
  [false, "failed"],
])("held (%s), a later failure leaves it %s", (holdReady, state) => {
  const { players, seen } = watchTwo(holdReady);
  for (const player of players) player.report({ phase: "ready" });
  // With `holdReady` the watch ended at "ready", so this report goes unheard.
  players[0].report({ phase: "failed" });
  expect(seen.at(-1)).toBe(state);
});
