/*
 * Shows a course of the library, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/guided/library/CourseScreen"), "CourseScreen", {
  tellsWhenReady: true,
});
