/*
 * Asks the service batch by batch which pictures it lacks and uploads those, within one time
 * budget. The result tells how many remain, so that a caller can see whether another pass is
 * needed.
 */
import { readCardImage } from "@/cards/images/cardImages";
import { accountRequest } from "@/core/account/accountRequest";
import { asArray, asFields } from "@/core/parse";
import { imageRequest } from "./imageRequest";
import { MAX_IMAGES_PER_PASS, transferBudget } from "./transferBudget";

const BATCH_SIZE = 100;

/** Sends those of the user's own pictures that the service lacks. A failure ends it quietly. */
export async function uploadCardImages(ids: readonly string[], token: string, isCurrent = () => true) {
  const budget = transferBudget(isCurrent);
  // Everything is pending until the service is known to have it, so a pass that ends early counts
  // the rest as pending.
  const pending = new Set(ids);

  async function pass() {
    let uploaded = 0;
    for (let start = 0; start < ids.length; start += BATCH_SIZE) {
      const batch = ids.slice(start, start + BATCH_SIZE);
      const reply = await budget.run(() => accountRequest("/images/missing", token, "POST", { ids: batch }));
      const missing = asArray(asFields(reply)?.ids);
      // A malformed reply, or one naming an id that was not asked about, ends the pass before
      // anything is marked as done.
      if (!missing?.every((id): id is string => batch.includes(id as string))) return;
      for (const id of batch) if (!missing.includes(id)) pending.delete(id);
      for (const id of missing) {
        if (uploaded >= MAX_IMAGES_PER_PASS) return;
        const bytes = await budget.run(() => readCardImage(id));
        // A picture the device can't supply stays pending and does not use up the limit of the
        // pass.
        if (!bytes) continue;
        uploaded += 1;
        await budget.transfer(() => imageRequest(id, token, bytes, budget.requestTimeout()));
        pending.delete(id);
      }
    }
  }

  await pass().catch(() => undefined);
  return { total: ids.length, pending: pending.size };
}
