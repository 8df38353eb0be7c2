import { usePathname } from "expo-router";
import { useState } from "react";
import { isTabPath } from "@/core/kit/pageNavigation";
import type { TabName } from "@/core/kit/tabs";

/**
 * Whether a tab with published content is there. One that a refresh has emptied stays until the
 * user goes to another: it tells them so, and lets them try again.
 */
export function useTabStays(name: TabName, hasContent: boolean): boolean {
  const path = usePathname();
  const isLeft = isTabPath(path) && path !== `/${name}`;
  const [stays, setStays] = useState(hasContent);
  const next = hasContent || (stays && !isLeft);
  if (next !== stays) setStays(next);
  return next;
}
