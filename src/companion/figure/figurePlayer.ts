/*
 * Keeps the figure's state in closure variables and publishes it as layers to draw. Inputs,
 * reports from the view and timers change that state, and one reconciling pass then brings pose,
 * base, timers and the published layers into line. The base is the lasting picture; a shot plays
 * over it once and may change the pose, which in turn picks the next base. Creating the player
 * starts no timers, so the first inputs must be sent even if they are unchanged.
 */
import { changeFields, createSignal } from "@/core/state/signal";
import type { FigureInputs, FigurePosture } from "./figureInputs";
import { type Clock, createKeyedTimers } from "./keyedTimers";
import {
  type BaseClip,
  type Book,
  IDLE_SHOTS,
  randomWait,
  type ShotClip,
  VIDEO_WYLA_CLIP_MS,
  VIDEO_WYLA_CLOSE_DELAY_MS,
  VIDEO_WYLA_DEFERRED_MS,
  VIDEO_WYLA_FADE_MS,
  VIDEO_WYLA_HEED_HOLD_MS,
  VIDEO_WYLA_LISTEN_DELAY_MS,
  VIDEO_WYLA_SWAP_TIMEOUT_MS,
  VIDEO_WYLA_WATCH_MS,
  videoWylaMoveClip,
  videoWylaSeatedShot,
  videoWylaYieldsToVoice,
} from "./wylaClips";

export interface BaseLayer {
  clip: BaseClip;
  /**
   * Names one showing of a clip, not the clip: a new key makes the view start it afresh, and
   * reports under an old key are ignored.
   */
  key: number;
  /**
   * The picture is there, or the wait for it has run out.
   */
  ready: boolean;
}

export interface ShotLayer {
  clip: ShotClip;
  key: number;
  fadeIn: boolean;
  /** "ended" and "leaving" both stay on their frame until the base is ready; the one cuts, the other fades. */
  stage: "loading" | "shown" | "ended" | "leaving";
}

/** What to draw, from the bottom. */
export interface FigureLayers {
  base: BaseLayer;
  /** The base before, until the new one is there. */
  oldBase: BaseLayer | null;
  shot: ShotLayer | null;
  posture: FigurePosture;
}

/** The pose that a shot leaves him in. */
const POSE_AFTER: Partial<Record<ShotClip, { book?: Book; heeding?: boolean }>> = {
  close: { book: "shut" },
  open: { book: "open" },
  up: { heeding: true },
  regard: { heeding: true },
  down: { heeding: false },
  beam: { heeding: false },
};

/**
 * Decides which clips show. A layer goes only when the one under it has its picture, so that he
 * never blinks out. The view tells of pictures and fades through `layerShown` and `layerGone`.
 */
