/**
 * An empty object: the account area has no wording here.
 */
export const account = {};
