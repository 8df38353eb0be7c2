/*
 * Mixes two looped or one-off players through two moving levels: `gain`, shared by both, and
 * `duck`, which lowers the music alone. The methods set flags and targets, and a single interval
 * carries the levels there, stops itself and pauses the players if the gain has reached zero.
 * `start` is the one place where players are made, and it needs the sound to be wanted, allowed,
 * not finishing, and the app to be active. Call `hold` first and its returned function last.
 */
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { audio, type AudioPlayer } from "@/platform/audio";
import { bundledAudioPlayerOptions } from "@/sound/session/audioPlayers";
import { isAudioCaptureActive } from "@/sound/session/audioSession";
import lakeSound from "@assets/sounds/onboarding-story-lake.m4a";
import musicSound from "@assets/sounds/onboarding-story-music.m4a";

const TICK_MS = 50;
const FADE_IN_MS = 900;
const PAUSE_FADE_MS = 350;
const DUCK_STEP = 0.1;
const DUCKS = { voice: 0.2, shot: 0.45, none: 1 };
const VOLUMES = { music: 0.75, lake: 0.5 };

/** The music, which plays once, and the lake, which goes round. They fade together; only the music gives way. */
export function createStorySound() {
  let music: AudioPlayer | null = null;
  let lake: AudioPlayer | null = null;
  const gain = { value: 0, target: 0, step: 0 };
  const duck = { value: 1, target: 1, step: DUCK_STEP };
  // `finishing` marks the last fade: until `play` clears it, `start` refuses and `pause` leaves
  // the fade alone.
  const is = { wanted: false, finishing: false, released: false, on: false, shot: false, voice: false };
  let ticking: ReturnType<typeof setInterval> | undefined;

  function setVolumes() {
    quietly(() => music?.setVolume(gain.value * VOLUMES.music * duck.value));
    quietly(() => lake?.setVolume(gain.value * VOLUMES.lake));
  }

  function pausePlayers() {
    for (const player of [music, lake]) quietly(() => player?.pause());
  }

  function stopTicking() {
    clearInterval(ticking);
    ticking = undefined;
  }

  function tick() {
    // Both levels are stepped before the check; joining the calls with `&&` would hold the duck
    // back until the gain had arrived.
    const hasArrived = [approach(gain), approach(duck)].every(Boolean);
    setVolumes();
    if (!hasArrived) return;
    stopTicking();
    if (gain.value === 0) pausePlayers();
  }

  function ramp() {
    // A running interval is kept, so new targets are picked up by the next tick instead of a
    // second timer.
    if (!is.released) ticking ??= setInterval(tick, TICK_MS);
  }

  function fadeTo(level: number, ms: number) {
    gain.target = level;
    // The step depends on the way left: 0 to 1 in 900 ms takes 18 ticks of 1/18. Under 50 ms it is
    // still one whole tick.
    gain.step = Math.abs(level - gain.value) / Math.max(1, ms / TICK_MS);
    ramp();
  }

  function start() {
    if (is.released || is.finishing || !is.on || !is.wanted) return;
    if (getAppActivity() !== "active" || isAudioCaptureActive()) return;
    try {
      music ??= audio.createPlayer({ ...bundledAudioPlayerOptions, source: musicSound, volume: 0 });
      lake ??= audio.createPlayer({ ...bundledAudioPlayerOptions, source: lakeSound, volume: 0, loop: true });
      // Music that is over is left out, so a later `play` brings back the lake alone.
      for (const player of isOver(music) ? [lake] : [music, lake]) {
        if (player.status().phase !== "playing") player.play();
      }
      setVolumes();
      fadeTo(1, FADE_IN_MS);
    } catch {
      // A failure here silences the story until `hold` is called again, as `start` refuses once
      // released.
      release();
    }
  }

  function release() {
    is.released = true;
    stopTicking();
    pausePlayers();
    for (const player of [music, lake]) quietly(() => player?.release());
    music = lake = null;
  }

  function giveWay(reason: "shot" | "voice", holds: boolean) {
    if (is[reason] === holds) return;
    is[reason] = holds;
    // The voice outranks the shot. As both flags are kept, a voice that ends during a shot returns
    // the music to 0.45, not to 1.
    duck.target = DUCKS[is.voice ? "voice" : is.shot ? "shot" : "none"];
    ramp();
  }

  return {
    play() {
      is.wanted = true;
      is.finishing = false;
      start();
    },
    pause() {
      is.wanted = false;
      if (!is.finishing) fadeTo(0, PAUSE_FADE_MS);
    },
    fadeOut(ms: number) {
      is.wanted = false;
      is.finishing = true;
      fadeTo(0, ms);
    },
    duckForShot: (running: boolean) => giveWay("shot", running),
    duckForVoice: (speaking: boolean) => giveWay("voice", speaking),
    allow(on: boolean) {
      if (is.on === on) return;
      is.on = on;
      if (on) start();
      else fadeTo(0, PAUSE_FADE_MS);
    },
    /** It may sound until the returned function is called, which lets the players go. */
    hold() {
      is.released = false;
      const unsubscribe = onAppActivityChange((activity) => {
        if (activity === "active") return;
        // The target goes to zero as well, or a running fade would climb again in the background.
        // The next start fades in from silence.
        gain.value = gain.target = 0;
        pausePlayers();
        setVolumes();
      });
      return () => {
        unsubscribe();
        release();
      };
    },
  };
}

/** One step towards the target; true once it is there. */
function approach(level: { value: number; target: number; step: number }): boolean {
  const left = level.target - level.value;
  // The steps add up to a hair less than the whole way.
  level.value =
    Math.abs(left) <= level.step + 1e-9 ? level.target : level.value + Math.sign(left) * level.step;
  // Exact equality works because the last step assigns the target: 1 to 0.45 takes five steps of
  // 0.1, then the remaining 0.05.
  return level.value === level.target;
}

function isOver(player: AudioPlayer): boolean {
  const { phase, position, duration } = player.status();
  return phase === "ended" || (duration !== null && position >= duration - 0.2);
}

/** The story is whole without its sound. */
function quietly(work: () => void) {
  try {
    work();
  } catch {}
}
