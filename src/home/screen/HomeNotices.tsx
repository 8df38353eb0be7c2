/*
 * Shows the short messages of home and decides which may appear when several are due. Their state
 * comes from the controllers in useHome, and the buttons and dismissals go back to the same
 * controllers. Almost all share one place on the screen, so the conditions worked out first let
 * answers to the user's own actions go before news, and news before offers. The reward of a
 * finished intention is filled in later, when its activity has been loaded.
 */
import { useEffect, useState } from "react";
import { useTheme } from "react-native-paper";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar, SNACKBAR_DURATIONS } from "@/core/dialogs/AppSnackbar";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { DOUBLE_TAP_MS } from "@/core/kit/doubleTap";
import { returnToTab } from "@/core/kit/pageNavigation";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { usePresence } from "@/core/kit/usePresence";
import { lazyDialog } from "@/core/launch/lazyDialog";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { useSignal } from "@/core/state/signal";
import { useAppActive } from "@/core/state/useAppActive";
import { appStrings } from "@/core/texts/appStrings";
import { growthStrings } from "@/core/texts/growthStrings";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { useOptionalGuidedContentPlayback } from "@/guided/GuidedContentProvider";
import { useHome } from "@/home/session/useHome";
import {
  type IntentionReward,
  resolveIntentionCompletionReward,
} from "@/intentions/closure/completionReward";
import { IntentionCompletionReward } from "@/intentions/closure/IntentionCompletionReward";
import { useIntentions } from "@/intentions/IntentionsProvider";
import type { PendingIntentionReview } from "@/intentions/records/pendingReview";
import { isCommitmentOfferDue } from "@/protection/control/isCommitmentOfferDue";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { roomNotice } from "@/rooms/share/roomNotice";
import { FOCUS_EXTENSION_UNDO_DURATION_MS } from "@/timer/engine/focusExtension";
import { PHASE_SKIP_UNDO_DURATION_MS } from "@/timer/engine/phaseSkip";
import { BloomNotice } from "./BloomNotice";
import { BreakThoughtsNotice } from "./BreakThoughtsNotice";
import { FOCUS_TOOLBAR_HEIGHT } from "./FocusToolbar";
import { useIsSummaryOpen } from "./useIsSummaryOpen";

const CommitmentOffer = lazyDialog(() => import("@/home/protection/CommitmentOffer"), "CommitmentOffer");

/**
 * The undo of a closed summary stays for 8 seconds, the news of a finished cycle for 5.
 */
const DECISION_DURATION_MS = 8000;
const CYCLE_COMPLETE_DURATION_MS = 5000;
const texts = appStrings.vererazu;
const undo = texts.skipToast.undo;

/**
 * Whether a round is waiting matters only on the way to a focus. The caller passes true when the
 * timer is idle after the skip, which means that the round still has to be started.
 */
function describeSkip(destination: "break" | "focus", isRoundWaiting: boolean): string {
  if (destination === "break") return texts.skipToast.toBreak;
  return isRoundWaiting ? texts.skipToast.toReadyRound : texts.skipToast.toFocus;
}

