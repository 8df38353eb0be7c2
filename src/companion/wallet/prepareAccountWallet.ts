import { walletIdOf } from "@/companion/client/identityToken";
import { readGuestKey, readIdentity } from "@/companion/client/storedIdentity";
import { WylaError } from "@/companion/client/wylaError";
import { mergeGuestWallet, wylaRequest } from "@/companion/client/wylaRequest";
import { createQueue } from "@/core/async/queue";
import { asFinite, asString, type Fields } from "@/core/parse";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import { createRecord } from "@/core/storage/record";
import {
  accountWalletOwner,
  createAccountWylaWallet,
  linkAccountWylaWallet,
  readAccountWylaWallet,
} from "./accountWallet";
import { readWalletOwner, selectWalletOwner } from "./walletOwner";

type WalletSync =
  | { status: "signed-out" }
  /** An empty token: neither side has a wallet. */
  | { status: "linked"; token: string }
  /** The device's wallet cannot join the account. */
  | { status: "conflict"; token: string }
  | { status: "adopted"; token: string; wallet: Fields };

interface Binding {
  status: "linked";
  token: string;
  /** The guest's points stay apart, and come back after a sign-out. */
  deviceWalletKept?: true;
}

const keptBeside = createSignal<string | null>(null);
/** Stored as well, since the app may be closed before the user has read of it. */
const untold = createRecord<string | null>({
  key: "@ostrel/smart-wyla/kept-points-v1",
  empty: () => null,
  parse: asString,
});

function noteKept(owner: string | null): void {
  keptBeside.set(owner);
  untold.write(owner).catch(() => undefined);
}

/** The account beside which the guest's points were kept last, until that has been told. */
export const deviceWalletKept: ReadonlySignal<string | null> = keptBeside;

/** True once for each account whose binding has kept them apart. */
export function takeDeviceWalletKept(owner: string | null): boolean {
  if (owner === null || keptBeside.get() !== owner) return false;
  noteKept(null);
  return true;
}

/** Tells which wallet the guest has on this device; null for an account's. */
export async function guestWalletId(): Promise<string | null> {
  const key = await readGuestKey();
  return key && walletIdOf(key);
}

const inTurn = createQueue();

/** Puts the account's wallet in use, or the guest's for null. Fails with "account_changed" when it is overtaken. */
export function prepareAccountWallet(owner: string | null): Promise<Binding | null> {
  return inTurn(async () => {
    await requireOwner(owner);
    const record = await readWalletOwner();
    if (owner === null) {
      await requireOwner(null);
      await selectWalletOwner(null);
      return null;
    }
    const deviceToken = record?.owner && record.owner !== owner ? null : await readIdentity();
    const { balance, welcomePoints } = deviceToken
      ? await wylaRequest("/wallet", deviceToken)
      : ({} as Fields);
    const sync = await syncAccountWallet(deviceToken, asFinite(balance), asFinite(welcomePoints) ?? 0, owner);
    await requireOwner(owner);
    if (sync.status === "signed-out") throw new Error("account_changed");
    const token = (sync.status !== "conflict" && sync.token) || (await createAccountWylaWallet(owner));
    await requireOwner(owner);
    await selectWalletOwner(owner, token);
    if (sync.status !== "conflict") {
      if ((await untold.read().catch(() => null)) === owner) keptBeside.set(owner);
      return { status: "linked", token };
    }
    noteKept(owner);
    return { status: "linked", token, deviceWalletKept: true };
  });
}

/** Decides between the device's wallet and the account's. */
export async function syncAccountWallet(
  deviceToken: string | null,
  balance: number | null,
  welcomePoints = 0,
  owner?: string,
): Promise<WalletSync> {
  const token = await readAccountWylaWallet(owner);
  if (token === "signed-out") return { status: token };
  if (token === null && deviceToken) {
    const status = await linkAccountWylaWallet(deviceToken, owner);
    return status === "signed-out" ? { status } : { status, token: deviceToken };
  }
  if (token === null || token === deviceToken) return { status: "linked", token: token ?? "" };
  // What every new wallet starts with is not brought along.
  if (deviceToken && (balance === null || balance > welcomePoints)) {
    if (owner) await requireOwner(owner);
    try {
      await mergeGuestWallet(deviceToken, token);
    } catch (error) {
      if (isMergeConflict(error)) return { status: "conflict", token: deviceToken };
      throw error;
    }
  }
  return { status: "adopted", token, wallet: await wylaRequest("/wallet", token) };
}

async function requireOwner(owner: string | null): Promise<void> {
  if ((await accountWalletOwner()) !== owner) throw new Error("account_changed");
}

function isMergeConflict(error: unknown): boolean {
  if (!(error instanceof WylaError)) return false;
  return ["wallet_owned", "wallet_unowned"].includes(error.code) || error.details.status === 404;
}
