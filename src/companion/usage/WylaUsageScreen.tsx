/*
 * Shows the wallet once it is known and, until then, the offer to read it.
 */
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { appStrings } from "@/core/texts/appStrings";
import { WalletContents } from "./WalletContents";
import { RefreshOffer, useWalletRefresh, WalletPage } from "./WalletPage";

const { wylaAllowance, wylaCredit } = appStrings;

export function WylaUsageScreen() {
  // A wallet already in the store shows at once, even while the opening read runs or after it
  // fails; without one, the page counts as ready only when that read has ended.
  const isKnown = useSmartWyla((wyla) => wyla.wallet !== null);
  const { status, refresh } = useWalletRefresh();
  const loading = status === "loading";
  return (
    <WalletPage title={wylaAllowance.usage} ready={isKnown || !loading}>
      {isKnown ? (
        <WalletContents />
      ) : (
        <RefreshOffer
          text={loading ? wylaCredit.balanceLoading : wylaCredit.balanceUnavailable}
          loading={loading}
          onPress={refresh}
        />
      )}
    </WalletPage>
  );
}
