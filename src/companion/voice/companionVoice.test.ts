/*
 * Tests the companion's voice against fake audio, speech, storage and app state on a stopped
 * clock. `openVoice` sets up an enabled voice with an Arabic device voice, `playRadio` a
 * recitation that can be interrupted, and both leave their undoing in `undo`, which runs after
 * each test. Many cases follow a line from `play` to its end and check what it gives back: the
 * audio slot, the ducking and the radio. The last ones test the slot's priorities without a voice.
 */
import { moveApp } from "@/platform/appState.fake";
import { audio } from "@/platform/audio.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { nativeModules } from "@/platform/nativeModule.fake";
import { ARABIC_VOICE, speechSynthesis } from "@/platform/speechSynthesis.fake";
import { setLessonVideoPlaying } from "@/sound/session/lessonVideoAudio";
import {
  registerRecitationControls,
  requestRecitationPlayback,
  setRecitationPolicy,
} from "@/sound/session/recitationPolicy";
import { stopClock } from "@tests/clock";
import { createClip } from "./clip";
import { publishCompanionMuted } from "./companionMuted";
import { createCompanionVoice } from "./companionVoice";
import { chooseVoice, findDeviceVoice } from "./deviceVoice";
import { acquireReadinessAudio, isReadinessAudioBusy } from "./readinessAudioLock";

// One path has a recording and any other falls back to the device's voice, which is what sets
// `recorded` and `spoken` apart.
jest.mock("./recordings", () => ({ recordings: { "companion/recorded": { source: 7, duration: 5.5 } } }));

/**
 * The 9 is overruled by the recording's 5.5.
 */
const recorded = createClip("companion/recorded", 9, "سطر مسجل.");
/**
 * A cue in brackets, a long first sentence and a short second one: the cue must not be spoken.
 */
const spoken = createClip("companion/other", 2, `[بهدوء] ${"كلمة ".repeat(30)}أولى. جملة ثانية.`);
const undo: (() => void)[] = [];

async function openVoice() {
  // The clock stops before the voice exists, so its timers run only by `advance`.
  const clock = stopClock("2026-03-02T09:00");
  const voice = createCompanionVoice();
  const around = { duck: jest.fn(), isGuidedPlaying: false, pauseGuided: jest.fn() };
  voice.setSurroundings(around);
  const disable = voice.enable();
  undo.push(voice.start(), disable);
  speechSynthesis.setVoices([ARABIC_VOICE]);
  await findDeviceVoice();
  await clock.advance(0);
  return { voice, clock, disable, ...around };
}

/** Answers how often it was resumed. */
function playRadio() {
  const setPaused = (paused: boolean) => setRecitationPolicy({ active: true, paused, allowedSoundIds: [] });
  const resume = jest.fn(() => setPaused(false));
  // `interrupt` pauses the radio and answers the way to resume it, which the voice is expected to
  // call when its line ends.
  const end = registerRecitationControls({ stop: () => end(), interrupt: () => (setPaused(true), resume) });
  setPaused(false);
  undo.push(end);
  return { resume, end };
}

afterEach(() => {
  // `splice(0)` empties the list as it hands out the steps, so none is carried into the next test.
  undo.splice(0).forEach((step) => step());
  [audio, keyValueStore, speechSynthesis].forEach((service) => service.reset());
  nativeModules.clear();
  setLessonVideoPlaying(false);
  moveApp("active");
});

type Scene = Awaited<ReturnType<typeof openVoice>>;
/**
 * Looked up at each call, since a retry may have made a newer player.
 */
const player = () => audio.players.at(-1)!;

