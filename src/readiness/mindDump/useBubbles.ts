/*
 * Holds the list of floating bubbles and the short "lighter" state that follows it. `add` appends
 * a bubble, `pop` records the user's action with its haptic and sound, and `remove` takes the
 * bubble out. For the last bubble `pop` has to come before `remove`, which reads `hasPopped` to
 * choose the closing state.
 */
import { useEffect, useRef, useState } from "react";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import type { ThoughtBubble } from "./bubblePhysics";
import { hasLearnedBubblePop, markBubblePopLearned } from "./bubblePopLearned";
import { playThoughtBubblePop } from "./playThoughtBubblePop";

const LIGHTER_MS = 3500;

interface Afloat {
  bubbles: readonly ThoughtBubble[];
  /** By the user, since the list was last empty. */
  hasPopped: boolean;
  isLighter: boolean;
}

const NONE: Afloat = { bubbles: [], hasPopped: false, isLighter: false };

/** The thoughts that were let go. They are written nowhere, and vanish when the screen is no longer `open`. */
export function useBubbles(open: boolean, withSound: boolean) {
  const [afloat, setAfloat] = useState(NONE);
  // True until storage answers, so the lesson does not flash up for someone who knows it.
  const [isLearned, setLearned] = useState(true);
  const lastId = useRef(0);
  // Compared by identity: resetting to the same `NONE` object is what stops this from rendering
  // again without end.
  if (!open && afloat !== NONE) setAfloat(NONE);

  useEffect(() => void hasLearnedBubblePop().then(setLearned), []);
  // A new bubble clears `isLighter`, and the cleanup then stops the timer before it can wipe the
  // list.
  useEffect(() => {
    if (!afloat.isLighter) return;
    const timer = setTimeout(() => setAfloat(NONE), LIGHTER_MS);
    return () => clearTimeout(timer);
  }, [afloat.isLighter]);

  return {
    bubbles: afloat.bubbles,
    isLighter: afloat.isLighter,
    teach: !isLearned,
    add(bubble: Omit<ThoughtBubble, "id">) {
      lastId.current += 1;
      const born = { ...bubble, id: lastId.current };
      setAfloat((now) => ({ ...now, bubbles: [...now.bubbles, born], isLighter: false }));
    },
    pop() {
      setAfloat((now) => ({ ...now, hasPopped: true }));
      if (!isLearned) void markBubblePopLearned();
      setLearned(true);
      lightImpactFeedback();
      if (withSound) void playThoughtBubblePop();
    },
    remove(id: number) {
      setAfloat((now) => {
        const bubbles = now.bubbles.filter((bubble) => bubble.id !== id);
        return bubbles.length > 0 ? { ...now, bubbles } : { ...NONE, isLighter: now.hasPopped };
      });
    },
  };
}
