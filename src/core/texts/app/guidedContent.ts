export const guidedContent = {};
