/*
 * Runs the exchange of focus data with the watch. A pass reads the status and sends the settings;
 * once intentions, planning and goal are ready, it stores and acknowledges the waiting receipts
 * and then publishes today's intentions and totals. createWatchRuns decides when a pass happens,
 * and setSources replaces what the passes read.
 */
import type { VererazuSettings } from "@/core/preferences/timerSettings";
import { createSignal } from "@/core/state/signal";
import { isLocalDayKey, type LocalDayKey, toLocalDayKey } from "@/core/time/days";
import type { Intentions } from "@/intentions/store/intentions";
import { isOpen, listPlanningOccurrences } from "@/planning/model/occurrences";
import type { Planning } from "@/planning/planningStore";
import { focusRequestFor } from "@/timer/session/focusStartRequest";
import { MAX_WATCH_TEXT_LENGTH, parseWatchReceipt, type WatchReceipt } from "./parseWatchReceipt";
import { readWatchStatus, type WatchNative, type WatchStatus } from "./watchNative";
import { createWatchRuns } from "./watchRuns";

export const WATCH_PROTOCOL_VERSION = 1;

const MOST_INTENTIONS = 12;

/** The rest of the app, as it stands at the moment it is asked. */
export interface WatchSources {
  preferences: {
    isPreferencesReady: boolean;
    vererazuSettings: VererazuSettings;
    notificationsEnabled: boolean;
  };
  intentions: Pick<
    Intentions,
    | "isReady"
    | "importExternalFocusSession"
    | "getAchievementSnapshot"
    | "getRecentIntentionTexts"
    | "getPreviousFocusIntentionText"
  >;
  planning: Pick<Planning, "isReady" | "getLatestData" | "linkFocusSession" | "captureFocusIntention">;
  goal: { isReady: boolean; todaySeconds: number };
}

/** Takes the sessions that ran on the watch, and gives it the timer's settings and today's intentions. */
export function createWatchFocusSync(watch: WatchNative, first: WatchSources) {
  /** Null until it has been read. */
  const status = createSignal<WatchStatus | null>(null);
  // It can be replaced in the middle of a pass, so read it at the moment of use and keep no copy
  // across an await.
  let sources = first;

  function publish(message: object, configuration?: object) {
    const { vererazuSettings: settings, notificationsEnabled } = sources.preferences;
    return watch.publish(
      JSON.stringify({
        version: WATCH_PROTOCOL_VERSION,
        ...message,
        configuration: { settings, notificationsEnabled, ...configuration },
      }),
    );
  }

  /** Every step can be repeated, so a receipt that comes again counts once. */
  async function takeReceipt(receipt: WatchReceipt) {
    // Without a pathId from the import, both planning steps are skipped and the receipt is still
    // acknowledged.
    const { id, planningId, planningDay, startedAt } = receipt;
    const pathId = await sources.intentions.importExternalFocusSession(receipt);
    const { getLatestData, linkFocusSession, captureFocusIntention } = sources.planning;
    // A session without a plan is captured under the local day on which it started, not the day on
    // which the receipt arrives.
    if (pathId && !planningId) {
      await captureFocusIntention({
        focusedAt: startedAt,
        pathId,
        sourceSessionId: id,
        scheduledDate: toLocalDayKey(startedAt),
        title: receipt.intention,
      });
    } else if (pathId && isLocalDayKey(planningDay)) {
      const occurrence = listPlanningOccurrences(getLatestData(), planningDay, planningDay).find(
        ({ intentionId }) => intentionId === planningId,
      );
      // An occurrence without a linked path falls back to pathId and passes. One linked to "p2" is
      // left alone when the session was stored under "p1".
      if (occurrence && (occurrence.linkedPathId ?? pathId) === pathId)
        await linkFocusSession(focusRequestFor(occurrence), pathId, id);
    }
    // This comes last: if a step above throws, the receipt is not acknowledged and can be taken
    // again in a later pass.
    await watch.acknowledge(id);
  }

  async function publishToday(includedReceiptIds: string[]) {
    const { intentions } = sources;
    const [{ todayFocusSeconds }, recent, previous] = await Promise.all([
      intentions.getAchievementSnapshot({ includeActiveSession: false }),
      intentions.getRecentIntentionTexts(),
      intentions.getPreviousFocusIntentionText(),
    ]);
    // Taken once, so that the offered intentions and the published day agree even around midnight.
    const dayKey = toLocalDayKey(Date.now());
    await publish(
      { phoneTimer: null },
      {
        intentions: offeredIntentions(sources.planning, dayKey, [previous ?? "", ...recent]),
        dayKey,
        todaySeconds: todayFocusSeconds,
        goalSeconds: sources.goal.todaySeconds,
        includedReceiptIds,
      },
    );
  }

  const runs = createWatchRuns(watch, async () => {
    const before = await readWatchStatus(watch);
    // Set before the early returns, so that the status is known even when the pass goes no
    // further.
    status.set(before);
    if (!before.supported || !sources.preferences.isPreferencesReady) return undefined;
    // The settings go out before the other sources are checked, so the watch need not wait for
    // those to load.
    await publish({});
    if (!sources.intentions.isReady || !sources.planning.isReady || !sources.goal.isReady) return undefined;

    let sawInvalid = false;
    for (const record of await watch.receipts()) {
      const receipt = parseWatchReceipt(record);
      // An unsound record is not acknowledged. It does not hold up the ones after it, but the pass
      // ends as "sawInvalid".
      if (receipt) await takeReceipt(receipt);
      else sawInvalid = true;
    }
    // Read anew: the watch adds to today's seconds only the receipts that are not named here.
    const after = await readWatchStatus(watch);
    if (after.paired && after.installed) await publishToday(after.acknowledgedIds);
    status.set(after);
    return sawInvalid ? "sawInvalid" : "sound";
  });

  return { ...runs, status, setSources: (next: WatchSources) => void (sources = next) };
}

function offeredIntentions(planning: WatchSources["planning"], day: LocalDayKey, recent: string[]) {
  // The limit is the one parseWatchReceipt sets, since a longer title would be refused as the
  // intention of a receipt.
  const fits = (title: string) => title.trim() !== "" && title.length <= MAX_WATCH_TEXT_LENGTH;
  const planned = listPlanningOccurrences(planning.getLatestData(), day, day)
    .filter((occurrence) => isOpen(occurrence) && fits(occurrence.title))
    .map(({ title, linkedPathId, intentionId, occurrenceDate }) => ({
      title,
      pathId: linkedPathId,
      planningId: intentionId,
      planningDay: occurrenceDate,
    }));
  // The Set keeps the first of equal texts. A text that is also planned is left out here, so that
  // the entry with the planning ids is the one offered.
  const others = [...new Set(recent)].filter(
    (title) => fits(title) && !planned.some((plan) => plan.title === title),
  );
  // Planned entries stand first, so the cut falls on recent texts before plans: 5 planned and 10
  // recent leave room for 7 of the recent.
  return [...planned, ...others.map((title) => ({ title }))].slice(0, MOST_INTENTIONS);
}
