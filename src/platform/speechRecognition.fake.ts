/*
 * Plays a speech recogniser whose permissions, failures and events come from the test. The methods
 * read the fields of `fake` at the time of the call, so a test can change them in between.
 * `start`, `stop` and `abort` record what was asked and move `phase` on, but "recognizing" and the
 * return to "inactive" wait for emitted events.
 */
import type { SpeechEvent, SpeechOptions, SpeechRecognition, SpeechState } from "./speechRecognition";

/** A recogniser that hears what the test says: `speechRecognition.emit({ kind: "result", … })`. */
function createFakeRecognition() {
  const listeners = new Set<(event: SpeechEvent) => void>();
  const fake = {
    present: true,
    current: { granted: true, canAskAgain: true },
    /** What the user says when asked. */
    answer: { granted: true, canAskAgain: true },
    phase: "inactive" as SpeechState,
    defaultService: null as string | null,
    knownLocales: ["ar-SA"],
    /** While set, `start` rejects with it. */
    failStart: null as Error | null,
    starts: [] as SpeechOptions[],
    calls: [] as ("stop" | "abort")[],

    available: (): boolean => fake.present,
    permission: async (): Promise<{ granted: boolean; canAskAgain: boolean }> => fake.current,
    async askPermission(): Promise<{ granted: boolean; canAskAgain: boolean }> {
      // The answer becomes the current permission, so `permission` gives it too from now on.
      // Changing `answer` alone has no such effect.
      fake.current = fake.answer;
      return fake.current;
    },
    state: async (): Promise<SpeechState> => fake.phase,
    service: async (): Promise<string | null> => fake.defaultService,
    locales: async (): Promise<string[]> => fake.knownLocales,
    async start(options: SpeechOptions) {
      if (!fake.present) throw new Error("unavailable");
      if (fake.failStart) throw fake.failStart;
      // Recorded after both checks, so a start that rejects leaves `starts` and `phase` as they
      // were.
      fake.starts.push(options);
      fake.phase = "starting";
    },
    stop() {
      fake.calls.push("stop");
      // The call is recorded in any phase, but an inactive recogniser stays inactive. Otherwise
      // "stopping" lasts until the test emits "end".
      if (fake.phase !== "inactive") fake.phase = "stopping";
    },
    abort() {
      fake.calls.push("abort");
      if (fake.phase !== "inactive") fake.phase = "stopping";
    },
    subscribe(listener: (event: SpeechEvent) => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },

    emit(event: SpeechEvent) {
      // The phase changes before the listeners run, so one that asks for `state` gets the new
      // phase.
      if (event.kind === "start") fake.phase = "recognizing";
      if (event.kind === "end") fake.phase = "inactive";
      // Goes over a copy: a listener added during the event does not hear it, and one removed
      // meanwhile still does.
      for (const listener of [...listeners]) listener(event);
    },
    reset() {
      listeners.clear();
      fake.present = true;
      // Both fields now hold the same object, so a test should replace it; writing to
      // `answer.granted` would change `current` as well.
      fake.current = fake.answer = { granted: true, canAskAgain: true };
      fake.phase = "inactive";
      fake.defaultService = null;
      fake.knownLocales = ["ar-SA"];
      fake.failStart = null;
      fake.starts = [];
      fake.calls = [];
    },
  } satisfies SpeechRecognition & Record<string, unknown>;
  return fake;
}

export const speechRecognition = createFakeRecognition();
