import { clamp } from "@/core/clamp";
import type { AudioPlayer, LockScreenInfo } from "@/platform/audio";
import type { AudioStatus } from "@/platform/playback";
import { createSoundTimer, runDueSoundTimers } from "@/sound/session/soundTimer";
import type { QuranRadioStation } from "./radioCatalog";

export type RadioPhase =
  | "idle"
  | "connecting"
  | "reconnecting"
  | "playing"
  /** By the user, or by the system. */
  | "paused"
  /** Another sound has the device for a while. */
  | "interrupted"
  /** The volume is too low to hear. */
  | "silenced"
  | "waitingForForeground"
  | "error";

export interface RadioSnapshot {
  phase: RadioPhase;
  station: QuranRadioStation | null;
}

interface RadioHost {
  /** A player without a source. */
  createPlayer(): AudioPlayer;
  /** Gets the device's sound ready for recitation. */
  configure(): Promise<void>;
  canCreatePlayer(): boolean;
  /** False while timers stand still: a silent radio that began to wait would never go on. */
  canWait(): boolean;
  /** Null when the station is no longer offered. */
  resolveStation(id: string): QuranRadioStation | null;
  metadata(station: QuranRadioStation): LockScreenInfo;
  isAlarmHoldingAudio(): boolean;
  onState(snapshot: RadioSnapshot): void;
}

/** After playing for so long, a station has all its attempts again. */
export const RADIO_STABLE_PLAYBACK_MS = 60_000;
/** After such a pause the live stream is connected afresh: the old one would play the past. */
export const RADIO_STALE_PAUSE_MS = 10_000;
export const RADIO_SILENT_VOLUME = 0.005;
const STALL_MS = 15_000;
const RETRY_STEP_MS = 1500;

