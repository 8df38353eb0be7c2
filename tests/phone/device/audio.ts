/*
 * Models sound as state alone. `audio` creates a `NativePlayer` and enters it in `speaker`, whose
 * `heard` tells which players sound at the moment. A player's calls pass mostly through `change`,
 * which refuses a released player, reports a difference and starts the ticking. `replace` leads
 * from buffering to ready or, for an unreachable address, to an error report. Loading, ticking and
 * reports all run on native timers, so they go on while the script's stand still.
 */
import { nativeTimers } from "./clock";
import { createEvents } from "./events";

type Source = number | string | { uri: string };

const LOADING_MS = 50;
/** Every sound that is no stream is this long. */
const SOUND_SECONDS = 3;

/**
 * Android's player. `remove` only takes it off the module's list, so it plays on; `release` ends
 * it, and every later call throws. It reports changes, and its position only while it plays.
 */
export class NativePlayer {
  loop = false;
  volume = 1;
  source: Source | null = null;
  isOnLockScreen = false;
  lockScreenTitle?: string;
  /** Of its controls. An iPhone answers the headphones' button once for each. */
  activations = 0;
  private state: "idle" | "buffering" | "ready" | "ended" = "idle";
  private isWanted = false;
  private isReleased = false;
  private position = 0;
  private events = createEvents();
  private loading?: ReturnType<typeof setTimeout>;
  /** Only while it plays: a test may let days go by. */
  private ticking?: ReturnType<typeof setInterval>;

  constructor(
    source: Source | null,
    private updateInterval: number,
  ) {
    if (source !== null) this.replace(source);
  }

  get playing() {
    // `isWanted` outlasts loading and the end of a sound. A `play` during buffering takes effect
    // once the state is ready; after the end, `play` alone changes nothing, and it is `seekTo`
    // that sets the sound going again.
    return this.isWanted && this.state === "ready" && !this.isReleased;
  }

  /** Null for a bundled sound. */
  get address() {
    return typeof this.source === "number"
      ? null
      : typeof this.source === "object"
        ? this.source?.uri
        : this.source;
  }

  addListener = this.events.addListener;
  play = () => this.change(() => (this.isWanted = true));
  pause = () => this.change(() => (this.isWanted = false));
  seekTo = async (seconds: number) =>
    this.change(() => {
      this.position = seconds;
      if (this.state === "ended") this.state = "ready";
    });
  setPlaybackRate = () => this.change(() => {});
  /** There is room for one player. */
  setActiveForLockScreen = (isActive: boolean, told?: { title: string }) =>
    this.change(() => {
      if (isActive) for (const other of speaker.players) other.isOnLockScreen = false;
      if (isActive) this.activations += 1;
      this.isOnLockScreen = isActive;
      this.lockScreenTitle = told?.title;
    });
  updateLockScreenMetadata = (told: { title: string }) =>
    this.change(() => this.isOnLockScreen && (this.lockScreenTitle = told.title));
  remove = () => this.change(() => {});

  replace(source: Source | null) {
    if (source === null)
      throw new Error("The 2nd argument cannot be cast to type AudioSource (received null)");
    this.change(() => Object.assign(this, { source, state: "buffering", position: 0 }));
    // Without this, the timer of an earlier source could mark the new one as ready too soon.
    nativeTimers.clearTimeout(this.loading);
    this.loading = nativeTimers.setTimeout(() => {
      if (this.address && speaker.unreachable.has(this.address)) this.breakOff();
      else this.change(() => (this.state = "ready"));
    }, LOADING_MS);
  }

  release() {
    this.isReleased = true;
    nativeTimers.clearTimeout(this.loading);
    nativeTimers.clearTimeout(this.ticking);
  }

  /** The stream is lost. */
  breakOff() {
    this.state = "idle";
    this.report({ error: "Source error" });
  }

  private get isLive() {
    return this.address?.startsWith("http") ?? false;
  }

  private tick() {
    // The interval ends itself here, on the first tick after a pause, an end or a lost stream.
    // Clearing `ticking` lets `change` start a new one.
    if (!this.playing) {
      nativeTimers.clearTimeout(this.ticking);
      this.ticking = undefined;
      return;
    }
    // At an interval of 500 ms each tick adds 0.5, so the sixth from the start reaches 3 seconds
    // and ends the sound or, with `loop`, goes back to 0.
    this.position += this.updateInterval / 1000;
    if (this.isLive || this.position < SOUND_SECONDS) return this.report();
    if (this.loop) this.position = 0;
    else this.state = "ended";
    this.report({ didJustFinish: !this.loop });
  }

  private change(work: () => unknown) {
    if (this.isReleased) throw new Error("Cannot use shared object that was already released");
    const before = `${this.state} ${this.playing} ${this.position}`;
    work();
    // Only state, playing and position count as a change: a second `play`, or a new lock screen
    // title, reports nothing.
    if (before !== `${this.state} ${this.playing} ${this.position}`) this.report();
    // `??=` keeps it to one interval, however many calls come while it plays.
    if (this.playing) this.ticking ??= nativeTimers.setInterval(() => this.tick(), this.updateInterval);
  }

  private report(change: object = {}) {
    const report = {
      currentTime: this.position,
      duration: this.isLive ? 0 : SOUND_SECONDS,
      playing: this.playing,
      isLoaded: this.state === "ready" || this.state === "ended",
      isBuffering: this.state === "buffering",
      isLive: this.isLive,
      didJustFinish: false,
      error: null,
      ...change,
    };
    // The report is a snapshot from the moment of the change, but listeners get it only after the
    // current call has returned.
    nativeTimers.setTimeout(() => this.events.emit("playbackStatusUpdate", report), 0);
  }
}

export const speaker = {
  players: [] as NativePlayer[],
  /** Addresses that fail to load. */
  unreachable: new Set<string>(),
  // Released players stay in the list, but their `playing` is false, so they are passed over.
  heard: () => speaker.players.filter((player) => player.playing && player.volume > 0),
};

export const audio = {
  createAudioPlayer(source: Source | null = null, { updateInterval = 500 } = {}) {
    const player = new NativePlayer(source, updateInterval);
    speaker.players.push(player);
    return player;
  },
  setAudioModeAsync: async () => undefined,
  getRecordingPermissionsAsync: async () => ({ granted: false, canAskAgain: true }),
  requestRecordingPermissionsAsync: async () => ({ granted: true, canAskAgain: true }),
};
