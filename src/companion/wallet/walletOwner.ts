import { isIdentityToken } from "@/companion/client/identityToken";
import { createQueue } from "@/core/async/queue";
import { asFields } from "@/core/parse";
import { createListeners } from "@/core/state/listeners";
import { createStrictRecord } from "@/core/storage/record";
import { secretStorage } from "@/core/storage/secretStorage";
import { readSecret } from "@/platform/secureStore";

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

const record = createStrictRecord<WalletOwner | null>({
  key: WALLET_OWNER_KEY,
  invalidCode: "invalid_wallet_owner",
  empty: () => null,
  parse(stored) {
    const { version, owner, token, guestToken } = asFields(stored) ?? {};
    const hasOwner = owner === null || typeof owner === "string";
    if (version !== 1 || !hasOwner || !isTokenOrNull(token) || !isTokenOrNull(guestToken)) return null;
    return { version, owner, token, guestToken };
  },
  storage: secretStorage("whileUnlocked"),
});

record.subscribe(() => {
  revision += 1;
  listeners.notify();
});

/** A damaged record fails every read and write, and is never written over. */
export const readWalletOwner = record.read;

/** A change that gives null writes nothing. */
export function updateWalletOwner(
  change: (record: WalletOwner | null) => WalletOwner | null | Promise<WalletOwner | null>,
): Promise<void> {
  return inTurn(async () => {
    const next = await change(await readWalletOwner());
    if (next) await record.write(next);
  });
}

export function selectWalletOwner(owner: string | null, ownerToken: string | null = null): Promise<void> {
  return updateWalletOwner(async (current) => {
    const guest = current ? current.guestToken : await readSecret(GUEST_IDENTITY_KEY);
    const isAdopted = owner !== null && guest === ownerToken;
    const guestToken = isAdopted || !isIdentityToken(guest) ? null : guest;
    const token = owner === null ? guestToken : ownerToken;
    const isSame = current?.owner === owner && current.token === token && current.guestToken === guestToken;
    return isSame ? null : { version: 1, owner, token, guestToken };
  });
}

function isTokenOrNull(value: unknown): value is string | null {
  return value === null || isIdentityToken(value);
}
