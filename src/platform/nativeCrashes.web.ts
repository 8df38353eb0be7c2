/** A browser's page has no native code of its own. */
export function reportNativeCrashes(_options: object): void {}
