import type { ExpoSpeechRecognitionModule } from "expo-speech-recognition";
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

// Importing the package itself throws in a build without its native part, so only its types are taken.
const native = nativeModule<typeof ExpoSpeechRecognitionModule>("ExpoSpeechRecognition");
const NOT_GRANTED = { granted: false, canAskAgain: false };

export const speechRecognition: SpeechRecognition = {
  available: () => native?.isRecognitionAvailable() ?? false,
  permission: async () => native?.getPermissionsAsync() ?? NOT_GRANTED,
  askPermission: async () => native?.requestPermissionsAsync() ?? NOT_GRANTED,
  state: async () => native?.getStateAsync() ?? "inactive",
  service: async () => native?.getDefaultRecognitionService().packageName || null,
  locales: async (service) =>
    (await native?.getSupportedLocales({ androidRecognitionServicePackage: service }))?.locales ?? [],
  async start({ locale, interimResults, continuous, onDevice = false, hints, service }) {
    if (!native) throw new Error("Speech recognition is not available on this device.");
    native.start({
      lang: locale,
      interimResults,
      continuous,
      requiresOnDeviceRecognition: onDevice,
      ...(hints && { contextualStrings: [...hints] }),
      ...(service && { androidRecognitionServicePackage: service }),
    });
  },
  stop: () => native?.stop(),
  abort: () => native?.abort(),
  subscribe(listener) {
    if (!native) return () => {};
    const subscriptions = [
      native.addListener("start", () => listener({ kind: "start" })),
      native.addListener("result", ({ results: [best], isFinal }) =>
        listener({
          kind: "result",
          transcript: best?.transcript ?? "",
          isFinal,
          // The recognisers say 0 or -1 when they have no figure.
          confidence: best && best.confidence > 0 ? best.confidence : null,
        }),
      ),
      native.addListener("error", ({ error, message }) => listener({ kind: "error", code: error, message })),
      native.addListener("end", () => listener({ kind: "end" })),
    ];
    return () => subscriptions.forEach((subscription) => subscription.remove());
  },
};
