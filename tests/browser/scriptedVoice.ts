import type { Page } from "playwright-core";

interface Script {
  /** Every sentence given to the voice. */
  spoken: string[];
  isSpeaking(): boolean;
  /** Ends the sentence in the speaker. */
  finish(): void;
}

type Scripted = { scriptedVoice: Script };

/**
 * Gives the browser an Arabic voice, since Chromium has none here; call it before the first `goto`.
 * A sentence lasts `sentenceMs` on the page's clock, or without it until `finishSentence` or a stop.
 */
export async function scriptVoice(page: Page, { sentenceMs }: { sentenceMs?: number } = {}) {
  await page.addInitScript((ms) => {
    class Utterance extends EventTarget {
      text: string;
      constructor(text: string) {
        super();
        this.text = text;
      }
    }
    const queue: Utterance[] = [];
    let timer: ReturnType<typeof setTimeout> | undefined;

    function begin() {
      const [first] = queue;
      queueMicrotask(() => {
        if (!first || queue[0] !== first) return;
        first.dispatchEvent(new Event("start"));
        if (ms !== undefined) timer = setTimeout(finish, ms);
      });
    }
    function finish() {
      clearTimeout(timer);
      const over = queue.shift();
      begin();
      over?.dispatchEvent(new Event("end"));
    }

    const script: Script = { spoken: [], isSpeaking: () => queue.length > 0, finish };
    const engine = Object.assign(new EventTarget(), {
      getVoices: () => [{ voiceURI: "scripted-ar", name: "Scripted", lang: "ar-EG" }],
      speak(utterance: Utterance) {
        script.spoken.push(utterance.text);
        if (queue.push(utterance) === 1) begin();
      },
      cancel() {
        clearTimeout(timer);
        for (const utterance of queue.splice(0))
          utterance.dispatchEvent(Object.assign(new Event("error"), { error: "interrupted" }));
      },
    });
    Object.defineProperty(window, "speechSynthesis", { value: engine });
    Object.assign(window, { SpeechSynthesisUtterance: Utterance, scriptedVoice: script });
  }, sentenceMs);

  return {
    /** Since the page was loaded. */
    spoken: () => page.evaluate(() => (window as unknown as Scripted).scriptedVoice.spoken),
    waitUntilSpeaking: () =>
      page.waitForFunction(() => (window as unknown as Scripted).scriptedVoice.isSpeaking()),
    waitUntilSilent: () =>
      page.waitForFunction(() => !(window as unknown as Scripted).scriptedVoice.isSpeaking()),
    finishSentence: () => page.evaluate(() => (window as unknown as Scripted).scriptedVoice.finish()),
  };
}