export function createFigurePlayer(first: FigureInputs, clock: Clock, random: () => number) {
  // The timers get the reconciling pass as well, since actions such as starting a shot change only
  // local variables and publish nothing.
  const timers = createKeyedTimers(clock, reconcile);
  let inputs = first;
  // The order of these lines matters: the book needs the inputs, and the first base below needs
  // the pose.
  let pose = { book: wantedBook(), heeding: false };
  let lastKey = 0;
  let base: BaseLayer = { clip: wantedBase(), key: 0, ready: false };
  let oldBase: BaseLayer | null = null;
  let shot: ShotLayer | null = null;
  // Holds a single wish, so a later one replaces it.
  let deferred: { clip: ShotClip; at: number } | null = null;
  // A gesture already present at the start counts as played.
  let lastMoveKey = first.move?.key;
  let lastGlanceAt = -Infinity;
  let nextWatchAt: number | null = null;
  let hasListened = false;
  const layers = createSignal<FigureLayers>({ base, oldBase, shot, posture: posture() });

  function wantedBook(): Book {
    return inputs.working ? "open" : "shut";
  }
  function isReading() {
    return inputs.seated && pose.book === "open";
  }
  function wantedBase(): BaseClip {
    if (isReading()) return pose.heeding ? "heed" : "seat";
    return inputs.live && !inputs.calm ? "idle" : "rest";
  }
  function activeShot() {
    // A leaving shot no longer counts as playing, so a new one may start over it.
    return shot?.stage === "leaving" ? null : shot;
  }
  function posture(): FigurePosture {
    const clip = activeShot()?.clip;
    if (inputs.live && (clip === "open" || clip === "close")) return "moving";
    return isReading() ? "seated" : "standing";
  }
  const isSpeaking = () => inputs.live && inputs.speaking;
  const inPose = (clip: ShotClip) =>
    isReading() ? videoWylaSeatedShot(clip, pose.book, pose.heeding) : clip;

  function start(clip: ShotClip | null, fadeIn = false) {
    if (!clip) return;
    shot = { clip, key: ++lastKey, fadeIn, stage: "loading" };
    if (clip === "glance" || clip === "gaze" || clip === "regard") lastGlanceAt = clock.now();
  }

  /** From the book he first looks up, and smiles then. */
  function perform(wish: ShotClip, fadeIn: boolean) {
    const clip = inPose(wish);
    start(clip, fadeIn);
    // The wish itself is kept, not its seated form, and is translated again when its turn comes.
    // Smile from the book first gives up; once he heeds the user, the same wish becomes beam.
    if (clip === "up" && wish !== "up") deferred = { clip: wish, at: clock.now() };
  }

  function request(wish: ShotClip | null) {
    const clip = wish && inPose(wish);
    if (!wish || !clip || !inputs.live || (isSpeaking() && videoWylaYieldsToVoice(clip))) return;
    const playing = activeShot();
    // A shot that does not yield to the voice is played out first and the wish waits. Any other is
    // replaced at once, and the new one fades in over whatever shot was there.
    if (playing && !videoWylaYieldsToVoice(playing.clip)) deferred = { clip: wish, at: clock.now() };
    else perform(wish, shot !== null);
  }

  /** A shot ends on the base's first frame, so a base that moves begins again. */
  function endShot(stage: "ended" | "leaving") {
    if (!shot || shot.stage === "leaving") return;
    // A loading shot has not been reported as shown. If its time is up, a waiting wish gets its
    // turn; if it is sent away, it is simply dropped.
    if (shot.stage === "loading") return stage === "ended" ? settle() : void (shot = null);
    // The new key restarts the moving base under the shot, which stays on its last frame until
    // that base is ready.
    if (shot.stage === "shown" && base.clip === "idle") base = { ...base, key: ++lastKey, ready: false };
    shot = { ...shot, stage };
  }

  function settle() {
    const waiting = deferred;
    shot = null;
    deferred = null;
    // A wish that has waited too long is dropped rather than played out of place.
    if (waiting && clock.now() - waiting.at < VIDEO_WYLA_DEFERRED_MS) perform(waiting.clip, false);
  }

  function followBase() {
    const clip = wantedBase();
    if (clip === base.clip) return;
    if (base.clip === "idle" && inputs.live) nextWatchAt = clock.now() + VIDEO_WYLA_WATCH_MS.start;
    const isCovered = shot !== null && shot.stage !== "loading";
    // Under a visible shot the change is hidden, so no old base is needed. Otherwise the last base
    // that had its picture stays: if rest gives way before it has loaded, the one before rest is
    // kept.
    oldBase = isCovered ? null : base.ready ? base : oldBase;
    base = { clip, key: ++lastKey, ready: false };
  }

  /** Book and gaze follow the inputs: at once while he stands still, through their shots while live. */
  function followPose() {
    const wantsHeed = inputs.facing || inputs.speaking;
    if (!inputs.live && inputs.seated) pose = { book: wantedBook(), heeding: inputs.working && wantsHeed };
    const playing = activeShot();
    const mayRise = inputs.live && inputs.seated && !playing && !pose.heeding && !inputs.holdPosture;
    if (mayRise && pose.book === "shut" && inputs.working) start("open");
    // Joy puts off closing the book, and so does a shot, as mayRise is false while one plays.
    const closes = mayRise && pose.book === "open" && !inputs.working && !inputs.joyful;

    const mayTurn = inputs.live && isReading();
    // Looking up may cut short a shot that yields to the voice, but waits for the others to end.
    if (mayTurn && wantsHeed && !pose.heeding && (!playing || videoWylaYieldsToVoice(playing.clip)))
      start("up", playing !== null);
    const looksDown = mayTurn && !wantsHeed && pose.heeding && !activeShot();

    // Asks for the active shot anew, because looking up may have begun just above. A null key
    // means that no timer is wanted.
    timers.keep(
      "close",
      closes && !activeShot() ? "close" : null,
      () => VIDEO_WYLA_CLOSE_DELAY_MS,
      () => start("close"),
    );
    timers.keep(
      "down",
      looksDown ? "down" : null,
      () => VIDEO_WYLA_HEED_HOLD_MS,
      () => start("down"),
    );
  }

  function keepBusy() {
    const isFree = inputs.live && shot === null && !inputs.speaking;
    // Forgotten when the user turns away, so he listens once per turn towards him.
    hasListened &&= inputs.facing;
    timers.keep(
      "listen",
      isFree && inputs.facing && !hasListened ? "listen" : null,
      () => VIDEO_WYLA_LISTEN_DELAY_MS,
      listen,
    );

    const isAlone = isFree && !inputs.facing;
    const habit = isAlone && base.clip !== "heed" ? IDLE_SHOTS[base.clip] : null;
    timers.keep(
      "habit",
      habit && habit.clip,
      () => randomWait(habit!, random()),
      () => start(habit!.clip),
    );

    const mayWatch = inputs.live && (base.clip === "rest" || base.clip === "seat");
    // Leaving rest or seat drops the planned look. A mere interruption, such as speech, keeps it,
    // and a time that has passed meanwhile gives a wait of 0.
    if (!mayWatch) nextWatchAt = null;
    const watches = mayWatch && isAlone && !inputs.hidePot;
    if (watches) nextWatchAt ??= clock.now() + randomWait(VIDEO_WYLA_WATCH_MS, random());
    timers.keep(
      "watch",
      watches ? nextWatchAt : null,
      () => Math.max(0, nextWatchAt! - clock.now()),
      watchPot,
    );
  }

  function listen() {
    // Set even if the seated pose has no such shot, or the timer would ask again and again.
    hasListened = true;
    start(inPose("listen"));
  }

  function watchPot() {
    // If he looked at the pot a short while ago for another reason, this look is skipped and the
    // next is reckoned from that one.
    const isRecent = clock.now() - lastGlanceAt < VIDEO_WYLA_WATCH_MS.min;
    const from = isRecent ? lastGlanceAt : clock.now();
    nextWatchAt = from + VIDEO_WYLA_CLIP_MS.glance + randomWait(VIDEO_WYLA_WATCH_MS, random());
    if (!isRecent) start(inPose("glance"));
  }

  function timeLayers() {
    // The key joins layer and stage, so "5 loading" and "5 shown" are timed apart: a slow picture
    // does not shorten the shot. One that fades in has already been playing when it is reported,
    // so a 2000 ms clip with a 300 ms fade would have 1700 ms left.
    const timed = shot?.stage === "loading" || shot?.stage === "shown" ? shot : null;
    timers.keep(
      "shot",
      timed && `${timed.key} ${timed.stage}`,
      () =>
        VIDEO_WYLA_CLIP_MS[timed!.clip] -
        (timed!.fadeIn && timed!.stage === "shown" ? VIDEO_WYLA_FADE_MS : 0),
      () => {
        // One that never loaded still leaves him in its pose, or it would be tried without end.
        pose = { ...pose, ...POSE_AFTER[timed!.clip] };
        endShot("ended");
      },
    );
    // The wait is limited only when a layer above depends on this base; afterwards it counts as
    // ready, so that layer cannot stay forever.
    const isAwaited = !base.ready && (oldBase !== null || (shot !== null && !timed));
    timers.keep(
      "swap",
      isAwaited ? base.key : null,
      () => VIDEO_WYLA_SWAP_TIMEOUT_MS,
      () => (base = { ...base, ready: true }),
    );
  }

  function reconcile() {
    // An ended shot goes only when the base beneath is ready and fits the present pose. The steps
    // then build on each other: the pose picks the base, both decide which shots may start, and
    // those shots need their timers before everything is published.
    if (shot?.stage === "ended" && base.ready && base.clip === wantedBase()) settle();
    followPose();
    followBase();
    if (!inputs.live && base.ready) oldBase = shot = null;
    keepBusy();
    timeLayers();
    changeFields(layers, { base, oldBase, shot, posture: posture() });
  }

  return {
    layers,
    setInputs(next: FigureInputs) {
      const before = inputs;
      inputs = next;
      // Sitting down takes the book as work demands, with no opening shot; getting up leaves the
      // book as it was. Either way he stops heeding.
      if (next.seated !== before.seated)
        pose = { book: next.seated ? wantedBook() : pose.book, heeding: false };
      if (!next.live) deferred = null;
      const yields = isSpeaking() && shot !== null && videoWylaYieldsToVoice(shot.clip);
      // Comes before the requests below, so that a new wish finds the old shot already leaving and
      // is not put off behind it.
      if (!next.live || next.seated !== before.seated || yields) endShot("leaving");

      // Compared by key, so the same gesture can be asked for twice, while a mere re-render
      // repeats nothing.
      if (next.move && next.move.key !== lastMoveKey) {
        lastMoveKey = next.move.key;
        request(videoWylaMoveClip(next.move.id));
      }
      if (next.potGlance !== before.potGlance)
        request(isReading() && !pose.heeding && next.facing ? "regard" : "glance");
      if (next.joyful && !before.joyful) request("celebrate");
      reconcile();
    },
    /** The layer has its picture, and has faded in if it was to. */
    layerShown(key: number) {
      if (base.key === key) base = { ...base, ready: true };
      if (shot?.key === key && shot.stage === "loading") {
        shot = { ...shot, stage: "shown" };
        // The pose changes as soon as the shot covers the stage, not at its end, so the next base
        // can load unseen beneath it.
        pose = { ...pose, ...POSE_AFTER[shot.clip] };
        oldBase = null;
      }
      reconcile();
    },
    layerGone(key: number) {
      // A report for a layer that has been replaced matches no key and removes nothing.
      if (oldBase?.key === key) oldBase = null;
      if (shot?.key === key) shot = null;
      reconcile();
    },
    /** Until the next inputs. */
    stop: timers.clear,
  };
}
