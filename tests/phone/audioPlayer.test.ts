/*
 * Drives the app's audio players against a fake speaker and compares what a player reports with
 * what is heard and what the lock screen shows. Where sound has to run, the clock is started
 * before the player is made, and time then passes only as the test advances it.
 */
import { Platform } from "react-native";
import { audio } from "@/platform/audio";
import { speaker } from "./device/audio";
import { startClock } from "./device/clock";

test("a player whose source is taken away is silent, and plays the next one", async () => {
  startClock(new Date());
  const player = audio.createPlayer({ source: "https://radio.test/first" });
  player.play();
  await jest.advanceTimersByTimeAsync(1000);

  player.setSource(null);
  // Playing without a source must not bring the first one back: after a second the player is still
  // idle and nothing is heard.
  player.play();
  await jest.advanceTimersByTimeAsync(1000);
  expect([player.status().phase, speaker.heard().length]).toEqual(["idle", 0]);

  player.setSource("https://radio.test/second");
  player.play();
  await jest.advanceTimersByTimeAsync(1000);
  expect([player.status().phase, speaker.heard()[0]?.address]).toEqual([
    "playing",
    "https://radio.test/second",
  ]);
});

test("a seek after the end leaves the player paused, and the next play goes on from there", async () => {
  startClock(new Date());
  const player = audio.createPlayer({ source: 1 });
  player.play();
  await jest.advanceTimersByTimeAsync(5000);
  expect(player.status().phase).toBe("ended");

  await player.seek(1);
  await jest.advanceTimersByTimeAsync(1000);
  expect(player.status()).toMatchObject({ phase: "paused", position: 1 });
  player.play();
  // From position 1, 1100 milliseconds of play are reported as 2, not as 2.1.
  await jest.advanceTimersByTimeAsync(1100);
  expect(player.status()).toMatchObject({ phase: "playing", position: 2 });
});

test("on an iPhone's lock screen a new title only changes the words, also once another player has left", () => {
  jest.replaceProperty(Platform, "OS", "ios");
  const told = (title: string) => ({ title, artist: "" });
  const [mix, lesson] = [audio.createPlayer({ source: 1 }), audio.createPlayer({ source: 2 })];
  // Pairs each title on the lock screen with the number of times its player was activated there. A
  // new title alone must leave that number as it is.
  const shown = () =>
    speaker.players
      .filter(({ isOnLockScreen }) => isOnLockScreen)
      .map(({ lockScreenTitle, activations }) => [lockScreenTitle, activations]);
  mix.setLockScreen(told("مطر"));
  mix.setLockScreen(told("مطر وريح"));
  expect(shown()).toEqual([["مطر وريح", 1]]);

  lesson.setLockScreen(told("درس"));
  lesson.setLockScreen(null);
  mix.setLockScreen(told("ريح"));
  // The lesson took the lock screen and gave it up, so the mix has to be activated once more: two
  // times in all, not three for its three titles.
  expect(shown()).toEqual([["ريح", 2]]);
});
