/*
 * Picks the page by how the wallet counts.
 */
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { appStrings } from "@/core/texts/appStrings";
import { PointsWallet } from "./PointsWallet";
import { WalletPage } from "./WalletPage";
import { WylaUsageScreen } from "./WylaUsageScreen";

export function WylaWalletScreen() {
  // Unknown pricing goes to the usage page too, since that one reads the wallet on opening; if it
  // turns out to count in points without a budget, the choice changes by itself.
  const showsUsage = useSmartWyla((wyla) => wyla.usageBudget !== null || wyla.pricing === "unknown");
  return showsUsage ? <WylaUsageScreen /> : <LegacyWylaWalletScreen />;
}

/** For a wallet that counts in points. */
export function LegacyWylaWalletScreen() {
  return (
    <WalletPage title={appStrings.wylaCredit.screenTitle}>
      <PointsWallet />
    </WalletPage>
  );
}
