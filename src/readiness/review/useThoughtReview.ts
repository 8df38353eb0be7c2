import { useEffect, useRef, useState } from "react";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { lightImpactFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import type { ThoughtVaultEntry } from "@/readiness/vault/thoughtEntries";
import { useThoughtVault, useThoughtVaultActions } from "@/readiness/vault/ThoughtVaultProvider";

type Outcome = "added" | "failed" | null;

/** One opening of the review: it lists the thoughts that were there at its start and still are. */
export function useThoughtReview(onBusyChange?: (busy: boolean) => void) {
  const { planSavedThought, removeSavedThought, dismissSuggestions } = useThoughtVaultActions();
  const allThoughts = useThoughtVault((vault) => vault.allThoughts);
  const [snapshot] = useState(allThoughts);
  /** "closing", or the key of the thought in hand. */
  const [busy, setBusy] = useState<string | null>(null);
  const [outcome, setOutcome] = useState<Outcome>(null);
  const isInFlight = useRef(false);
  // The next thought moves up under the finger, and must not share the fate of the first.
  const [isDoubleTap] = useState(createDoubleTapCheck);

  const isWorking = busy !== null && busy !== "closing";
  useEffect(() => {
    if (!isWorking) return;
    onBusyChange?.(true);
    return () => onBusyChange?.(false);
  }, [isWorking, onBusyChange]);

  async function run(marker: string, action: () => Promise<Outcome>) {
    if (isInFlight.current) return;
    isInFlight.current = true;
    setBusy(marker);
    setOutcome(await action());
    isInFlight.current = false;
    setBusy(null);
  }

  function plan(thought: ThoughtVaultEntry) {
    if (isDoubleTap()) return;
    void run(thought.key, async () => {
      lightImpactFeedback();
      const answer = await planSavedThought(thought);
      if (answer === "added") successFeedback();
      return answer;
    });
  }

  function remove(thought: ThoughtVaultEntry) {
    if (isDoubleTap()) return;
    void run(thought.key, async () => {
      if (!(await removeSavedThought(thought))) return "failed";
      lightImpactFeedback();
      return null;
    });
  }

  /** What was listed counts as seen; only when that is saved does the review go. */
  function close(onClosed: () => void) {
    void run("closing", async () => {
      if (!(await dismissSuggestions(snapshot.map(({ key }) => key)))) return "failed";
      onClosed();
      return outcome === "failed" ? null : outcome;
    });
  }

  const present = new Set(allThoughts.map(({ key }) => key));
  return { thoughts: snapshot.filter(({ key }) => present.has(key)), busy, outcome, plan, remove, close };
}
