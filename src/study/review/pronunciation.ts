/*
 * Plays a short clip and makes sure that it ends and gives back its player, whatever ends it. A
 * new clip, the time limit, recitation playback, leaving the app, a failure and the natural end
 * all lead to the same `stop`. The module holds the current clip's `stop`, through which the next
 * call or a caller outside ends it.
 */
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { audio } from "@/platform/audio";
import type { AudioStatus } from "@/platform/playback";
import { bundledAudioPlayerOptions, playAudioPlayer } from "@/sound/session/audioPlayers";
import { isAudioCaptureActive } from "@/sound/session/audioSession";
import { subscribeRecitationPlayback } from "@/sound/session/recitationPolicy";

const LONGEST_MS = 15_000;

/** One clip at a time in the whole app. */
let stopPlaying: (() => void) | null = null;

export function stopPronunciation(): void {
  stopPlaying?.();
}

const mayPlay = () => getAppActivity() === "active" && !isAudioCaptureActive();

/** False when it was refused, or there is no player to be had. */
export function playPronunciation(uri: string): boolean {
  // Comes before the check, so a refused request still silences the clip that was playing.
  stopPronunciation();
  if (!mayPlay()) return false;
  const timer = setTimeout(stop, LONGEST_MS);
  const cleanups = [
    () => clearTimeout(timer),
    subscribeRecitationPlayback(stop),
    onAppActivityChange((activity) => activity !== "active" && stop()),
  ];
  stopPlaying = stop;

  // Forgets itself only if it is still the current clip, so a late call cannot clear a newer one.
  // `splice(0)` empties the list before the first step runs, so a repeated or nested call finds
  // nothing left to do.
  function stop(): void {
    if (stopPlaying === stop) stopPlaying = null;
    for (const cleanUp of cleanups.splice(0)) {
      try {
        cleanUp();
      } catch {
        // The other steps must still be taken.
      }
    }
  }

  try {
    const player = audio.createPlayer({ ...bundledAudioPlayerOptions, source: uri, loop: false });
    let hasStarted = false;
    // Runs at every status but starts playback once, when loading is over. Permission is asked
    // again then, since the app may have left the foreground or the microphone opened while the
    // clip loaded.
    const follow = ({ phase, justFinished }: AudioStatus) => {
      if (justFinished || phase === "failed") return stop();
      if (hasStarted || phase === "idle" || phase === "loading") return;
      hasStarted = true;
      if (!mayPlay() || !playAudioPlayer(player, "pronunciation")) stop();
    };
    // The order counts: unsubscribing first keeps the pause from reporting back to `follow`, and
    // the player is released last.
    cleanups.push(
      player.subscribe(follow),
      () => player.pause(),
      () => player.release(),
    );
    // The player may already be past loading, in which case no later status need come to start it.
    follow(player.status());
    return true;
  } catch {
    stop();
    return false;
  }
}
