export const wylaUsageBudget = {};
