/*
 * Leads one damaged owner record through a refused selection, a fresh start that fails and one
 * that succeeds, on a fake secure store. The steps share that store, so their order matters.
 */
import { unreadableRecords } from "@/core/storage/unreadableRecords";
import { secrets, secureStoreFailure } from "@/platform/secureStore.fake";
import {
  readWalletOwner,
  selectWalletOwner,
  subscribeWalletIdentity,
  WALLET_OWNER_KEY,
  walletIdentityRevision,
} from "./walletOwner";

test("a damaged owner is kept until the user begins anew, of which the wallet hears", async () => {
  secrets.set(WALLET_OWNER_KEY, "{");
  await expect(selectWalletOwner(null)).rejects.toThrow("invalid_wallet_owner");
  const { beginAnew } = unreadableRecords.get().get(WALLET_OWNER_KEY)!;
  secureStoreFailure.current = new Error("locked");
  await expect(beginAnew()).rejects.toThrow("locked");
  secureStoreFailure.current = null;
  expect(secrets.get(WALLET_OWNER_KEY)).toBe("{");

  // Subscribed after the failed attempt, so that the single call counted below can only come from
  // the fresh start that succeeds.
  const heard = jest.fn();
  subscribeWalletIdentity(heard);
  const before = walletIdentityRevision();
  await beginAnew();
  expect([await readWalletOwner(), heard.mock.calls.length]).toEqual([null, 1]);
  expect(walletIdentityRevision()).toBeGreaterThan(before);
  // Under a name that a phone's store takes.
  const aside = [...secrets].find(([, text]) => text === "{");
  expect(aside?.[0]).toMatch(/^[\w.-]+$/);
});
