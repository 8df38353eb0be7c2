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