/** Short messages above the tab bar, most of them with a way back. */
export function HomeNotices() {
  const { starting, control, summaries, records, finale, timer, quiet, isFocused, potScene } = useHome();
  const wyla = useSignal(potScene.bloom);
  // After a start he is still being loaded, and his flower has to open before anything tells of it.
  const hasPot = useGrowthStore(({ state }) => state.display !== "hidden");
  // Only in a quiet focus with a pot on display does an absent bloom mean that one is still to
  // come. The bloom notice is held back for that time.
  const isWylaComing = quiet.isOn && hasPot && wyla === "absent";
  const hasMiniPlayer = useOptionalGuidedContentPlayback((playback) => playback?.hasMiniPlayer);
  const { hasFailed, fallback } = useSignal(starting.state);
  const { skip, extension } = useSignal(control.state);
  const { isDecisionLost, closed, unseen } = useSignal(summaries.state);
  const hasSaveError = useAppPreferences((preferences) => preferences.hasPreferencesPersistenceError);
  // Both can be undone, at the same place: the answer's turn comes once a second tap can't mean the skip.
  const isSkipTold = usePresence(skip !== null, DOUBLE_TAP_MS);
  // Holding back isn't dismissing: the closed summary stays in the signal, and its notice appears
  // once the skip and the save error are out of the way.
  const showsClosed = closed !== null && !hasSaveError && !isSkipTold;
  // Its seconds must not run out before the user is back.
  const isInFront = useAppActive();
  // A notice about the session must not cover the session's own buttons.
  const lift = quiet.isOn && quiet.showsControls && isFocused ? FOCUS_TOOLBAR_HEIGHT + 8 : 0;
  // On another tab the session's card stands above the bar. The notice adds the safe area itself.
  const aboveCards = useTabContentInset() - useSafeAreaInsets().bottom - 12;
  // The higher of two bounds wins. With an inset of 160 and a safe area of 34, the cards need 160
  // - 34 - 12 = 114, which beats 102, but with the mini player 188 wins. The lift for the toolbar
  // is added afterwards.
  const place = { wrapperStyle: { bottom: Math.max(hasMiniPlayer ? 188 : 102, aboveCards) + lift } };
  const isSummaryOpen = useIsSummaryOpen();
  const isFinale = useSignal(finale.timer, Boolean);
  const lakeNotice = useSignal(roomNotice);
  // This counts what is set, not what is visible. A closed summary that still waits behind a skip
  // already keeps the offers away.
  const hasOtherNotice = [lakeNotice, fallback, skip, extension, closed, unseen, isDecisionLost].some(
    Boolean,
  );
  // The summary follows the last flower at once, and an offer that is made only once would be lost under it.
  const hasRoom = isFocused && !isSummaryOpen && !isFinale && !hasOtherNotice;
  // On a small phone the news of a flower or a cycle would lie over a dialog.
  const isUncovered = useIsTopOverlayScope(null);
  // Offers have a fixed order: a due commitment offer blocks the bloom notice and the break
  // thoughts, and a bloom notice that is up blocks the thoughts. BloomNotice itself reports
  // through onShown that it is up.
  const isOfferDue = useFocusProtection(isCommitmentOfferDue);
  const hasBloomNotice = useSignal(potScene.isBloomNoticeUp);
  // The cycle is noted as shown only with the app in front and nothing over the screen. If it
  // finished in the background, the effect runs again when the user returns.
  useEffect(() => {
    if (unseen && isInFront && isUncovered) summaries.noteShown();
  }, [isInFront, isUncovered, summaries, unseen]);
  // A failed undo is swallowed here, so that it doesn't surface as an unhandled rejection.
  const restoreIntention = () => void summaries.undoClosed().catch(() => undefined);
  // The summary is requested before the change of tab, so home already finds it open on arrival.
  function openSummary() {
    summaries.show();
    // It opens on home, and its notice shows everywhere.
    if (!isFocused) returnToTab("/");
  }

  return (
    <>
      {isOfferDue ? (
        <CommitmentOffer bottom={place.wrapperStyle.bottom} hasRoom={hasRoom && isInFront && !hasFailed} />
      ) : null}
      <AppPortal>
        <BloomNotice
          onShown={potScene.isBloomNoticeUp.set}
          wyla={wyla}
          // At rest today's flowers tell it themselves.
          hasRoom={
            hasRoom && !isOfferDue && !isWylaComing && isUncovered && (quiet.isOn || timer.isCycleInProgress)
          }
          // With the controls the tab bar is gone too, and down there it leaves the islet in sight.
          wrapperStyle={quiet.showsControls ? place.wrapperStyle : undefined}
        />
        <BreakThoughtsNotice
          {...place}
          hasRoom={hasRoom && !isOfferDue && !hasBloomNotice && isInFront && timer.phase === "shortBreak"}
          offeredKeys={records.thoughtKeys}
          onSeen={() => void records.dismissOfferedThoughts()}
        />
        {lakeNotice ? (
          <AppSnackbar
            {...place}
            action={lakeNotice.action}
            duration={lakeNotice.duration}
            key={lakeNotice.text}
            onDismiss={() => roomNotice.set(null)}
            visible
          >
            {lakeNotice.text}
          </AppSnackbar>
        ) : null}
        <AppSnackbar
          {...place}
          onDismiss={starting.dismissFailure}
          tone="error"
          visible={hasFailed && timer.status === "idle"}
        >
          {texts.home.startFailed}
        </AppSnackbar>
        <AppSnackbar
          {...place}
          onDismiss={summaries.dismissDecisionLost}
          tone="error"
          visible={isDecisionLost}
        >
          {growthStrings.summaryDecisionNotSaved}
        </AppSnackbar>
        <AppSnackbar
          {...place}
          action={
            fallback?.mode
              ? { label: texts.alertSetup.repair.undo, onPress: starting.undoFallback }
              : undefined
          }
          duration={SNACKBAR_DURATIONS.action}
          onDismiss={starting.dismissFallback}
          visible={fallback !== null}
        >
          {fallback ? texts.alertSetup.repair[fallback.reason].started : ""}
        </AppSnackbar>
        {closed?.decision === "completed" ? (
          <AppSnackbar
            {...place}
            action={{ label: appStrings.intentions.closure.undo, onPress: restoreIntention }}
            duration={DECISION_DURATION_MS}
            key={closed.review.sessionId}
            onDismiss={summaries.dismissClosed}
            visible={showsClosed}
          >
            <Reward review={closed.review} />
          </AppSnackbar>
        ) : null}
        <AppSnackbar
          {...place}
          action={{ label: appStrings.intentions.closure.undo, onPress: restoreIntention }}
          duration={DECISION_DURATION_MS}
          onDismiss={summaries.dismissClosed}
          tone="success"
          visible={showsClosed && closed.decision === "kept"}
        >
          {appStrings.intentions.closure.savedTitle}
        </AppSnackbar>
        <AppSnackbar
          {...place}
          action={{ label: growthStrings.cycleTitle, onPress: openSummary }}
          duration={CYCLE_COMPLETE_DURATION_MS}
          key={`cycle ${unseen?.completedAt}`}
          onDismiss={summaries.dismissUnseen}
          tone="success"
          visible={
            unseen !== null && isInFront && isUncovered && !closed && !skip && !extension && !hasSaveError
          }
        >
          {texts.cycleCelebration.completedNotice(unseen?.focusMinutes ?? 0)}
        </AppSnackbar>
        <AppSnackbar
          {...place}
          action={{ label: undo, onPress: control.undoSkip }}
          duration={PHASE_SKIP_UNDO_DURATION_MS}
          key={`skip ${skip?.id}`}
          onDismiss={control.dismissSkip}
          visible={skip !== null}
        >
          {describeSkip(skip?.destination ?? "focus", timer.status === "idle")}
        </AppSnackbar>
        <AppSnackbar
          {...place}
          action={{ label: undo, onPress: control.undoExtension }}
          duration={FOCUS_EXTENSION_UNDO_DURATION_MS}
          key={`extension ${extension?.id}`}
          onDismiss={control.settleExtension}
          visible={extension !== null}
        >
          {texts.focusExtensionToast.added(extension?.minutes ?? 5)}
        </AppSnackbar>
      </AppPortal>
    </>
  );
}

