import { useEffect, useEffectEvent, useState } from "react";
import { useReduceMotion } from "@/core/kit/useReduceMotion";

export const REVEAL_TOTAL_MS = 1200;
const MOST_STEPS = 40;
const LONGEST_INTERVAL_MS = 55;

interface Reveal {
  source: string;
  /** The source's words, each with the white space before it. */
  words: string[];
  shown: number;
  chunk: number;
  interval: number;
}

/** How many words a step adds, and the pause between steps, so that any length takes about the same time. */
export function revealPlan(count: number): { chunk: number; interval: number } {
  const steps = Math.min(Math.max(count, 1), MOST_STEPS);
  return {
    chunk: Math.max(1, Math.ceil(count / steps)),
    interval: steps === 1 ? 0 : Math.min(Math.floor(REVEAL_TOTAL_MS / steps), LONGEST_INTERVAL_MS),
  };
}

/** The text word by word. One that only grows keeps what was visible; any other begins anew. */
export function useRevealText(text: string, options?: { enabled?: boolean }) {
  const isStill = useReduceMotion();
  const enabled = options?.enabled !== false && !isStill;
  const [last, setReveal] = useState(() => startReveal(text, enabled));
  const reveal = last.source === text ? last : startReveal(text, enabled, last);
  if (reveal !== last) setReveal(reveal);
  const done = !enabled || reveal.shown >= reveal.words.length;

  // Not begun again for each new text: words that stream in faster than the steps would hold every step up.
  const interval = useEffectEvent(() => reveal.interval);
  useEffect(() => {
    if (done) return;
    let timer = setTimeout(step, interval());
    function step() {
      setReveal((now) => ({ ...now, shown: Math.min(now.shown + now.chunk, now.words.length) }));
      timer = setTimeout(step, interval());
    }
    return () => clearTimeout(timer);
  }, [done]);

  return { visible: done ? text : reveal.words.slice(0, reveal.shown).join(""), done };
}

function startReveal(source: string, enabled: boolean, earlier?: Reveal): Reveal {
  const words = source.trimEnd().match(/\s*\S+/g) ?? [];
  if (!enabled) return { source, words, shown: words.length, chunk: 1, interval: 0 };
  const kept = earlier?.source && source.startsWith(earlier.source) ? earlier.shown : 0;
  const plan = revealPlan(words.length - kept);
  return { source, words, shown: kept || Math.min(plan.chunk, words.length), ...plan };
}
