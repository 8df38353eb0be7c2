/*
 * A video player for tests that shows no film: calls change plain fields and a small state, and
 * status, playing and position are told as events. Time never passes by itself; a test plays the
 * device's part through methods such as `advanceTo`, `fail` and `finish` on the players gathered
 * in `video.players`. The switches on `video` are read at the moment of a call, so they have to be
 * set before `setSource` or `play`. `reset` empties the list and clears the switches but releases
 * no player.
 */
import { View } from "react-native";
import type {
  VideoMixing,
  VideoPlayer,
  VideoPlayerOptions,
  VideoService,
  VideoSource,
  VideoViewProps,
} from "./video";
import { createVideoEvents, type VideoStatus } from "./videoEvents";

export class FakeVideoPlayer implements VideoPlayer {
  source: VideoSource | null = null;
  loop: boolean;
  muted: boolean;
  mixing: VideoMixing;
  positionInterval: number;
  rate = 1;
  volume = 1;
  /** What `duration` answers. */
  length: number | null = null;
  released = false;
  private state = { status: "idle" as VideoStatus, isPlaying: false, position: 0, hasEnded: false };
  private events = createVideoEvents();
  private loading: { resolve(): void; reject(error: Error): void } | null = null;

  constructor(readonly options: VideoPlayerOptions) {
    this.loop = options.loop ?? false;
    this.muted = options.muted ?? false;
    this.mixing = options.mixing ?? "auto";
    this.positionInterval = options.positionInterval ?? 0;
  }

  status = () => this.state.status;
  isPlaying = () => this.state.isPlaying;
  position = () => this.state.position;
  duration = () => this.length;
  on = this.events.on;
  setSource = (source: VideoSource | null) =>
    new Promise<void>((resolve, reject) => {
      // A newer source settles the earlier `setSource` instead of leaving its caller waiting; for
      // a promise already settled this does nothing.
      this.loading?.resolve();
      if (this.released) return resolve();
      this.source = source;
      this.setStatus(source === null ? "idle" : "loading");
      this.pause();
      // Back to the start without a "position" event, unlike `seek`.
      Object.assign(this.state, { position: 0, hasEnded: false });
      if (source === null) return resolve();
      // Stored before `finishLoading`, which settles the promise through this field. Unless
      // `loadsLate` is set, the status passes from "loading" to "ready" before `setSource`
      // returns.
      this.loading = { resolve, reject };
      if (!video.loadsLate) this.finishLoading();
    });
  play = () => {
    if (this.released || this.state.status === "idle" || this.state.status === "error") return;
    if (video.refusesPlay) return this.events.emit("refused", undefined);
    if (this.state.hasEnded) this.seek(0);
    this.setPlaying(true);
  };
  pause = () => this.setPlaying(false);
  seek = (seconds: number) => {
    this.state.hasEnded = false;
    this.advanceTo(seconds);
  };
  setRate = (rate: number) => void (this.rate = rate);
  setLoop = (loop: boolean) => void (this.loop = loop);
  setMuted = (muted: boolean) => void (this.muted = muted);
  setVolume = (volume: number) => void (this.volume = volume);
  setMixing = (mixing: VideoMixing) => void (this.mixing = mixing);
  setPositionInterval = (ms: number) => void (this.positionInterval = ms);
  release = () => {
    this.released = true;
    // Set directly, so no "playing" event goes out on release.
    this.state.isPlaying = false;
    this.loading?.resolve();
    this.events.clear();
  };

  // What the device tells.

  finishLoading(): void {
    this.loading?.resolve();
    this.setStatus("ready");
  }

  drawFirstFrame(): void {
    this.events.emit("firstFrame", undefined);
  }

  advanceTo(seconds: number): void {
    this.state.position = seconds;
    this.events.emit("position", seconds);
  }

  setStatus(status: VideoStatus): void {
    if (status === this.state.status) return;
    this.state.status = status;
    this.events.emit("status", status);
  }

  fail(): void {
    // Once loading is over the rejection has no effect, and the failure shows in the status.
    this.loading?.reject(new Error("The video cannot be played"));
    this.setStatus("error");
    this.pause();
  }

  /**
   * A loop only jumps back to 0, without "end". Otherwise, with a `length` of 10, the position
   * goes to 10, playing turns false and "end" is told; the next `play` then seeks to 0 first.
   */
  finish(): void {
    if (this.loop) return this.advanceTo(0);
    this.advanceTo(this.length ?? this.state.position);
    this.state.hasEnded = true;
    this.pause();
    this.events.emit("end", undefined);
  }

  private setPlaying(isPlaying: boolean) {
    if (isPlaying === this.state.isPlaying) return;
    this.state.isPlaying = isPlaying;
    this.events.emit("playing", isPlaying);
  }
}

function createFakeVideo() {
  const fake = {
    /** Every player made since the last reset, released ones too. */
    players: [] as FakeVideoPlayer[],
    /** While set, a source stays "loading" until its player's `finishLoading` or `fail`. */
    loadsLate: false,
    /** While set, `play` only tells "refused". */
    refusesPlay: false,

    createPlayer(options: VideoPlayerOptions = {}) {
      const player = new FakeVideoPlayer(options);
      fake.players.push(player);
      return player;
    },
    reset() {
      fake.players = [];
      fake.loadsLate = false;
      fake.refusesPlay = false;
    },
  } satisfies VideoService & Record<string, unknown>;
  return fake;
}

export const video = createFakeVideo();

/**
 * Leaves the player aside; a test finds the view by its `testID` or label.
 */
export function VideoView({ accessibilityLabel, style }: VideoViewProps) {
  return <View accessibilityLabel={accessibilityLabel} style={style} testID="video" />;
}
