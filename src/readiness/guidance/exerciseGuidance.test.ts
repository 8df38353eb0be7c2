/*
 * Runs the guidance against fake audio, fake speech and fake timers, and reads the outcome from
 * what was spoken, what still queues, who holds the audio lock and how the ambient sound was
 * ducked. `open` builds and loads one guidance for a test, and its `follow` plays the part of the
 * screen that reports a new moment.
 */
import type { ClipSource } from "@/companion/voice/clip";
import { deviceVoiceId } from "@/companion/voice/deviceVoice";
import {
  acquireReadinessAudio,
  isReadinessAudioBusy,
  READINESS_AUDIO_PRIORITY,
} from "@/companion/voice/readinessAudioLock";
import { audio } from "@/platform/audio.fake";
import { speechSynthesis } from "@/platform/speechSynthesis.fake";
import { createExerciseGuidance, type GuidanceMoment } from "./exerciseGuidance";

const RUNNING: GuidanceMoment = {
  index: 0,
  running: true,
  complete: false,
  reset: false,
  present: true,
  muted: false,
};
const LINES = ["واحد", "اثنان", "ثلاثة"].map((speak) => ({ speak }));
let dispose = () => {};

function open(sources: ClipSource[] = LINES) {
  // Keeps just the first argument of each duck call. The guidance drops a repeated value, so true
  // and false alternate here.
  const ducks: boolean[] = [];
  const guidance = createExerciseGuidance((ducked) => ducks.push(ducked));
  dispose = guidance.dispose;
  guidance.load(sources);
  async function follow(change: Partial<GuidanceMoment> = {}) {
    guidance.follow({ ...RUNNING, ...change });
    // One millisecond, awaited, lets due timers and pending promises run, so that a cue has
    // started before the test goes on.
    await jest.advanceTimersByTimeAsync(1);
  }
  return { ...guidance, follow, ducks };
}

beforeEach(() => {
  jest.useFakeTimers();
  audio.reset();
  speechSynthesis.reset();
  deviceVoiceId.set("ar-1");
});
// The arrow looks `dispose` up after the test, when `open` has replaced it. Handing over the
// variable itself would register the empty function it holds now.
afterEach(() => dispose());

test("a resume goes on with a line that was cut, and does not repeat one that had ended", async () => {
  const { follow, ducks } = open();
  await follow();
  await follow({ running: false });
  // The pause cut the line: nothing queues, the ambient sound is back and the lock is free. The
  // cue remains resumable, because it did not end.
  expect([speechSynthesis.queue, ducks, isReadinessAudioBusy()]).toEqual([[], [true, false], false]);
  await follow();
  speechSynthesis.end();
  await follow({ running: false });
  await follow();
  // Spoken twice for the first start and the resume after the cut. The last `follow` adds nothing,
  // since the line had ended by then.
  expect(speechSynthesis.spoken).toEqual(["واحد", "واحد"]);
});

test("only the latest cue is heard, a muted one counts as heard, and a reset brings all back", async () => {
  const { follow } = open();
  // Jumps over cue 0, which is therefore not heard, and marks cue 1 as passed while muted, so
  // unmuting at the same index stays silent.
  await follow({ index: 1, muted: true });
  await follow({ index: 1 });
  await follow({ index: 2, running: false, complete: true });
  // The reset is handled before the mute switch, so it forgets the passed cues even in silence,
  // and cue 0 can sound next.
  await follow({ reset: true, running: false, muted: true });
  await follow();
  expect(speechSynthesis.spoken).toEqual(["ثلاثة", "واحد"]);
});

test("without a voice nothing fails or ducks, and the bowl still sounds", async () => {
  deviceVoiceId.set(null);
  const { follow, ducks, state } = open([LINES[0]!, "bowl.wav"]);
  await follow();
  expect(state.get()).toMatchObject({ preparation: "ready", playbackFailed: false });
  expect(ducks).toEqual([]);
  await follow({ index: 1 });
  // The spoken line took no player from the fake, so number 0 belongs to the bowl.
  expect(audio.players[0]!.status().phase).toBe("playing");
});

test("a cue gets one new player; after that the failure shows until the next cue starts", async () => {
  const { follow, state } = open(["voice.mp3", "ending.mp3"]);
  await follow();
  audio.players[0]!.report({ phase: "failed" });
  await jest.advanceTimersByTimeAsync(1);
  // Loading made players 0 and 1, so the replacement for the failed cue is number 2. Its failure
  // uses up the one retry.
  audio.players[2]!.report({ phase: "failed" });
  expect([state.get().playbackFailed, isReadinessAudioBusy()]).toEqual([true, false]);
  await follow({ index: 1 });
  expect(state.get()).toMatchObject({ speaking: true, playbackFailed: false });
});

test("displaced by a recall pause, it falls silent and gives the ambient sound back once", async () => {
  const { follow, ducks } = open();
  await follow();
  const release = acquireReadinessAudio(READINESS_AUDIO_PRIORITY.recall, () => {})!;
  // The lock is refused while the recall holds it, so cue 1 stays silent. The ambient sound was
  // given back at the displacement and is not told again.
  await follow({ index: 1 });
  release();
  expect([speechSynthesis.spoken, speechSynthesis.queue, ducks]).toEqual([["واحد"], [], [true, false]]);
});
