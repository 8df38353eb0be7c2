import { createContext, type PropsWithChildren, use, useEffect, useRef, useState } from "react";
import { type LayoutChangeEvent, type StyleProp, View, type ViewStyle } from "react-native";
import { createSignal, useSignal } from "@/core/state/signal";
import { lakeObstacles } from "@/home/lake/KeepClear";
import type { HomeVoice } from "@/home/screen/homeVoices";
import { useHomeVoice } from "@/home/screen/useHomeVoice";
import { useHome } from "@/home/session/useHome";
import { hiddenInPlace } from "@/platform/view/viewStyles";
import { useWindowSize } from "@/platform/view/window";

/** The upper edge of the card that lies over home's lower end, from the bottom of the screen; 0 without one. */
const cardEdge = createSignal(0);

/** True while it is the card's turn. Today's flowers, which it would cover, first tell their news. */
export function useHomeCardTurn(voice: HomeVoice, hasSomethingToSay: boolean): boolean {
  const isTurn = useHomeVoice(voice, hasSomethingToSay);
  const hasNews = useSignal(useHome().finale.untold, (flower) => flower !== null);
  return isTurn && !hasNews;
}

/** How much room home leaves below its rows, so that they can be scrolled out from under the card. */
export function useHomeCardEdge(): number {
  return useSignal(cardEdge);
}

/** For the frame of such a card, which hugs it. */
export function useHomeCard(isShown: boolean, bottomOffset: number) {
  useEffect(() => (isShown ? () => cardEdge.set(0) : undefined), [isShown]);
  return ({ nativeEvent }: LayoutChangeEvent) => cardEdge.set(bottomOffset + nativeEvent.layout.height);
}

const CutRowContext = createContext(false);

/** Whether a card has taken the place of the row round this. */
export const useIsRowCut = () => use(CutRowContext);

/** A row of home that a card would cut through is not there meanwhile. */
export function WholeRow({ children, style }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) {
  const edge = useSignal(cardEdge);
  const { height } = useWindowSize();
  const row = useRef<View>(null);
  const [lowerEdge, setLowerEdge] = useState(0);
  useEffect(() => {
    if (edge === 0) return undefined;
    const measure = () => row.current?.measureInWindow((_x, y, _width, own) => setLowerEdge(y + own));
    measure();
    // What stands above it grows and shrinks with the intention.
    return lakeObstacles.subscribe(measure);
  }, [edge, height]);
  const isCut = edge > 0 && lowerEdge > height - edge;
  return (
    <View
      aria-hidden={isCut}
      collapsable={false}
      importantForAccessibility={isCut ? "no-hide-descendants" : "auto"}
      ref={row}
      style={[style, isCut && hiddenInPlace]}
    >
      <CutRowContext value={isCut}>{children}</CutRowContext>
    </View>
  );
}
