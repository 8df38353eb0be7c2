/**
 * Exports an empty object, so reading any text from it gives undefined.
 */
export const wylaHelp = {};
