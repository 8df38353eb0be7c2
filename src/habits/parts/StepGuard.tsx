import { useEffect, useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { DOUBLE_TAP_MS } from "@/core/kit/doubleTap";
import { DoubleTapGuard } from "@/core/kit/DoubleTapGuard";

/** Each new step brings other buttons under the finger; the second half of a double tap ends here instead. */
export function StepGuard({ step }: { step: string }) {
  const [settled, setSettled] = useState(step);
  useEffect(() => {
    const timer = setTimeout(() => setSettled(step), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, [step]);
  if (settled === step) return null;
  return (
    <AppPortal>
      <DoubleTapGuard />
    </AppPortal>
  );
}
