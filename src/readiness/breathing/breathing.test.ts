/*
 * Checks the rules of the breathing exercises without rendering anything: their lengths, the voice
 * for each step, the session reducer and the retry of a failed save.
 */
import {
  breathingExercises,
  breathingExerciseSeconds,
  breathingVoiceFor,
  findBreathingExercise,
} from "./breathingExercises";
import { createBreathingRecorder } from "./breathingRecorder";
import { breathingSessionReducer as reduce, createBreathingSessionState } from "./breathingSession";

// The added id "other" belongs to no exercise and must give null.
test("the exercises have their lengths", () => {
  expect([...breathingExercises.map(({ id }) => id), "other"].map(breathingExerciseSeconds)).toEqual([
    76,
    80,
    60,
    30,
    null,
  ]);
});

// The voice depends on the cycle as well as the step: the holds of clear-mind become holdShort in
// cycle 4.
test.each([
  ["clear-mind", 1, "inhale hold exhale hold"],
  ["clear-mind", 4, "inhaleAgain holdShort exhale holdShort"],
  ["quick-reset", 3, "inhaleLast sip exhale"],
])("%s says in cycle %i: %s", (id, cycle, words) => {
  const exercise = findBreathingExercise(id)!;
  expect(exercise.steps.map((_, index) => breathingVoiceFor(exercise, cycle, index)).join(" ")).toBe(words);
});

test("a pause keeps what the step has left, and late events move nothing", () => {
  const running = createBreathingSessionState(4, true);
  // toBe asks for the very same object, so an ignored event must not even produce an equal copy.
  expect(reduce(running, { type: "tick", cycle: 1, stepIndex: 1, secondsRemaining: 1 })).toBe(running);
  const paused = reduce(running, { type: "pause", remainingMs: 2400.4 });
  expect(reduce(paused, { type: "complete" })).toBe(paused);
  // The 2400.4 ms are rounded to 2400, while the 2.4 seconds shown are rounded up to 3.
  expect(reduce(paused, { type: "resume" })).toMatchObject({
    status: "running",
    phaseRemainingMs: 2400,
    secondsRemaining: 3,
  });
});

test("an exercise that could not be saved is retried under its id until it is", async () => {
  const save = jest.fn().mockRejectedValueOnce(new Error("full")).mockRejectedValueOnce(new Error("full"));
  const recorder = createBreathingRecorder(save);
  const answers = [
    await recorder.record("a", 30),
    await recorder.retry(),
    await recorder.retry(),
    await recorder.retry(),
  ];
  // Four calls lead to three saves with equal arguments. The last retry finds nothing waiting and
  // still answers true.
  expect(answers).toEqual([false, false, true, true]);
  expect(save.mock.calls).toEqual(Array(3).fill(save.mock.calls[0]));
});
