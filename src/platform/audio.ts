import * as Native from "expo-audio";
import { Platform } from "react-native";
import { claimLockScreen, leaveLockScreen } from "./lockScreenClaims";
import {
  followReport,
  NEW_SOURCE,
  NO_SOURCE,
  pausePlayback,
  type Playback,
  seekPlayback,
  startPlayback,
  type AudioStatus,
} from "./playback";

/** A bundled module (`require("….wav")`) or an address. */
export type AudioSource = number | string | { uri: string; headers?: Record<string, string> };

export interface LockScreenInfo {
  title: string;
  artist?: string;
  artwork?: string;
  /** Without an end, so without places to seek to. */
  isLive?: boolean;
}

export interface AudioPlayer {
  status(): AudioStatus;
  subscribe(listener: (status: AudioStatus) => void): () => void;
  setSource(source: AudioSource | null): void;
  play(): void;
  pause(): void;
  /** A player that has ended is "paused" afterwards. */
  seek(seconds: number): Promise<void>;
  /** 0 to 1; at once, without a click. */
  setVolume(volume: number): void;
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
  /** The app keeps the device's sound when this player pauses or ends. */
  keepsSession?: boolean;
  /** Seconds that a phone loads ahead; a browser decides for itself. */
  forwardBuffer?: number;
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

const INTERRUPTION = { mix: "mixWithOthers", duck: "duckOthers", stop: "doNotMix" } as const;

export const audio: AudioService = {
  createPlayer,
  setMode: ({ playsInSilentMode, others, recording, inBackground }) =>
    Native.setAudioModeAsync({
      playsInSilentMode,
      interruptionMode: INTERRUPTION[others],
      allowsRecording: recording,
      shouldPlayInBackground: inBackground,
      shouldRouteThroughEarpiece: false,
    }),
};

function createPlayer(options: AudioPlayerOptions = {}): AudioPlayer {
  const { source = null, loop = false, volume = 1, updateInterval = 500, keepsSession = false } = options;
  const native = Native.createAudioPlayer(source, {
    updateInterval,
    keepAudioSessionActive: keepsSession,
    preferredForwardBufferDuration: options.forwardBuffer,
  });
  native.loop = loop;
  native.volume = volume;

  const listeners = new Set<(status: AudioStatus) => void>();
  let playback = source === null ? NO_SOURCE : NEW_SOURCE;
  let released = false;

  const hideControls = () => leaveLockScreen(native, () => native.setActiveForLockScreen(false));

  function move(next: Playback) {
    playback = next;
    for (const listener of [...listeners]) listener(playback.status);
  }
  const subscription = native.addListener("playbackStatusUpdate", (report) => {
    const next = followReport(playback, report);
    if (next !== playback) move(next);
  });

  return {
    status: () => playback.status,
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    setSource(next) {
      if (released) return;
      // The device takes no empty source: the old one stays, paused and no longer followed.
      if (next === null) native.pause();
      else native.replace(next);
      move(next === null ? NO_SOURCE : NEW_SOURCE);
    },
    play() {
      if (released || playback.status.phase === "idle" || playback.status.phase === "failed") return;
      if (playback.status.phase === "ended") native.seekTo(0).catch(() => undefined);
      move(startPlayback(playback));
      native.play();
    },
    pause() {
      if (released) return;
      native.pause();
      move(pausePlayback(playback));
    },
    async seek(seconds) {
      if (released) return;
      // Android's player still wants to play at its end, and would go on from the new place.
      if (playback.status.phase === "ended") native.pause();
      move(seekPlayback(playback, seconds));
      await native.seekTo(seconds);
    },
    setVolume(next) {
      if (!released) native.volume = next;
    },
    setRate(next) {
      if (!released) native.setPlaybackRate(next);
    },
    setLockScreen(info) {
      if (released) return;
      // Android stops a player in the background after some minutes unless it shows controls.
      if (!info) return hideControls();
      const { title, artist, artwork, isLive = false } = info;
      const metadata = { title, artist, artworkUrl: artwork };
      const controls = { isLiveStream: isLive, showSeekBackward: false, showSeekForward: false };
      claimLockScreen(native, (isShown) => {
        // An iPhone answers the headphones' button once more for each activation, and two answers undo each other.
        if (isShown && Platform.OS === "ios") native.updateLockScreenMetadata(metadata);
        else native.setActiveForLockScreen(true, metadata, controls);
      });
    },
    release() {
      if (released) return;
      released = true;
      subscription.remove();
      listeners.clear();
      hideControls();
      // `remove` only takes it off the module's list; it would play on until it is collected.
      native.pause();
      native.remove();
      native.release();
    },
  };
}
