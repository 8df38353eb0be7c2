/**
 * One player for every sound of the app. Nothing here rejects because a browser wants a touch
 * first: such a start is kept and carried out at the first touch.
 */
export type AudioPhase =
  | "idle"
  | "loading"
  | "buffering"
  | "ready"
  | "playing"
  | "paused"
  | "ended"
  | "failed";

export interface AudioStatus {
  /** "failed" stays until a new source is set. */
  phase: AudioPhase;
  /** Seconds. */
  position: number;
  /** Null for a live stream and while unknown. */
  duration: number | null;
  /** True in the one status that reports the end. */
  justFinished: boolean;
  /** The system paused it (a call, another app); null where the device does not tell. */
  systemPause: boolean | null;
  /** A start that waits for the first touch. */
  waitsForTouch: boolean;
  error: string | null;
}

/** A bundled module (`require("….wav")`) or an address. */
export type AudioSource = number | string | { uri: string; headers?: Record<string, string> };

export interface LockScreenInfo {
  title: string;
  artist?: string;
  artwork?: string;
}

export interface AudioPlayer {
  status(): AudioStatus;
  subscribe(listener: (status: AudioStatus) => void): () => void;
  setSource(source: AudioSource | null): void;
  play(): void;
  pause(): void;
  seek(seconds: number): Promise<void>;
  /** 0 to 1; at once, without a click. */
  setVolume(volume: number): void;
  setLoop(loop: boolean): void;
  setRate(rate: number): void;
  /** Null takes the controls away. */
  setLockScreen(info: LockScreenInfo | null): void;
  release(): void;
}

export interface AudioPlayerOptions {
  source?: AudioSource | null;
  loop?: boolean;
  volume?: number;
  /** How often the position is reported, in ms. */
  updateInterval?: number;
}

export interface AudioMode {
  playsInSilentMode: boolean;
  /** What other apps' sound does: goes on beside ours, becomes quieter, or stops. */
  others: "mix" | "duck" | "stop";
  recording: boolean;
  inBackground: boolean;
}

export interface AudioService {
  createPlayer(options?: AudioPlayerOptions): AudioPlayer;
  /** Rejects when the device refuses the mode. */
  setMode(mode: AudioMode): Promise<void>;
}
