/*
 * Leaves the goal sheet's module to a dynamic import, found by its export name.
 */
import { lazyDialog } from "@/core/launch/lazyDialog";

export const LazyFocusGoalDialog = lazyDialog(() => import("./FocusGoalDialog"), "FocusGoalDialog");
