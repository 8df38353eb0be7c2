import { lazyScreen } from "@/core/launch/lazyScreen";

// The scene is drawn behind the stack, so that the page below stays in sight while the sheet loads.
export default lazyScreen(
  () => import("@/settings/timer/CustomTimerSettingsScreen"),
  "CustomTimerSettingsScreen",
  { backdrop: "scene", tellsWhenReady: true },
);
