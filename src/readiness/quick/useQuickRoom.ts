/*
 * Joins one quick minute with its media, cues, guidance and the focus timer, and returns what a
 * screen needs to draw and drive it. Choosing a mood starts its downloads and tells the minute;
 * once files, cues and guidance allow a start, that mood reaches minute.follow along with whether
 * the room is seen and a round runs. Elapsed time comes back through the minute's signal and
 * decides progress, completion and caption.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { useCanSound } from "@/companion/voice/canSound";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { hasRemoteMedia } from "@/core/media/remoteMediaCatalog";
import { useSignal } from "@/core/state/signal";
import { useAppActive } from "@/core/state/useAppActive";
import { useGuidedContentPlayback } from "@/guided/GuidedContentProvider";
import { useExerciseGuidance } from "@/readiness/guidance/useExerciseGuidance";
import { useExerciseStartRequest } from "@/readiness/requests/useExerciseStartRequest";
import { useCurrentIntention } from "@/readiness/room/useCurrentIntention";
import { useExerciseRoom } from "@/readiness/room/useExerciseRoom";
import { useExerciseStream } from "@/readiness/room/useExerciseStream";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import { loadLastQuickMood, saveLastQuickMood } from "./lastQuickMood";
import { quickCaption, spokenQuickCues } from "./quickCues";
import { createQuickMinute } from "./quickMinute";
import { isQuickMood, QUICK_READINESS_DURATION_MS, type QuickMood } from "./quickMoodPlans";
import { useQuickMoodMedia } from "./useQuickMoodMedia";
import { useRecordedQuickCues } from "./useRecordedQuickCues";

/** The quick minute without its picture: it joins the minute, its files, its voice and the focus timer. */
export function useQuickRoom() {
  const { isVererazuFocusRunning: isRoundRunning, toggleFocusSession } = useVererazuFocusDisplay();
  const pausePlayback = useGuidedContentPlayback((playback) => playback.pausePlayback);
  // The initializer runs once, so the signal, the effects and the returned object share one minute
  // for the whole mount.
  const [minute] = useState(() => createQuickMinute({ pausePlayback, toggleFocusSession }));
  const state = useSignal(minute.state);
  const { mood, pendingStart, elapsedMs, running } = state;
  const complete = elapsedMs >= QUICK_READINESS_DURATION_MS;
  // A minute paused partway still counts as begun. Only when it is stopped at 0 may guidance reset
  // and new files be taken.
  const begun = running || elapsedMs > 0;
  // The pause is the effect's cleanup, so it runs on unmount and not on mount.
  useEffect(() => minute.pause, [minute]);
  const focused = useExerciseRoom({
    keepAwakeTag: "readiness-quick",
    keepAwake: !complete,
    immersive: begun && !complete,
    onBackground: minute.pause,
    onBlur: minute.leave,
  });

  const moods = useQuickMoodMedia();
  const media = mood && moods[mood];
  const intention = useCurrentIntention();
  const hasIntention = intention !== null;
  const recorded = useRecordedQuickCues({ mood, media, hasIntention, begun });
  const cues = mood && !hasRemoteMedia ? spokenQuickCues(mood, hasIntention) : recorded;
  const progress = elapsedMs / QUICK_READINESS_DURATION_MS;
  const guidance = useExerciseGuidance({ cues, progress, running, complete, reset: !begun, focused });

  // A film has a sound of its own.
  useExerciseStream(running && !media?.film && !guidance.muted);

  const [isSilentFallback, setSilentFallback] = useState(false);
  // Until the mood's film is here too, nothing waits for the sound, which may only be slow to come beside it.
  const cannotPrepare =
    !running && media?.ready === true && cues !== null && guidance.preparationState === "failed";
  // Setting state while rendering makes React render again at once, and the second condition keeps
  // that from looping. The flag then stays set, so hasSoundFailed still holds after cannotPrepare
  // has turned false.
  if (cannotPrepare && !isSilentFallback) setSilentFallback(true);
  // An effect event reads the latest continueSilent without being a dependency, so the effect
  // below runs only when cannotPrepare changes.
  const goOnSilently = useEffectEvent(guidance.continueSilent);
  useEffect(() => {
    if (cannotPrepare) goOnSilently();
  }, [cannotPrepare]);

  const readyMood = media?.ready && cues && guidance.canStart ? mood : null;
  const isSeen = useAppActive() && focused;
  useEffect(
    () => minute.follow({ readyMood, isSeen, isRoundRunning }),
    [isRoundRunning, isSeen, minute, readyMood],
  );

  const [lastMood, setLastMood] = useState<QuickMood | null>(null);
  useEffect(() => {
    // A mood chosen while the stored one was still loading wins over it.
    void loadLastQuickMood().then((stored) => setLastMood((chosen) => chosen ?? stored));
  }, []);

  function choose(chosen: QuickMood) {
    lightImpactFeedback();
    setLastMood(chosen);
    // A failed save is dropped, and the chosen mood goes on all the same.
    saveLastQuickMood(chosen).catch(() => undefined);
    moods[chosen].download();
    minute.choose(chosen);
  }

  // Before that a stored file would count as missing, and be downloaded again.
  const isChecked = Object.values(moods).every((each) => each.checked);
  useExerciseStartRequest("quick", focused && isChecked && !begun && !pendingStart, (variant) => {
    if (isQuickMood(variant)) choose(variant);
  });

  const hasVoice = useCanSound({ source: cues?.sources[0] ?? null });
  // The written caption stands in whenever the voice is muted, cannot sound or has failed.
  const isRead = guidance.muted || !hasVoice || guidance.playbackFailed;
  return {
    ...state,
    minute,
    complete,
    begun,
    progress,
    focused,
    moods,
    isChecked,
    lastMood,
    intention,
    guidance,
    choose,
    hasSoundFailed: guidance.playbackFailed || (isSilentFallback && guidance.muted),
    isAudioBusy: !running && cues !== null && guidance.preparationState === "loading",
    caption: mood && begun && !complete && isRead ? quickCaption(mood, elapsedMs, hasIntention) : null,
  };
}

export type QuickRoomState = ReturnType<typeof useQuickRoom>;
