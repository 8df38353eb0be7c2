/*
 * Drives a speech session against a fake recogniser and a fake app state, with Jest's fake timers
 * standing in for the clock. A test starts a session, emits the events a recogniser would send,
 * and then checks the published states, the calls made to the recogniser and whether audio capture
 * is still held. Most of the session's work runs in promises, so time has to be advanced, if only
 * by zero, before a result can be read. The tables at the end check how heard text joins typed
 * text and which Arabic locale is chosen.
 */
import { moveApp } from "@/platform/appState.fake";
import { speechRecognition } from "@/platform/speechRecognition.fake";
import { CAPTURE_SETTLE_MS, isAudioCaptureActive } from "@/sound/session/audioSession";
import { chooseArabicLocale } from "./arabicLocale";
import {
  createIntentionSpeechSession,
  type SpeechMode,
  type SpeechSessionState,
} from "./intentionSpeechSession";
import { appendVoiceText } from "./voiceText";

beforeEach(() => {
  jest.useFakeTimers();
  speechRecognition.reset();
  moveApp("active");
});

/**
 * Advancing by zero lets waiting promise callbacks run without reaching any of the session's later
 * timeouts.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);

/**
 * The recogniser is asked to start only after the settle pause, so the time must pass before its
 * "start" event is emitted.
 */
async function startListening(mode?: SpeechMode) {
  const states: SpeechSessionState[] = [];
  const session = createIntentionSpeechSession((state) => void states.push(state), mode);
  session.start();
  await jest.advanceTimersByTimeAsync(CAPTURE_SETTLE_MS);
  speechRecognition.emit({ kind: "start" });
  return { session, last: () => states.at(-1), states };
}

const hear = (transcript: string, isFinal = true) =>
  speechRecognition.emit({ kind: "result", transcript, isFinal, confidence: null });

test("leaving the app while it listens releases the microphone and says so", async () => {
  const { last } = await startListening();
  expect(last()?.phase).toBe("listening");
  expect(isAudioCaptureActive()).toBe(true);
  moveApp("background");
  expect(speechRecognition.calls).toEqual(["abort"]);
  // The abort has already made this attempt stale, so the network error is dropped and
  // "interrupted" stays. The "end" after it is still heeded and lets the microphone go.
  speechRecognition.emit({ kind: "error", code: "network", message: "" });
  speechRecognition.emit({ kind: "end" });
  await settle();
  expect(last()).toMatchObject({ phase: "ready", error: "interrupted" });
  expect(isAudioCaptureActive()).toBe(false);
});

test("a recogniser that never answers does not keep the microphone", async () => {
  const { last, session } = await startListening();
  hear("مراجعة ٣ فصول", false);
  session.stop();
  expect(last()?.phase).toBe("finishing");
  // No "end" ever comes: after 5000 ms the stop turns into an abort, and 1500 ms later the session
  // finishes by itself. The interim words are kept.
  await jest.advanceTimersByTimeAsync(5000);
  expect(speechRecognition.calls).toEqual(["stop", "abort"]);
  await jest.advanceTimersByTimeAsync(1500);
  expect(last()).toEqual({ phase: "ready", transcript: "مراجعة 3 فصول", error: null });
  expect(isAudioCaptureActive()).toBe(false);
});

test("broken off before it listens, it gives the microphone back and never starts", async () => {
  const session = createIntentionSpeechSession(() => {});
  session.start();
  await settle();
  // The microphone is held here, but the settle pause still runs, so the recogniser has not been
  // called.
  expect([isAudioCaptureActive(), speechRecognition.calls]).toEqual([true, []]);
  session.dispose();
  await jest.advanceTimersByTimeAsync(CAPTURE_SETTLE_MS);
  expect([isAudioCaptureActive(), speechRecognition.calls]).toEqual([false, []]);
});

test("a field that goes away while it listens leaves nothing behind", async () => {
  const { session, states } = await startListening();
  // Disposing silences the callback at once, so the count of states must not grow even though
  // cleaning up goes on.
  const heard = states.length;
  session.dispose();
  speechRecognition.emit({ kind: "end" });
  await settle();
  expect(isAudioCaptureActive()).toBe(false);
  expect(states).toHaveLength(heard);
});

test("dictation goes on over pauses, one phrase does not", async () => {
  const { last } = await startListening("dictation");
  hear("أكتب");
  // This run added words, so its end starts the next run. The third run hears nothing and closes
  // the session without an error, because text is already there.
  speechRecognition.emit({ kind: "end" });
  await settle();
  speechRecognition.emit({ kind: "start" });
  hear("التقرير");
  expect(last()).toMatchObject({ phase: "listening", transcript: "أكتب التقرير" });
  speechRecognition.emit({ kind: "end" });
  await settle();
  speechRecognition.emit({ kind: "start" });
  speechRecognition.emit({ kind: "error", code: "no-speech", message: "" });
  speechRecognition.emit({ kind: "end" });
  await settle();
  expect(last()).toEqual({ phase: "ready", transcript: "أكتب التقرير", error: null });
  expect(speechRecognition.starts).toHaveLength(3);

  const phrase = await startListening();
  speechRecognition.emit({ kind: "end" });
  await settle();
  expect(phrase.last()).toMatchObject({ phase: "ready", error: "noSpeech" });
});

test("tells why it can't listen", async () => {
  speechRecognition.answer = { granted: false, canAskAgain: false };
  const refused = await startListening();
  expect(refused.last()).toMatchObject({ phase: "ready", error: "permission" });
  speechRecognition.present = false;
  const missing = await startListening();
  // Exactly one state: without a recogniser the phase never leaves "ready".
  expect(missing.states).toEqual([{ phase: "ready", transcript: "", error: "unavailable" }]);
});

test.each([
  ["كتاب ", " ٢", "كتاب 2"],
  ["", " ۱  كتاب ", "1 كتاب"],
  ["ا".repeat(118), "كتاب", `${"ا".repeat(118)} ك`],
  ["ا".repeat(130), "كتاب", "ا".repeat(130)],
  ["كتاب ", "  ", "كتاب "],
])("appends to %j what was heard: %j", (current, dictated, expected) => {
  // With a limit of 120, 118 letters leave room for a space and one letter. A text of 130 is over
  // the limit already and stays as it is.
  expect(appendVoiceText(current, dictated)).toBe(expected);
});

test.each([
  [["en-US", "ar_JO", "ar-EG"], "ar_JO"],
  [["ar-EG", "fr"], "ar-EG"],
  [["arn-CL"], "ar-SA"],
])("listens for the Arabic of %j", (locales, expected) => {
  // The first Arabic entry wins, with a hyphen or an underscore. "arn" merely begins with the same
  // letters, so the fallback is used.
  expect(chooseArabicLocale(locales)).toBe(expected);
});
