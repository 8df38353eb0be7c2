/*
 * Turns taps on the recall screen into saved settings. run() admits one action, waits for save(),
 * then reports a failure or, for "start", calls onStart.
 */
import { useEffect, useRef, useState } from "react";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { lightImpactFeedback, selectionFeedback } from "@/core/kit/hapticFeedback";
import { useRecall } from "./RecallProvider";
import type { RecallPacing } from "./recallSettings";

export type RecallAction = "toggle" | "start" | RecallPacing;

/** One save at a time. What ends after the screen was left leads nowhere and shows no error. */
export function useRecallActions(focused: boolean, onStart: () => void) {
  const { isReady, settings, setEnabled, setPacing } = useRecall();
  const [isBusy, setBusy] = useState(false);
  const [failed, setFailed] = useState<RecallAction | null>(null);
  // A ref, because it changes at once: a second tap before the next render would still see the old
  // isBusy.
  const isInFlight = useRef(false);
  const [isDoubleTap] = useState(createDoubleTapCheck);
  const visit = useRef(0);
  useEffect(
    () => () => {
      visit.current += 1;
    },
    [focused],
  );

  async function save(action: RecallAction): Promise<boolean> {
    if (action === "toggle") return (await setEnabled(!settings.enabled)) !== "failed";
    // Already enabled, nothing needs saving and the start goes straight on.
    if (action === "start") return settings.enabled || (await setEnabled(true)) !== "failed";
    return setPacing(action);
  }

  async function run(action: RecallAction) {
    if (isInFlight.current || !isReady) return;
    // A choice can't undo itself, and two of them may follow each other fast.
    if ((action === "toggle" || action === "start") && isDoubleTap()) return;
    isInFlight.current = true;
    setBusy(true);
    const askedIn = visit.current;
    (action === "start" ? lightImpactFeedback : selectionFeedback)();
    const isSaved = await save(action).catch(() => false);
    // Released before the visit is checked, or a save that ends after leaving would block the
    // actions on return.
    isInFlight.current = false;
    setBusy(false);
    if (askedIn !== visit.current) return;
    setFailed(isSaved ? null : action);
    if (isSaved && action === "start") onStart();
  }

  return { isBusy, failed, run: (action: RecallAction) => void run(action) };
}
