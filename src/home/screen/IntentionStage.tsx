/*
 * Draws what the focus is for as a single input that is a draft, a session line or a rest message,
 * chosen from the timer's phase, the active session and the draft's text. The text lives in the
 * shared draft: typing, picking a suggestion and taking up a kept intention go there, and the
 * input shows what comes back through its signal. Recent texts pass through the planned suggestion
 * and the room presets before they are offered. The whole stage fades while the companion speaks
 * or hints, follows the controls of the quiet mode, and reports its measured height to potScene.
 */
import { useEffect, useState } from "react";
import { Animated, StyleSheet } from "react-native";
import { useEased } from "@/companion/portrait/motions";
import { motion, space, touchTarget } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { KeepClear } from "@/home/lake/KeepClear";
import { useRoomPresets } from "@/home/lake/useRoomPresets";
import { useHome } from "@/home/session/useHome";
import { useIntentionInSight } from "@/home/session/useIntentionInSight";
import { IntentionInput } from "@/intentions/input/IntentionInput";
import { useActiveIntentionSession, useIntentions } from "@/intentions/IntentionsProvider";
import { hiddenInPlace } from "@/platform/view/viewStyles";
import { shouldOfferIntentionContinuation } from "@/timer/session/focusEnding";
import { usePlannedSuggestion } from "./usePlannedSuggestion";
import type { StageLayout } from "./useStageLayout";

/**
 * Applied at render to the list that the wrapping hooks return, so whatever stands first there
 * takes a place from the texts behind it.
 */
const SUGGESTION_COUNT = 2;

/** What the focus is for: open to write before a session, one line while it runs. */
export function IntentionStage({ layout }: { layout: StageLayout }) {
  const { timer, quiet, draft, records, reduceMotion, potScene } = useHome();
  const state = useSignal(draft.state);
  const kept = useIntentions((intentions) => intentions.intentionContinuation);
  const dismissContinuation = useIntentions((intentions) => intentions.dismissIntentionContinuation);
  const [recent, dismissRecent] = useSuggestions();
  const suggestions = useRoomPresets(
    usePlannedSuggestion({ texts: recent, select: draft.write, dismiss: dismissRecent }),
  );
  const hasSession = useActiveIntentionSession((session) => session !== null);
  // At rest means that no cycle is under way. A break within a cycle does not count, which is why
  // the long break needs its own case below.
  const isAtRest = !timer.isCycleInProgress;
  // In a long break after the answer, there is only the next intention to think of.
  const isDraft = isAtRest || (timer.phase === "longBreak" && !hasSession);
  // Written text wins over the message. In a break with an empty draft the message is set and the
  // mode becomes "rest"; with "Read" in the draft it is undefined and the mode becomes "session".
  // Where isDraft holds, the mode is "draft" whatever this value is.
  const restMessage =
    timer.phase === "focus" || state.text !== "" ? undefined : appStrings.vererazu.restMessage[timer.phase];
  // The check on kept comes first, so hasContinuation can be a plain true, and the result is the
  // kept object itself or null. It is given isAtRest rather than isDraft, so the draft of a long
  // break does not count as one here.
  const offered =
    kept &&
    shouldOfferIntentionContinuation({
      hasContinuation: true,
      isDraft: isAtRest,
      hasReview: false,
      hasPlanningRequest: state.planned !== null,
      text: state.text,
    })
      ? kept
      : null;
  // There is no room for both, and Wyla's words soon pass.
  const isSpeaking = useSignal(potScene.isSpeaking);
  const isHinting = useSignal(potScene.isHinting);
  // A focused field stays put, or the text would fade under the fingers of someone typing.
  const givesWay = (isSpeaking || isHinting) && !state.isFieldFocused;
  const presence = useEased(Number(!givesWay), reduceMotion ? 0 : motion.quick);
  const staysInSight = useIntentionInSight();
  // Takes the stage from screen readers as soon as the controls are on their way out; the style
  // that hides it in place also waits for areControlsGone, so the fade can be seen.
  const isHidden = !quiet.showsControls && !staysInSight;
  // At rest the input still reserves room for suggestions. With no offer, no text and no
  // suggestions that room is blank, and KeepClear is told so through emptyBottom.
  const isOneRow = isAtRest && !offered && state.text === "" && suggestions.texts.length === 0;

  // An intention that stays in sight leaves quiet.controls out of its opacity and passes that fade
  // to the pencil alone. Otherwise both fades multiply: controls at 0.5 and presence at 1 give
  // 0.5. Touches end with showsControls, before the fade is over.
  return (
    <Animated.View
      aria-hidden={isHidden}
      importantForAccessibility={isHidden ? "no-hide-descendants" : "auto"}
      onLayout={({ nativeEvent }) => potScene.intentionHeight.set(nativeEvent.layout.height)}
      style={[
        styles.stage,
        isHidden && quiet.areControlsGone && hiddenInPlace,
        {
          opacity: staysInSight ? presence : Animated.multiply(quiet.controls, presence),
          pointerEvents: quiet.showsControls && !givesWay ? "auto" : "none",
          transform: [
            {
              translateY: quiet.scene.interpolate({
                inputRange: [0, 1],
                outputRange: [0, layout.quiet.belowShift],
              }),
            },
          ],
        },
      ]}
    >
      <KeepClear emptyBottom={isOneRow ? space.xs + touchTarget : 0} staysInFocus={staysInSight}>
        <IntentionInput
          continuation={
            offered
              ? {
                  intention: offered.intention,
                  onDismiss: dismissContinuation,
                  // Hands over the whole kept record, while the input is shown just its intention.
                  onResume: () => draft.resume(offered),
                }
              : undefined
          }
          darkOverlay={quiet.isOn && layout.hasCompanion}
          disabled={!timer.isReady}
          inlineEditAction={!isAtRest}
          pencil={staysInSight ? { opacity: quiet.controls, isHidden: !quiet.showsControls } : undefined}
          isContinuation={state.continuation !== null}
          mode={isDraft ? "draft" : restMessage ? "rest" : "session"}
          onBlur={() => draft.change({ isFieldFocused: false })}
          onChangeText={draft.write}
          onClearContinuation={draft.clear}
          onCommit={() => records.commitIntention()}
          onDismissSuggestion={suggestions.dismiss}
          onFocus={() => draft.change({ isFieldFocused: true })}
          onSelectSuggestion={suggestions.select}
          reduceMotion={reduceMotion}
          reserveSuggestionSpace={isAtRest}
          restMessage={restMessage}
          suggestions={offered || !isAtRest ? [] : suggestions.texts.slice(0, SUGGESTION_COUNT)}
          value={state.text}
        />
      </KeepClear>
    </Animated.View>
  );
}

