/**
 * Holds the Arabic title of the library.
 */
export const library = {
  title: "المكتبة",
};
