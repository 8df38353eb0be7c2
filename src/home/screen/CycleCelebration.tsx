import { useSignal } from "@/core/state/signal";
import { useCycleFlowers } from "@/garden/entry";
import { FocusCycleCelebration } from "@/home/celebration/FocusCycleCelebration";
import { canExtendFocus } from "@/home/session/canExtendFocus";
import { getSummaryReview } from "@/home/session/cycleSummaryStore";
import { useHome } from "@/home/session/useHome";
import { useTodayFocusSeconds } from "@/home/session/useTodayFocusSeconds";
import { useActiveIntentionSession, useIntentions } from "@/intentions/IntentionsProvider";
import { useTodayFocusGoal } from "@/statistics/entry";

/** Shows the summary of the last cycle where the timer is at rest or in its long break. */
export function CycleCelebration() {
  const { summaries, timer, control, completion, isFocused, isOpenTimer, reduceMotion } = useHome();
  const { summary, isPresented, isSaving, hasFailed } = useSignal(summaries.state);
  const isLongBreak = timer.phase === "longBreak";
  const isVisible =
    isPresented &&
    isFocused &&
    summary !== null &&
    timer.isReady &&
    (isLongBreak || (timer.phase === "focus" && timer.status === "idle"));
  const breakSeconds = useSignal(timer.time, (time) =>
    isVisible && time.phase === "longBreak" ? time.remainingSeconds : 0,
  );
  const pendingReview = useIntentions((intentions) => intentions.pendingIntentionReview);
  const activeSessionId = useActiveIntentionSession((session) => session?.id ?? null);
  const flowers = useCycleFlowers(summary?.cycleSeed ?? null);
  const todaySeconds = useTodayFocusSeconds();
  const goalSeconds = useTodayFocusGoal();
  const close = () => void summaries.decide({ dismiss: true });

  return (
    <FocusCycleCelebration
      canExtend={canExtendFocus(timer) && !summary?.outcome}
      canReview={getSummaryReview(summary, pendingReview, activeSessionId) !== null}
      continuationSaved={summary?.continuationSaved}
      flowerLook={flowers?.look}
      flowers={flowers?.count}
      focusSeconds={summary?.focusSeconds ?? 0}
      hasLongBreak={isLongBreak}
      intention={summary?.intention ?? ""}
      key={summary?.completedAt ?? "empty"}
      longBreakRemainingSeconds={breakSeconds}
      onContinueBreak={close}
      onDismiss={close}
      onExtendFocus={control.askForExtension}
      onKeepIntention={() => void summaries.decide({ keep: true })}
      onOutcome={(outcome) => void summaries.decide({ outcome })}
      onSkipBreak={async () => {
        if (await summaries.decide({ dismiss: true })) control.skip();
      }}
      onStartNewCycle={
        isOpenTimer
          ? undefined
          : async () => {
              if (await summaries.decide({ dismiss: true })) summaries.announceNewCycle();
            }
      }
      outcome={summary?.outcome}
      pendingOutcome={summary?.pendingOutcome}
      reduceMotionEnabled={reduceMotion}
      retrospectiveTitle={summary?.title}
      rounds={summary?.rounds ?? 0}
      saveError={hasFailed}
      saving={isSaving || completion.isSaving}
      todayFocusSeconds={todaySeconds}
      todayGoalSeconds={goalSeconds}
      visible={isVisible}
    />
  );
}
