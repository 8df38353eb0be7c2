/*
 * Decides which banner one place on a screen shows and whether it may be tapped. Scene updates,
 * store changes, taps and a timer all end in one review, which chooses the best banner anew and
 * publishes the view. The choice is kept apart from what has been adopted: a banner is visible
 * only while its key matches the adopted one, and adoption happens only when the slot comes into
 * view. Taps run as attempts that a change of scene or record cancels.
 */
import type { RefreshCatalog } from "@/campaigns/destinations/checkDestination";
import { eligibilityAt } from "@/campaigns/records/campaignEligibility";
import { HOUR_MS } from "@/campaigns/records/campaignFields";
import { createLatest } from "@/core/async/latest";
import { clamp } from "@/core/clamp";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { changeFields, createSignal } from "@/core/state/signal";
import {
  bannerDismissed,
  bannerEligible,
  isDismissedWithCampaign,
  nextChange,
  returnTime,
  selectImageBanner,
} from "./bannerRules";
import type { BannerStore } from "./bannerStore";
import type { ImageBanner, ImageBannerPlacement } from "./imageBanner";
import { isSameRecord, openBanner } from "./openBanner";

export interface SlotScene {
  isFocused: boolean;
  present: boolean;
  allowed: boolean;
  /**
   * Lets the slot take up a banner when present turns true although the screen had the focus all
   * along.
   */
  adoptOnPresent: boolean;
}

interface SlotView {
  /** The slot takes room. Without a banner that room stays empty, so that nothing below it moves. */
  hasRoom: boolean;
  banner: ImageBanner | null;
  interactive: boolean;
  busy: boolean;
  notice: "storage" | "unavailable" | null;
}

/**
 * Id and picture address make the key, so a record that changes in other fields keeps its place on
 * the screen.
 */
const imageKey = (banner: ImageBanner | null) => (banner ? `${banner.id}:${banner.imageUrl}` : "");

