/** A phone has all its code in one file. */
export function loadSharedCodeOnDemand(): void {}
