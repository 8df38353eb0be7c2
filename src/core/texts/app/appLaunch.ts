/**
 * Holds the line about preparing the focus space at launch.
 */
export const appLaunch = {
  preparing: "نجهّز مساحة تركيزك…",
};
