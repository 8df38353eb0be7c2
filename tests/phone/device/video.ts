/*
 * Simulates film playback without any picture, driven by the timers of ./clock. The app's changes
 * to the source, the position and the wish to play go through change, which works out whether the
 * film is playing and tells listeners what differs. A ticking interval moves the position on and
 * brings the end. Players stay in cinema's list after their release, and the sound category is
 * shared through appleSound.
 */
import { appleSound } from "./appleSound";
import { nativeTimers } from "./clock";
import { createEvents } from "./events";

type Source = number | string | { uri: string };

const LOADING_MS = 50;
const TICK_MS = 250;
/** Every film is this long. */
const FILM_SECONDS = 30;

/**
 * Android's video player. `replaceAsync` answers before anything has loaded. At the end it is
 * "idle" and still wants to play; it also tells an end when its source is taken away.
 */
export class NativeVideoPlayer {
  loop = false;
  muted = false;
  playbackRate = 1;
  timeUpdateEventInterval = 0;
  duration = 0;
  playing = false;
  source: Source | null = null;
  isReleased = false;
  private status: "idle" | "loading" | "readyToPlay" | "error" = "idle";
  private isWanted = false;
  private position = 0;
  private sinceUpdate = 0;
  private events = createEvents();
  private loading?: ReturnType<typeof setTimeout>;
  private ticking = nativeTimers.setInterval(() => this.tick(), TICK_MS);

  get address() {
    return typeof this.source === "object" ? this.source?.uri : String(this.source);
  }

  get currentTime() {
    this.change(() => {});
    return this.position;
  }

  set currentTime(seconds: number) {
    this.change(() => {
      this.position = seconds;
      // Seeking after the end makes the film ready again; as the wish to play is still there, it
      // resumes from the new position without another play.
      if (this.status === "idle" && this.duration > 0) this.status = "readyToPlay";
    });
  }

  addListener = this.events.addListener;
  play = () => this.change(() => (this.isWanted = true));
  pause = () => this.change(() => (this.isWanted = false));

  async replaceAsync(source: Source | null) {
    // Otherwise an earlier load still under way would mark the new source as ready too soon.
    nativeTimers.clearTimeout(this.loading);
    const status = source === null ? "idle" : "loading";
    this.change(() => Object.assign(this, { source, status, position: 0, duration: 0 }));
    if (source === null) return this.tell("playToEnd");
    this.loading = nativeTimers.setTimeout(() => {
      const fails = cinema.unreachable.has(this.address ?? "");
      if (!fails) this.duration = FILM_SECONDS;
      this.change(() => (this.status = fails ? "error" : "readyToPlay"));
    }, LOADING_MS);
  }

  release() {
    this.isReleased = true;
    this.playing = false;
    nativeTimers.clearTimeout(this.loading);
    nativeTimers.clearTimeout(this.ticking);
  }

  private tick() {
    if (this.playing) this.position += (TICK_MS / 1000) * this.playbackRate;
    if (this.playing && this.position >= FILM_SECONDS) {
      this.position = this.loop ? 0 : FILM_SECONDS;
      appleSound.category = "playback";
      this.tell("playToEnd");
      if (!this.loop) this.change(() => (this.status = "idle"));
    }
    this.sinceUpdate += TICK_MS / 1000;
    // Zero turns the updates off. With an interval of 1, three ticks reach 0.75 and stay silent,
    // and the fourth tells the time.
    if (this.timeUpdateEventInterval === 0 || this.sinceUpdate < this.timeUpdateEventInterval) return;
    this.sinceUpdate = 0;
    this.tell("timeUpdate", { currentTime: this.position });
  }

  /**
   * Compares the state before and after the work, so a call that alters nothing, such as a second
   * pause, tells nothing. After a release it throws, even for a mere reading of currentTime.
   */
  private change(work: () => unknown) {
    if (this.isReleased) throw new Error("Cannot use shared object that was already released");
    const { status, playing } = this;
    work();
    this.playing = this.isWanted && this.status === "readyToPlay";
    if (status !== this.status) this.tell("statusChange", { status: this.status });
    if (playing === this.playing) return;
    appleSound.category = "playback";
    this.tell("playingChange", { isPlaying: this.playing });
  }

  /**
   * Deferred, so listeners run after the current change is complete, in the order of telling.
   */
  private tell(name: string, event?: object) {
    nativeTimers.setTimeout(() => this.events.emit(name, event), 0);
  }
}

export const cinema = {
  players: [] as NativeVideoPlayer[],
  /** Addresses that fail to load. */
  unreachable: new Set<string>(),
  playing: () => cinema.players.filter((player) => player.playing),
};

export function createVideoPlayer() {
  const player = new NativeVideoPlayer();
  cinema.players.push(player);
  return player;
}
