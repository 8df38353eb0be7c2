import * as Native from "expo-video";
import type { StyleProp, ViewStyle } from "react-native";
import { createVideoEvents, type VideoEvents, type VideoStatus } from "./videoEvents";

/** A bundled module (`require("….mp4")`) or an address, also one of `files`. */
export type VideoSource = number | string | { uri: string; title?: string };

/** What other apps' sound does: stops unless the film is muted, goes on beside it, or stops. */
export type VideoMixing = "auto" | "mix" | "alone";

export interface VideoPlayerOptions {
  loop?: boolean;
  muted?: boolean;
  mixing?: VideoMixing;
  /** How often the position is reported, in ms; never when 0, as by default. */
  positionInterval?: number;
  /** Seconds that a phone loads ahead, and that it wants to hold before it plays. */
  buffer?: { forward: number; minimum: number };
  /** The step of the skip buttons among a phone's own controls. */
  skipSeconds?: number;
  /** The screen stays on while it plays, as by default. */
  keepsAwake?: boolean;
  /** It may move to a screen that the phone casts to, as by default. */
  casts?: boolean;
}

/** It never plays in the background. After `release` every call does nothing. */
export interface VideoPlayer {
  status(): VideoStatus;
  isPlaying(): boolean;
  /** Seconds. */
  position(): number;
  /** Null while unknown. */
  duration(): number | null;
  on<Name extends keyof VideoEvents>(name: Name, listener: (value: VideoEvents[Name]) => void): () => void;
  /**
   * Leaves the player paused at its rate. Answers once `seek` and `play` take effect, or a newer
   * source has come. A source that fails may reject, and may instead turn the status to "error" later.
   */
  setSource(source: VideoSource | null): Promise<void>;
  play(): void;
  pause(): void;
  seek(seconds: number): void;
  setRate(rate: number): void;
  setLoop(loop: boolean): void;
  setMuted(muted: boolean): void;
  /** 0 to 1. */
  setVolume(volume: number): void;
  setMixing(mixing: VideoMixing): void;
  setPositionInterval(ms: number): void;
  release(): void;
}

export interface VideoService {
  createPlayer(options?: VideoPlayerOptions): VideoPlayer;
}

export interface VideoViewProps {
  player: VideoPlayer;
  /** "contain" by default. */
  fit?: "contain" | "cover";
  /** The player's own controls, with full screen. Without them the view takes no touches. */
  controls?: boolean;
  /** False leaves full screen out of the controls. */
  allowsFullScreen?: boolean;
  /** Without a name and without controls a screen reader passes it by. */
  accessibilityLabel?: string;
  onFullScreenChange?: (isFullScreen: boolean) => void;
  style?: StyleProp<ViewStyle>;
}

const MIXING = { auto: "auto", mix: "mixWithOthers", alone: "doNotMix" } as const;

/** What only the view needs of a player. */
const insides = new WeakMap<VideoPlayer, { native: Native.VideoPlayer; onFirstFrame(): void }>();

export const video: VideoService = { createPlayer };

