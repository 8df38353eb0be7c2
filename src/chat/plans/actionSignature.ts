import type { WylaAction } from "./wylaAction";

/** Equal for equal actions, in whichever order their arguments arrived. */
export function actionSignature(actions: readonly WylaAction[]): string {
  return JSON.stringify(
    actions.map(({ kind, args }) => ({
      kind,
      args: Object.fromEntries(Object.entries(args).sort(([a], [b]) => (a < b ? -1 : 1))),
    })),
  );
}
