import { useEffect } from "react";
import { createSignal, useSignal } from "@/core/state/signal";
import type { FlowerFrameManifest } from "./flowerFrameSet";
import { flowerStills } from "./flowerStills";

const whole = createSignal<FlowerFrameManifest | null>(null);

/**
 * The bundled pictures. The frames of the blooms are listed once a plant `willBloom`; until then,
 * or if the list can't be loaded, a bud turns into its flower in one step.
 */
export function useFlowerFrames(willBloom: boolean): FlowerFrameManifest {
  useEffect(() => {
    if (willBloom) loadFrames();
  }, [willBloom]);
  return useSignal(whole) ?? flowerStills;
}

function loadFrames() {
  import("./flowerFrames").then(
    ({ flowerFrames }) => whole.set(flowerFrames),
    () => undefined,
  );
}
