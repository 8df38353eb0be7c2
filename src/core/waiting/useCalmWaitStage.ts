import { useEffect, useState } from "react";

/** A short wait shows nothing, a longer one the mark, and only a long one a message. */
export type CalmWaitStage = "quiet" | "mark" | "copy";

export const CALM_REVEAL_GRACE_MS = 300;
export const CALM_REVEAL_COPY_MS = 2500;

export function useCalmWaitStage(waiting: boolean): CalmWaitStage {
  const [stage, setStage] = useState<CalmWaitStage>("quiet");
  useEffect(() => {
    if (!waiting) return;
    const timers = [
      setTimeout(() => setStage("mark"), CALM_REVEAL_GRACE_MS),
      setTimeout(() => setStage("copy"), CALM_REVEAL_COPY_MS),
    ];
    return () => {
      timers.forEach(clearTimeout);
      setStage("quiet");
    };
  }, [waiting]);
  return waiting ? stage : "quiet";
}
