import { useEffect, useLayoutEffect, useState } from "react";
import type { CompanionClipId } from "@/companion/voice/companionClips";
import { createLatest } from "@/core/async/latest";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";

/** A word that comes later than this no longer belongs to what the user did. */
const LAPSE_MS = 1200;

/** A function is asked only when the cue is about to be spoken. */
type Cue = CompanionClipId | (() => CompanionClipId);
type Play = (cue: CompanionClipId, automatic: boolean, feedback: boolean) => boolean;

interface Scene {
  focused: boolean;
  active: boolean;
  /** A cue waits while it is set. */
  held: boolean;
  play: Play;
}

/** Lets Wyla answer each kind of action once in a visit. */
export function createMindDumpFeedback() {
  const arm = createLatest();
  const spoken = new Set<string>();
  let scene: Scene | null = null;
  let pending: { kind: string; cue: Cue; lapsesAt: number } | null = null;

  function cancel() {
    arm();
    pending = null;
  }

  function deliver() {
    if (!pending || !scene || scene.held) return;
    const { kind, cue, lapsesAt } = pending;
    pending = null;
    if (Date.now() < lapsesAt && scene.play(typeof cue === "function" ? cue() : cue, true, true))
      spoken.add(kind);
  }

  return {
    cancel,
    /** At the start of an action; call the answer with the cue once the action has succeeded. */
    begin(kind: string): (cue: Cue) => void {
      pending = null;
      const isArmed = arm();
      return (cue) => {
        if (!isArmed() || !scene?.active || spoken.has(kind) || getAppActivity() !== "active") return;
        pending = { kind, cue, lapsesAt: Date.now() + LAPSE_MS };
        deliver();
      };
    },
    follow(next: Scene): void {
      if (!next.focused) spoken.clear();
      if (next.active !== scene?.active) cancel();
      scene = next;
      deliver();
    },
  };
}

export type MindDumpFeedback = ReturnType<typeof createMindDumpFeedback>;

export function useMindDumpFeedback(
  focused: boolean,
  active: boolean,
  held: boolean,
  play: Play,
): MindDumpFeedback {
  const [feedback] = useState(createMindDumpFeedback);
  useLayoutEffect(
    () => feedback.follow({ focused, active, held, play }),
    [active, feedback, focused, held, play],
  );
  useEffect(() => {
    const stopFollowing = onAppActivityChange((activity) => activity !== "active" && feedback.cancel());
    return () => {
      stopFollowing();
      feedback.cancel();
    };
  }, [feedback]);
  return feedback;
}
