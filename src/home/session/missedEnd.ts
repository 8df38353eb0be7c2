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
  const closed = { minutes: null as number | null, isBusy: false, isBlocked: false };
  const state = createSignal(closed);
  let endedAt: number | null = null;

  async function offer() {
    if (endedAt === null || getAppActivity() !== "active") return;
    const hasOffered = await hasOfferedMissedEndAlert();
    // Rounds that ended while the device slept are told of one after the other: the last one counts.
    const minutes = endedAt === null ? null : missedEndMinutes(endedAt, Date.now());
    endedAt = null;
    if (minutes !== null && !hasOffered) state.set({ ...closed, minutes });
  }
  const offerQuietly = () => void offer().catch(() => undefined);
  const dismiss = () => state.set(closed);

  return {
    state,
    dismiss,
    /** Another dialog may hold the question back; only one that was seen is not asked again. */
    noteShown: () => void markMissedEndAlertOffered().catch(() => undefined),
    note(completedAt: number) {
      endedAt = completedAt;
      offerQuietly();
    },
    async accept() {
      state.update((now) => ({ ...now, isBusy: true }));
      const mode = areCompletionAlarmsSupported() ? "assured" : "standard";
      const answer = await app
        .get()
        .alertRepair.repair("notifications", mode)
        .catch(() => "settled");
      if (answer === "blocked") state.update((now) => ({ ...now, isBusy: false, isBlocked: true }));
      else dismiss();
    },
    connect: () => onAppActivityChange(offerQuietly),
  };
}
