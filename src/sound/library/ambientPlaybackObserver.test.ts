/*
 * Drives the observer with two fake players and collects what it reports, so the list shows both
 * the changes and the silence between them.
 */
import { FakeAudioPlayer } from "@/platform/audio.fake";
import { createAmbientPlaybackObserver } from "./ambientPlaybackObserver";

test("tells once when the first sound is heard and once when the last one ends", () => {
  const heard: boolean[] = [];
  const counted = new Set(["rain", "wind"]);
  const observer = createAmbientPlaybackObserver({
    onAudibleChange: (isAudible) => heard.push(isAudible),
    isCounted: (id) => counted.has(id),
  });
  const rain = new FakeAudioPlayer({ source: 1 });
  const wind = new FakeAudioPlayer({ source: 2 });
  observer.watch("rain", rain);
  observer.watch("wind", wind);

  rain.play();
  wind.play();
  // Rain drops out here, but wind still plays and counts, so nothing is reported.
  rain.report({ phase: "buffering" });
  expect(heard).toEqual([true]);
  // No player reports this change, hence the refresh by hand.
  counted.delete("wind");
  observer.refresh();
  expect(heard).toEqual([true, false]);

  observer.dispose();
  rain.play();
  expect(heard).toEqual([true, false]);
});
