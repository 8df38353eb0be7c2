import { Asset } from "expo-asset";
import type { AudioPlayer, AudioPlayerOptions, AudioService, AudioSource, LockScreenInfo } from "./audio";
import { files } from "./files";
import { claimLockScreen, leaveLockScreen } from "./lockScreenClaims";
import { LoopingAudio, type MediaOutput } from "./loopingAudio";
import type { AudioPhase, AudioStatus } from "./playback";
import { SILENT } from "./playback";

export const audio: AudioService = {
  createPlayer,
  // A page has no say in how the device mixes its sound.
  setMode: async () => undefined,
};

function createPlayer(options: AudioPlayerOptions = {}): AudioPlayer {
  const { updateInterval = 500, loop = false } = options;
  let element = createElement();

  const listeners = new Set<(status: AudioStatus) => void>();
  let status = SILENT;
  let wanted = false;
  let rate = 1;
  /** Counts the sources; what belongs to an earlier one is dropped. */
  let revision = 0;
  let objectAddress: string | null = null;
  let ticking: ReturnType<typeof setInterval> | undefined;

  function createElement(): MediaOutput {
    const created = new Audio();
    created.loop = loop;
    return created;
  }

  function report(change: Partial<AudioStatus>) {
    const { duration, currentTime } = element;
    status = {
      ...status,
      position: currentTime,
      duration: duration > 0 && Number.isFinite(duration) ? duration : null,
      justFinished: false,
      ...change,
    };
    clearInterval(ticking);
    if (status.phase === "playing") ticking = setInterval(() => report({}), updateInterval);
    for (const listener of [...listeners]) listener(status);
  }

  function fail(error: string) {
    wanted = false;
    stopWaiting(start);
    report({ phase: "failed", error, waitsForTouch: false });
  }

  /** Asks the element for sound; what comes of it is told by the element's own events. */
  function start() {
    const started = revision;
    element.play().catch((error: DOMException) => {
      if (started !== revision || !wanted) return;
      if (error.name === "NotAllowedError") {
        waitForTouch(start);
        report({ phase: "paused", waitsForTouch: true });
      } else if (error.name !== "AbortError") {
        fail(error.message);
      }
    });
  }

  const phases: Record<string, () => AudioPhase | null> = {
    canplay: () => (status.phase === "loading" ? "ready" : null),
    waiting: () => (wanted ? "buffering" : null),
    playing() {
      // Also when the system's own controls started it.
      wanted = true;
      return "playing";
    },
    pause() {
      if (element.ended || !wanted) return null;
      wanted = false;
      return "paused";
    },
    ended() {
      wanted = false;
      return "ended";
    },
  };

  function follow(followed: MediaOutput) {
    for (const [event, phase] of Object.entries(phases)) {
      followed.addEventListener(event, () => {
        const next = followed === element ? phase() : null;
        if (next === null || status.phase === "failed" || status.phase === "idle") return;
        report({ phase: next, justFinished: next === "ended", waitsForTouch: false });
      });
    }
    followed.addEventListener("error", () => {
      if (followed === element && element.error && status.phase !== "idle")
        fail(element.error.message || `media error ${element.error.code}`);
    });
  }

  /** The kind of output depends on the source; all that was set goes over to the next one. */
  function changeOutput(next: MediaOutput) {
    next.volume = element.volume;
    next.playbackRate = rate;
    element = next;
    follow(next);
  }
  element.volume = options.volume ?? 1;
  follow(element);

  function dropSource() {
    revision += 1;
    stopWaiting(start);
    if (objectAddress) files.release(objectAddress);
    objectAddress = null;
    element.removeAttribute("src");
  }

  async function load(source: AudioSource) {
    const loading = revision;
    try {
      const address = await resolveAddress(source);
      if (loading !== revision) {
        if (address.startsWith("blob:")) files.release(address);
        return;
      }
      if (address.startsWith("blob:")) objectAddress = address;
      const goesRound = loop && (await isShortSound(source));
      if (loading !== revision) return;
      if (goesRound !== element instanceof LoopingAudio)
        changeOutput(goesRound ? new LoopingAudio() : createElement());
      // A new source starts at the default rate.
      element.defaultPlaybackRate = rate;
      element.src = address;
      if (wanted) start();
    } catch (error) {
      if (loading === revision) fail(String(error));
    }
  }

  const player: AudioPlayer = {
    status: () => status,
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    setSource(source) {
      wanted = false;
      dropSource();
      if (source === null) element.load();
      status = SILENT;
      report({ phase: source === null ? "idle" : "loading", position: 0, duration: null });
      if (source !== null) void load(source);
    },
    play() {
      if (wanted || status.phase === "idle" || status.phase === "failed") return;
      wanted = true;
      report({ phase: "buffering" });
      if (element.src) start();
    },
    pause() {
      const running = wanted;
      wanted = false;
      stopWaiting(start);
      element.pause();
      if (running) report({ phase: "paused", waitsForTouch: false });
    },
    async seek(seconds) {
      element.currentTime = seconds;
      report(status.phase === "ended" ? { phase: "paused" } : {});
    },
    setVolume: (volume) => void (element.volume = Math.min(1, Math.max(0, volume))),
    setRate(next) {
      rate = next;
      element.playbackRate = next;
    },
    setLockScreen(info) {
      if (info) claimLockScreen(player, () => showControls(player, info));
      else leaveLockScreen(player, () => showControls(player, null));
    },
    release() {
      player.setLockScreen(null);
      clearInterval(ticking);
      listeners.clear();
      wanted = false;
      status = SILENT;
      dropSource();
      element.load();
    },
  };
  if (options.source != null) player.setSource(options.source);
  return player;
}

