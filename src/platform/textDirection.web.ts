/**
 * In a browser the style's direction decides, not the first letter.
 */
export const lineFollowsFirstLetter: boolean = false;
