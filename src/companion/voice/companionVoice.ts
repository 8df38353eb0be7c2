import { createLatest } from "@/core/async/latest";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { changeFields, createSignal } from "@/core/state/signal";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { followScreenReader } from "@/platform/view/screenReader";
import { isAudioCaptureActive, subscribeAudioCapture } from "@/sound/session/audioSession";
import { isLessonVideoHoldingAudio, subscribeLessonVideoAudio } from "@/sound/session/lessonVideoAudio";
import {
  getRecitationPolicy,
  interruptRecitation,
  isRecitationActive,
} from "@/sound/session/recitationPolicy";
import { canSound } from "./canSound";
import type { ClipSource } from "./clip";
import { companionClip, type CompanionClipId } from "./companionClips";
import { loadCompanionMuted, publishCompanionMuted, subscribeCompanionMuted } from "./companionMuted";
import { acquireReadinessAudio, READINESS_AUDIO_PRIORITY } from "./readinessAudioLock";
import { type Duck, runClip } from "./runClip";

export const COMPANION_FEEDBACK_INTERVAL_MS = 20_000;
const MUTE_READ_LIMIT_MS = 2500;

export type VoiceLine = CompanionClipId | { source: ClipSource | null; duration: number };

export interface PlayOptions {
  /** Asked in place of the stored mute switch. */
  muted?(): boolean;
  /** Silence between the lowering of the ambient sound and the first word. */
  leadInMs?: number;
  duckLevel?: number;
  /** Only after the last word, not after a stop or a failure. */
  onFinished?(): void;
  /** The line was accepted and failed before a word was heard: the moment to show its text. */
  onUnheard?(): void;
}

export type PlayLine = (
  line: VoiceLine,
  /** The user did not ask for it. */
  automatic?: boolean,
  /** A word in passing, which keeps its distance from the last one. */
  feedback?: boolean,
  onAudible?: () => void,
  options?: PlayOptions,
) => boolean;

/** What the voice needs of the app's other sounds. */
export interface VoiceSurroundings {
  duck: Duck;
  isGuidedPlaying: boolean;
  pauseGuided(): void;
}

let lastFeedbackAt: number | null = null;

export function canSpeakFeedback(now: number, lastStartedAt: number | null): boolean {
  return lastStartedAt === null || now - lastStartedAt >= COMPANION_FEEDBACK_INTERVAL_MS;
}

const SILENCE = { active: false, speaking: false, pending: false, waitsForVolume: false };

/** The companion's voice on one screen: one line at a time, under the rules of every other sound. */
export function createCompanionVoice() {
  const state = createSignal({
    ...SILENCE,
    // Both count as on until they are known.
    muted: true,
    screenReader: true,
    ready: false,
    screenReaderKnown: false,
    failed: false,
    saveFailed: false,
  });
  const beginMuteChange = createLatest();
  let isEnabled = false;
  let surroundings: VoiceSurroundings = { duck() {}, isGuidedPlaying: false, pauseGuided() {} };
  let current: { obeysMuteSwitch: boolean; end(): void } | null = null;

  function stop() {
    const ending = current;
    current = null;
    ending?.end();
    changeFields(state, SILENCE);
  }

  const play: PlayLine = (line, automatic = false, feedback = false, onAudible, options = {}) => {
    const { source, duration } = typeof line === "string" ? companionClip(line) : line;
    const isMuted = options.muted ?? (() => state.get().muted);
    const maySound = () =>
      isEnabled && !isMuted() && getAppActivity() === "active" && !isAudioCaptureActive();
    const { ready, screenReader } = state.get();
    if (!ready || !maySound()) return false;
    const isOtherHeard = surroundings.isGuidedPlaying || isLessonVideoHoldingAudio() || isRecitationActive();
    if (automatic && (screenReader || isOtherHeard)) return false;
    if (feedback && !canSpeakFeedback(Date.now(), lastFeedbackAt)) return false;
    if (source === null || !canSound({ source }, automatic)) return false;

    // Before the last line lets go of it, so that the radio does not come back between the two.
    const resumeRecitation = automatic ? () => {} : interruptRecitation();
    stop();
    const release = acquireReadinessAudio(READINESS_AUDIO_PRIORITY.companion, stop, {
      allowPausedRecitation: !automatic,
    });
    if (!release) {
      resumeRecitation();
      return false;
    }
    if (!automatic) surroundings.pauseGuided();

    let wasHeard = false;
    const run = runClip({
      source,
      duration,
      leadInMs: options.leadInMs,
      duckLevel: options.duckLevel ?? 0.2,
      duck: (...change) => surroundings.duck(...change),
      isValid: () => maySound() && (!isRecitationActive() || (!automatic && getRecitationPolicy().paused)),
      show: (change) => changeFields(state, change),
      onStarted() {
        if (feedback) lastFeedbackAt = Date.now();
      },
      onAudible() {
        if (wasHeard) return;
        wasHeard = true;
        onAudible?.();
      },
      onOver(outcome) {
        stop();
        if (outcome === "ended") options.onFinished?.();
        if (outcome !== "failed") return;
        changeFields(state, { failed: true });
        if (!wasHeard) options.onUnheard?.();
      },
    });
    current = {
      obeysMuteSwitch: !options.muted,
      end() {
        try {
          run.stop();
        } finally {
          release();
          resumeRecitation();
        }
      },
    };
    changeFields(state, { active: true, pending: true, failed: false });
    run.start();
    return true;
  };

  async function readMuted() {
    const isLatest = beginMuteChange();
    const read = await waitForNativeOperation(loadCompanionMuted(), { timeoutMs: MUTE_READ_LIMIT_MS }).catch(
      () => null,
    );
    if (isLatest()) changeFields(state, { muted: read ?? true, ready: true, saveFailed: read === null });
  }

  return {
    state,
    play,
    stop,
    toggle: (line: VoiceLine) => (current ? stop() : void play(line)),
    toggleMuted() {
      const saved = publishCompanionMuted(!state.get().muted);
      const isLatest = beginMuteChange();
      changeFields(state, { saveFailed: false });
      saved.catch(() => isLatest() && changeFields(state, { saveFailed: true }));
    },
    setSurroundings(next: VoiceSurroundings) {
      const guidedBegan = next.isGuidedPlaying && !surroundings.isGuidedPlaying;
      surroundings = next;
      if (guidedBegan) stop();
    },
    /** Lets it speak until the returned function is called. */
    enable() {
      isEnabled = true;
      void readMuted();
      return () => {
        isEnabled = false;
        beginMuteChange();
        stop();
      };
    },
    /** Follows the device and the mute switch until the returned function is called. */
    start() {
      const subscriptions = [
        subscribeCompanionMuted((muted) => {
          beginMuteChange();
          changeFields(state, { muted, ready: true });
          if (muted && current?.obeysMuteSwitch) stop();
        }),
        followScreenReader(
          (screenReader) => {
            const wasOff = !state.get().screenReader;
            changeFields(state, { screenReader, screenReaderKnown: true });
            if (screenReader && wasOff) stop();
          },
          () => changeFields(state, { screenReaderKnown: true }),
        ),
        onAppActivityChange((activity) => activity !== "active" && stop()),
        subscribeLessonVideoAudio(() => isLessonVideoHoldingAudio() && stop()),
        subscribeAudioCapture(() => isAudioCaptureActive() && stop()),
      ];
      return () => subscriptions.forEach((unsubscribe) => unsubscribe());
    },
  };
}
