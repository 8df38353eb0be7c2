/*
 * Runs the cues on fake timers and fake audio and checks that a recitation is given back once for
 * each time it was held. The `recitation` array notes both events in order, and the tests compare
 * it whole, so a missing or doubled release shows.
 */
import { moveApp } from "@/platform/appState.fake";
import { audio } from "@/platform/audio.fake";
import {
  registerRecitationControls,
  requestRecitationPlayback,
  setRecitationPolicy,
} from "@/sound/session/recitationPolicy";
import { createTimerEventSounds } from "./timerEventSounds";

let sounds: ReturnType<typeof createTimerEventSounds>;
let recitation: string[];

beforeEach(() => {
  jest.useFakeTimers();
  moveApp("active");
  audio.reset();
  recitation = [];
  registerRecitationControls({
    stop: () => {},
    interrupt() {
      recitation.push("held");
      return () => recitation.push("resumed");
    },
  });
  // An active, unpaused recitation makes each cue take the path that holds it.
  setRecitationPolicy({ active: true, paused: false, allowedSoundIds: [] });
  sounds = createTimerEventSounds();
});
afterEach(() => {
  sounds.dispose();
  jest.useRealTimers();
});

const playing = () => audio.players.filter((player) => player.status().phase === "playing");

test("a cue holds the recitation until it has sounded", async () => {
  sounds.play("regularRoundCompleted");
  // Advancing by zero runs the pending promise callbacks, so that the asynchronous replay gets as
  // far as playing.
  await jest.advanceTimersByTimeAsync(0);
  const [first] = playing();
  sounds.play("cycleCompleted");
  await jest.advanceTimersByTimeAsync(0);
  expect(playing()).toHaveLength(1);
  expect(playing()[0]).not.toBe(first);
  // The second cue first stops the first one, which resumes the recitation, and then holds it
  // anew.
  expect(recitation).toEqual(["held", "resumed", "held"]);
  playing()[0]!.finish();
  expect(recitation).toEqual(["held", "resumed", "held", "resumed"]);
  await jest.advanceTimersByTimeAsync(10_000);
  expect(recitation).toHaveLength(4);
});

test("a cue whose end nobody reports gives the recitation back all the same", async () => {
  sounds.play("shortBreakCompleted");
  // One millisecond short of the least hold of 5000; the next step reaches it.
  await jest.advanceTimersByTimeAsync(4999);
  expect(recitation).toEqual(["held"]);
  await jest.advanceTimersByTimeAsync(1);
  expect(recitation).toEqual(["held", "resumed"]);
});

test.each([
  ["the user acts on the timer", () => sounds.stop()],
  ["the user asks for recitation", () => requestRecitationPlayback()],
  ["the app leaves the front", () => moveApp("background")],
])("falls silent when %s, also before it has begun", async (_, interrupt) => {
  sounds.play("longBreakCompleted");
  // Comes before any promise has settled, so the replay must notice by itself that it was called
  // off.
  interrupt();
  await jest.advanceTimersByTimeAsync(0);
  expect(playing()).toEqual([]);
  expect(recitation).toEqual(["held", "resumed"]);
});
