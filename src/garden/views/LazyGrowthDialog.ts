import { lazyDialog } from "@/core/launch/lazyDialog";

/** For whatever opens the garden: book, cards and islands are loaded with the first opening. */
export const LazyGrowthDialog = lazyDialog(() => import("./GrowthDialog"), "GrowthDialog");
