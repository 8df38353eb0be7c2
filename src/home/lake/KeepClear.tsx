import { type PropsWithChildren, useEffect, useRef } from "react";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { createSignal } from "@/core/state/signal";

interface Marks {
  /** It is a full row that holds only this line, in its middle. */
  text?: string;
  /** So much of its lower end is only kept in reserve. */
  emptyBottom?: number;
  /** It stands at the bottom, and the lake's line goes above it. */
  isFloor?: boolean;
  /** The empty middle of the header: the line goes there when the water has no room for it. */
  isSky?: boolean;
  /** It shows in a quiet focus, too. */
  staysInFocus?: boolean;
  /** It lies on the water of a quiet focus for a while; only the room's landmark gives way to it. */
  isPassing?: boolean;
}

/** The controls and texts that stand over the lake. */
export const lakeObstacles = createSignal<readonly (Marks & { view: View })[]>([]);

export function noteObstaclesMoved(): void {
  lakeObstacles.set([...lakeObstacles.get()]);
}

/** No light stands on what this holds. It must hug its content: whoever does not fit beside it is not shown. */
export function KeepClear({
  text,
  emptyBottom,
  isFloor,
  isSky,
  staysInFocus,
  isPassing,
  ...rest
}: PropsWithChildren<Marks & { style?: StyleProp<ViewStyle> }>) {
  const view = useRef<View>(null);
  useEffect(() => {
    if (!view.current) return;
    const obstacle = { view: view.current, text, emptyBottom, isFloor, isSky, staysInFocus, isPassing };
    lakeObstacles.update((all) => [...all, obstacle]);
    return () => lakeObstacles.update((all) => all.filter((other) => other !== obstacle));
  }, [emptyBottom, isFloor, isPassing, isSky, staysInFocus, text]);
  return <View {...rest} collapsable={false} onLayout={noteObstaclesMoved} ref={view} />;
}
