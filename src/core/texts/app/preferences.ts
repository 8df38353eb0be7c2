/**
 * Exports an object with no entries, so it supplies no text.
 */
export const preferences = {};
