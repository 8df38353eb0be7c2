import { type AndroidHaptic, type HapticStrength, playHaptic } from "@/platform/haptics";

/** What to play on Android and elsewhere, and when: milliseconds after the call. */
type Step = [android: AndroidHaptic, elsewhere: HapticStrength, at?: number];

const pending = new Set<ReturnType<typeof setTimeout>>();

/** Stops the rest of a pattern. */
export function cancelPendingHapticFeedback(): void {
  for (const timer of pending) clearTimeout(timer);
  pending.clear();
}

/** Every feedback cuts off what an earlier pattern still had to play. */
function feedback(...steps: Step[]): () => void {
  return () => {
    cancelPendingHapticFeedback();
    for (const [android, elsewhere, at = 0] of steps) {
      if (at === 0) {
        playHaptic(android, elsewhere);
        continue;
      }
      const timer = setTimeout(() => {
        pending.delete(timer);
        playHaptic(android, elsewhere);
      }, at);
      pending.add(timer);
    }
  };
}

export const selectionFeedback = feedback(["segment-tick", "light"]);
export const lightImpactFeedback = feedback(["context-click", "light"]);
export const mediumImpactFeedback = feedback(["gesture-start", "medium"]);
export const rigidImpactFeedback = feedback(["gesture-end", "rigid"]);
export const successFeedback = feedback(["confirm", "medium"]);
export const confirmationFeedback = feedback(["confirm", "soft"]);
export const wheelTickFeedback = feedback(["segment-frequent-tick", "light"]);
export const focusCommitmentFeedback = feedback(["gesture-start", "medium"]);
export const focusRoundLaunchFeedback = feedback(["confirm", "rigid"]);
export const recallPauseFeedback = feedback(["gesture-end", "soft"]);
export const breathCueFeedback = feedback(["segment-tick", "soft"]);
export const neutralCancellationFeedback = feedback(["context-click", "light"]);
export const warningFeedback = feedback(["reject", "heavy"]);

export const regularRoundCompletionFeedback = feedback(["confirm", "medium"], ["gesture-end", "soft", 160]);
export const milestoneFeedback = feedback(
  ["confirm", "medium"],
  ["context-click", "light", 140],
  ["gesture-end", "soft", 300],
);
export const focusCycleCompletionFeedback = feedback(
  ["context-click", "medium"],
  ["gesture-start", "medium", 230],
  ["confirm", "heavy", 430],
  ["gesture-end", "soft", 610],
);
export const longBreakStartFeedback = feedback(["gesture-end", "soft"]);
export const breakCompletionCallFeedback = feedback(["context-click", "medium"], ["confirm", "heavy", 350]);
/** The gaps grow, so that the pulse slows down. */
export const slowingHoldPulseFeedback = feedback(
  ["gesture-start", "medium"],
  ["context-click", "light", 900],
  ["gesture-end", "soft", 2150],
);
