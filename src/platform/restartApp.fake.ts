/**
 * A Jest mock that restarts nothing, records its calls and resolves.
 */
export const restartApp = jest.fn(async () => undefined);
