/*
 * Shows a notice with a retry while the record of the wallet's owner is listed as unreadable. The
 * list is a shared signal, so the notice goes away once the record is no longer in it. Without an
 * `onRetry` from the parent, retrying refreshes the wallet.
 */
import type { StyleProp, ViewStyle } from "react-native";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { WALLET_OWNER_KEY } from "@/companion/wallet/walletOwner";
import { UnreadableNotice } from "@/core/kit/UnreadableNotice";
import { useSignal } from "@/core/state/signal";
import { unreadableRecords } from "@/core/storage/unreadableRecords";
import { appStrings } from "@/core/texts/appStrings";

/** Shows once the device can't tell whose wallet it has, which stops all requests to the companion. */
export function UnreadableWallet({ style, onRetry }: { style?: StyleProp<ViewStyle>; onRetry?: () => void }) {
  const refreshWallet = useSmartWyla((wyla) => wyla.refreshWallet);
  const isUnreadable = useSignal(unreadableRecords, (records) => records.has(WALLET_OWNER_KEY));
  if (!isUnreadable) return null;
  return (
    <UnreadableNotice
      onRetry={onRetry ?? (() => void refreshWallet())}
      records={[WALLET_OWNER_KEY]}
      style={style}
      words={appStrings.unreadable.wallet}
    />
  );
}
