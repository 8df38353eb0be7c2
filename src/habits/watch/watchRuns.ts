import { createRerun } from "@/core/async/rerun";
import { onAppReturn } from "@/core/state/onAppReturn";
import { changeFields, createSignal } from "@/core/state/signal";
import { getAppActivity } from "@/platform/appState";
import type { WatchNative } from "./watchNative";

const PERIOD_MS = 60_000;

/** Whether everything that waited was sound; nothing from a pass that did not get that far. */
type PassResult = "sound" | "sawInvalid" | undefined;

/** One run at a time. However many requests come during it, they are owed exactly one further pass. */
export function createWatchRuns(watch: WatchNative, pass: () => Promise<PassResult>) {
  const state = createSignal({ syncing: false, error: false });
  let isStopped = false;

  const run = createRerun(async () => {
    const result = isStopped ? undefined : await pass();
    if (result) changeFields(state, { error: result === "sawInvalid" });
  });

  /** Completes when the run has ended; it never fails. */
  async function refresh(): Promise<void> {
    changeFields(state, { syncing: true });
    await run().then(
      () => changeFields(state, { syncing: false }),
      () => changeFields(state, { syncing: false, error: true }),
    );
  }

  return {
    state,
    refresh,
    /** Runs whenever the watch has news, the app returns, or a minute in front has passed; answers how to stop. */
    start(): () => void {
      isStopped = false;
      const subscription = watch.addListener("change", (event) => {
        if (event?.error) changeFields(state, { error: true });
        void refresh();
      });
      const stopListening = onAppReturn(refresh);
      const timer = setInterval(() => getAppActivity() === "active" && refresh(), PERIOD_MS);
      return () => {
        isStopped = true;
        subscription.remove();
        stopListening();
        clearInterval(timer);
      };
    },
  };
}
