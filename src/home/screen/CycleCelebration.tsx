/*
 * Feeds the summary dialog of a focus cycle and passes its answers back to the session. The live
 * summary comes from a signal and is copied into local state while the dialog is visible; the
 * dialog draws from that copy. Answers go through summaries.decide, and what follows a dismissal,
 * such as skipping the break or starting a new cycle, waits for its result.
 */
import { useEffect, useRef, useState } from "react";
import { useSignal } from "@/core/state/signal";
import { toLocalDayKey } from "@/core/time/days";
import { useToday } from "@/core/time/useToday";
import { useCycleFlowers } from "@/garden/model/useCycleFlowers";
import { FocusCycleCelebration } from "@/home/celebration/FocusCycleCelebration";
import { homeLakeParts } from "@/home/lake/homeLakeParts";
import { LakeEndingSlot } from "@/home/lake/lakeSlots";
import { canExtendFocus } from "@/home/session/canExtendFocus";
import { getSummaryReview } from "@/home/session/cycleDecision";
import { useHome } from "@/home/session/useHome";
import { useTodayFocusSeconds } from "@/home/session/useTodayFocusSeconds";
import { useActiveIntentionSession, useIntentions } from "@/intentions/IntentionsProvider";
import { LazyThoughtVaultSheet } from "@/readiness/review/LazyThoughtVaultSheet";
import { useThoughtVault } from "@/readiness/vault/ThoughtVaultProvider";
import { useTodayFocusGoal } from "@/statistics/goal/FocusGoalProvider";
import { useIsSummaryOpen } from "./useIsSummaryOpen";
import { useTurnAmongDialogs } from "./useTurnAmongDialogs";

/** A round that another page asks for would otherwise begin before the summary was drawn. */
const SEEN_AFTER_MS = 1000;

/** The summary of the last cycle. */
export function CycleCelebration() {
  const { summaries, timer, control, completion, isOpenTimer, reduceMotion } = useHome();
  const { summary, isSaving, hasFailed } = useSignal(summaries.state);
  const isLongBreak = timer.phase === "longBreak";
  const isVisible = useTurnAmongDialogs(useIsSummaryOpen());
  // The summary is noted as shown only after a full second of being visible. Hiding it sooner
  // clears the timeout, and a new summary object starts the second again.
  useEffect(() => {
    if (!isVisible) return;
    const seen = setTimeout(summaries.noteShown, SEEN_AFTER_MS);
    return () => clearTimeout(seen);
  }, [isVisible, summaries, summary]);
  // Outside a visible long break the selector yields a constant 0, so the ticking time changes
  // this value only while the countdown is needed.
  const breakSeconds = useSignal(timer.time, (time) =>
    isVisible && time.phase === "longBreak" ? time.remainingSeconds : 0,
  );
  const pendingReview = useIntentions((intentions) => intentions.pendingIntentionReview);
  const activeSessionId = useActiveIntentionSession((session) => session?.id ?? null);
  const canReview = getSummaryReview(summary, pendingReview, activeSessionId) !== null;
  // The dialog keeps its words while it fades.
  const [last, setLast] = useState({ summary, canReview });
  // Setting state during render makes React draw again at once with the new pair. The comparison
  // ends this: after the copy both halves are equal. While the dialog is hidden nothing is copied,
  // so a summary that becomes null does not empty it.
  if (isVisible && (summary !== last.summary || canReview !== last.canReview))
    setLast({ summary, canReview });
  // What describes the cycle below reads this copy, not the live summary. It can still be null
  // before a first summary, hence the fallbacks.
  const cycle = last.summary;
  const flowers = useCycleFlowers(cycle?.cycleSeed ?? null);
  const todaySeconds = useTodayFocusSeconds(isVisible);
  const goalSeconds = useTodayFocusGoal();
  const today = useToday();
  // True only while a greeting exists and is still idle; with no ending or no greeting the chain
  // gives undefined, and the comparison false.
  const offersGreeting = useSignal(
    homeLakeParts,
    ({ sessionEnding }) => sessionEnding?.greet?.status === "idle",
  );
  const suggested = new Set(cycle?.suggestedThoughtKeys);
  // Until the suggestions are ready, the distinct suggested keys are counted as they are. After
  // that only those still in the vault count: five keys, two of them gone, read 5 and then 3.
  const thoughtCount = useThoughtVault(({ suggestionsReady, allThoughts }) =>
    suggestionsReady ? allThoughts.filter(({ key }) => suggested.has(key)).length : suggested.size,
  );
  const thoughtsRequested = useThoughtVault((vault) => vault.isReviewRequested);
  // Set by the embedded thought sheet and joined with the two other saving flags, so that any one
  // of them marks the dialog as saving.
  const [isReviewBusy, setReviewBusy] = useState(false);
  // A ref, because typing a title need not draw the dialog again; close() reads what was written
  // last.
  const writtenTitle = useRef("");
  function close() {
    // A title written but not yet saved goes along with the dismissal. An empty one adds no field
    // at all, since spreading an empty string yields no keys.
    const title = writtenTitle.current;
    return summaries.decide({ dismiss: true, ...(title && { title }) });
  }

  // An outcome already chosen rules out an extension, whatever the timer allows. For isOvernight,
  // a cycleSeed at 23:50 seen at 00:15 has an earlier day key than today; without a seed the
  // completion time is compared.
  return (
    <FocusCycleCelebration
      canExtend={canExtendFocus(timer) && !cycle?.outcome}
      canReview={last.canReview}
      continuationSaved={cycle?.continuationSaved}
      flowerLook={flowers?.look}
      flowers={flowers?.count}
      focusSeconds={cycle?.focusSeconds ?? 0}
      footer={<LakeEndingSlot />}
      footerLeads={offersGreeting}
      hasLongBreak={isLongBreak}
      intention={cycle?.intention ?? ""}
      isOvernight={cycle !== null && toLocalDayKey(cycle.cycleSeed ?? cycle.completedAt) < today}
      completedAt={cycle?.completedAt}
      longBreakRemainingSeconds={breakSeconds}
      onContinueBreak={() => void close()}
      onDismiss={() => void close()}
      onExtendFocus={control.askForExtension}
      onKeepIntention={() => void summaries.decide({ keep: true })}
      onOutcome={(outcome) => void summaries.decide({ outcome })}
      onSaveTitle={(title) => void summaries.decide({ title })}
      onSkipBreak={async () => {
        // If the dismissal does not go through, the break is not skipped.
        if (await close()) control.skip();
      }}
      onStartNewCycle={
        isOpenTimer
          ? undefined
          : async () => {
              if (await close()) summaries.announceNewCycle();
            }
      }
      onWriteTitle={(title) => {
        writtenTitle.current = title;
      }}
      outcome={cycle?.outcome}
      pendingOutcome={cycle?.pendingOutcome}
      reduceMotionEnabled={reduceMotion}
      retrospectiveTitle={cycle?.title}
      rounds={cycle?.rounds ?? 0}
      saveError={hasFailed}
      saving={isSaving || completion.isSaving || isReviewBusy}
      thoughtCount={thoughtCount}
      thoughtsContent={
        <LazyThoughtVaultSheet embedded onBusyChange={setReviewBusy} onDismiss={() => {}} visible />
      }
      thoughtsRequested={thoughtsRequested}
      todayFocusSeconds={todaySeconds}
      todayGoalSeconds={goalSeconds}
      visible={isVisible}
    />
  );
}