/** The latest intentions, read again after each round and after a restore. */
function useSuggestions(): [texts: string[], dismiss: (text: string) => void] {
  const { records, timer } = useHome();
  // This value and pulse are not used for the reading itself; as dependencies of the effect they
  // make it run again when they change.
  const completions = useSignal(records.completions);
  const isReady = useIntentions((intentions) => intentions.isReady);
  const pulse = useIntentions((intentions) => intentions.achievementProgressPulseId);
  const readTexts = useIntentions((intentions) => intentions.getRecentIntentionTexts);
  const forget = useIntentions((intentions) => intentions.dismissIntentionSuggestion);
  const [texts, setTexts] = useState<string[]>([]);

  useEffect(() => {
    // Until the store is ready the list keeps its present value, which is empty at first.
    if (!isReady) return;
    // Each run has its own flag, which the cleanup clears, so a slow read from an earlier run
    // cannot replace the result of a later one.
    let isCurrent = true;
    // A failed read is swallowed and leaves the texts already shown.
    readTexts().then(
      (next) => isCurrent && setTexts(next),
      () => undefined,
    );
    return () => void (isCurrent = false);
  }, [completions, isReady, pulse, readTexts, timer.isCycleInProgress]);

  // Takes the text off the list at once, without waiting for the store. Case and outer spaces are
  // ignored, so dismissing "Read" also removes " read ".
  function dismiss(text: string) {
    setTexts((shown) => shown.filter((other) => other.trim().toLowerCase() !== text.trim().toLowerCase()));
    const refresh = () => readTexts().then(setTexts);
    // The list is read again whether forgetting worked or failed, so a text that the store still
    // returns comes back. If that reading fails too, the shortened list stays.
    forget(text)
      .then(refresh, refresh)
      .catch(() => undefined);
  }
  return [texts, dismiss];
}

const styles = StyleSheet.create({
  stage: { alignSelf: "center", maxWidth: 608, paddingHorizontal: 24, width: "100%" },
});
