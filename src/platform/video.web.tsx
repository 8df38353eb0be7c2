/*
 * Plays video in a browser through an HTML video element that can outlive the view showing it.
 * `createPlayer` keeps its state in a closure: element events and method calls go through
 * `setStatus` and `setPlaying`, which pass real changes on to the listeners. `setSource` drops the
 * old source before it gives the element a new address, and its promise settles by the element's
 * events, a failed file lookup or the next change of source. `VideoView` looks the element up in a
 * shared `WeakMap` and puts it into its frame, so it can show only players made here.
 */
import { Asset } from "expo-asset";
import { useEffect, useRef } from "react";
import { View } from "react-native";
import { files } from "./files";
import type { VideoPlayer, VideoPlayerOptions, VideoService, VideoSource, VideoViewProps } from "./video";
import { createVideoEvents, type VideoStatus } from "./videoEvents";

/** A player owns its element, so that it can load before a view shows it. */
const elements = new WeakMap<VideoPlayer, HTMLVideoElement>();

export const video: VideoService = { createPlayer };

function createPlayer(options: VideoPlayerOptions = {}): VideoPlayer {
  const element = document.createElement("video");
  element.loop = options.loop ?? false;
  element.muted = options.muted ?? false;
  element.playsInline = true;
  element.preload = "auto";
  element.disablePictureInPicture = true;
  // Only an explicit `casts: false` turns casting off; leaving the option out keeps it possible.
  element.disableRemotePlayback = options.casts === false;
  element.dir = "ltr";
  element.style.cssText = "position:absolute;inset:0;width:100%;height:100%";

  const events = createVideoEvents();
  let status: VideoStatus = "idle";
  let isPlaying = false;
  let isReleased = false;
  let lastPosition = 0;
  let positionInterval = options.positionInterval ?? 0;
  let ticking: ReturnType<typeof setInterval> | undefined;
  let objectAddress: string | null = null;
  /** The newest `setSource`; what belongs to an earlier one is dropped. */
  let loading: { resolve(): void; reject(error: unknown): void } | null = null;

  const reportPosition = () => events.emit("position", element.currentTime);

  // Repeats stop here: `canplay` and then `playing` both ask for "ready", but listeners hear it
  // once.
  function setStatus(next: VideoStatus) {
    if (next === status) return;
    status = next;
    events.emit("status", next);
  }

  function tick() {
    clearInterval(ticking);
    if (isPlaying && positionInterval > 0) ticking = setInterval(reportPosition, positionInterval);
  }

  // A stop tells the exact position before "playing", as the timer may have fired a while ago.
  // `setSource`, `fail` and `release` change the status first, so no position is told for a source
  // that is lost.
  function setPlaying(next: boolean) {
    if (next === isPlaying) return;
    isPlaying = next;
    tick();
    if (!next && positionInterval > 0 && status === "ready") reportPosition();
    events.emit("playing", next);
  }

  // After `loadedmetadata` the promise is already resolved and the rejection does nothing; a later
  // failure is then told by the status alone.
  function fail(error: unknown) {
    loading?.reject(error);
    setStatus("error");
    setPlaying(false);
  }

  const handlers: Record<string, () => void> = {
    loadedmetadata: () => loading?.resolve(),
    loadeddata: () => events.emit("firstFrame", undefined),
    canplay: () => setStatus("ready"),
    waiting: () => setStatus("loading"),
    playing() {
      setStatus("ready");
      setPlaying(!element.paused);
    },
    pause() {
      // The event arrives after the fact, so a film that was started again meanwhile must not be
      // told as stopped.
      if (!element.paused) return;
      // A paused film waits for nothing.
      if (element.readyState > 0) setStatus("ready");
      setPlaying(false);
    },
    seeked: reportPosition,
    ended: () => events.emit("end", undefined),
    error: () => fail(new Error(element.error?.message || "The video cannot be played")),
  };
  for (const [name, handle] of Object.entries(handlers)) {
    element.addEventListener(name, () => {
      // Only `setSource` leads out of "idle" and "error". Without this test a late `canplay` could
      // turn a failed or released player "ready" again.
      if (status !== "idle" && status !== "error") handle();
    });
  }

  // The earlier promise is resolved, not rejected, so its caller neither hangs nor sees an error.
  // Taking `src` away does not unload the film by itself; `load` does, and only then is the object
  // address given back.
  function dropSource() {
    loading?.resolve();
    loading = null;
    element.pause();
    element.removeAttribute("src");
    element.load();
    if (objectAddress) files.release(objectAddress);
    objectAddress = null;
  }

  const player: VideoPlayer = {
    status: () => status,
    isPlaying: () => isPlaying,
    // `release` empties the element, which sets its time back to 0. A player released at 12.5
    // seconds goes on answering 12.5.
    position: () => (isReleased ? lastPosition : element.currentTime),
    // The element says NaN before the metadata is there and Infinity for a stream without end;
    // both become null.
    duration: () => (element.duration > 0 && Number.isFinite(element.duration) ? element.duration : null),
    on: events.on,
    setSource: (source) =>
      new Promise((resolve, reject) => {
        if (isReleased) return resolve();
        dropSource();
        setStatus(source === null ? "idle" : "loading");
        setPlaying(false);
        if (source === null) return resolve();
        // This object also marks the source. If A is replaced by B while A's file is still being
        // looked up, `own` no longer equals `loading`, so A's address is released and its error
        // ignored.
        const own = (loading = { resolve, reject });
        const uri = uriOf(source);
        if (!uri.startsWith("file://")) return void (element.src = uri);
        files
          .playable(uri)
          .then((playable) => {
            if (!playable) throw new Error(`There is no file ${uri}`);
            if (own === loading) element.src = objectAddress = playable;
            else files.release(playable);
          })
          .catch((error: unknown) => own === loading && fail(error));
      }),
    play() {
      if (status === "idle" || status === "error") return;
      // The refusal comes later, when another source may be set; it is told only if the source is
      // still the one `play` was called for.
      const started = loading;
      element.play().catch((error: DOMException) => {
        // Any other failure comes as the element's own event.
        if (started === loading && error.name === "NotAllowedError") events.emit("refused", undefined);
      });
    },
    pause: () => element.pause(),
    seek: (seconds) => void (element.currentTime = seconds),
    setRate(rate) {
      // A new source starts at the default rate.
      element.defaultPlaybackRate = rate;
      element.playbackRate = rate;
    },
    setLoop: (loop) => void (element.loop = loop),
    setMuted: (muted) => void (element.muted = muted),
    // The element throws on a volume outside 0 to 1, so 1.4 becomes 1 and -0.2 becomes 0.
    setVolume: (volume) => void (element.volume = Math.min(1, Math.max(0, volume))),
    // A page has no say in how the device mixes its sound.
    setMixing: () => undefined,
    setPositionInterval(ms) {
      positionInterval = ms;
      tick();
    },
    // The order matters: the position is read before the source goes, and the listeners are
    // cleared before the state changes, so they hear nothing of the release. `setPlaying` also
    // stops the timer.
    release() {
      if (isReleased) return;
      lastPosition = element.currentTime;
      isReleased = true;
      events.clear();
      setStatus("idle");
      setPlaying(false);
      dropSource();
    },
  };
  elements.set(player, element);
  return player;
}

