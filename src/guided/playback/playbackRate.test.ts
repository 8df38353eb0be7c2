/*
 * Checks how a chosen speed, the stored one and a failing store work together, with real timers to
 * let the promises finish.
 */
import { createGuidedContent } from "@/guided/guidedContent";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createPlaybackRate } from "./playbackRate";

const KEY = "@vererazu/guided-content/playback-rate-v1";
const settle = () => new Promise((resolve) => setTimeout(resolve));

test("a choice outranks the stored rate that is still being read, and a failed save can be repeated", async () => {
  // Would set the speed to 2 if the late read were allowed to win over the choice.
  keyValueStore.entries.set(KEY, "2");
  keyValueStore.failWrites = new Error("full");
  const view = createGuidedContent(async () => undefined).playback;
  const { setPlaybackRate } = createPlaybackRate(view);
  setPlaybackRate(1.5);
  // Not one of the offered speeds, so it is ignored and 1.5 stays.
  setPlaybackRate(0.8);
  await settle();
  expect(view.get()).toMatchObject({ playbackRate: 1.5, rateSaveFailed: true });

  keyValueStore.failWrites = null;
  setPlaybackRate(1.5);
  await settle();
  expect([view.get().rateSaveFailed, keyValueStore.entries.get(KEY)]).toEqual([false, "1.5"]);
});
