/*
 * Brings a campaign to one screen from a link or by itself, keeps it in step with the store's
 * list, ends it in time and tells the view what to draw. What is shown, and its buttons, live in
 * `held`; the inputs come through update(). Changes of the inputs, the store, `held`, the
 * invitation and the app's activity all lead to review(), which lets followAll() act until nothing
 * moves and then publishes. Nothing happens before start(), and the function it answers must be
 * called at the end.
 */
import { isInvitedLaunch, subscribeInvitedLaunch } from "@/campaigns/invitedLaunch";
import type { Campaign, CampaignMoment } from "@/campaigns/records/campaign";
import { automaticCandidates, eligibilityAt } from "@/campaigns/records/campaignEligibility";
import { HOUR_MS, isCampaignId } from "@/campaigns/records/campaignFields";
import { campaignNow } from "@/campaigns/store/campaignClock";
import type { CampaignStore } from "@/campaigns/store/campaignStore";
import { fetchCampaign } from "@/campaigns/store/fetchCampaigns";
import { changeFields, createSignal } from "@/core/state/signal";
import { isVideoForeground } from "@/guided/playback/playbackRules";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { createWatch } from "./createWatch";
import { createHeldCampaign, type GuidedCatalog, isOver, mayShow } from "./heldCampaign";
import type { PresentationInputs, PresentationView } from "./presentationState";

/** So long must a screen have been still before a campaign comes by itself. */
const AUTOMATIC_DELAY_MS = 1400;

