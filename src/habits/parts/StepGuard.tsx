import { AppPortal } from "@/core/dialogs/AppPortal";
import { DoubleTapGuard, useJustChanged } from "@/core/kit/DoubleTapGuard";

/** Each new step brings other buttons under the finger; the second half of a double tap ends here instead. */
export function StepGuard({ step }: { step: string }) {
  if (!useJustChanged(step)) return null;
  return (
    <AppPortal>
      <DoubleTapGuard />
    </AppPortal>
  );
}
