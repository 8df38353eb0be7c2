export const focusProtection = {};
