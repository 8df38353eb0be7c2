import { nativeModule } from "./nativeModule";

/** Speech to text by the device. Where it is missing, `available` is false and `start` rejects. */
export interface SpeechOptions {
  locale: string;
  interimResults: boolean;
  continuous: boolean;
  /** Only on the device, nothing sent away. */
  onDevice?: boolean;
  hints?: readonly string[];
  /** The recogniser's package name, from `service()`. */
  service?: string;
}

export type SpeechEvent =
  | { kind: "start" }
  | { kind: "result"; transcript: string; isFinal: boolean; confidence: number | null }
  | { kind: "error"; code: string; message: string }
  | { kind: "end" };

export type SpeechState = "inactive" | "starting" | "recognizing" | "stopping";

export interface SpeechRecognition {
  available(): boolean;
  permission(): Promise<{ granted: boolean; canAskAgain: boolean }>;
  askPermission(): Promise<{ granted: boolean; canAskAgain: boolean }>;
  state(): Promise<SpeechState>;
  /** The device's default recogniser; null where there is only one or none. */
  service(): Promise<string | null>;
  locales(service?: string): Promise<string[]>;
  start(options: SpeechOptions): Promise<void>;
  /** Ends listening and delivers what was heard. */
  stop(): void;
  /** Ends listening and drops it. */
  abort(): void;
  subscribe(listener: (event: SpeechEvent) => void): () => void;
}

/**
 * What the app's own native module `OstrelSpeech` must give. It sends its events as
 * "speech", and "end" after every "start", whatever happened in between.
 */
interface NativeSpeech {
  isAvailable(): boolean;
  getPermission(): Promise<{ granted: boolean; canAskAgain: boolean }>;
  askPermission(): Promise<{ granted: boolean; canAskAgain: boolean }>;
  getState(): Promise<SpeechState>;
  getDefaultService(): Promise<string | null>;
  getLocales(service: string | null): Promise<string[]>;
  start(options: SpeechOptions): Promise<void>;
  stop(): void;
  abort(): void;
  addListener(event: "speech", listener: (event: SpeechEvent) => void): { remove(): void };
}

const native = nativeModule<NativeSpeech>("OstrelSpeech");
const NOT_GRANTED = { granted: false, canAskAgain: false };

export const speechRecognition: SpeechRecognition = {
  available: () => native?.isAvailable() ?? false,
  permission: async () => native?.getPermission() ?? NOT_GRANTED,
  askPermission: async () => native?.askPermission() ?? NOT_GRANTED,
  state: async () => native?.getState() ?? "inactive",
  service: async () => native?.getDefaultService() ?? null,
  locales: async (service) => native?.getLocales(service ?? null) ?? [],
  async start(options) {
    if (!native) throw new Error("Speech recognition is not available on this device.");
    await native.start(options);
  },
  stop: () => native?.stop(),
  abort: () => native?.abort(),
  subscribe(listener) {
    const subscription = native?.addListener("speech", listener);
    return () => subscription?.remove();
  },
};
