/*
 * Keeps the campaign that a screen shows in a signal, and carries out what the user does with it.
 * Showing one records a view; closing it writes to the stored history, and following a button
 * leads to its destination. Buttons and videos are first confirmed against a freshly fetched copy,
 * and since that takes time, the departure counters and isActing decide whether the answer may
 * still take effect. Previews go through the same steps but leave neither history nor events.
 */
import { checkDestination } from "@/campaigns/destinations/checkDestination";
import { openDestination } from "@/campaigns/destinations/openDestination";
import type { Campaign, Destination } from "@/campaigns/records/campaign";
import { eligibilityAt, isCampaignEligible } from "@/campaigns/records/campaignEligibility";
import { type CampaignHistory, withClosing, withView } from "@/campaigns/records/campaignHistory";
import { campaignNow } from "@/campaigns/store/campaignClock";
import type { CampaignStore } from "@/campaigns/store/campaignStore";
import { fetchCampaign } from "@/campaigns/store/fetchCampaigns";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import type { CatalogView } from "@/guided/guidedViews";
import { getAppActivity } from "@/platform/appState";
import {
  NOTHING_SHOWN,
  type PresentationInputs,
  type PresentationState,
  type Showing,
} from "./presentationState";

export type GuidedCatalog = Pick<
  ReadonlySignal<Pick<CatalogView, "hasLibrary" | "hasMeditations" | "refreshCatalog">>,
  "get"
>;

/** A preview is for trying a campaign outside its time; only its countdown ends it. */
export function isOver(campaign: Campaign, preview: boolean): boolean {
  return campaign.endsAt <= campaignNow() && (!preview || campaign.showCountdown === true);
}

export function mayShow(campaign: Campaign, preview: boolean): boolean {
  return preview || isCampaignEligible(campaign, eligibilityAt(campaignNow()));
}

/**
 * Compares the JSON text, so the order of keys counts. A button that is missing from the fresh
 * copy gives undefined, which differs from the text of the held one.
 */
const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);

