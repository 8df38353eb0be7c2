export const wylaAllowance = {};