/** Plays one live station at a time, and brings it back after a loss of the network. */
export function createRadioPlayback(host: RadioHost) {
  let snapshot: RadioSnapshot = { phase: "idle", station: null };
  let volume = 0.7;
  let player: AudioPlayer | null = null;
  let unsubscribe = () => {};
  /** Raised when a station starts or stops: what an earlier one left behind does nothing. */
  let run = 0;
  /** Raised when the player is no longer listened to. */
  let subscription = 0;

  let isDisposed = false;
  let isWanted = false;
  let isUserPaused = false;
  let isWaitingForForeground = false;
  let attempts = 0;
  /** Since the last attempt or resume: sound came, or the player at least set out to play. */
  let hasPlayed = false;
  let hasStarted = false;
  let pausedAt: number | null = null;
  let isPausedInBackground = false;

  /** While any hold is on, the station is kept but not heard. */
  let holds = 0;
  let heldSince = 0;
  let releaseSilence: (() => void) | null = null;
  let releaseAlarm: (() => void) | null = null;

  const stallTimer = createSoundTimer();
  const retryTimer = createSoundTimer();
  const stableTimer = createSoundTimer();

  function report(phase: RadioPhase, station = snapshot.station) {
    if (phase === snapshot.phase && station === snapshot.station) return;
    snapshot = { phase, station };
    host.onState(snapshot);
  }

  function clearTimers() {
    stallTimer.clear();
    retryTimer.clear();
    stableTimer.clear();
  }

  function detach() {
    subscription += 1;
    unsubscribe();
    unsubscribe = () => {};
  }

  function releasePlayer() {
    detach();
    const released = player;
    player = null;
    released?.release();
  }

  /** The alarm has the sound: the stream goes on unheard. */
  function applyVolume() {
    player?.setVolume(releaseAlarm ? 0 : volume);
  }

  function resolveStation() {
    return snapshot.station && host.resolveStation(snapshot.station.id);
  }

  async function attempt(): Promise<void> {
    if (!isWanted || holds > 0 || isUserPaused) return;
    const station = resolveStation();
    if (!station) return giveUp();
    if (!player && !host.canCreatePlayer()) {
      isWaitingForForeground = true;
      return report("waitingForForeground");
    }
    isWaitingForForeground = false;
    clearTimers();
    detach();
    const isFallback = attempts % 2 === 1 && station.fallbackUrl !== null;
    const address = isFallback ? station.fallbackUrl! : station.streamUrl;
    attempts += 1;
    hasPlayed = false;
    hasStarted = false;
    pausedAt = null;
    isPausedInBackground = false;
    report(!player && attempts === 1 ? "connecting" : "reconnecting", station);
    stallTimer.start(STALL_MS, fail);

    const own = subscription;
    try {
      if (!player) {
        await host.configure();
        if (own !== subscription || !isWanted || holds > 0 || isUserPaused) return;
        if (!host.canCreatePlayer()) return waitForForeground();
      }
      connect(station, address);
    } catch {
      if (own === subscription) failOrWait();
    }
  }

  /** A fresh connection with all its attempts. */
  function restart() {
    attempts = 0;
    void attempt();
  }

  function connect(station: QuranRadioStation, address: string) {
    const connected = player ?? host.createPlayer();
    player = connected;
    const own = subscription;
    unsubscribe = connected.subscribe((status) => {
      if (own === subscription) follow(status);
      runDueSoundTimers();
    });
    connected.setSource(address);
    applyVolume();
    connected.setLockScreen(host.metadata(station));
    connected.play();
  }

  function waitForForeground() {
    clearTimers();
    isWaitingForForeground = true;
    attempts = 0;
    report("waitingForForeground");
  }

  function failOrWait() {
    if (host.canCreatePlayer() || host.isAlarmHoldingAudio()) fail();
    else waitForForeground();
  }

  function fail() {
    if (!isWanted || holds > 0 || retryTimer.isRunning() || snapshot.phase === "paused") return;
    clearTimers();
    if (host.isAlarmHoldingAudio()) return holdForAlarm();
    if (!player) detach();
    const station = resolveStation();
    if (!station) return giveUp();
    // Attempts without pauses between them are soon used up, and say little of the station.
    if (attempts >= (station.fallbackUrl ? 4 : 2)) return host.canWait() ? giveUp() : waitForForeground();
    report("reconnecting");
    if (attempts === 0 || !host.canWait()) void attempt();
    else retryTimer.start(attempts * RETRY_STEP_MS, attempt);
  }

  function giveUp() {
    isWanted = false;
    clearTimers();
    releasePlayer();
    report("error");
  }

  function follow(status: AudioStatus) {
    const { phase } = status;
    const isUnderWay = phase === "playing" || phase === "buffering";
    if (holds > 0) {
      if (releaseAlarm && isUnderWay) endAlarmHold();
      if (holds > 0 && phase === "playing") player?.pause();
      return;
    }
    if (phase === "failed" || phase === "ended") return fail();
    if (isUserPaused) {
      if (phase !== "playing") return;
      // Resumed from outside the app, by the lock screen for example.
      isUserPaused = false;
    }
    if (isUnderWay) hasStarted = true;

    if (phase === "paused") {
      if (hasStarted) handleSystemPause();
    } else if (isUnderWay && snapshot.phase === "paused" && isStale(pausedAt)) {
      restart();
    } else if (phase === "playing") {
      handlePlaying();
    } else {
      handleBuffering(isUnderWay);
    }
  }

  function handlePlaying() {
    stallTimer.clear();
    retryTimer.clear();
    hasPlayed = true;
    report("playing");
    if (attempts > 0 && !stableTimer.isRunning()) {
      stableTimer.start(RADIO_STABLE_PLAYBACK_MS, () => {
        if (snapshot.phase === "playing") attempts = 0;
      });
    }
  }

  function handleBuffering(isUnderWay: boolean) {
    stableTimer.clear();
    const isPaused = snapshot.phase === "paused";
    if (isPaused && !isUnderWay) return;
    if (hasPlayed || isPaused) report("reconnecting");
    if (!stallTimer.isRunning() && !retryTimer.isRunning()) stallTimer.start(STALL_MS, fail);
  }

  function handleSystemPause() {
    if (host.isAlarmHoldingAudio()) holdForAlarm();
    else markPaused();
  }

  function markPaused() {
    if (snapshot.phase !== "paused") {
      pausedAt = Date.now();
      isPausedInBackground = !host.canCreatePlayer();
    }
    clearTimers();
    report("paused");
  }

  function hold(phase: "interrupted" | "silenced", pausesPlayer = true): () => void {
    if (!isWanted || snapshot.phase === "paused") return () => {};
    if (holds === 0) heldSince = Date.now();
    holds += 1;
    clearTimers();
    report(phase);
    if (pausesPlayer) player?.pause();

    const own = run;
    let isHeld = true;
    return () => {
      if (!isHeld) return;
      isHeld = false;
      if (own !== run || !isWanted) return;
      holds = Math.max(0, holds - 1);
      if (holds > 0) return report(releaseSilence ? "silenced" : "interrupted");
      if (isUserPaused) return;
      report("reconnecting");
      hasPlayed = false;
      hasStarted = false;
      if (isStale(heldSince)) restart();
      else continuePlaying();
    };
  }

  function continuePlaying() {
    const phase = player?.status().phase;
    // A stream that has broken off does not go on by itself.
    if (!player || phase === "failed" || phase === "ended") return void attempt();
    applyVolume();
    stallTimer.start(STALL_MS, fail);
    try {
      player.play();
    } catch {
      failOrWait();
    }
  }

  function holdForAlarm() {
    if (releaseAlarm || !isWanted || snapshot.phase === "paused") return;
    releaseAlarm = hold("interrupted", false);
    applyVolume();
  }

  function endAlarmHold() {
    const release = releaseAlarm;
    releaseAlarm = null;
    release?.();
    if (holds > 0) player?.pause();
  }

  function dropAlarmHold() {
    if (!releaseAlarm) return;
    releaseAlarm = null;
    holds = Math.max(0, holds - 1);
    applyVolume();
  }

  function reset() {
    run += 1;
    clearTimers();
    releasePlayer();
    attempts = 0;
    holds = 0;
    releaseSilence = null;
    releaseAlarm = null;
    isWaitingForForeground = false;
    isUserPaused = false;
  }

  function stop() {
    isWanted = false;
    reset();
    report("idle");
  }

  return {
    get: () => snapshot,
    /** Without a station, the last one again. */
    start(station = snapshot.station) {
      if (isDisposed) return;
      reset();
      isWanted = true;
      report("connecting", station);
      if (volume < RADIO_SILENT_VOLUME) releaseSilence = hold("silenced");
      else void attempt();
    },
    stop,
    pause() {
      if (!isWanted || snapshot.phase === "paused") return;
      isUserPaused = true;
      isWaitingForForeground = false;
      dropAlarmHold();
      player?.pause();
      markPaused();
    },
    resume() {
      if (!isWanted || snapshot.phase !== "paused") return;
      isUserPaused = false;
      hasPlayed = false;
      hasStarted = false;
      if (volume < RADIO_SILENT_VOLUME) {
        report(releaseSilence ? "silenced" : "reconnecting");
        releaseSilence ??= hold("silenced");
        // The pause counts too when the volume rises again.
        heldSince = pausedAt ?? 0;
      } else if (!player || isStale(pausedAt)) {
        restart();
      } else {
        report("reconnecting");
        continuePlaying();
      }
    },
    setVolume(value: number) {
      volume = clamp(value, 0, 1);
      applyVolume();
      if (volume < RADIO_SILENT_VOLUME) {
        if (!releaseSilence && isWanted && snapshot.phase !== "paused") releaseSilence = hold("silenced");
        return;
      }
      const release = releaseSilence;
      releaseSilence = null;
      release?.();
    },
    /** Silences the station until the answer is called. */
    interrupt: () => hold("interrupted"),
    /** The app has left the front. */
    background() {
      if (!host.canWait()) retryTimer.finish();
    },
    /** The app is in front again. */
    foreground() {
      if (releaseAlarm && !host.isAlarmHoldingAudio()) endAlarmHold();
      else if (isWaitingForForeground) void attempt();
      else if (snapshot.phase === "paused" && isPausedInBackground) restart();
    },
    alarmChanged() {
      if (releaseAlarm && !host.isAlarmHoldingAudio()) endAlarmHold();
    },
    /** The stations have changed: one that is gone may finish what it plays. */
    reconcile() {
      const { phase, station } = snapshot;
      if (station && !resolveStation() && phase !== "playing" && phase !== "paused") stop();
    },
    dispose() {
      stop();
      isDisposed = true;
    },
  };
}

function isStale(since: number | null): boolean {
  return since === null || Date.now() - since >= RADIO_STALE_PAUSE_MS;
}
