import { DoubleTapGuard, useJustChanged } from "@/core/kit/DoubleTapGuard";

/** One stage's action lies where the next one's appears: the second half of a double tap ends here. */
export function StageChangeGuard({ stage }: { stage: string }) {
  return useJustChanged(stage) ? <DoubleTapGuard /> : null;
}
