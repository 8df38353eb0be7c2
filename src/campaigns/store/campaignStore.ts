/*
 * Joins the saved state, the registration, the list and the app's activity around one view signal.
 * start loads the state, which sets off the first sync and the first list request; after that, a
 * timer, returns to the app and token changes bring further ones. Syncs go through one queue,
 * while consent changes and events act on the view as it is when they are called. A failure to
 * load or save shows as a syncStatus of "error".
 */
import { createQueue } from "@/core/async/queue";
import { createShared } from "@/core/async/shared";
import { CONTENT_API_BASE } from "@/core/settings";
import { changeFields, type ReadonlySignal, type Signal } from "@/core/state/signal";
import { type AppActivity, onAppActivityChange } from "@/platform/appState";
import { notifications } from "@/platform/notifications";
import { createCampaignList } from "./campaignList";
import { campaignRequest } from "./campaignRequest";
import { type CampaignState, loadCampaignState, saveCampaignState } from "./campaignState";
import type { CampaignView } from "./campaignView";
import { createPushRegistration, type SyncOptions } from "./pushRegistration";

/** After so long in the background, coming back is a new visit. */
const VISIT_GAP_MS = 30_000;

export type CampaignStore = ReturnType<typeof createCampaignStore>;

/** The installation, its registration, the current campaigns and the user's visits. */
export function createCampaignStore(view: Signal<CampaignView>) {
  const list = createCampaignList(view);
  const registration = createPushRegistration(view, updateState);
  const passes = createQueue();
  const busyHosts = new Set<unknown>();
  /** A link shows its campaign before the server knows this installation. */
  const heldEvents: (() => void)[] = [];
  let leftAt: number | null = null;
  let isStopped = false;

  const change = (fields: Partial<CampaignView>) => changeFields(view, fields);
  const noteFailure = () => change({ syncStatus: "error" });

  const load = createShared(async () => {
    change({ state: await loadCampaignState() });
    // The store may have been stopped while the state was being read.
    if (!CONTENT_API_BASE || isStopped) return;
    // Not awaited: load may itself run inside a pass of the queue, and would then wait for a pass
    // that stands behind it.
    void sync();
    void list.refresh();
  });

  /** The change holds at once, also when it then cannot be saved. */
  async function updateState(apply: (state: CampaignState) => CampaignState): Promise<CampaignState> {
    // Nothing is awaited between reading the state and changing the view, so two updates in a row
    // build on each other.
    const before = view.get().state;
    if (!before) throw new Error("Campaign storage not ready");
    const state = apply(before);
    const saved = saveCampaignState(state);
    change({ state });
    try {
      await saved;
    } catch (error) {
      noteFailure();
      throw error;
    }
    return state;
  }

  function sync(options: SyncOptions = {}): Promise<void> {
    return passes(() => {
      // Read when the pass begins, so that a waiting pass sees the changes made in the meantime.
      const { state } = view.get();
      if (isStopped) return;
      return state ? registration.register(state, options) : load();
    }).catch(noteFailure);
  }

  async function changeConsent(pushConsent: boolean) {
    if (view.get().isChangingConsent) return;
    change({ isChangingConsent: true });
    // The revision must rise even when the clock is behind: with 5000 stored and a clock at 4000
    // it becomes 5001.
    const isSaved = await updateState((state) => ({
      ...state,
      pushConsent,
      consentRevision: Math.max(Date.now(), state.consentRevision + 1),
    })).then(
      () => true,
      () => false,
    );
    await sync({ force: true, requestPermission: pushConsent && isSaved });
    // Said again after the sync, which may have set another status.
    if (!isSaved) noteFailure();
    change({ isChangingConsent: false });
  }

  function sendHeldEvents() {
    if (view.get().syncStatus !== "ready") return;
    // splice empties the list before the first send, so a further change of the view cannot send
    // an event twice.
    for (const send of heldEvents.splice(0)) send();
  }

  function followApp(activity: AppActivity) {
    if (activity === "background") leftAt = Date.now();
    if (activity !== "active") return;
    // Away for 29 seconds is the same visit, for 30 a new one. Activities other than background
    // and active leave leftAt alone.
    if (leftAt !== null && Date.now() - leftAt >= VISIT_GAP_MS) change({ session: view.get().session + 1 });
    leftAt = null;
    void list.refresh();
    void sync();
  }

  return {
    view: view as ReadonlySignal<CampaignView>,
    updateState,
    changeConsent,
    /** Reads the list now; whoever asks meanwhile shares the answer. */
    refresh: list.refresh,
    /** Tells the server of this installation, unless it knows already. */
    sync,
    countListRequests: list.countListRequests,
    requestPushPermission: () => sync({ force: true, requestPermission: true }),
    retrySync: () => sync({ force: true }),
    async recoverPushRegistration(code = "") {
      const result = await registration.recover(code);
      if (result === "recovered") await sync({ force: true });
      return result;
    },
    /** No further campaign comes by itself in this visit. */
    spendVisit: () => change({ presentedSession: view.get().session }),
    setPresentationBusy(host: unknown, isBusy: boolean) {
      if (isBusy) busyHosts.add(host);
      else busyHosts.delete(host);
      // Several hosts can be busy at once; the view is free again only when the last has let go.
      change({ presentationBusy: busyHosts.size > 0 });
    },
    async recordEvent(campaignId: string, kind: "view" | "open" | "click" | "dismiss", eventId: string) {
      const { state, syncStatus } = view.get();
      if (!state || syncStatus === "error") return;
      const send = () =>
        campaignRequest(`campaigns/${campaignId}/events`, { kind, eventId }, state).catch(() => undefined);
      // Held until syncStatus is ready. send keeps the state of this moment, and a send that fails
      // is not tried again.
      if (syncStatus === "loading") heldEvents.push(send);
      else await send();
    },

    /** Answers the function that ends it. Without a server only the identity is made: support asks for it. */
    start() {
      load().catch(noteFailure);
      const stops = CONTENT_API_BASE
        ? [
            list.keepFresh(),
            view.subscribe(sendHeldEvents),
            onAppActivityChange(followApp),
            notifications.onDevicePushToken((devicePushToken) => void sync({ devicePushToken })),
          ]
        : [];
      return () => {
        // Set first, so passes still in the queue do nothing. It is never reset; CampaignKeeper
        // makes a new store for each run of its effect.
        isStopped = true;
        for (const stop of stops) stop();
      };
    },
  };
}
