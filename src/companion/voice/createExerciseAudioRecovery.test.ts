/*
 * Checks that a failing player is replaced once and that a play then ends in a single outcome, and
 * that spoken lines take turns on the device's one voice. The recovery tests get their parts from
 * `prepare`, which notes callbacks by name in `told`, so that both their number and their order
 * are asserted. Waits and limits pass as the test advances the clock.
 */
import { audio, FakeAudioPlayer } from "@/platform/audio.fake";
import { ARABIC_VOICE, speechSynthesis } from "@/platform/speechSynthesis.fake";
import { stopClock } from "@tests/clock";
import { createClipPlayer } from "./createClipPlayer";
import { createExerciseAudioRecovery, type RecoveryOptions } from "./createExerciseAudioRecovery";
import { findDeviceVoice } from "./deviceVoice";

function prepare() {
  audio.reset();
  const clock = stopClock("2026-03-02T09:00");
  const recovery = createExerciseAudioRecovery();
  const player = createClipPlayer(7) as FakeAudioPlayer;
  const told: string[] = [];
  const tell = (what: string) => () => void told.push(what);
  const play = (options?: Partial<RecoveryOptions>) =>
    recovery.play(player, 7, {
      shouldPlay: () => true,
      onStarted: tell("started"),
      onRecover: tell("recover"),
      onEnded: tell("ended"),
      onSkipped: tell("skipped"),
      onFailed: tell("failed"),
      ...options,
    });
  return { clock, recovery, player, play, told };
}

test("a clip gets one new player in all, and only that one is released", async () => {
  const { clock, recovery, player, play, told } = prepare();
  const budget = { retried: false };
  play({ budget, volume: 0.4 });
  player.report({ phase: "failed" });
  await clock.advance(1);
  const second = audio.players[1]!;
  second.finish();
  // The budget is already spent, so this play starts on the replacement, and its failure brings no
  // third player.
  play({ budget });
  await clock.advance(1);
  second.report({ phase: "failed" });
  recovery.dispose();
  expect(told).toEqual(["started", "recover", "started", "ended", "started", "failed"]);
  expect([second.volume, audio.players.map(({ released }) => released)]).toEqual([0.4, [false, true]]);
});

test("a rewind that hangs and a new player that never loads end in a failure", async () => {
  const { clock, player, play, told } = prepare();
  player.report({ position: 3 });
  // Position 3 forces a rewind before the start, and this seek never settles.
  player.seek = () => new Promise(() => {});
  play();
  jest.spyOn(audio, "createPlayer").mockReturnValueOnce(new FakeAudioPlayer({}));
  // The rewind limit of 1200 ms and the load limit of 2500 ms make 3700, so at 3699 the second is
  // still running.
  await clock.advance(1200 + 2499);
  expect(told).toEqual(["recover"]);
  await clock.advance(10);
  expect(told).toEqual(["recover", "failed"]);
});

test("cancelling recoveries skips a clip that is being mended, and leaves a healthy one", async () => {
  const { clock, recovery, player, play, told } = prepare();
  play();
  recovery.cancelRecoveries();
  player.report({ phase: "failed" });
  // The replacement waits for the next turn; cancelling clears that timer, so one player remains.
  recovery.cancelRecoveries();
  await clock.advance(5000);
  expect([told, audio.players.length]).toEqual([["started", "recover", "skipped"], 1]);
});

test("a spoken line repeats its sentence after a pause, and stops nobody else's", async () => {
  speechSynthesis.setVoices([ARABIC_VOICE]);
  await findDeviceVoice();
  const [first, second] = [createClipPlayer({ speak: "أولى. ثانية." }), createClipPlayer({ speak: "أخرى." })];
  first.play();
  speechSynthesis.end();
  first.pause();
  first.play();
  await first.seek(0);
  second.play();
  // `second` has already paused `first`, so this release must not stop the voice that is now
  // speaking for `second`.
  first.release();
  speechSynthesis.begin();
  expect(speechSynthesis.spoken).toEqual(["أولى.", "ثانية.", "ثانية.", "أولى.", "أخرى."]);
  expect(second.status().phase).toBe("playing");
  second.release();
  expect(speechSynthesis.queue).toEqual([]);
});
