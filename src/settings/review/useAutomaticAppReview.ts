import { useEffect, useEffectEvent, useRef, useState } from "react";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { considerAppReviewAsync } from "./appReview";
import type { AppReviewEngagement } from "./appReviewEngagement";
import type { AppReviewOpportunityPresentation } from "./appReviewRules";

const CALM_MS = 2500;

interface Options extends AppReviewOpportunityPresentation {
  getEngagement: () => Promise<AppReviewEngagement>;
  /** 0 at first, and one more with each opportunity. */
  opportunitySignal: number;
}

/** Asks for a review in the first calm moment after an opportunity. Answers whether one is still open. */
export function useAutomaticAppReview({
  getEngagement,
  isPresentationAllowed,
  opportunitySignal,
  shouldDiscardOpportunity,
}: Options): boolean {
  const dealtWith = useRef(0);
  const [closed, setClosed] = useState(0);
  // A function that is new with each drawing must not begin the wait anew.
  const readEngagement = useEffectEvent(getEngagement);

  useEffect(() => {
    if (opportunitySignal <= dealtWith.current) return;
    let isCancelled = false;
    const canPresent = () => !isCancelled;
    const close = () => setClosed((last) => Math.max(last, opportunitySignal));

    function drop() {
      isCancelled = true;
      dealtWith.current = opportunitySignal;
      close();
    }

    async function ask() {
      if (isCancelled) return;
      dealtWith.current = opportunitySignal;
      const engagement = await readEngagement().catch(() => null);
      if (engagement) await considerAppReviewAsync(engagement, canPresent);
      close();
    }

    if (shouldDiscardOpportunity || getAppActivity() !== "active") return drop();
    const stopListening = onAppActivityChange((activity) => activity === "active" || drop());
    const timer = isPresentationAllowed ? setTimeout(ask, CALM_MS) : undefined;
    return () => {
      isCancelled = true;
      clearTimeout(timer);
      stopListening();
    };
  }, [isPresentationAllowed, opportunitySignal, shouldDiscardOpportunity]);

  return opportunitySignal > closed;
}
