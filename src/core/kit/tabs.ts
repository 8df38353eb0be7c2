/** The tabs by their routes, home first, in the order of the bar. */
export const TABS = ["index", "planning", "cards", "habits", "readiness", "meditations", "library"] as const;

export type TabName = (typeof TABS)[number];

/** All that lies in the group of tabs; the last is an old address of an exercise, and has no button. */
export const TAB_ROUTES = [...TABS, "breathing"] as const;

/** The addresses of the tabs. */
export type TabPath = "/" | `/${Exclude<TabName, "index">}`;