/** The campaign that a screen holds, and all that the user can do with it. */
export function createHeldCampaign(
  store: CampaignStore,
  guided: GuidedCatalog,
  getHost: () => Pick<PresentationInputs, "onClosed">,
) {
  const state = createSignal<PresentationState>({ ...NOTHING_SHOWN, busy: false });
  // True while act waits for its answers. It turns away a second tap and also dismiss, so the user
  // cannot close a campaign whose button is being followed.
  let isActing = false;
  /** Count how often the user has left the screen, and the app: an answer from before opens nothing. */
  const departures = { screen: 0, app: 0 };

  const change = (fields: Partial<PresentationState>) => changeFields(state, fields);
  // Leaves ended and hasFailed as they are, unlike a change to NOTHING_SHOWN.
  const drop = () => change({ showing: null, isUnseen: false, isFullScreen: false });
  const expire = ({ showCountdown, presentation }: Campaign) =>
    change({ ...NOTHING_SHOWN, ended: showCountdown ? presentation : null });

  function send(
    { campaign, preview, key }: Showing,
    kind: "view" | "open" | "click" | "dismiss",
    suffix = "",
  ) {
    // With the key 7-1000, a click on the second button gets the id 7-1000-click-1, and another
    // click on it in the same showing gets that id again.
    if (!preview) void store.recordEvent(campaign.id, kind, `${key}-${kind}${suffix}`);
  }

  function remember(apply: (history: CampaignHistory) => CampaignHistory) {
    return store.updateState((current) => ({ ...current, history: apply(current.history) }));
  }

  function show(campaign: Campaign, link?: { preview: boolean; isUnseen: boolean }, ofCycle = false) {
    const showing = {
      campaign,
      preview: link?.preview ?? false,
      key: `${campaign.id}-${Date.now()}`,
      newerThanList: link ? store.countListRequests() : null,
      ofCycle,
    };
    change({ ...NOTHING_SHOWN, showing, isUnseen: link?.isUnseen ?? false });
    // Stands before the return for previews, so a preview spends the visit too.
    store.spendVisit();
    if (showing.preview) return;
    // What cannot be remembered would come again at every start.
    remember((history) => withView(history, campaign, Date.now())).catch(() => {
      // The write may fail after another showing has taken the place, so only the one with this
      // key is dropped.
      if (state.get().showing?.key === showing.key) drop();
    });
    send(showing, "view");
    if (link) send(showing, "open");
  }

  function dismiss(later = false) {
    if (isActing) return;
    // Read before the change clears it, because the history and the event still need the campaign.
    const { showing } = state.get();
    change(NOTHING_SHOWN);
    getHost().onClosed?.();
    if (!showing || showing.preview) return;
    // The campaign has already left the screen when this fails, so hasFailed stands alone until
    // closeNotice, finding nothing showing, calls dismiss.
    remember((history) => withClosing(history, showing.campaign, later, Date.now())).catch(() =>
      change({ hasFailed: true }),
    );
    send(showing, "dismiss");
  }

  /** When its time is up. The campaign whose button failed stays, for another try. */
  function closeNotice() {
    if (state.get().showing) change({ hasFailed: false });
    else dismiss();
  }

  /** The campaign as the server has it now; rejects when it no longer offers it. */
  async function confirm({ campaign, preview }: Showing): Promise<Campaign> {
    const installation = store.view.get().state;
    const fresh = installation && (await fetchCampaign(campaign.id, installation, preview));
    // Both checks are needed for a preview: mayShow lets every preview pass, while isOver still
    // refuses one whose countdown has reached endsAt. Without an installation nothing is fetched,
    // and that is refused here as well.
    if (!fresh || isOver(fresh, preview) || !mayShow(fresh, preview)) throw new Error("Campaign changed");
    return fresh;
  }

  // Throws instead of answering, so act treats an unavailable screen like any other failure, with
  // the campaign still held for another try.
  async function check(destination: Destination) {
    const { hasLibrary, hasMeditations, refreshCatalog } = guided.get();
    if (destination.type !== "screen") return checkDestination(destination, refreshCatalog);
    const { value } = destination;
    if ((value === "library" && !hasLibrary) || (value === "meditations" && !hasMeditations))
      throw new Error("Screen unavailable");
  }

  async function act(index: number) {
    const { showing } = state.get();
    if (!showing || isActing) return;
    const { campaign, preview } = showing;
    const button = campaign.buttons[index];
    selectionFeedback();
    if (!button) return;
    // Has to come before isActing is set, since dismiss does nothing while that is true.
    if (button.type === "dismiss" || button.type === "later") return dismiss(button.type === "later");
    if (isOver(campaign, preview)) return expire(campaign);

    const { screen } = departures;
    function requirePresence() {
      // Called after confirm and again after check, as the user may leave during either wait. The
      // app counter is not compared: someone who left the app and is back by then still goes on.
      if (screen !== departures.screen || getAppActivity() !== "active")
        throw new Error("Presentation no longer active");
    }
    isActing = true;
    change({ busy: true, hasFailed: false });
    try {
      const fresh = await confirm(showing);
      requirePresence();
      if (!isSame(fresh.buttons[index], button)) throw new Error("Campaign changed");
      send(showing, "click", `-${index}`);
      await check(button);
      requirePresence();
      if (isOver(fresh, preview)) throw new Error("Campaign expired");
      // Comes before the opening, so when openDestination rejects, nothing is showing any more and
      // only hasFailed remains.
      drop();
      const { onClosed } = getHost();
      await openDestination(button, onClosed ? "replace" : "push");
      if (button.type === "url") onClosed?.();
    } catch {
      // Whoever has gone to another screen is not met by the failure on coming back.
      if (screen !== departures.screen) return;
      if (campaign.showCountdown && isOver(campaign, preview)) expire(campaign);
      else change({ hasFailed: true });
    } finally {
      // Runs after the early return in the catch too, so the buttons do not stay busy. Clearing
      // isUnseen brings a campaign into view when its button was followed unseen and failed.
      isActing = false;
      change({ busy: false, isUnseen: false });
    }
  }

  async function prepareVideo(): Promise<boolean> {
    const { showing } = state.get();
    const video = showing?.campaign.video;
    if (!showing || !video || getAppActivity() !== "active") return false;
    const { screen, app } = departures;
    const isConfirmed = await confirm(showing).then(
      (fresh) => isSame(fresh.video, video),
      () => false,
    );
    // The very same showing must still be held and neither counter may have moved. Here, unlike in
    // act, leaving the app and coming back also voids the answer, which then gives false without
    // an error notice.
    if (state.get().showing !== showing || screen !== departures.screen || app !== departures.app)
      return false;
    if (!isConfirmed) change({ hasFailed: true });
    return isConfirmed;
  }

  const noteDeparture = (from: keyof typeof departures) => void (departures[from] += 1);

  return { state, change, show, drop, expire, dismiss, closeNotice, act, prepareVideo, noteDeparture };
}
