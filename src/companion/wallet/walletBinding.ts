import { withinTime } from "@/core/async/withinTime";
import { onAppReturn } from "@/core/state/onAppReturn";
import { accountWalletScope } from "./accountWalletScope";
import { prepareAccountWallet } from "./prepareAccountWallet";

/** Longer than the account's check at the start may take. */
const ACCOUNT_WAIT_MS = 35_000;

/** The last binding, unless it failed. */
let binding: { owner: string | null; done: Promise<void> } | null = null;

/** Keeps the wallet with whoever is signed in, until the returned function is called. */
export function followAccountWallet(): () => void {
  const stops = [accountWalletScope.subscribe(() => void bind()), onAppReturn(() => void bind())];
  void bind();
  return () => {
    stops.forEach((stop) => stop());
    binding = null;
  };
}

/** For a request: waits until the wallet in use is the right one, and tries a failed binding again. Never rejects. */
export async function whenWalletBound(): Promise<void> {
  let scope;
  do {
    await whenAccountReady();
    scope = accountWalletScope.get();
    await bind();
  } while (scope !== accountWalletScope.get());
}

async function bind(): Promise<void> {
  const scope = accountWalletScope.get();
  if (!scope?.ready) return;
  if (binding?.owner !== scope.owner) {
    const done: Promise<void> = prepareAccountWallet(scope.owner).then(
      () => undefined,
      () => void (binding?.done === done && (binding = null)),
    );
    binding = { owner: scope.owner, done };
  }
  await binding.done;
}

async function whenAccountReady(): Promise<void> {
  const isChanging = () => accountWalletScope.get()?.ready === false;
  if (!isChanging()) return;
  let stop = () => {};
  await withinTime(
    ACCOUNT_WAIT_MS,
    (limit) =>
      new Promise<void>((resolve) => {
        stop = accountWalletScope.subscribe(() => isChanging() || resolve());
        limit.addEventListener("abort", () => resolve());
      }),
  );
  stop();
}
