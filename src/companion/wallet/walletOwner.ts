import { isIdentityToken } from "@/companion/client/identityToken";
import { createQueue } from "@/core/async/queue";
import { asFields } from "@/core/parse";
import { createListeners } from "@/core/state/listeners";
import { readSecret, writeSecret } from "@/platform/secureStore";

export const WALLET_OWNER_KEY = "smart-wyla.wallet-owner.v1";
/** Holds the guest's token until an owner is first selected. */
export const GUEST_IDENTITY_KEY = "smart-wyla.identity.v1";

export interface WalletOwner {
  version: 1;
  /** The account's key; null for the guest. */
  owner: string | null;
  /** The one in use. */
  token: string | null;
  /** Kept aside, so that signing out returns to it. */
  guestToken: string | null;
}

const inTurn = createQueue();
const listeners = createListeners();
let revision = 0;

/** Rises with every write: compared before and after a wait, it tells that the wallet is another. */
export const walletIdentityRevision = () => revision;
export const subscribeWalletIdentity = listeners.add;

/** A damaged record fails every read and write, and is never written over. */
export async function readWalletOwner(): Promise<WalletOwner | null> {
  const text = await readSecret(WALLET_OWNER_KEY);
  if (text === null) return null;
  const { version, owner, token, guestToken } = asFields(JSON.parse(text)) ?? {};
  const hasOwner = owner === null || typeof owner === "string";
  if (version !== 1 || !hasOwner || !isTokenOrNull(token) || !isTokenOrNull(guestToken)) {
    throw new Error("invalid_wallet_owner");
  }
  return { version, owner, token, guestToken };
}

/** A change that gives null writes nothing. */
export function updateWalletOwner(
  change: (record: WalletOwner | null) => WalletOwner | null | Promise<WalletOwner | null>,
): Promise<void> {
  return inTurn(async () => {
    const next = await change(await readWalletOwner());
    if (!next) return;
    await writeSecret(WALLET_OWNER_KEY, JSON.stringify(next), "whileUnlocked");
    revision += 1;
    listeners.notify();
  });
}

export function selectWalletOwner(owner: string | null, ownerToken: string | null = null): Promise<void> {
  return updateWalletOwner(async (record) => {
    const guest = record ? record.guestToken : await readSecret(GUEST_IDENTITY_KEY);
    const isAdopted = owner !== null && guest === ownerToken;
    const guestToken = isAdopted || !isIdentityToken(guest) ? null : guest;
    const token = owner === null ? guestToken : ownerToken;
    const isSame = record?.owner === owner && record.token === token && record.guestToken === guestToken;
    return isSame ? null : { version: 1, owner, token, guestToken };
  });
}

function isTokenOrNull(value: unknown): value is string | null {
  return value === null || isIdentityToken(value);
}
