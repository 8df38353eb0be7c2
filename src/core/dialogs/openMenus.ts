import { createSignal } from "@/core/state/signal";

/** How many menus are open. They cover no page, but what opens unasked would take them from under the finger. */
export const openMenus = createSignal(0);
