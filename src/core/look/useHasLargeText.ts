import { useWindowSize } from "@/platform/view/window";

/** With the phone's larger text sizes, what stands side by side must stand one below the other. */
export function useHasLargeText(): boolean {
  return useWindowSize().fontScale > 1.2;
}