/** How the user kept at the intention that is now done. */
function Reward({ review }: { review: PendingIntentionReview }) {
  // The inverse colors belong to the bar's inverted surface, on which the reward is drawn.
  const { colors } = useTheme();
  const getActivity = useIntentions((intentions) => intentions.getIntentionPathActivity);
  // The first reward is worked out from the review alone, so the bar has content at once. The
  // function form runs on mount only; the parent keys the bar by session, so another review starts
  // anew.
  const [reward, setReward] = useState<IntentionReward>(() =>
    resolveIntentionCompletionReward({ activity: null, review, showsSessionDuration: true }),
  );
  // Loads the path's activity and works out the reward again with it. If loading fails, the first
  // version simply stays.
  useEffect(() => {
    let isCurrent = true;
    getActivity(review.pathId).then(
      (activity) => {
        // An answer that arrives after unmounting, or after the review has changed, belongs to an
        // earlier run and is dropped.
        if (!isCurrent) return;
        setReward(resolveIntentionCompletionReward({ activity, review, showsSessionDuration: true }));
      },
      () => undefined,
    );
    return () => void (isCurrent = false);
  }, [getActivity, review]);
  return (
    <IntentionCompletionReward
      accentColor={colors.inversePrimary}
      reward={reward}
      textColor={colors.inverseOnSurface}
    />
  );
}