test.each<[string, (scene: Scene) => unknown]>([
  ["its last word", () => player().finish()],
  ["an end that is never reported", ({ clock }) => clock.advance(6500)],
  ["a stop", ({ voice }) => voice.stop()],
  ["muting", () => publishCompanionMuted(true)],
  ["the background", () => moveApp("background")],
  ["leaving the screen", ({ disable }) => disable()],
  ["the user starting the radio", () => requestRecitationPlayback()],
  ["a lesson's video", () => setLessonVideoPlaying(true)],
  [
    "guided audio",
    ({ voice, duck, pauseGuided }) => voice.setSurroundings({ duck, pauseGuided, isGuidedPlaying: true }),
  ],
  ["the conversation taking the slot", () => acquireReadinessAudio(5, () => {})!()],
  [
    "a player that fails twice",
    async ({ clock }) => {
      // The first player already exists, so this throw meets only the second try.
      jest.spyOn(audio, "createPlayer").mockImplementationOnce(() => {
        throw new Error("no player");
      });
      player().report({ phase: "failed" });
      await clock.advance(1);
    },
  ],
])("%s frees the slot, lifts the duck and resumes the radio, once", async (_, end) => {
  const scene = await openVoice();
  const radio = playRadio();
  expect(scene.voice.play(recorded)).toBe(true);
  expect([scene.voice.state.get().speaking, player().source, player().volume]).toEqual([true, 7, 0.65]);
  expect(scene.pauseGuided).toHaveBeenCalledTimes(1);
  await end(scene);
  expect(scene.voice.state.get()).toMatchObject({ active: false, speaking: false, pending: false });
  // A minute more would bring out a forgotten timer that lifts the duck or resumes the radio a
  // second time.
  await scene.clock.advance(60_000);
  expect(scene.duck.mock.calls.map(([ducked]) => ducked)).toEqual([true, false]);
  expect(radio.resume).toHaveBeenCalledTimes(1);
  expect(audio.players.every(({ released }) => released)).toBe(true);
  // A playing radio keeps the slot busy by itself, so it has to end before the slot can be seen
  // free.
  radio.end();
  expect(isReadinessAudioBusy()).toBe(false);
});

test("the device's voice answers a touch sentence by sentence, however slowly, and never starts by itself", async () => {
  const { voice, clock } = await openVoice();
  const [onAudible, onFinished] = [jest.fn(), jest.fn()];
  expect(voice.play(spoken, true)).toBe(false);
  expect(voice.play(spoken, false, false, onAudible, { onFinished })).toBe(true);
  expect(voice.state.get()).toMatchObject({ active: true, speaking: false });
  speechSynthesis.begin();
  // Far beyond the clip's 2 seconds: a sentence that has begun must not be cut off by that length.
  await clock.advance(25_000);
  speechSynthesis.end();
  speechSynthesis.begin();
  expect(voice.state.get().speaking).toBe(true);
  speechSynthesis.end();
  expect(speechSynthesis.spoken).toEqual([`${"كلمة ".repeat(30)}أولى.`, "جملة ثانية."]);
  // Once for the line, not once for each of its two sentences.
  expect([onAudible.mock.calls.length, onFinished.mock.calls.length]).toEqual([1, 1]);
  expect([voice.play(recorded, true), recorded.duration]).toEqual([true, 5.5]);
});

test("a line that never starts is tried twice and then handed back to be read", async () => {
  const { voice, clock } = await openVoice();
  const onUnheard = jest.fn();
  voice.play(spoken, false, false, undefined, { onUnheard });
  // No `begin` comes, so both tries run out within this time.
  await clock.advance(8100);
  expect([speechSynthesis.spoken.length, speechSynthesis.queue.length, onUnheard.mock.calls.length]).toEqual([
    2, 0, 1,
  ]);
  expect(voice.state.get()).toMatchObject({ active: false, failed: true });
  speechSynthesis.setVoices([]);
  await clock.advance(0);
  expect(voice.play(spoken)).toBe(false);
});

