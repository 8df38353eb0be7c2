import { useRef } from "react";
import type { NativeScrollEvent, NativeSyntheticEvent } from "react-native";

/** A dialog follows a drag on its content only while that content stands at its top. */
export function useScrollTop() {
  const offset = useRef(0);
  return {
    isAtTop: () => offset.current <= 0,
    reset: () => void (offset.current = 0),
    scrollProps: {
      bounces: false,
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
        void (offset.current = nativeEvent.contentOffset.y),
      scrollEventThrottle: 16,
    },
  };
}
