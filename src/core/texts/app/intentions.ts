export const intentions = {};
