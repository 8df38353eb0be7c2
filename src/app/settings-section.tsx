/*
 * Shows one section of the settings, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/settings/SettingsSectionScreen"), "SettingsSectionScreen");
