import { router, useLocalSearchParams } from "expo-router";
import { useEffect } from "react";
import { cutText } from "@/core/texts/cutText";
import { TITLE_MAX_LENGTH } from "@/intentions/records/limits";
import type { Home } from "./useHome";

/** A link to home may name a meditation: the next cycle is recorded as one. It starts nothing. */
export function useMeditationStart({ timer, draft, isFocused }: Home): void {
  const { activityTitle } = useLocalSearchParams<{ activityTitle?: string | string[] }>();
  const title = Array.isArray(activityTitle) ? activityTitle[0] : activityTitle;
  const { isReady, isCycleInProgress } = timer;
  useEffect(() => {
    if (title === undefined || !isReady || !isFocused) return;
    if (!isCycleInProgress) draft.meditate(cutText(title.trim(), TITLE_MAX_LENGTH));
    router.setParams({ activityTitle: undefined });
  }, [draft, isCycleInProgress, isFocused, isReady, title]);
}
