import { createContext, use } from "react";

/** The gap between the tab bar and the cards above it. */
export const TAB_ACTIVITY_GAP = 8;

export function getTabBarHeight(fontScale = 1): number {
  return Math.max(74, Math.ceil(38 + 28 * Math.max(1, fontScale)));
}

export function getTabActivityCardHeight(fontScale = 1): number {
  return Math.ceil(30 + 56 * Math.max(1, fontScale));
}

export function getTabSessionCardHeight(fontScale = 1): number {
  return Math.ceil(16 + 56 * Math.max(1, fontScale));
}

/** What a tab screen leaves free below its content. */
export function getTabContentInset(
  bottomOffset: number,
  tabBarHeight: number,
  activityHeight: number,
): number {
  return bottomOffset + tabBarHeight + (activityHeight > 0 ? TAB_ACTIVITY_GAP + activityHeight : 0) + 16;
}

/** What a screen leaves free below its content; outside the tabs, what the smallest bar without cards needs. */
export const TabContentInsetContext = createContext(106);

export function useTabContentInset(): number {
  return use(TabContentInsetContext);
}
