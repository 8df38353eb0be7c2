import { referencedCardImageIds } from "@/cards/database/readCards";
import { cardImageUri, openCardImages, storeCardImage } from "@/cards/images/cardImages";
import { AccountServiceError } from "@/core/account/accountServiceError";
import { imageRequest } from "./imageRequest";
import { MAX_IMAGES_PER_PASS, transferBudget } from "./transferBudget";

/**
 * Fetches the user's own pictures that cards name and the device lacks. It begins after the last
 * one tried and goes round, so that one which keeps failing does not block the others.
 */
export async function downloadCardImages(token: string, isCurrent = () => true, after: string | null = null) {
  const budget = transferBudget(isCurrent);
  const ids = await budget
    .run(async () => {
      // Until then every picture seems to be missing.
      await openCardImages();
      return referencedCardImageIds("own");
    })
    .catch(() => null);
  // Unknown counts as pending.
  if (!ids) return { isKnown: false, total: 1, pending: 1, nextAfter: null };

  const start = after === null ? 0 : ids.indexOf(after) + 1;
  const missing = [...ids.slice(start), ...ids.slice(0, start)].filter((id) => !cardImageUri(id));
  let pending = missing.length;
  let lastTried = after;
  for (const id of missing.slice(0, MAX_IMAGES_PER_PASS)) {
    if (!budget.active()) break;
    lastTried = id;
    try {
      const bytes = await budget.transfer(() => imageRequest(id, token, undefined, budget.requestTimeout()));
      if (!bytes || !isCurrent()) break;
      await storeCardImage(id, bytes);
      pending -= 1;
    } catch (error) {
      if (!(error instanceof AccountServiceError && error.status === 404)) break;
    }
  }
  return { isKnown: true, total: ids.length, pending, nextAfter: pending > 0 ? lastTried : null };
}
