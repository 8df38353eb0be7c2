import { lazyDialog } from "@/core/launch/lazyDialog";

/** For the screens that load at the start. */
export const LazyThoughtVaultSheet = lazyDialog(() => import("./ThoughtVaultSheet"), "ThoughtVaultSheet");
