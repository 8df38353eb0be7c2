export const meditations = {};
