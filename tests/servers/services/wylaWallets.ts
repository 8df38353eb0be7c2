/*
 * Keeps wallets in one in-memory list and serves the routes that create, read, merge and link
 * them. Wallet routes go through `onWallet`, which finds the wallet by bearer token, while account
 * routes go through `onSignedIn` and look it up by owner id. Handlers change the wallet objects in
 * place, so whoever already holds one sees the new balance.
 */
import { refuse } from "../reply";
import type { Received, Route } from "../route";
import type { Handler, StandIn } from "../standIn";
import { describeWallet, newWallet, type Wallet, type WalletKind } from "../wyla/wallet";
import accounts from "./accounts";

/** The companion's wallets, of guests and of accounts. Their fields may be changed in place. */
export default function wylaWallets(server: StandIn) {
  const { onSignedIn } = server.service(accounts);
  const wallets: Wallet[] = [];
  let kind: WalletKind = "budget";
  let issued: Partial<Wallet> = {};
  let refusesMerge = false;

  const byToken = (token: unknown) => wallets.find((wallet) => wallet.token === token);
  const ownedBy = (id: string) => wallets.find((wallet) => wallet.owner === id);

  function add(fields: Partial<Wallet> = {}): Wallet {
    // Later spreads win: what `issue` set overrides the new wallet, and the caller's `fields`
    // override both.
    wallets.push({ ...newWallet(kind), ...issued, ...fields });
    return wallets.at(-1)!;
  }

  /** A route that answers 401 without a wallet's token. */
  function onWallet(route: Route, handler: (wallet: Wallet, request: Parameters<Handler>[0]) => unknown) {
    server.on(route, (request) => {
      const wallet = byToken(request.bearer);
      return wallet ? handler(wallet, request) : refuse(401, "identity");
    });
  }

  server.on("POST /api/smart-wyla/identity", () => ({ token: add().token }));
  onWallet("GET /api/smart-wyla/wallet", (wallet) => describeWallet(wallet, server.now()));
  onWallet("POST /api/smart-wyla/wallet/merge", (guest, { json }) => {
    const target = byToken(json?.target);
    // The bearer is the giving side and must have no owner, while the target must have one. A
    // wallet therefore cannot be merged into itself.
    if (guest.owner || refusesMerge) return refuse(409, "wallet_owned");
    if (!target?.owner) return refuse(409, "wallet_unowned");
    // A guest with balance 3 and gift 2 raises a target's 10 to 15. Emptying the guest afterwards
    // keeps a repeated merge from adding the points twice.
    target.balance += guest.balance + guest.gift;
    Object.assign(guest, { balance: 0, gift: 0 });
    return { ok: true };
  });
  onWallet("PUT /api/ai/push", () => ({ ok: true }));

  onSignedIn("GET /api/account/wyla-wallet", ({ id }) => {
    const wallet = ownedBy(id);
    return wallet ? { token: wallet.token } : refuse(404, "wyla-wallet-missing");
  });
  onSignedIn("POST /api/account/wyla-wallet", ({ id }) => ({
    token: (ownedBy(id) ?? add({ owner: id })).token,
  }));
  onSignedIn("PUT /api/account/wyla-wallet", ({ id }, { json }) => {
    const wallet = byToken(json?.token);
    if (!wallet) return refuse(400, "invalid-request");
    // This comes before the wallet's own owner check, so linking the same wallet again answers
    // "wyla-wallet-linked".
    if (ownedBy(id)) return refuse(409, "wyla-wallet-linked");
    if (wallet.owner) return refuse(409, "wyla-wallet-owned");
    Object.assign(wallet, { owner: id, balance: wallet.balance + wallet.gift, gift: 0 });
    return { ok: true };
  });

  return {
    wallets,
    add,
    onWallet,
    sender: (request: Received) => byToken(request.bearer),
    /** For the wallets that are made from now on. */
    issue(next: WalletKind, fields: Partial<Wallet> = {}) {
      kind = next;
      issued = fields;
    },
    refuseMerges: () => void (refusesMerge = true),
  };
}