test("only a fit Arabic voice is taken, an enhanced one first", () => {
  const voice = (name: string, language: string, enhanced = false) => ({
    id: name,
    name,
    language,
    enhanced,
  });
  // The first two fail by name, even the enhanced one; the third because "arn" is another language
  // than "ar".
  const unfit = [voice("eSpeak Arabic", "ar", true), voice("mbrola-ar1", "ar"), voice("Mapuche", "arn-CL")];
  expect(chooseVoice(unfit)).toBeNull();
  expect(chooseVoice([...unfit, voice("plain", "ar-EG"), voice("fine", "ar_SA", true)])?.id).toBe("fine");
});

test("unasked lines keep off the radio, and words in passing keep their distance", async () => {
  const { voice, clock } = await openVoice();
  const radio = playRadio();
  expect([voice.play(recorded, true), radio.resume.mock.calls]).toEqual([false, []]);
  radio.end();
  expect(voice.play(recorded, true, true)).toBe(true);
  // The distance is 20 seconds from the last line's start, and the refused try at 19,999 ms
  // doesn't begin it anew.
  await clock.advance(19_999);
  expect(voice.play(recorded, true, true)).toBe(false);
  await clock.advance(1);
  expect(voice.play(recorded, true, true)).toBe(true);
});

test("a line waits for the volume to rise, and gives up without a failure", async () => {
  // Read anew at each call of the mocked module, so a later assignment acts like the user turning
  // up the volume.
  let volume = 0.12;
  nativeModules.set("ReadinessAudio", { getMediaVolumeAsync: async () => volume });
  const { voice, clock } = await openVoice();
  voice.play(recorded);
  await clock.advance(19_000);
  expect([voice.state.get().waitsForVolume, audio.players]).toEqual([true, []]);
  // At 20 seconds in all the waiting ends, which counts as giving up and not as a failure.
  await clock.advance(1000);
  expect(voice.state.get()).toMatchObject({ active: false, failed: false, waitsForVolume: false });
  voice.play(recorded);
  await clock.advance(1000);
  volume = 0.3;
  await clock.advance(400);
  expect(voice.state.get()).toMatchObject({ speaking: true, waitsForVolume: false });
});

test("a switch that can't be read counts as muted, and one that can't be saved says so", async () => {
  keyValueStore.failReads = keyValueStore.failWrites = new Error("disk");
  const { voice, clock } = await openVoice();
  // The failed read alone already raises `saveFailed`.
  expect([voice.play(recorded), voice.state.get().saveFailed]).toEqual([false, true]);
  voice.toggleMuted();
  // The switch moves before the write is answered, and the failure then doesn't turn it back.
  expect(voice.state.get()).toMatchObject({ muted: false, saveFailed: false });
  await clock.advance(0);
  expect(voice.state.get()).toMatchObject({ muted: false, saveFailed: true });
});

test.each([
  // priority, the radio, granted, the radio goes on
  [1, "playing", false, true],
  [4, "paused", false, true],
  [5, "playing", false, true],
  [5, "paused", true, true],
  [2, "playing", true, false],
  [3, "paused", true, false],
])("priority %d beside a %s recitation", (priority, state, isGranted, goesOn) => {
  playRadio();
  // Overrides the playing state that `playRadio` has set.
  setRecitationPolicy({ active: true, paused: state === "paused", allowedSoundIds: [] });
  const release = acquireReadinessAudio(priority, () => {});
  // Released before the check, so a busy slot can only be due to the radio.
  release?.();
  expect([release !== null, isReadinessAudioBusy()]).toEqual([isGranted, goesOn]);
});

test("the slot goes to an equal or higher priority, and an old holder can't free it", () => {
  const stop = jest.fn();
  const first = acquireReadinessAudio(3, stop)!;
  expect([acquireReadinessAudio(1, () => {}), stop.mock.calls.length]).toEqual([null, 0]);
  undo.push(acquireReadinessAudio(3, () => {})!);
  // An equal priority has displaced the first holder, so its release must leave the new holder's
  // slot alone.
  first();
  expect([stop.mock.calls.length, isReadinessAudioBusy()]).toEqual([1, true]);
});
