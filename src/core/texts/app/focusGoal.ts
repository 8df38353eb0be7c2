export const focusGoal = {};
