import { cleanTranscript, splitSentences } from "@/companion/speech/transcript";
import { createListeners } from "@/core/state/listeners";
import type { AudioPlayer } from "@/platform/audio";
import { type AudioStatus, SILENT } from "@/platform/playback";
import { speechSynthesis } from "@/platform/speechSynthesis";
import { deviceVoiceId } from "./deviceVoice";

/** An engine that refuses an utterance does not always say so. */
const START_LIMIT_MS = 4000;

/** The device's stop ends whatever it says, so only the player whose sentence that is may use it. */
let speaker: { pause(): void } | null = null;

/** Generous, so that no time limit cuts a slow voice short. */
export function spokenSeconds(text: string): number {
  return 2 + cleanTranscript(text).length / 6;
}

/** The device's voice as a player. Resuming repeats the sentence; any seek returns to the beginning. */
export function createSpokenPlayer(text: string, startVolume: number): AudioPlayer {
  const sentences = splitSentences(cleanTranscript(text));
  const duration = spokenSeconds(text);
  const listeners = createListeners<[AudioStatus]>();
  let status: AudioStatus = { ...SILENT, phase: "ready", duration };
  let volume = startVolume;
  let index = 0;
  /** The sentence under way; the device's news of any other is dropped. */
  let utterance: object | null = null;
  let startLimit: ReturnType<typeof setTimeout> | undefined;
  let isReleased = false;

  function report(phase: AudioStatus["phase"], error: string | null = null) {
    const position = (duration * index) / Math.max(1, sentences.length);
    status = { ...status, phase, position, error, justFinished: phase === "ended" };
    if (!isReleased) listeners.notify(status);
  }

  function letGo() {
    clearTimeout(startLimit);
    utterance = null;
    if (speaker === player) speaker = null;
  }

  function silence() {
    const isOwn = utterance !== null && speaker === player;
    letGo();
    if (isOwn) speechSynthesis.stop();
  }

  function fail(error: string) {
    silence();
    report("failed", error);
  }

  function speakSentence() {
    const sentence = sentences[index];
    if (sentence === undefined) return report("ended");
    const voiceId = deviceVoiceId.get();
    if (voiceId === null) return fail("The device has no Arabic voice");
    speaker?.pause();
    speaker = player;
    const own = (utterance = {});
    startLimit = setTimeout(() => fail("The device's voice did not start"), START_LIMIT_MS);
    speechSynthesis.speak(sentence, {
      voiceId,
      language: "ar",
      volume,
      onStart() {
        if (utterance !== own) return;
        clearTimeout(startLimit);
        report("playing");
      },
      onEnd(outcome) {
        if (utterance !== own) return;
        letGo();
        if (outcome === "failed") return report("failed", "The device's voice failed");
        // Stopped from outside, by a call for one: the rest is not said, and nobody is left waiting.
        index = outcome === "done" ? index + 1 : sentences.length;
        speakSentence();
      },
    });
  }

  const player: AudioPlayer = {
    status: () => status,
    subscribe: listeners.add,
    play() {
      if (isReleased || utterance || status.phase === "failed") return;
      if (index >= sentences.length) index = 0;
      report("buffering");
      // A listener may have paused it again.
      if (status.phase === "buffering" && !isReleased) speakSentence();
    },
    pause() {
      if (status.phase !== "playing" && status.phase !== "buffering") return;
      silence();
      report("paused");
    },
    async seek() {
      const wasRunning = utterance !== null;
      silence();
      index = 0;
      if (wasRunning) speakSentence();
      else report(status.phase === "ended" ? "paused" : status.phase, status.error);
    },
    /** From the next sentence on. */
    setVolume: (next) => void (volume = next),
    setSource() {
      throw new Error("A spoken line takes no other source");
    },
    // The voice keeps its own pace and shows no controls.
    setRate() {},
    setLockScreen() {},
    release() {
      isReleased = true;
      silence();
    },
  };
  return player;
}
