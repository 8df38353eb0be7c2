import { createSignal } from "@/core/state/signal";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { areCompletionAlarmsSupported } from "@/timer/alerts/exactAlarms";
import {
  hasOfferedMissedEndAlert,
  markMissedEndAlertOffered,
  missedEndMinutes,
} from "@/timer/alerts/missedEnd";
import type { LatestHomeApp } from "./homeApp";

/** Offers the alerts once to someone who came back after a round had ended unheard. */
export function createMissedEndOffer(app: LatestHomeApp) {
  const state = createSignal<{ minutes: number | null; isBusy: boolean }>({ minutes: null, isBusy: false });
  let endedAt: number | null = null;

  async function offer() {
    if (endedAt === null || getAppActivity() !== "active") return;
    const minutes = missedEndMinutes(endedAt, Date.now());
    endedAt = null;
    if (minutes === null || (await hasOfferedMissedEndAlert())) return;
    await markMissedEndAlertOffered();
    state.set({ minutes, isBusy: false });
  }
  const offerQuietly = () => void offer().catch(() => undefined);
  const dismiss = () => state.set({ minutes: null, isBusy: false });

  return {
    state,
    dismiss,
    note(completedAt: number) {
      endedAt = completedAt;
      offerQuietly();
    },
    async accept() {
      state.update((now) => ({ ...now, isBusy: true }));
      const mode = areCompletionAlarmsSupported() ? "assured" : "standard";
      await app
        .get()
        .preferences.configureTimerAlerts(mode)
        .catch(() => undefined);
      dismiss();
    },
    connect: () => onAppActivityChange(offerQuietly),
  };
}
