import { useState } from "react";
import { changeFields, createSignal, useSignal } from "@/core/state/signal";

/** One piece of work at a time: a second press while it runs does nothing, even before the redraw. */
export function useAction() {
  const [state] = useState(() => createSignal({ busy: false, failed: false }));
  return {
    ...useSignal(state),
    /** Never fails; `failed` tells. */
    run: (work: () => Promise<unknown>): void => {
      if (state.get().busy) return;
      state.set({ busy: true, failed: false });
      work().then(
        () => state.set({ busy: false, failed: false }),
        () => state.set({ busy: false, failed: true }),
      );
    },
    clearFailure: () => changeFields(state, { failed: false }),
  };
}
