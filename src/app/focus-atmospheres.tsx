/*
 * Shows the choice of focus atmospheres, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(
  () => import("@/home/atmospheres/FocusAtmospheresScreen"),
  "FocusAtmospheresScreen",
);
