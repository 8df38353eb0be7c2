export const statisticsStrings = {};
