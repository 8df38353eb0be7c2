/*
 * Keeps the banner catalog and the history of closings in one signal, and keeps both up to date
 * while the app is active. A refresh loads the history if it is still missing, writes a closing
 * that is not yet saved, and then fetches the catalog, so a storage error does not stop new
 * banners from arriving. Closings enter the view at once and reach storage afterwards. A
 * generation number lets results that arrive after the app came or went be dropped.
 */
import { campaignApiBase, campaignRequest } from "@/campaigns/store/campaignRequest";
import type { CampaignStore } from "@/campaigns/store/campaignStore";
import { createShared } from "@/core/async/shared";
import { changeFields, createSignal } from "@/core/state/signal";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { type BannerHistory, loadBannerHistory, saveBannerHistory } from "./bannerHistory";
import { isDismissedWithCampaign } from "./bannerRules";
import { fetchImageBanners, type ImageBannerCatalog } from "./fetchImageBanners";
import type { ImageBanner, ImageBannerPlacement } from "./imageBanner";

const REFRESH_MS = 300_000;

interface BannerView {
  catalog: ImageBannerCatalog;
  /** No banner shows until it is loaded: one that was closed must not come back. */
  history: BannerHistory | null;
  active: boolean;
  storageError: boolean;
}

export type BannerStore = ReturnType<typeof createBannerStore>;

/** A text that no other call gives. */
export const uniqueKey = () => `${Date.now()}-${Math.random().toString(36).slice(2)}`;

/** The published banners, and which of them the user has closed. */
export function createBannerStore(campaigns: CampaignStore) {
  const view = createSignal<BannerView>({
    catalog: { banners: [], clockOffset: 0 },
    history: null,
    active: getAppActivity() === "active",
    storageError: false,
  });
  // Part of each visit's name, so a closing stored in an earlier run does not match a session with
  // the same number in this one.
  const run = uniqueKey();
  /** Goes up when the app comes or goes: a refresh from before is forgotten. */
  let generation = 0;
  // The whole history with the latest closing, held until a write succeeds.
  let unsaved: BannerHistory | null = null;

  const change = (fields: Partial<BannerView>) => changeFields(view, fields);
  const visit = () => `${run}-${campaigns.view.get().session}`;
  // The offset is added to the device's clock: with 86,400,000 the server is a day ahead.
  const serverNow = () => Date.now() + view.get().catalog.clockOffset;
  const fetchCatalog = () => fetchImageBanners(campaigns.view.get().state);

  async function save() {
    const history = unsaved;
    if (history) await saveBannerHistory(campaignApiBase(), history);
    // A closing made during the write has replaced the pending history by now; it must stay
    // pending, as this write did not contain it.
    if (unsaved === history) unsaved = null;
    change({ storageError: false });
  }

  const refresh = createShared(
    async () => {
      const own = generation;
      try {
        // After a failed load the history stays null, so no banner shows and the next refresh
        // tries again.
        if (!view.get().history) {
          const history = await loadBannerHistory(campaignApiBase());
          if (own !== generation) return;
          change({ history });
        }
        await save();
      } catch {
        change({ storageError: true });
      }
      // A failed fetch leaves the present catalog in place.
      const catalog = await fetchCatalog().catch(() => null);
      if (catalog && own === generation) change({ catalog });
    },
    () => String(generation),
  );

  function dismiss({ id, preview, rules }: ImageBanner) {
    const { history } = view.get();
    if (!history || preview) return;
    // Banners that return by visit or delay are not marked permanent, so their rules at the time
    // of the check decide.
    const permanent = !rules || rules.recurrence.mode === "never";
    unsaved = { ...history, [id]: { closedAt: Math.round(serverNow()), visit: visit(), permanent } };
    change({ history: unsaved });
    save().catch(() => change({ storageError: true }));
  }

  function closeWithCampaigns() {
    const seen = campaigns.view.get().state?.history ?? {};
    for (const banner of view.get().catalog.banners) {
      // Each dismissal changes the view, which calls this function again. The entry it has just
      // added is what ends that chain, so the history is read afresh for each banner.
      if (isDismissedWithCampaign(banner, seen) && !view.get().history?.[banner.id]) dismiss(banner);
    }
  }

  function followApp() {
    generation += 1;
    change({ active: getAppActivity() === "active" });
    if (view.get().active) void refresh();
  }

  return {
    view,
    campaigns,
    visit,
    serverNow,
    fetchCatalog,
    refresh,
    dismiss,
    recordEvent(
      { id, preview }: ImageBanner,
      kind: "view" | "click" | "dismiss",
      placement: ImageBannerPlacement,
    ) {
      const { state } = campaigns.view.get();
      if (!state || preview) return;
      const event = { kind, placement, eventId: `b-${id}-${Date.now()}-${kind}` };
      // Events are sent without waiting, and one that fails is dropped without a retry.
      campaignRequest(`image-banners/${id}/events`, event, state).catch(() => undefined);
    },

    /** Answers the function that ends it. */
    start() {
      const timer = setInterval(() => view.get().active && void refresh(), REFRESH_MS);
      const stops = [
        onAppActivityChange(followApp),
        view.subscribe(closeWithCampaigns),
        campaigns.view.subscribe(closeWithCampaigns),
      ];
      // Makes the first refresh if the app is active, after the listeners are in place.
      followApp();
      return () => {
        // A refresh still under way can then no longer put its history or catalog into the view.
        generation += 1;
        clearInterval(timer);
        for (const stop of stops) stop();
      };
    },
  };
}
