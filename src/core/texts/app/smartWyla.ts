export const smartWyla = {};
