import { usePathname } from "expo-router";
import { useState } from "react";
import { isTabPath } from "@/core/kit/pageNavigation";
import type { TabName } from "@/core/kit/tabs";
import { CONTENT_API_BASE } from "@/core/settings";

/**
 * Whether a tab with published content is there. One that is empty while it is in front, after a
 * refresh or from the start, stays until the user goes to another: it tells them so.
 */
export function useTabStays(name: TabName, hasContent: boolean): boolean {
  const path = usePathname();
  const isInFront = path === `/${name}`;
  const isLeft = isTabPath(path) && !isInFront;
  const [stays, setStays] = useState(hasContent || (isInFront && Boolean(CONTENT_API_BASE)));
  const next = hasContent || (stays && !isLeft);
  if (next !== stays) setStays(next);
  return next;
}
