/*
 * Shares two signals with the tree below: the account, and the stores that a backup reads. The
 * contexts hold the signals themselves, so a new account state reaches those who subscribe through
 * `useAccount`, without a new context value. The account shows `STARTING_ACCOUNT` until the launch
 * has finished; then the store's code is imported, and from there each state of the store is
 * copied into the shared signal.
 */
import { createContext, type PropsWithChildren, use, useEffect, useLayoutEffect, useState } from "react";
import { publishAccountWalletScope } from "@/companion/wallet/accountWalletScope";
import { captureError } from "@/core/errors/captureError";
import { useAppLaunchFinished } from "@/core/launch/AppLaunchProvider";
import { onAppReturn } from "@/core/state/onAppReturn";
import { createSignal, type ReadonlySignal, type Signal, useSignal } from "@/core/state/signal";
import type { BackupStores } from "./backup/backupStores";
import { type BackupAtmosphere, useLatestBackupStores } from "./backup/useLatestBackupStores";
import { type Account, STARTING_ACCOUNT } from "./store/account";

const AccountContext = createContext<ReadonlySignal<Account> | null>(null);
const BackupStoresContext = createContext<ReadonlySignal<BackupStores> | null>(null);

/** It stands below every store that a backup reads; the atmosphere's lives on a higher floor and is handed in. */
export function AccountProvider({
  atmosphere,
  children,
}: PropsWithChildren<{ atmosphere: BackupAtmosphere }>) {
  const stores = useLatestBackupStores(atmosphere);
  const [account] = useState(() => createSignal(STARTING_ACCOUNT));
  const isLaunched = useAppLaunchFinished();
  // Layout effects run before the passive effect below, so the wallet scope is already published
  // as not ready when the account store starts.
  useLayoutEffect(() => {
    publishAccountWalletScope({ ready: false, owner: null });
    return () => publishAccountWalletScope(null);
  }, []);
  useEffect(() => (isLaunched ? runAccountStore(account, stores) : undefined), [account, isLaunched, stores]);
  return (
    <BackupStoresContext value={stores}>
      <AccountContext value={account}>{children}</AccountContext>
    </BackupStoresContext>
  );
}

/** The store's code comes after the first screen; if it cannot be had, at the next return to the app. */
function runAccountStore(account: Signal<Account>, stores: ReadonlySignal<BackupStores>): () => void {
  let isWanted = true;
  const stops = [onAppReturn(() => void load())];
  async function load() {
    try {
      const { createAccountStore } = await import("./store/accountStore");
      // Two loads may be under way, or the provider may be gone. The first to get here clears the
      // flag, so one run makes at most one store, and later returns to the app end here.
      if (!isWanted) return;
      isWanted = false;
      const store = createAccountStore(stores);
      const show = () => account.set(store.account.get());
      stops.push(store.account.subscribe(show), store.start());
      // Copies the state as it is after the start, even if no change has been announced.
      show();
    } catch (error) {
      captureError(error, {
        operation: "account.code.load",
        safeMessage: "Could not load the account's code",
      });
    }
  }
  void load();
  return () => {
    isWanted = false;
    stops.forEach((stop) => stop());
  };
}

/**
 * One constant signal for every caller outside the provider, so that `useSignal` is called on each
 * render.
 */
const noAccount = createSignal(null);

/** Null outside the provider. */
export function useAccount(): Account | null {
  return useSignal<Account | null>(use(AccountContext) ?? noAccount);
}

/** Null outside the provider. */
export function useBackupStores(): ReadonlySignal<BackupStores> | null {
  return use(BackupStoresContext);
}
