export const vererazu = {};
