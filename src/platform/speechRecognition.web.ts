/*
 * Turns the browser's speech events into the app's `SpeechEvent`s, with a new browser recogniser
 * for each `start`. The module shares one set of listeners, the recogniser under way and its
 * phase. `start` hooks up the recogniser's events before it starts it, `tell` passes them to the
 * subscribers, and the browser's "end" event makes room for another `start`. Until that event a
 * further `start` rejects, even after `stop` or `abort`.
 */
import type { SpeechEvent, SpeechRecognition, SpeechState } from "./speechRecognition";

/** The browser's recogniser, as far as it is used; the DOM's types leave it out. */
interface Recogniser extends EventTarget {
  lang: string;
  interimResults: boolean;
  continuous: boolean;
  processLocally?: boolean;
  start(): void;
  stop(): void;
  abort(): void;
}

interface ResultEvent extends Event {
  resultIndex: number;
  results: SpeechRecognitionResultList;
}

type RecogniserClass = new () => Recogniser;

const browser = globalThis as {
  SpeechRecognition?: RecogniserClass;
  webkitSpeechRecognition?: RecogniserClass;
};
const Recogniser = browser.SpeechRecognition ?? browser.webkitSpeechRecognition;

const listeners = new Set<(event: SpeechEvent) => void>();
let current: Recogniser | null = null;
let phase: SpeechState = "inactive";

function tell(event: SpeechEvent) {
  // Goes through a copy: a listener added during an event hears only the next one, and one removed
  // meanwhile still gets this one.
  for (const listener of [...listeners]) listener(event);
}

export const speechRecognition: SpeechRecognition = {
  available: () => Recogniser !== undefined,
  async permission() {
    if (!Recogniser) return { granted: false, canAskAgain: false };
    const answer = await navigator.permissions
      ?.query({ name: "microphone" as PermissionName })
      .catch(() => null);
    return { granted: answer?.state === "granted", canAskAgain: answer?.state !== "denied" };
  },
  async askPermission() {
    const before = await speechRecognition.permission();
    if (before.granted || !before.canAskAgain) return before;
    try {
      const microphone = await navigator.mediaDevices.getUserMedia({ audio: true });
      // The stream is needed only for the browser's question; unstopped, its tracks would keep the
      // microphone in use.
      for (const track of microphone.getTracks()) track.stop();
      return { granted: true, canAskAgain: true };
    } catch {
      return { ...(await speechRecognition.permission()), granted: false };
    }
  },
  state: async () => phase,
  service: async () => null,
  locales: async () => [],
  async start({ locale, interimResults, continuous, onDevice }) {
    if (!Recogniser) throw new Error("Speech recognition is not available in this browser.");
    if (current) throw new Error("Speech recognition is running already.");
    const recogniser = new Recogniser();
    if (onDevice) {
      // Checked first, since setting a property that the browser does not know would pass silently
      // and speech could still leave the device.
      if (!("processLocally" in recogniser))
        throw new Error("This browser recognises speech only on a server.");
      recogniser.processLocally = true;
    }
    Object.assign(recogniser, { lang: locale, interimResults, continuous });
    recogniser.addEventListener("start", () => {
      phase = "recognizing";
      tell({ kind: "start" });
    });
    recogniser.addEventListener("result", (event) => tellResults(event as ResultEvent));
    recogniser.addEventListener("error", (event) => {
      const { error, message } = event as Event & { error: string; message: string };
      tell({ kind: "error", code: error, message });
    });
    recogniser.addEventListener("end", () => {
      // Cleared before the listeners hear of it, so that one of them may call `start` at once.
      current = null;
      phase = "inactive";
      tell({ kind: "end" });
    });
    // If this throws, `current` is still null and a later `start` is not refused.
    recogniser.start();
    current = recogniser;
    phase = "starting";
  },
  stop() {
    if (!current) return;
    phase = "stopping";
    current.stop();
  },
  abort() {
    if (!current) return;
    phase = "stopping";
    current.abort();
  },
  subscribe(listener) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};

/** Finished phrases one by one, then all that is still uncertain as one text. */
function tellResults({ results, resultIndex }: ResultEvent) {
  let uncertain = "";
  // Results before `resultIndex` have not changed and are not told again. With index 1 and the
  // results "one" (final), " two" (final), " th" and "ree", it tells " two" as final, then "
  // three" as uncertain.
  for (const result of Array.from(results).slice(resultIndex)) {
    const best = result[0];
    if (!best) continue;
    if (result.isFinal) {
      tell({ kind: "result", transcript: best.transcript, isFinal: true, confidence: best.confidence });
    } else {
      uncertain += best.transcript;
    }
  }
  if (uncertain) tell({ kind: "result", transcript: uncertain, isFinal: false, confidence: null });
}
