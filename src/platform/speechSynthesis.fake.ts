import { createListeners } from "@/core/state/listeners";
import type { DeviceVoice, SpeechSynthesis, UtteranceOptions } from "./speechSynthesis";

export const ARABIC_VOICE: DeviceVoice = { id: "ar-1", name: "Arabic", language: "ar-EG", enhanced: false };

function createFakeSpeechSynthesis() {
  const changes = createListeners();
  let voices: DeviceVoice[] = [];
  const fake = {
    /** Every text given since the last reset. */
    spoken: [] as string[],
    /** The utterances that are not over; the first is the one in the speaker. */
    queue: [] as UtteranceOptions[],

    voices: async () => voices,
    onVoicesChange: changes.add,
    speak(text: string, options: UtteranceOptions) {
      fake.spoken.push(text);
      fake.queue.push(options);
    },
    stop() {
      for (const utterance of fake.queue.splice(0)) utterance.onEnd("stopped");
    },

    /** A device has none until a test gives it some. */
    setVoices(next: DeviceVoice[]) {
      voices = next;
      changes.notify();
    },
    begin: () => fake.queue[0]?.onStart(),
    end: (outcome: "done" | "failed" = "done") => fake.queue.shift()?.onEnd(outcome),
    reset() {
      fake.spoken = [];
      fake.queue = [];
      fake.setVoices([]);
    },
  } satisfies SpeechSynthesis & Record<string, unknown>;
  return fake;
}

export const speechSynthesis = createFakeSpeechSynthesis();
