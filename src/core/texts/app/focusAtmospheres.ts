export const focusAtmospheres = {};
