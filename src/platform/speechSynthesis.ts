import type * as Speech from "expo-speech";
import { onAppActivityChange } from "./appState";
import { nativeModule } from "./nativeModule";

export interface DeviceVoice {
  id: string;
  name: string;
  /** Such as "ar", "ar-EG" or "ar_SA". */
  language: string;
  enhanced: boolean;
}

export interface UtteranceOptions {
  voiceId: string;
  language: string;
  /** 0 to 1. */
  volume: number;
  onStart(): void;
  onEnd(outcome: "done" | "stopped" | "failed"): void;
}

/** Text to speech by the device. Where it is missing there are no voices, and an utterance fails. */
export interface SpeechSynthesis {
  /** Those known now; more may come. */
  voices(): Promise<DeviceVoice[]>;
  onVoicesChange(listener: () => void): () => void;
  speak(text: string, options: UtteranceOptions): void;
  /** Ends every utterance of the app. */
  stop(): void;
}

/** Importing the package throws in a build without its native part. */
function load(): typeof Speech | null {
  return nativeModule("ExpoSpeech") ? require("expo-speech") : null;
}

export const speechSynthesis: SpeechSynthesis = {
  async voices() {
    const voices = (await load()?.getAvailableVoicesAsync()) ?? [];
    return voices.map(({ identifier, name, language, quality }) => ({
      id: identifier,
      name,
      language,
      enhanced: quality === "Enhanced",
    }));
  },
  // A phone does not tell; voices are installed in the system's settings, so while the app is away.
  onVoicesChange: (listener) => onAppActivityChange((activity) => activity === "active" && listener()),
  speak(text, { voiceId, language, volume, onStart, onEnd }) {
    const speech = load();
    if (!speech) return onEnd("failed");
    speech.speak(text, {
      voice: voiceId,
      language,
      volume,
      onStart,
      onDone: () => onEnd("done"),
      onStopped: () => onEnd("stopped"),
      onError: () => onEnd("failed"),
    });
  },
  stop() {
    load()
      ?.stop()
      .catch(() => undefined);
  },
};
