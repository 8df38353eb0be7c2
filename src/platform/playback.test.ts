/*
 * Runs the phase logic of `./playback` through whole sequences, without a player. A row lists
 * steps, each a press or a report, and the phase expected after each of them, so both lists are
 * equally long. `phasesAfter` begins with `NEW_SOURCE` and hands the state on from step to step.
 */
import {
  followReport,
  NEW_SOURCE,
  pausePlayback,
  type Playback,
  type PlayerReport,
  startPlayback,
} from "./playback";

/**
 * A loaded player that makes no sound; the reports below change one or two of its fields.
 */
const quiet: PlayerReport = {
  currentTime: 0,
  duration: 0,
  playing: false,
  isLoaded: true,
  isBuffering: false,
  isLive: false,
  didJustFinish: false,
  error: null,
};
const sound = { ...quiet, playing: true };
const filling = { ...quiet, isLoaded: false, isBuffering: true };
const finished = { ...quiet, didJustFinish: true };
const broken = { ...quiet, error: "no network" };

type Step = PlayerReport | "play" | "pause";

function phasesAfter(steps: readonly Step[]): string[] {
  let playback: Playback = NEW_SOURCE;
  return steps.map((step) => {
    if (step === "play") playback = startPlayback(playback);
    else if (step === "pause") playback = pausePlayback(playback);
    else playback = followReport(playback, step);
    return playback.status.phase;
  });
}

// The late report, traced: "pause" turns the motion from "running" to "stopping", so the `sound`
// after it leaves the phase "paused". The `quiet` that follows agrees with the pause and brings
// the motion to "still".
test.each<[string, Step[], string[]]>([
  [
    "a start counts only once sound is heard",
    ["play", quiet, filling, sound],
    ["buffering", "buffering", "buffering", "playing"],
  ],
  [
    "a stalled stream buffers, it is not paused",
    ["play", sound, filling, sound],
    ["buffering", "playing", "buffering", "playing"],
  ],
  [
    "the system's pause and its own resumption",
    ["play", sound, quiet, sound, quiet],
    ["buffering", "playing", "paused", "playing", "paused"],
  ],
  [
    "a late report does not undo a pause",
    ["play", sound, "pause", sound, quiet],
    ["buffering", "playing", "paused", "paused", "paused"],
  ],
  [
    "an error lasts",
    ["play", sound, broken, quiet, sound],
    ["buffering", "playing", "failed", "failed", "failed"],
  ],
  [
    "the end lasts until the next start",
    ["play", sound, finished, quiet, "play"],
    ["buffering", "playing", "ended", "ended", "buffering"],
  ],
])("%s", (_name, steps, phases) => {
  expect(phasesAfter(steps)).toEqual(phases);
});