/** The banner of one place. It takes one up only as its screen comes to the front, never under the user's thumb. */
export function createBannerSlot(
  store: BannerStore,
  placement: ImageBannerPlacement,
  refreshCatalog: RefreshCatalog,
) {
  const view = createSignal<SlotView>({
    hasRoom: false,
    banner: null,
    interactive: false,
    busy: false,
    notice: null,
  });
  const beginAttempt = createLatest();
  let scene: SlotScene = { isFocused: false, present: false, allowed: false, adoptOnPresent: false };
  // The banner that would be right at this moment; the view carries it only if it was also
  // adopted.
  let chosen: ImageBanner | null = null;
  let adoptedKey = "";
  /** After a closing here, no other banner takes the place. */
  let closing: { id: string; at: number; visit: string } | null = null;
  let viewedId: string | null = null;
  let isBusy = false;
  let hasFailed = false;
  let isStorageNoticeClosed = false;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const isShown = () => scene.isFocused && scene.present;
  const contextAt = (now: number) => ({
    ...eligibilityAt(now),
    campaigns: store.campaigns.view.get().campaigns,
  });

  // Gives null until the history is loaded. After a closing here, only the same banner passes, and
  // only from its return time on: closed at 10:00 with a delay of 2 hours, it may be chosen again
  // from 12:00.
  function choose(): ImageBanner | null {
    const { catalog, history } = store.view.get();
    if (!isShown() || !history) return null;
    const now = store.serverNow();
    const seen = store.campaigns.view.get().state?.history ?? {};
    return selectImageBanner(
      catalog.banners.filter(
        (banner) =>
          bannerEligible(banner, placement, contextAt(now)) &&
          !bannerDismissed(banner, history, now, store.visit()) &&
          !isDismissedWithCampaign(banner, seen) &&
          (!closing || (closing.id === banner.id && now >= (returnTime(banner, closing.at) ?? Infinity))),
      ),
    );
  }

  // Rounded up so that the timer does not fire just before the change: 2500.4 ms becomes 2501.
  // With no change ahead the wait is an hour.
  function nextWait(): number {
    const { catalog, history } = store.view.get();
    const now = store.serverNow();
    const next = nextChange(catalog.banners, store.campaigns.view.get().campaigns, history ?? {}, now);
    return clamp(Math.ceil(next - now), 1, HOUR_MS);
  }

  function review(adopts = false) {
    const { active, storageError, catalog } = store.view.get();
    // Must come before the choice, which still obeys the closing. Leaving the screen or starting a
    // new visit ends it.
    if (!scene.isFocused || closing?.visit !== store.visit()) closing = null;
    const next = choose();
    const interactive = isShown() && scene.allowed && active && !store.campaigns.view.get().presentationBusy;
    const hasTurned = interactive !== view.get().interactive;
    // A tap under way belongs to the record and scene it began with; a new attempt makes its
    // isCurrent answer false.
    if (hasTurned || !isSameRecord(next, chosen)) {
      beginAttempt();
      isBusy = false;
    }
    // The refresh after a failed tap often brings another record at once; the notice must outlast that.
    if (hasTurned) hasFailed = false;
    chosen = next;
    if (adopts) adoptedKey = imageKey(chosen);
    // Forgetting the id lets the same banner count as viewed again after it was away or the app
    // was inactive.
    if (!chosen || !active) viewedId = null;
    if (!storageError) isStorageNoticeClosed = false;

    clearTimeout(timer);
    if (isShown() && active && catalog.banners.length > 0) timer = setTimeout(() => review(), nextWait());
    const notice = storageError && !isStorageNoticeClosed ? "storage" : hasFailed ? "unavailable" : null;
    changeFields(view, {
      hasRoom: adoptedKey !== "",
      banner: adoptedKey === imageKey(chosen) ? chosen : null,
      interactive,
      busy: isBusy,
      notice: interactive ? notice : null,
    });
  }

  return {
    view,
    update(next: SlotScene) {
      const wasShown = isShown();
      const gainsFocus = next.isFocused && !scene.isFocused;
      scene = next;
      // Cleared on coming as well as going, so a slot that reappears without the right to adopt
      // takes no room.
      if (isShown() !== wasShown) adoptedKey = "";
      review(isShown() && !wasShown && (gainsFocus || scene.adoptOnPresent));
    },

    async open() {
      const { banner, interactive } = view.get();
      if (!banner || !interactive || isBusy) return;
      store.recordEvent(banner, "click", placement);
      selectionFeedback();
      // Taken before the review below: if that finds another record, it cancels this very attempt.
      const isCurrent = beginAttempt();
      isBusy = true;
      hasFailed = false;
      review();
      try {
        const isEligible = (now: number) => bannerEligible(banner, placement, contextAt(now));
        await openBanner({ banner, isCurrent, isEligible }, store, refreshCatalog);
      } catch {
        // A cancelled attempt fails silently, but the catalog is refreshed either way.
        if (isCurrent()) hasFailed = true;
        void store.refresh();
      }
      if (!isCurrent()) return;
      isBusy = false;
      review();
    },

    close() {
      const { banner, interactive } = view.get();
      if (!banner || !interactive) return;
      selectionFeedback();
      // Set before the store is told, because its change sets off a review that must already hold
      // other banners back. For a preview the store keeps nothing, so this alone keeps it away.
      closing = { id: banner.id, at: store.serverNow(), visit: store.visit() };
      adoptedKey = "";
      store.recordEvent(banner, "dismiss", placement);
      store.dismiss(banner);
      review();
    },

    /** The picture is in sight; it counts once for each showing. */
    impression() {
      const { banner, interactive } = view.get();
      if (!banner || !interactive || banner.id === viewedId) return;
      viewedId = banner.id;
      store.recordEvent(banner, "view", placement);
    },

    dismissError() {
      hasFailed = false;
      isStorageNoticeClosed = true;
      review();
    },

    /** Answers the function that ends it. */
    start() {
      // Subscribing does not review by itself; the view first fills with an update or a store
      // change.
      const stops = [store.view.subscribe(() => review()), store.campaigns.view.subscribe(() => review())];
      return () => {
        for (const stop of stops) stop();
        beginAttempt();
        clearTimeout(timer);
      };
    },
  };
}
