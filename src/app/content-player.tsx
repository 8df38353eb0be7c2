/*
 * Shows the player for guided content, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(
  () => import("@/guided/player/GuidedContentPlayerScreen"),
  "GuidedContentPlayerScreen",
  { tellsWhenReady: true },
);
