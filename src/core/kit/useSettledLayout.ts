/*
 * Collects view sizes for one layout key and gives them out as a snapshot once the inputs are
 * ready and no required slot is missing. A new key drops the earlier sizes in the same render,
 * without waiting for an effect.
 */
import { useLayoutEffect, useRef, useState } from "react";
import type { LayoutChangeEvent } from "react-native";

interface MeasuredSize {
  width: number;
  height: number;
}

interface Request<Slot extends string> {
  /** Names the layout; measurements made under another key don't count. */
  layoutKey: string;
  requiredSlots: readonly Slot[];
  inputsReady?: boolean;
}

type Sizes<Slot extends string> = Partial<Record<Slot, MeasuredSize>>;

/** Waits until every named view has told its size under the current key. */
export function useSettledLayout<Slot extends string>({
  layoutKey,
  requiredSlots,
  inputsReady = true,
}: Request<Slot>) {
  const [measured, setMeasured] = useState<{ key: string; sizes: Sizes<Slot> }>({
    key: layoutKey,
    sizes: {},
  });
  // Lets a handler from an earlier render see that its own `layoutKey` is no longer the current
  // one.
  const currentKey = useRef(layoutKey);
  useLayoutEffect(() => {
    currentKey.current = layoutKey;
  }, [layoutKey]);
  const sizes: Sizes<Slot> = measured.key === layoutKey ? measured.sizes : {};
  // With no required slots the layout is complete as soon as the inputs are ready.
  const isComplete = inputsReady && requiredSlots.every((slot) => sizes[slot]);
  const snapshot = isComplete ? (sizes as Record<Slot, MeasuredSize>) : null;

  function onLayout(slot: Slot) {
    return ({ nativeEvent }: LayoutChangeEvent) => {
      if (currentKey.current !== layoutKey) return;
      const { width, height } = nativeEvent.layout;
      setMeasured((current) => {
        const known: Sizes<Slot> = current.key === layoutKey ? current.sizes : {};
        const size = known[slot];
        // Returning the same state for an unchanged size avoids a needless update, and a loop if
        // the snapshot itself causes a new layout.
        if (size?.width === width && size.height === height) return current;
        return { key: layoutKey, sizes: { ...known, [slot]: { width, height } } };
      });
    };
  }

  return { ready: snapshot !== null, snapshot, onLayout };
}
