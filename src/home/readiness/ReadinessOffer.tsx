/*
 * Pairs the capsule that offers a readiness exercise with the sheet it opens, both working on the
 * shared isReadinessSheetOpen signal instead of local state.
 */
import { useEffect } from "react";
import { lazyDialog } from "@/core/launch/lazyDialog";
import { useSignal } from "@/core/state/signal";
import { useHome } from "@/home/session/useHome";
import { ReadinessCapsule } from "@/readiness/offers/ReadinessCapsule";
import { isReadinessSheetOpen } from "./isReadinessSheetOpen";

const ReadinessSheet = lazyDialog(() => import("@/readiness/offers/ReadinessSheet"), "ReadinessSheet");

const close = () => isReadinessSheetOpen.set(false);

/** The way to a short exercise, from the timer at rest. */
export function ReadinessOffer() {
  const { isFocused } = useHome();
  const isOpen = useSignal(isReadinessSheetOpen);
  // The effect returns close as its cleanup, so it runs when isFocused turns false and on unmount;
  // the signal outlives this component.
  useEffect(() => (isFocused ? close : undefined), [isFocused]);
  return (
    <>
      <ReadinessCapsule onPress={() => isReadinessSheetOpen.set(true)} />
      <ReadinessSheet onDismiss={close} visible={isOpen} />
    </>
  );
}
