/**
 * An empty object: campaigns have no wording here.
 */
export const campaigns = {};
