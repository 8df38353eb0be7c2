/**
 * Holds the app's name as written in Arabic.
 */
export const app = {
  name: "أوستريل",
};
