/*
 * Fetches the campaign list into the view and repeats this on a timer while the app is active. The
 * failure count and the end of the last request are shared by refresh and the timer, so a refresh
 * asked for elsewhere also puts off the next timed one.
 */
import { createShared } from "@/core/async/shared";
import { changeFields, type Signal } from "@/core/state/signal";
import { getAppActivity } from "@/platform/appState";
import type { CampaignView } from "./campaignView";
import { fetchCampaigns } from "./fetchCampaigns";

export function campaignRefreshDelay(failures: number): number {
  // In minutes: 5 after a success, then 10, 20 and, as 40 is capped, 30 from the third failure on.
  return Math.min(1_800_000, 300_000 * 2 ** Math.min(failures, 3));
}

/** Keeps the list of current campaigns fresh, and asks a failing server ever more seldom. */
export function createCampaignList(view: Signal<CampaignView>) {
  let requests = 0;
  let failures = 0;
  let endedAt = 0;

  const refresh = createShared(async () => {
    requests += 1;
    const campaigns = await fetchCampaigns().catch(() => null);
    failures = campaigns ? 0 : failures + 1;
    endedAt = Date.now();
    changeFields(view, { campaigns: campaigns ?? [], listRequest: campaigns ? requests : 0 });
  });

  function keepFresh() {
    let isStopped = false;
    let timer = setTimeout(tick, campaignRefreshDelay(failures));

    async function tick() {
      const isActive = getAppActivity() === "active";
      const age = Date.now() - endedAt;
      // A negative age means the clock was set back; the rest is then 0 and the list is fetched at
      // once.
      const rest = isActive && age >= 0 ? campaignRefreshDelay(failures) - age : 0;
      if (isActive && rest <= 0) await refresh();
      // The stop may have come during the await, when there was no waiting timer to clear.
      if (!isStopped) timer = setTimeout(tick, rest > 0 ? rest : campaignRefreshDelay(failures));
    }

    return () => {
      isStopped = true;
      clearTimeout(timer);
    };
  }

  return { refresh, keepFresh, countListRequests: () => requests };
}
