export { ReadinessLayout as default } from "@/shell/ReadinessLayout";

/**
 * A link straight to an exercise gets the index beneath it.
 */
export const unstable_settings = { initialRouteName: "index" };
