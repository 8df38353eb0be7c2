export const breathing = {};