/** Decides for one screen which campaign it shows, and when. `clearLink` takes the link out of the route. */
export function createCampaignPresentation(
  store: CampaignStore,
  guided: GuidedCatalog,
  clearLink: () => void,
) {
  // The inputs are handed over as a function, so that `held` reads the latest ones; calling it
  // before `inputs` is set below would throw.
  const held = createHeldCampaign(store, guided, () => inputs);
  const view = createSignal<PresentationView>({
    campaign: null,
    visible: false,
    busy: false,
    expired: false,
    presentation: null,
    error: false,
    preview: false,
  });
  let inputs: PresentationInputs = { allowed: false, mayOpen: false };
  /** Of a link that was taken, until the route no longer holds it. */
  let lastLinkKey = "";
  // The latest moment of a cycle and the visit it came in. It counts in that visit only, and once.
  let cycle: { key: number; visit: number; isHandled: boolean } | null = null;
  let isRunning = false;
  let isReviewing = false;
  let isReviewDue = false;

  const isActive = () => getAppActivity() === "active";
  const isInFront = () => isVideoForeground(getAppActivity(), "android", held.state.get().isFullScreen);
  // A screen that names no presentations takes them all.
  const fits = ({ presentation }: Campaign) => inputs.presentations?.includes(presentation) ?? true;
  const isFree = () =>
    inputs.allowed && inputs.mayOpen && isActive() && !held.state.get().showing && !held.state.get().busy;

  const link = createWatch(() => {
    const { campaignId, requestKey = "", fromBanner } = inputs;
    const installation = store.view.get().state;
    // The key of a request tells two links to the same campaign apart: "1:a" and "1:b" are both
    // taken, a second "1:a" is not while the route still holds it.
    const key = `${campaignId}:${requestKey}`;
    if (!isCampaignId(campaignId) || key === lastLinkKey) return;
    if (held.state.get().showing?.campaign.id === campaignId) {
      // Asked for again while it shows: closing it must not bring it back.
      lastLinkKey = key;
      return void clearLink();
    }
    if (!installation || !isFree()) return;
    const preview = inputs.preview === "1";
    let isAwaited = true;

    function take(campaign: Campaign | null) {
      if (!isAwaited) return;
      // Must precede clearLink(), which can lead to the cleanup below at once: that would end
      // `busy` before the campaign is shown, and the screen would look free.
      isAwaited = false;
      lastLinkKey = key;
      clearLink();
      if (campaign && mayShow(campaign, preview)) {
        const isUnseen = fromBanner !== "1" && campaign.pushDestination === "primary";
        held.show(campaign, { preview, isUnseen });
      } else {
        held.change({ hasFailed: true });
        store.spendVisit();
      }
      // Last, since an unseen campaign presses its first button as soon as `busy` is false, and
      // needs to be in place by then.
      held.change({ busy: false });
    }

    held.change({ busy: true });
    void fetchCampaign(campaignId, installation, preview)
      .catch(() => null)
      .then(take);
    // The link stays in the route, and is taken again when the screen is free.
    return () => {
      if (isAwaited) held.change({ busy: false });
      isAwaited = false;
    };
  });

  const automatic = createWatch(() => {
    const { state, campaigns, session, presentedSession } = store.view.get();
    // One campaign by itself in a visit, over all the screens that share the store.
    const isVisitFree = presentedSession !== session && !isInvitedLaunch();
    if (!state || !isVisitFree || !isFree() || held.state.get().ended || inputs.campaignId) return;
    const moments: CampaignMoment[] = inputs.automatic === false ? [] : ["visit"];
    const isOfCycle =
      cycle !== null && cycle.key === inputs.cycleMoment && cycle.visit === session && !cycle.isHandled;
    if (isOfCycle) moments.push("cycle_complete");
    if (moments.length === 0) return;
    const timer = setTimeout(() => {
      // Set before the search, so that the moment is spent even if no campaign fits.
      if (isOfCycle && cycle) cycle.isHandled = true;
      // Start and end are judged by the server's clock, the history by the device's, in which it
      // was written.
      const context = { ...eligibilityAt(campaignNow()), history: state.history, deviceNow: Date.now() };
      const first = automaticCandidates(campaigns, moments, context).find(fits);
      if (first) held.show(first, undefined, isOfCycle);
    }, AUTOMATIC_DELAY_MS);
    return () => clearTimeout(timer);
  });

  const expiry = createWatch(() => {
    const { showing } = held.state.get();
    // A preview may lie outside its time, so it runs out only if it has a countdown to show.
    if (!showing || !isInFront() || (showing.preview && !showing.campaign.showCountdown)) return;
    const { campaign } = showing;
    let timer: ReturnType<typeof setTimeout>;
    function checkExpiry() {
      const left = campaign.endsAt - campaignNow();
      // With 2500 ms left a countdown looks again after 1000, 1000 and 500 ms, then expires.
      // Without one the wait is at most an hour, and the time left is measured anew after each.
      if (left <= 0) held.expire(campaign);
      else timer = setTimeout(checkExpiry, Math.min(left, campaign.showCountdown ? 1000 : HOUR_MS));
    }
    checkExpiry();
    return () => clearTimeout(timer);
  });

  // Follows the list for what is shown, except for a preview and for what a link brought to a page
  // without automatic campaigns.
  function keepInStep() {
    const { showing, busy } = held.state.get();
    if (!showing || showing.preview || (inputs.automatic === false && !showing.ofCycle)) return;
    const { campaign, newerThanList } = showing;
    if (!inputs.allowed || !fits(campaign)) return held.drop();
    const { campaigns, listRequest } = store.view.get();
    // A campaign fetched by itself is newer than lists requested up to then: with 4 noted, list 4
    // is ignored and list 5 counts.
    if (newerThanList !== null && listRequest <= newerThanList) return;
    const listed = campaigns.find(({ id }) => id === campaign.id);
    // Missing because its time is over, it leaves the message of its end; missing for another
    // reason, it just goes.
    if (!listed) return isOver(campaign, false) ? held.expire(campaign) : held.drop();
    // Not while a button is at work, which would have the campaign changed under it.
    if (listed.revision !== campaign.revision && !busy)
      held.change({ showing: { ...showing, campaign: listed } });
  }

  function followAll() {
    const { allowed, mayOpen, campaignId, preview, fromBanner, requestKey, cycleMoment = null } = inputs;
    const { state, campaigns, session, presentedSession } = store.view.get();
    if (cycleMoment !== null && cycleMoment !== cycle?.key)
      cycle = { key: cycleMoment, visit: session, isHandled: false };
    // Comes before `held` is read, because it may drop, expire or replace the campaign that the
    // watches are about to follow.
    keepInStep();
    const { showing, ended, busy, isUnseen } = held.state.get();
    // Waits for the user to be there and for `busy` to end; the watches are left as they are in
    // this round.
    if (isUnseen && !busy && allowed && isActive()) return void held.act(0);
    link.follow(
      campaignId,
      preview,
      fromBanner,
      requestKey,
      state?.id,
      allowed,
      mayOpen,
      isActive(),
      showing,
    );
    automatic.follow(
      isFree(),
      ended,
      campaignId,
      cycleMoment,
      campaigns,
      state,
      session,
      presentedSession,
      isInvitedLaunch(),
      inputs.automatic,
    );
    expiry.follow(showing, isInFront());
  }

  function publish() {
    const { showing, ended, busy, hasFailed, isUnseen } = held.state.get();
    const isOnScreen = inputs.allowed && isInFront();
    // Asked again at each publishing, so a campaign that may no longer be shown is hidden even
    // before `held` lets it go.
    const hasContent = ended !== null || (showing !== null && mayShow(showing.campaign, showing.preview));
    changeFields(view, {
      campaign: showing?.campaign ?? null,
      visible: isOnScreen && !isUnseen && hasContent,
      busy,
      expired: ended !== null,
      presentation: showing?.campaign.presentation ?? ended,
      error: hasFailed && inputs.allowed && isActive(),
      preview: showing?.preview ?? false,
    });
    // `held` is the mark by which the store tells this screen from the others.
    store.setPresentationBusy(held, isOnScreen && Boolean(showing || ended || busy || hasFailed));
  }

  /** Each step changes what the others stand on, so they run until all is still. */
  function review() {
    // A change made by a step calls review() again from within; that call only leaves this mark,
    // and the loop goes round once more. The view is published only when followAll() has left no
    // mark, so nobody sees a state halfway.
    isReviewDue = true;
    if (isReviewing || !isRunning) return;
    isReviewing = true;
    try {
      while (isReviewDue) {
        isReviewDue = false;
        followAll();
        if (!isReviewDue) publish();
      }
    } finally {
      isReviewing = false;
    }
  }

  return {
    view,
    dismiss: held.dismiss,
    closeNotice: held.closeNotice,
    act: held.act,
    prepareVideo: held.prepareVideo,
    setVideoFullscreen: (isFullScreen: boolean) => held.change({ isFullScreen }),
    update(next: PresentationInputs) {
      // Taken before the inputs are replaced, as it needs the old and the new ones.
      const hasLeft = inputs.allowed && !next.allowed;
      inputs = next;
      if (hasLeft) {
        held.noteDeparture("screen");
        // Whoever comes back is not met by an old failure.
        held.change({ hasFailed: false });
      }
      // With the route empty, the same link counts as a new one when it comes again.
      if (!inputs.campaignId) lastLinkKey = "";
      review();
    },

    /** Answers the function that ends it. */
    start() {
      // Comes before review(), which does nothing while this is false; the call below then takes
      // up the inputs that were given earlier.
      isRunning = true;
      const stops = [
        store.view.subscribe(review),
        held.state.subscribe(review),
        subscribeInvitedLaunch(review),
        onAppActivityChange(() => {
          if (!isActive()) held.noteDeparture("app");
          review();
        }),
        link.stop,
        automatic.stop,
        expiry.stop,
      ];
      review();
      return () => {
        // First, so that what is changed while stopping starts no further review.
        isRunning = false;
        held.noteDeparture("screen");
        for (const stop of stops) stop();
        store.setPresentationBusy(held, false);
      };
    },
  };
}
