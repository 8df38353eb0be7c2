export const wylaCredit = {};