function createPlayer(options: VideoPlayerOptions = {}): VideoPlayer {
  const { loop = false, muted = false, mixing = "auto", positionInterval = 0, buffer, skipSeconds } = options;
  const native = Native.createVideoPlayer(null, {
    seekBackwardIncrement: skipSeconds,
    seekForwardIncrement: skipSeconds,
  });
  native.loop = loop;
  native.muted = muted;
  native.audioMixingMode = MIXING[mixing];
  native.timeUpdateEventInterval = positionInterval / 1000;
  native.keepScreenOnWhilePlaying = options.keepsAwake ?? true;
  if (options.casts === false) native.allowsExternalPlayback = false;
  native.preservesPitch = true;
  native.staysActiveInBackground = false;
  native.showNowPlayingNotification = false;
  if (buffer) {
    native.bufferOptions = {
      preferredForwardBufferDuration: buffer.forward,
      minBufferForPlayback: buffer.minimum,
      waitsToMinimizeStalling: true,
    };
  }

  const events = createVideoEvents();
  let status: VideoStatus = "idle";
  let isPlaying = false;
  let hasSource = false;
  let hasEnded = false;
  let isReleased = false;
  let lastPosition = 0;
  let drawn: "nothing" | "an earlier source" | "this source" = "nothing";

  function onFirstFrame() {
    drawn = "this source";
    events.emit("firstFrame", undefined);
  }

  function setStatus(next: VideoStatus) {
    if (next === status) return;
    status = next;
    events.emit("status", next);
  }

  const subscriptions = [
    native.addListener("statusChange", (change) => {
      // Android is "idle" at a film's end too.
      if (!hasSource || change.status === "idle") return;
      setStatus(change.status === "readyToPlay" ? "ready" : change.status);
    }),
    native.addListener("playingChange", (change) => {
      isPlaying = change.isPlaying;
      if (isPlaying) hasEnded = false;
      // An iPhone tells only that its view has become ready, which it may stay from one source to the next.
      if (isPlaying && drawn === "an earlier source") onFirstFrame();
      events.emit("playing", isPlaying);
    }),
    native.addListener("timeUpdate", ({ currentTime }) => {
      if (hasSource) events.emit("position", (lastPosition = currentTime));
    }),
    native.addListener("playToEnd", () => {
      // Android also tells it for every round of a loop, and for a player without a source.
      if (!hasSource || native.loop || hasEnded || !(native.duration > 0)) return;
      hasEnded = true;
      // Or the next seek would start it again.
      native.pause();
      setStatus("ready");
      events.emit("end", undefined);
    }),
  ];

  /** The device's object throws once it is released. */
  function whileAlive<Values extends unknown[]>(work: (...values: Values) => unknown) {
    return (...values: Values) => {
      if (!isReleased) work(...values);
    };
  }

  const player: VideoPlayer = {
    status: () => status,
    isPlaying: () => isPlaying,
    position: () => (isReleased ? lastPosition : native.currentTime),
    duration: () => (!isReleased && native.duration > 0 ? native.duration : null),
    on: events.on,
    async setSource(source) {
      if (isReleased) return;
      native.pause();
      hasSource = source !== null;
      hasEnded = false;
      if (drawn !== "nothing") drawn = "an earlier source";
      setStatus(hasSource ? "loading" : "idle");
      await native.replaceAsync(
        typeof source === "object" && source
          ? { uri: source.uri, metadata: { title: source.title } }
          : source,
      );
    },
    play: whileAlive(() => {
      if (hasEnded) player.seek(0);
      native.play();
    }),
    pause: whileAlive(() => native.pause()),
    seek: whileAlive((seconds) => {
      hasEnded = false;
      native.currentTime = seconds;
      events.emit("position", (lastPosition = seconds));
    }),
    setRate: whileAlive((rate) => (native.playbackRate = rate)),
    setLoop: whileAlive((next) => (native.loop = next)),
    setMuted: whileAlive((next) => (native.muted = next)),
    setVolume: whileAlive((volume) => (native.volume = volume)),
    setMixing: whileAlive((next) => (native.audioMixingMode = MIXING[next])),
    setPositionInterval: whileAlive((ms) => (native.timeUpdateEventInterval = ms / 1000)),
    release: whileAlive(() => {
      lastPosition = native.currentTime;
      isReleased = true;
      isPlaying = false;
      events.clear();
      for (const subscription of subscriptions) subscription.remove();
      native.pause();
      native.release();
    }),
  };
  insides.set(player, { native, onFirstFrame });
  return player;
}

export function VideoView(props: VideoViewProps) {
  const { player, fit = "contain", controls = false, accessibilityLabel, onFullScreenChange, style } = props;
  const inside = insides.get(player);
  return (
    <Native.VideoView
      accessibilityLabel={accessibilityLabel}
      allowsPictureInPicture={false}
      allowsVideoFrameAnalysis={false}
      aria-hidden={!controls && !accessibilityLabel}
      contentFit={fit}
      fullscreenOptions={{ enable: controls && props.allowsFullScreen !== false }}
      nativeControls={controls}
      onFirstFrameRender={inside?.onFirstFrame}
      onFullscreenEnter={() => onFullScreenChange?.(true)}
      onFullscreenExit={() => onFullScreenChange?.(false)}
      player={inside?.native}
      style={[style, !controls && { pointerEvents: "none" }]}
      // Android's other surface knows neither round corners nor fading.
      surfaceType="textureView"
      useExoShutter={false}
    />
  );
}
