/** On a phone the router itself hands every link to the app first. */
export function openStartAddress(_rewrite: (path: string) => string): void {}
