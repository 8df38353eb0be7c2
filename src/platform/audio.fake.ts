import type {
  AudioMode,
  AudioPlayer,
  AudioPlayerOptions,
  AudioService,
  AudioSource,
  LockScreenInfo,
} from "./audio";
import type { AudioStatus } from "./playback";
import { SILENT } from "./playback";

export class FakeAudioPlayer implements AudioPlayer {
  source: AudioSource | null;
  volume: number;
  loop: boolean;
  rate = 1;
  lockScreen: LockScreenInfo | null = null;
  released = false;
  private current = SILENT;
  private listeners = new Set<(status: AudioStatus) => void>();

  constructor(options: AudioPlayerOptions) {
    this.source = options.source ?? null;
    this.volume = options.volume ?? 1;
    this.loop = options.loop ?? false;
    if (this.source !== null) this.current = { ...SILENT, phase: "ready" };
  }

  status = () => this.current;
  subscribe = (listener: (status: AudioStatus) => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };
  setSource = (source: AudioSource | null): void => {
    this.source = source;
    this.report({ ...SILENT, phase: source === null ? "idle" : audio.loadsLate ? "loading" : "ready" });
  };
  play = () => {
    if (this.source !== null && this.current.phase !== "failed") this.report({ phase: "playing" });
  };
  pause = () => {
    if (this.current.phase === "playing" || this.current.phase === "buffering")
      this.report({ phase: "paused" });
  };
  seek = async (seconds: number) =>
    this.report({ position: seconds, ...(this.current.phase === "ended" && { phase: "paused" }) });
  setVolume = (volume: number) => void (this.volume = volume);
  setRate = (rate: number) => void (this.rate = rate);
  setLockScreen = (info: LockScreenInfo | null) => void (this.lockScreen = info);
  release = () => {
    this.released = true;
    this.listeners.clear();
  };

  /** What the device tells: `report({ phase: "buffering" })`. */
  report(change: Partial<AudioStatus>): void {
    this.current = { ...this.current, justFinished: false, ...change };
    for (const listener of [...this.listeners]) listener(this.current);
  }

  finish(): void {
    this.report({
      phase: "ended",
      justFinished: true,
      position: this.current.duration ?? this.current.position,
    });
  }
}

function createFakeAudio() {
  const fake = {
    /** Every player made since the last reset, released ones too. */
    players: [] as FakeAudioPlayer[],
    modes: [] as AudioMode[],
    /** While set, `setMode` rejects with it. */
    failMode: null as Error | null,
    /** While set, a source given to `setSource` is "loading" until the test reports otherwise. */
    loadsLate: false,

    createPlayer(options: AudioPlayerOptions = {}) {
      const player = new FakeAudioPlayer(options);
      fake.players.push(player);
      return player;
    },
    async setMode(mode: AudioMode) {
      if (fake.failMode) throw fake.failMode;
      fake.modes.push(mode);
    },
    reset() {
      fake.players = [];
      fake.modes = [];
      fake.failMode = null;
      fake.loadsLate = false;
    },
  } satisfies AudioService & Record<string, unknown>;
  return fake;
}

export const audio = createFakeAudio();
