import { createSignal, type ReadonlySignal } from "@/core/state/signal";

/** Whose wallet the companion may use. */
export interface AccountWalletScope {
  /** False while the account is being checked, signed in, signed out or deleted. */
  ready: boolean;
  /** The account's origin, a colon and the profile's id. */
  owner: string | null;
}

const scope = createSignal<AccountWalletScope | null>(null);

/** Null while no account store runs. */
export const accountWalletScope: ReadonlySignal<AccountWalletScope | null> = scope;

export function publishAccountWalletScope(next: AccountWalletScope | null): void {
  scope.set(next);
}
