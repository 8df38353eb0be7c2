/*
 * Speaks through the browser's speech engine, which is looked up at each use and may be missing.
 * An utterance is held in `underWay` until its end or error event, and `stop` reaches `onEnd` by
 * way of those events.
 */
import type { SpeechSynthesis } from "./speechSynthesis";

const engine = () => globalThis.speechSynthesis as typeof globalThis.speechSynthesis | undefined;

/** Chromium collects an utterance that nobody holds, and its end is then never told. */
const underWay = new Set<SpeechSynthesisUtterance>();

export const speechSynthesis: SpeechSynthesis = {
  voices: async () =>
    (engine()?.getVoices() ?? []).map(({ voiceURI, name, lang }) => ({
      id: voiceURI,
      name,
      language: lang,
      enhanced: /enhanced|premium|natural/i.test(`${name} ${voiceURI}`),
    })),
  onVoicesChange(listener) {
    engine()?.addEventListener("voiceschanged", listener);
    return () => engine()?.removeEventListener("voiceschanged", listener);
  },
  speak(text, { voiceId, language, volume, onStart, onEnd }) {
    const voice = engine()
      ?.getVoices()
      .find(({ voiceURI }) => voiceURI === voiceId);
    // Without an engine or this voice nothing is queued: `onEnd` gets "failed" at once, before
    // `speak` returns.
    if (!voice) return onEnd("failed");
    const utterance = new SpeechSynthesisUtterance(text);
    // `delete` answers true only the first time, so `onEnd` runs once even if a second event
    // comes.
    const end: typeof onEnd = (outcome) => underWay.delete(utterance) && onEnd(outcome);
    Object.assign(utterance, { voice, lang: language, volume });
    utterance.addEventListener("start", onStart);
    utterance.addEventListener("end", () => end("done"));
    utterance.addEventListener("error", ({ error }) =>
      end(error === "canceled" || error === "interrupted" ? "stopped" : "failed"),
    );
    underWay.add(utterance);
    engine()?.speak(utterance);
  },
  stop: () => engine()?.cancel(),
};