function showControls(player: AudioPlayer, info: LockScreenInfo | null) {
  const session = navigator.mediaSession;
  if (!session) return;
  const artwork = info?.artwork ? [{ src: info.artwork }] : [];
  session.metadata = info && new MediaMetadata({ title: info.title, artist: info.artist, artwork });
  session.setActionHandler("play", info && player.play);
  session.setActionHandler("pause", info && player.pause);
}

/** A longer one would fill the memory once decoded, and its seam is rare. */
const SHORT_SOUND_BYTES = 2 * 1024 * 1024;

/** The app's own loops, which the bundler names by their path, and small files on the device. */
async function isShortSound(source: AudioSource): Promise<boolean> {
  if (typeof source === "number") return true;
  const uri = typeof source === "string" ? source : source.uri;
  if (uri.startsWith("/")) return true;
  return uri.startsWith("file://") && ((await files.size(uri)) ?? Infinity) <= SHORT_SOUND_BYTES;
}

async function resolveAddress(source: AudioSource): Promise<string> {
  if (typeof source === "number") return Asset.fromModule(source).uri;
  const { uri, headers } = typeof source === "string" ? { uri: source } : source;
  if (uri.startsWith("file://")) {
    const playable = await files.playable(uri);
    if (!playable) throw new Error(`There is no file ${uri}`);
    return playable;
  }
  if (!headers) return uri;
  // The media element sends no headers of ours.
  const response = await fetch(uri, { headers });
  if (!response.ok) throw new Error(`HTTP ${response.status}`);
  return URL.createObjectURL(await response.blob());
}

/** Starts that the browser refused because nobody has touched the page yet. */
const refused = new Set<() => void>();
const TOUCHES = ["pointerdown", "pointerup", "keydown"] as const;

function waitForTouch(start: () => void) {
  if (refused.size === 0) for (const touch of TOUCHES) document.addEventListener(touch, startRefused, true);
  refused.add(start);
}

function stopWaiting(start: () => void) {
  refused.delete(start);
  if (refused.size === 0)
    for (const touch of TOUCHES) document.removeEventListener(touch, startRefused, true);
}

function startRefused() {
  for (const start of [...refused]) {
    stopWaiting(start);
    start();
  }
}
