import { type AudioPlayer, audio } from "@/platform/audio";
import { createAmbientPlaybackObserver } from "@/sound/library/ambientPlaybackObserver";
import { bundledSoundSources } from "@/sound/library/bundledSoundSources";
import { isBundledSoundId } from "@/sound/library/soundIds";
import { bundledAudioPlayerOptions, playAudioPlayer } from "@/sound/session/audioPlayers";
import { runDueSoundTimers } from "@/sound/session/soundTimer";
import { isTimerAlarmHoldingAudio } from "@/sound/session/timerAlarmAudio";

interface Options {
  /** Null when the sound is not on the device. */
  fileOf: (id: string) => string | null;
  /** All that makes a sound louder or quieter, in one number. */
  volumeOf: (id: string) => number;
  onAudibleChange: (isAudible: boolean) => void;
  onError: (id: string) => void;
}

/** One looping player for each sound. Only here are players started, paused and made louder. */
export function createMixPlayers({ fileOf, volumeOf, onAudibleChange, onError }: Options) {
  const players = new Map<string, AudioPlayer>();
  /** Told to play; the system may have paused them since. */
  const started = new Set<string>();
  /** Paused by the timer's alarm, so that they go on after it. What another app paused stays paused. */
  const silencedByAlarm = new Set<string>();
  const observer = createAmbientPlaybackObserver({
    onAudibleChange,
    isCounted: (id) => started.has(id) && volumeOf(id) > 0,
    onPlayerError: onError,
  });

  function getPlayer(id: string): AudioPlayer | null {
    const existing = players.get(id);
    const source = bundledSoundSources[id] ?? fileOf(id);
    if (existing || source === null) return existing ?? null;
    const player = audio.createPlayer({
      ...bundledAudioPlayerOptions,
      source,
      loop: true,
      volume: volumeOf(id),
    });
    players.set(id, player);
    player.subscribe(({ phase }) => {
      // After a call the device resumes what it had paused, also what has been turned off meanwhile.
      if (phase === "playing" && !started.has(id)) player.pause();
      if (phase === "paused" && started.has(id) && isTimerAlarmHoldingAudio()) silencedByAlarm.add(id);
      runDueSoundTimers();
    });
    observer.watch(id, player);
    return player;
  }

  function start(id: string): boolean {
    const player = getPlayer(id);
    if (!player) return false;
    started.add(id);
    silencedByAlarm.delete(id);
    player.setVolume(volumeOf(id));
    return playAudioPlayer(player, `ambient sound ${id}`);
  }

  function pause(id: string) {
    started.delete(id);
    silencedByAlarm.delete(id);
    players.get(id)?.pause();
  }

  function release(id: string) {
    pause(id);
    observer.forget(id);
    players.get(id)?.release();
    players.delete(id);
  }

  return {
    /** The built-in sounds are made ready, so that a press is heard at once. */
    prepare: () => Object.keys(bundledSoundSources).forEach(getPlayer),
    /**
     * Lets exactly these sounds be heard. What plays already is left alone unless `again`. Answers
     * whether all could start.
     */
    follow(ids: readonly string[], again = false): boolean {
      for (const id of [...started]) if (!ids.includes(id)) pause(id);
      const results = ids.map((id) => (!again && started.has(id)) || start(id));
      observer.refresh();
      return results.every(Boolean);
    },
    /** Downloaded sounds that are off keep no player. */
    releaseAllBut(ids: readonly string[]) {
      for (const id of players.keys()) if (!isBundledSoundId(id) && !ids.includes(id)) release(id);
    },
    release,
    applyVolumes() {
      for (const [id, player] of players) player.setVolume(volumeOf(id));
      observer.refresh();
    },
    restartAfterAlarm() {
      for (const id of silencedByAlarm) start(id);
    },
    /** Null when the sound is not on the device. */
    get: getPlayer,
    isStarted: (id: string) => started.has(id),
    /** Sounds were started, and the system has paused every one. */
    isInterrupted: () =>
      started.size > 0 && [...started].every((id) => players.get(id)?.status().phase === "paused"),
    dispose() {
      observer.dispose();
      for (const player of players.values()) player.release();
    },
  };
}
