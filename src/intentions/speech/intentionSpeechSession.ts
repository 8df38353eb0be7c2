/*
 * Runs one field's speech recognition as a small state machine whose every change goes to a
 * callback. A start asks for permission, waits for the app to be in front, queries the recogniser,
 * takes the microphone and only then listens; dictation listens again after each pause that
 * followed new words. Each attempt has a number, and work that resumes after an await compares it
 * to learn whether it has been broken off. Stopping lets the last words arrive, while aborting
 * discards them; both lead through one closing step that clears timers and listeners and releases
 * the microphone before the phase is "ready" again.
 */
import { pause } from "@/core/async/pause";
import { NATIVE_PERMISSION_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { type SpeechEvent, type SpeechOptions, speechRecognition } from "@/platform/speechRecognition";
import { acquireAudioCapture, CAPTURE_SETTLE_MS, releaseAudioCapture } from "@/sound/session/audioSession";
import { chooseArabicLocale } from "./arabicLocale";
import { normalizeVoiceText } from "./voiceText";

export type VoiceError =
  | "unavailable"
  | "permission"
  | "interrupted"
  | "failed"
  | "noSpeech"
  | "language"
  | "network";

export interface SpeechSessionState {
  /**
   * A start is accepted only in "ready". "finishing" lasts until the microphone has been released,
   * so two attempts can't hold it at once.
   */
  phase: "ready" | "preparing" | "listening" | "finishing";
  /** What was heard since the last start. */
  transcript: string;
  /**
   * Stays after the phase is "ready" again, and is cleared by the next start or by newly heard
   * words.
   */
  error: VoiceError | null;
}

export const IDLE_SPEECH: SpeechSessionState = { phase: "ready", transcript: "", error: null };

/** One phrase, or text that goes on over pauses. */
export type SpeechMode = "utterance" | "dictation";

export interface IntentionSpeechSession {
  start(): void;
  /** Ends listening; what was heard last still arrives. */
  stop(): void;
  dispose(): void;
}

/**
 * For dictation the limit covers all runs together, not each one between two pauses.
 */
const LISTENING_LIMIT_MS = { utterance: 30_000, dictation: 180_000 } as const;
const START_TIMEOUT_MS = 10_000;
const STOP_TIMEOUT_MS = 5000;
const ABORT_TIMEOUT_MS = 1500;
const QUERY_TIMEOUT_MS = 5000;
/** The app comes back to the front only after the question for the microphone has gone. */
const RETURN_TIMEOUT_MS = 3000;

/**
 * Speech to text in Arabic for one field. It gives the microphone back whatever happens, also
 * when the app is left while it listens; every failure is told in its state.
 */
export function createIntentionSpeechSession(
  onState: (state: SpeechSessionState) => void,
  mode: SpeechMode = "utterance",
): IntentionSpeechSession {
  let state = IDLE_SPEECH;
  let isDisposed = false;
  /** From a press to the end of everything it began. */
  let attempt = 0;
  // Set once capture has been acquired and cleared before it is released, so one acquisition is
  // released once.
  let hasMicrophone = false;
  let isRecognising = false;
  /** The recogniser's last words that will not change any more. */
  let settledText = "";
  let startTimer: Timer;
  let limitTimer: Timer;
  let endTimer: Timer;
  let stopWatching = () => {};
  let stopHearing = () => {};

  function publish(change: Partial<SpeechSessionState>) {
    state = { ...state, ...change };
    // The state itself is still updated after disposal, because the closing steps read its phase
    // and error.
    if (!isDisposed) onState(state);
  }

  function start() {
    if (isDisposed || state.phase !== "ready") return;
    if (!speechRecognition.available()) {
      // The phase stays "ready", so a listener sees an error without any change of phase.
      publish({ error: "unavailable" });
      return;
    }
    const own = (attempt += 1);
    // False as soon as an abort, a finish or a disposal has happened. It is asked again after the
    // awaits in prepare, since each of them may outlast the attempt.
    const isCurrent = () => own === attempt && !isDisposed;
    publish({ phase: "preparing", transcript: "", error: null });
    prepare(isCurrent).catch(() => {
      if (isCurrent()) abort("failed");
    });
  }

  async function prepare(isCurrent: () => boolean) {
    const permission = await waitForNativeOperation(speechRecognition.askPermission(), {
      timeoutMs: NATIVE_PERMISSION_TIMEOUT_MS,
    });
    if (!isCurrent()) return;
    if (!permission.granted) return abort("permission");
    const isInFront = await returnToFront();
    if (!isCurrent()) return;
    if (!isInFront) return abort("interrupted");

    const query = { timeoutMs: QUERY_TIMEOUT_MS };
    const recogniser = await waitForNativeOperation(speechRecognition.state(), query);
    if (!isCurrent()) return;
    if (recogniser !== "inactive") return abort("unavailable");
    // Without a usable service name the locale list stays empty and the choice of locale falls
    // back to its default. Neither failure ends the attempt.
    const service = (await speechRecognition.service().catch(() => null))?.trim() || undefined;
    const locales = service
      ? await waitForNativeOperation(speechRecognition.locales(service), query).catch(() => [])
      : [];
    if (!isCurrent()) return;

    await acquireAudioCapture();
    hasMicrophone = true;
    // If it was broken off during the acquisition, that earlier finish found no microphone to
    // release. This one has to do it.
    if (!isCurrent()) return finish();
    await pause(CAPTURE_SETTLE_MS);
    // Whoever has broken it off meanwhile has given the microphone back.
    if (!isCurrent()) return;
    // Nothing watched the app while preparing, so its present state is checked by hand before the
    // watcher takes over.
    if (getAppActivity() !== "active") return abort("interrupted");
    stopWatching = onAppActivityChange((activity) => {
      if (activity !== "active") abort("interrupted");
    });
    settledText = "";
    await listen({
      locale: chooseArabicLocale(locales),
      interimResults: true,
      continuous: mode === "dictation",
      service,
    });
  }

  async function listen(options: SpeechOptions) {
    // The text at the beginning of this run; its end compares against it to see whether anything
    // new was heard.
    const before = state.transcript;
    const own = attempt;
    stopHearing = speechRecognition.subscribe((event) => {
      // "end" counts even after an abort, because it is what completes the closing. Other events
      // of a broken-off attempt are dropped.
      if (event.kind === "end") endRecognition(before, options);
      else if (own === attempt) hear(event);
    });
    startTimer = setTimeout(() => abort("failed"), START_TIMEOUT_MS);
    // Set before the call, so that a failing start also goes through the recogniser's abort.
    isRecognising = true;
    await speechRecognition.start(options);
  }

  function hear(event: SpeechEvent) {
    switch (event.kind) {
      case "start":
        clearTimeout(startTimer);
        // A stop can come between two runs of a dictation; the late "start" must not turn
        // "finishing" back into "listening".
        if (state.phase === "finishing") return;
        publish({ phase: "listening" });
        // Armed by the first run only: in dictation later "start" events find the timer set and
        // don't extend the limit.
        limitTimer ??= setTimeout(stop, LISTENING_LIMIT_MS[mode]);
        return;
      case "result":
        takeResult(normalizeVoiceText(event.transcript), event.isFinal);
        return;
      case "error": {
        const error = voiceErrorForCode(event.code);
        // Silence after some words is the normal end of a dictation, so it closes without an
        // error. Silence before any words is reported.
        const isPause = error === "noSpeech" && mode === "dictation" && state.transcript !== "";
        abort(isPause ? undefined : error);
      }
    }
  }

  function takeResult(heard: string, isFinal: boolean) {
    if (!heard) return;
    // Built on the settled text, not on the last transcript, so each interim result replaces the
    // one before. With "a b" settled, hearing "c" and then "c d" gives "a b c" and then "a b c d".
    const transcript = mode === "dictation" && settledText ? `${settledText} ${heard}` : heard;
    if (isFinal) settledText = transcript;
    publish({ transcript, error: null });
  }

  function endRecognition(before: string, options: SpeechOptions) {
    isRecognising = false;
    stopHearing();
    clearTimeout(startTimer);
    const { phase, transcript, error } = state;
    // A run that added nothing ends the session, so silence can't restart the recogniser again and
    // again.
    const isPause = mode === "dictation" && phase === "listening" && !error && transcript !== before;
    if (isPause && getAppActivity() === "active") {
      // Words that were still interim when the run ended become fixed, or the next run would
      // overwrite them.
      settledText = transcript;
      const own = attempt;
      listen(options).catch(() => {
        if (own === attempt) abort("failed");
      });
      return;
    }
    if (!transcript && !error) publish({ error: "noSpeech" });
    finish();
  }

  function stop() {
    if (state.phase !== "listening") return;
    publish({ phase: "finishing" });
    if (!isRecognising) return finish();
    // The attempt number is left alone, so late results still count. If no "end" comes in 5
    // seconds, the abort follows.
    endTimer = setTimeout(() => abort(), STOP_TIMEOUT_MS);
    speechRecognition.stop();
  }

  function abort(error?: VoiceError) {
    // Makes a preparation under way stale and shuts out further results before anything else
    // happens.
    attempt += 1;
    publish({ phase: "finishing", ...(error && { error }) });
    clearTimeout(endTimer);
    if (!isRecognising) return finish();
    // Armed before the call, so that an "end" arriving during it can still clear the timer.
    // Otherwise the session finishes after 1.5 seconds.
    endTimer = setTimeout(finish, ABORT_TIMEOUT_MS);
    speechRecognition.abort();
  }

  function finish() {
    attempt += 1;
    isRecognising = false;
    for (const timer of [startTimer, limitTimer, endTimer]) clearTimeout(timer);
    // Clearing a timer leaves its handle in place, and the limit is only armed while this is
    // undefined.
    limitTimer = undefined;
    stopWatching();
    stopHearing();
    publish({ phase: "finishing" });
    void giveMicrophoneBack();
  }

  async function giveMicrophoneBack() {
    if (hasMicrophone) {
      // Cleared before the await, so a second finish in the meantime doesn't release again.
      hasMicrophone = false;
      await releaseAudioCapture().catch(() => publish({ error: "failed" }));
    }
    publish({ phase: "ready" });
  }

  return {
    start,
    stop,
    dispose() {
      // Set before the abort, so the field that went away hears nothing of the closing.
      isDisposed = true;
      if (state.phase !== "ready") abort();
    },
  };
}

/** False when the user went elsewhere instead. */
function returnToFront(): Promise<boolean> {
  // Only "inactive" is worth waiting for; "active" and any other state give the answer at once.
  if (getAppActivity() !== "inactive") return Promise.resolve(getAppActivity() === "active");
  return new Promise((resolve) => {
    const settle = (isInFront: boolean) => {
      clearTimeout(timer);
      stopWatching();
      resolve(isInFront);
    };
    const timer = setTimeout(() => settle(false), RETURN_TIMEOUT_MS);
    const stopWatching = onAppActivityChange((activity) => {
      if (activity !== "inactive") settle(activity === "active");
    });
  });
}

type Timer = ReturnType<typeof setTimeout> | undefined;

function voiceErrorForCode(code: string): VoiceError {
  switch (code) {
    case "not-allowed":
      return "permission";
    case "language-not-supported":
      return "language";
    case "network":
      return "network";
    case "no-speech":
    // Counts as silence like "no-speech", so it too ends a dictation quietly once words were
    // heard.
    case "speech-timeout":
      return "noSpeech";
    case "interrupted":
    case "aborted":
      return "interrupted";
    case "service-not-allowed":
    case "busy":
      return "unavailable";
    default:
      return "failed";
  }
}
