import { type RefObject, useEffect, useRef } from "react";
import type { ScrollView } from "react-native";

/** A page still grows while it opens, and a jump beyond its height of the moment is cut short. */
const GROWING_MS = 600;

/** Jumps to the first offset it is given. The answer is to be called whenever the content changes its size. */
export function useInitialScroll(scrollView: RefObject<ScrollView | null>, offset: number | undefined) {
  const target = useRef<{ y: number; until: number } | null>(null);

  function jump() {
    if (!target.current || Date.now() > target.current.until) return;
    scrollView.current?.scrollTo({ y: target.current.y, animated: false });
  }

  useEffect(() => {
    if (offset === undefined || target.current) return;
    target.current = { y: Math.max(0, offset), until: Date.now() + GROWING_MS };
    jump();
  });
  return jump;
}
