import { useEffect, useState } from "react";
import { useHasMessage } from "@/core/dialogs/shownMessages";
import { wylaFirstHintAllowed, wylaHintKey, wylaPageIntroduced, wylaSeenKey } from "./heardKeys";
import { markWylaHeard } from "./helpPreferences";

export const WYLA_HELP_FIRST_HINT_DELAY_MS = 2500;
export const WYLA_HELP_FIRST_HINT_MS = 6000;

/** A hint that goes by itself, and with the `occasion` that it was shown in. It waits for a message to go. */
export function useHint(occasion: string | null) {
  const [shownIn, setShownIn] = useState<string | null>(null);
  if (shownIn !== null && shownIn !== occasion) setShownIn(null);
  const hasMessage = useHasMessage();
  useEffect(() => {
    if (shownIn === null || hasMessage) return;
    const timer = setTimeout(() => setShownIn(null), WYLA_HELP_FIRST_HINT_MS);
    return () => clearTimeout(timer);
  }, [hasMessage, shownIn]);
  return [shownIn !== null && !hasMessage, setShownIn] as const;
}

interface Page {
  topic: string;
  /** Names the page and its state. */
  place: string;
  isPresent: boolean;
  mayIntroduce: boolean;
  heard: readonly string[];
}

/** A page that is new to the user gets the dot, and the first two get a hint as well. */
export function useIntroduction({ topic, place, isPresent, mayIntroduce, heard }: Page) {
  const isUnheard = !heard.includes(topic);
  const isFirstVisit = isPresent && mayIntroduce && isUnheard && !wylaPageIntroduced(heard, topic);
  const invitedAt = useLastPlace(place, isFirstVisit);
  const [isHinting, showHintIn] = useHint(isPresent ? place : null);

  const mayHint = wylaFirstHintAllowed(heard);
  useEffect(() => {
    if (!isFirstVisit) return;
    const timer = setTimeout(() => {
      if (mayHint) showHintIn(place);
      // On a small phone a hint may never find room, and the dot would come back at every start.
      markWylaHeard(wylaSeenKey(topic));
    }, WYLA_HELP_FIRST_HINT_DELAY_MS);
    return () => clearTimeout(timer);
  }, [isFirstVisit, mayHint, place, showHintIn, topic]);

  return {
    isInviting: isUnheard && invitedAt === place,
    isHinting: isUnheard && isHinting,
    hideHint: () => showHintIn(null),
    /** One that found no room does not count: the next page has its chance. */
    noteHint: () => markWylaHeard(wylaHintKey(topic)),
  };
}

/** `place` from the moment it `counts` until it is left. */
function useLastPlace(place: string, counts: boolean): string | null {
  const [last, setLast] = useState<string | null>(null);
  const now = counts || last === place ? place : null;
  if (now !== last) setLast(now);
  return now;
}
