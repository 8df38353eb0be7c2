/** The system itself presses a focused control. */
export function enableSpaceKey(): void {}
