import { useIsFocused } from "expo-router";
import { useLatest } from "./useLatest";
import { useMounted } from "./useMounted";

/** Whether the page is still in front. Work that ends later must not take the user away from another one. */
export function usePresented(): () => boolean {
  const isFocused = useLatest(useIsFocused());
  const isMounted = useMounted();
  return () => isMounted() && isFocused();
}
