export const appLaunch = {};
