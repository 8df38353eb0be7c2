/*
 * Simulates a speaking voice as a queue that the app fills and a test moves on. A sentence begins
 * when it reaches the head, either because speak found the queue empty or because finishSentence
 * removed the one before it. Stopping empties the queue at once and reports each sentence
 * afterwards.
 */
import { createEvents } from "./events";

const events = createEvents();

/** The phone's voices, and what they were given to say. */
export const narrator = {
  voices: [] as { identifier: string; name: string; quality: string; language: string }[],
  /** The first is the one in the speaker. */
  queue: [] as { id: string; text: string; options: { voice?: string; language?: string } }[],
  finishSentence() {
    const over = narrator.queue.shift();
    begin();
    if (over) events.emit("Exponent.speakingDone", { id: over.id });
  },
};

function begin() {
  const [first] = narrator.queue;
  // The head is compared again when the timer fires, so a sentence stopped or finished meanwhile
  // never reports a start.
  setTimeout(
    () => first && first === narrator.queue[0] && events.emit("Exponent.speakingStarted", { id: first.id }),
  );
}

export const textToSpeechModule = {
  ...events,
  getVoices: async () => narrator.voices,
  async speak(id: string, text: string, options: object) {
    if (narrator.queue.push({ id, text, options }) === 1) begin();
  },
  async stop() {
    for (const { id } of narrator.queue.splice(0))
      setTimeout(() => events.emit("Exponent.speakingStopped", { id }));
  },
};