function uriOf(source: VideoSource): string {
  if (typeof source === "number") return Asset.fromModule(source).uri;
  return typeof source === "string" ? source : source.uri;
}

const NO_EXTRAS = "nodownload noplaybackrate noremoteplayback";

export function VideoView(props: VideoViewProps) {
  const { player, fit = "contain", controls = false, accessibilityLabel, onFullScreenChange, style } = props;
  const { allowsFullScreen = true } = props;
  const frame = useRef<View>(null);

  // Taking the element out of the page pauses it but keeps its source loaded, so another view can
  // show the same player later.
  useEffect(() => {
    const element = elements.get(player)!;
    (frame.current as unknown as HTMLElement).append(element);
    return () => element.remove();
  }, [player]);

  // Kept apart from the effect above, so that a new `fit` or callback does not take the element
  // out of the page and stop the film.
  useEffect(() => {
    const element = elements.get(player)!;
    element.style.objectFit = fit;
    element.controls = controls;
    element.setAttribute("controlslist", allowsFullScreen ? NO_EXTRAS : `${NO_EXTRAS} nofullscreen`);
    element.ariaLabel = accessibilityLabel ?? null;
    const report = () => onFullScreenChange?.(document.fullscreenElement === element);
    element.addEventListener("fullscreenchange", report);
    return () => element.removeEventListener("fullscreenchange", report);
  }, [player, fit, controls, allowsFullScreen, accessibilityLabel, onFullScreenChange]);

  return (
    <View
      aria-hidden={!controls && !accessibilityLabel}
      ref={frame}
      style={[{ overflow: "hidden" }, style, !controls && { pointerEvents: "none" }]}
    />
  );
}
