/*
 * Checks the stages, sounds and ducking of the recall cue player on fake audio, fake speech and
 * fake timers. Each test opens one or more players, then moves time by hand to just before a
 * change and onto it, so that a change one millisecond off fails.
 */
import { deviceVoiceId } from "@/companion/voice/deviceVoice";
import {
  acquireReadinessAudio,
  CONVERSATION_AUDIO_PRIORITY,
  isReadinessAudioBusy,
} from "@/companion/voice/readinessAudioLock";
import { audio } from "@/platform/audio.fake";
import { speechSynthesis } from "@/platform/speechSynthesis.fake";
import { recallClips } from "./recallClips";
import { createRecallCuePlayer } from "./recallCuePlayer";

const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms);
/**
 * Run after each test, so that no started player or replaced clip reaches the next one.
 */
let disposals: (() => void)[] = [];

function open({ hasVoice = false, rehearsal = false } = {}) {
  deviceVoiceId.set(hasVoice ? "ar-1" : null);
  const ducks: boolean[] = [];
  const player = createRecallCuePlayer({ duck: (ducked) => ducks.push(ducked), rehearsal });
  disposals.push(player.start());
  // Has to follow start directly: the newest file is then this player's pulse, even when a second
  // player is open.
  const pulse = jest.spyOn(audio.players.at(-1)!, "play");
  return { ...player, ducks, pulse, stage: () => player.state.get().stage };
}

/** The first file is the pulse. */
const chimes = () => audio.players.slice(1);

beforeEach(() => {
  jest.useFakeTimers();
  audio.reset();
  speechSynthesis.reset();
});
afterEach(() => {
  disposals.forEach((dispose) => dispose());
  disposals = [];
});

test("without a voice: a chime, ten seconds with four pulses from its end, and a chime", async () => {
  const player = open();
  player.play();
  await pass(1500);
  chimes()[0]!.finish();
  await pass(9999);
  expect([player.stage(), player.pulse.mock.calls.length, chimes().length]).toEqual(["eyesClosed", 4, 1]);
  await pass(1);
  expect([player.stage(), chimes().length]).toEqual(["eyesOpen", 2]);
  // The second chime never reports its end, so the stage runs for the opening clip's 6293 ms plus
  // 250.
  await pass(6543);
  expect(player.state.get()).toMatchObject({ stage: "idle", playbackFailed: false });
  expect([player.ducks, isReadinessAudioBusy()]).toEqual([[], false]);
});

// An end at 3000 opens the eyes at 13,000. Without one, the closing clip's 11,177 ms plus 250
// stand in, and ten seconds more make 21,427.
test.each([
  ["its end", 3000, 13_000],
  ["the closing length, when it never ends", null, 21_427],
])("the device's voice is followed by ten seconds from %s", async (_case, endsAt, opensAt) => {
  const player = open({ hasVoice: true });
  player.play();
  speechSynthesis.begin();
  if (endsAt) setTimeout(() => speechSynthesis.end(), endsAt);
  await pass(opensAt - 1);
  expect(player.stage()).toBe("eyesClosed");
  await pass(1);
  speechSynthesis.begin();
  await pass(10_000);
  expect([player.stage(), speechSynthesis.spoken.length, chimes(), player.ducks]).toEqual([
    "idle",
    2,
    [],
    [true, false],
  ]);
});

test("a recording is followed by ten seconds from its known length, and needs no voice of the device", async () => {
  const recorded = jest.replaceProperty(recallClips.close, "source", 7);
  disposals.push(() => recorded.restore());
  const player = open();
  player.play();
  await pass(3000);
  expect(player.state.get().speaking).toBe(true);
  audio.players[0]!.finish();
  // With the 3000 before and the 1 after, this makes 21,427 again: the finish reported at 3000
  // does not bring the opening forward.
  await pass(18_426);
  expect([player.stage(), player.pulse.mock.calls.length]).toEqual(["eyesClosed", 4]);
  await pass(1);
  expect([player.stage(), player.ducks]).toEqual(["eyesOpen", [true, false]]);
});

test("a chime stands in for a voice that fails twice", async () => {
  const player = open({ hasVoice: true });
  player.play();
  // The first failure leads to a second attempt; only when that fails too is playbackFailed set
  // and the ducking ended.
  speechSynthesis.end("failed");
  await pass(1);
  speechSynthesis.end("failed");
  expect([player.state.get().playbackFailed, chimes().length, player.ducks.at(-1)]).toEqual([true, 1, false]);
});

test("timers that were held back end the pause without pulses or a late cue", async () => {
  const player = open();
  player.play();
  chimes()[0]!.finish();
  // Moves the clock without firing timers, so those due during the ten seconds find themselves two
  // seconds late.
  jest.setSystemTime(Date.now() + 2000);
  await pass(10_000);
  expect([player.stage(), player.pulse.mock.calls.length, chimes().length]).toEqual(["idle", 0, 1]);
});

test("a real pause ends the example and refuses it, and gives way itself to a conversation", async () => {
  const example = open({ hasVoice: true, rehearsal: true });
  const real = open({ hasVoice: true });
  // The example starts, the real pause takes over, and the example is refused while that one runs.
  expect([example.play(), real.play(), example.play(), example.stage()]).toEqual([true, true, false, "idle"]);
  const release = acquireReadinessAudio(CONVERSATION_AUDIO_PRIORITY, () => {})!;
  // Longer than a whole pause, so a cue left waiting behind the conversation would have shown
  // itself.
  await pass(40_000);
  release();
  expect([real.stage(), real.ducks, example.ducks, speechSynthesis.queue]).toEqual([
    "idle",
    [true, false],
    [true, false],
    [],
  ]);
  expect(real.pulse).not.toHaveBeenCalled();
});

test("muted on the way, the example goes on in silence", async () => {
  const player = open({ hasVoice: true, rehearsal: true });
  player.play();
  player.setMuted(true);
  // The ten seconds count from the muting, not from the end of the closing cue's length, so the
  // eyes open already at 10,000.
  await pass(10_000);
  expect([player.stage(), speechSynthesis.queue, chimes(), player.pulse.mock.calls]).toEqual([
    "eyesOpen",
    [],
    [],
    [],
  ]);
});
