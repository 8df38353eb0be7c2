import { createShared } from "@/core/async/shared";
import { NATIVE_LINK_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { canRequestStoreReview, requestStoreReview } from "@/platform/storeReview";
import { getAppVersion } from "@/settings/about/getAppVersion";
import { openOutside } from "@/settings/frame/openOutside";
import type { AppReviewEngagement } from "./appReviewEngagement";
import { createAppReviewAttempt, shouldRequestAppReview } from "./appReviewRules";
import { appReviewRecord } from "./appReviewState";
import { getManualStoreReviewUrl } from "./manualStoreReviewUrl";

/** The two ways to the store's review. One of these lasts for a run of the app, and asks once at most. */
export function createAppReview(appVersion: string | null) {
  let wasRequested = false;

  async function requestAppReviewIfEligible(engagement: AppReviewEngagement, canPresent: () => boolean) {
    if (wasRequested || !canPresent() || !appVersion) return;
    const now = Date.now();
    const state = await appReviewRecord.read();
    if (!canPresent() || !shouldRequestAppReview({ appVersion, engagement, now, state })) return;
    if (!(await canRequestStoreReview()) || !canPresent()) return;
    wasRequested = true;
    const attempt = createAppReviewAttempt(appVersion, engagement, now);
    // The store never tells whether it showed its dialog, so the asking counts.
    await Promise.all([
      appReviewRecord.update((stored) => ({ ...stored, attempts: [...stored.attempts, attempt] })),
      waitForNativeOperation(requestStoreReview(), { timeoutMs: NATIVE_LINK_TIMEOUT_MS }),
    ]);
  }

  /** Never rejects: the user asked for nothing, and hears of no failure. */
  const considerAppReviewAsync = createShared(
    (engagement: AppReviewEngagement, canPresent: () => boolean = () => true) =>
      requestAppReviewIfEligible(engagement, canPresent).catch(() => undefined),
  );

  /** False without a listing; rejects when it could not be opened. Whoever went there is never asked again. */
  async function openManualAppReviewAsync(): Promise<boolean> {
    const url = getManualStoreReviewUrl();
    if (!url) return false;
    await openOutside(url);
    wasRequested = true;
    if (!appVersion) return true;
    await appReviewRecord
      .update((stored) => ({ ...stored, manualReviewOpenedAt: Date.now() }))
      .catch(() => undefined);
    return true;
  }

  return { considerAppReviewAsync, openManualAppReviewAsync };
}

export const { considerAppReviewAsync, openManualAppReviewAsync } = createAppReview(getAppVersion());
