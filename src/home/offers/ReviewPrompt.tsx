/*
 * Feeds home's state into the automatic app review check. The check's answer, joined with home
 * being at rest, becomes the request for a turn on home, and the granted turn flows back into the
 * check as the absence of transient feedback. Since each side depends on the other, the request is
 * held in state and corrected during render.
 */
import { useState } from "react";
import { useSignal } from "@/core/state/signal";
import { useHomeVoice } from "@/home/screen/useHomeVoice";
import { useIsAtRest } from "@/home/screen/useIsAtRest";
import { useHome } from "@/home/session/useHome";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { summarizeAppReviewEngagement } from "@/settings/review/appReviewEngagement";
import { resolveAppReviewOpportunityPresentation } from "@/settings/review/appReviewRules";
import { useAutomaticAppReview } from "@/settings/review/useAutomaticAppReview";

/** Draws nothing: the dialog that may follow a round is the store's own. */
export function ReviewPrompt() {
  const { timer, finale, records, isFocused } = useHome();
  const getDays = useIntentions((intentions) => intentions.getStatisticsJourneyDays);
  const [wantsTurn, setWantsTurn] = useState(false);
  const hasTurn = useHomeVoice("reviewPrompt", wantsTurn);
  const isAtRest = useIsAtRest();
  // The round that home still shows has ended, and is no new one.
  const isFinale = useSignal(finale.timer, (shown) => shown !== null);

  const isOpen = useAutomaticAppReview({
    ...resolveAppReviewOpportunityPresentation({
      hasDiscardingInterruption: !isFocused,
      hasTransientFeedback: !isAtRest || !hasTurn,
      isResting: timer.phase !== "focus",
      isTimerIdle: isFinale || timer.status === "idle",
    }),
    // Passed as a function, so rendering alone does not read the journey days.
    getEngagement: async () => summarizeAppReviewEngagement(await getDays()),
    opportunitySignal: useSignal(records.reviewOpportunities),
  });
  // Setting state during render ends here because the comparison fails once both sides agree.
  // Leaving rest withdraws the request even while the check still says open.
  if ((isOpen && isAtRest) !== wantsTurn) setWantsTurn(isOpen && isAtRest);
  return null;
}
