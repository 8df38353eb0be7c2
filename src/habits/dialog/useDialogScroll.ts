/*
 * Keeps the dialog's scroll position in refs, which the handlers write and the layout effects use
 * when the page or option changes. Only the viewport height is state, so scrolling by itself
 * renders nothing here.
 */
import { useLayoutEffect, useRef, useState } from "react";
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent, ScrollView } from "react-native";
import { getFocusedField } from "@/platform/keyboard";

const REVEAL_MARGIN = 8;

/** Every page begins at its top; the editor's form is found again where an option page left it. */
export function useDialogScroll(page: string, option: string | null) {
  const ref = useRef<ScrollView>(null);
  const offset = useRef(0);
  const formOffset = useRef<number | null>(null);
  const isWheelTouched = useRef(false);
  const [viewportHeight, setViewportHeight] = useState(0);

  useLayoutEffect(() => {
    ref.current?.scrollTo({ y: 0, animated: false });
    offset.current = 0;
    isWheelTouched.current = false;
  }, [page]);

  useLayoutEffect(() => {
    const y = option ? 0 : formOffset.current;
    // The first option page saves the form's offset and a direct move to another option keeps it:
    // a form at 240 goes to 0 for the option and back to 240 when it closes.
    formOffset.current = option ? (formOffset.current ?? offset.current) : null;
    isWheelTouched.current = false;
    if (y === null) return;
    const frame = requestAnimationFrame(() => ref.current?.scrollTo({ y, animated: false }));
    return () => cancelAnimationFrame(frame);
  }, [option]);

  const [handlers] = useState(() => ({
    onLayout: (event: LayoutChangeEvent) => setViewportHeight(event.nativeEvent.layout.height),
    onScroll: (event: NativeSyntheticEvent<NativeScrollEvent>) =>
      void (offset.current = event.nativeEvent.contentOffset.y),
    onReveal: (y: number) => ref.current?.scrollTo({ y: Math.max(0, y - REVEAL_MARGIN), animated: true }),
    onWheelTouch: (isTouched: boolean) => void (isWheelTouched.current = isTouched),
    // An offset below zero, as in an overscroll, also counts as the top.
    canDragDialog: () => offset.current <= 0 && !isWheelTouched.current && !getFocusedField(),
  }));
  return [ref, viewportHeight, handlers] as const;
}
