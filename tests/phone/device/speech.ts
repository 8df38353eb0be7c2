/*
 * Simulates speech recognition for the app through speechModule, while a test speaks through
 * recogniser. Both sides share one event emitter and recogniser.options: start fills the options,
 * and a final result or an abort empties them and emits the end. Whether it is listening is read
 * from the options alone.
 */
import { createEvents } from "./events";

const events = createEvents();

/** The phone's recogniser, and the person in front of it. */
export const recogniser = {
  /** Null while it does not listen. */
  options: null as { lang: string; androidRecognitionServicePackage?: string } | null,
  hear(transcript: string, isFinal: boolean) {
    events.emit("result", { results: [{ transcript, confidence: 0, segments: [] }], isFinal });
    if (isFinal) end();
  },
};

function end() {
  recogniser.options = null;
  events.emit("end");
}

const permission = async () => ({ granted: true, canAskAgain: true });

export const speechModule = {
  ...events,
  isRecognitionAvailable: () => true,
  getPermissionsAsync: permission,
  requestPermissionsAsync: permission,
  getStateAsync: async () => (recogniser.options ? "recognizing" : "inactive"),
  getDefaultRecognitionService: () => ({ packageName: "org.example.speech" }),
  getSupportedLocales: async () => ({ locales: ["en-US", "ar-EG"], installedLocales: [] }),
  start(options: NonNullable<typeof recogniser.options>) {
    recogniser.options = options;
    setTimeout(() => events.emit("start"));
  },
  /** The end comes only with the last result. */
  stop() {},
  // The error goes out before the end, and the options are already null when listeners hear that
  // end.
  abort() {
    events.emit("error", { error: "aborted", message: "Speech recognition aborted." });
    end();
  },
};
