import { useEffect, useState } from "react";
import { DOUBLE_TAP_MS } from "@/core/kit/doubleTap";
import { DoubleTapGuard } from "@/core/kit/DoubleTapGuard";

/** One stage's action lies where the next one's appears: the second half of a double tap ends here. */
export function StageChangeGuard({ stage }: { stage: string }) {
  const [settled, setSettled] = useState(stage);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(stage), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, [stage]);
  return settled === stage ? null : <DoubleTapGuard />;
}
