import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { appStrings } from "@/core/texts/appStrings";
import { AllowancePanel } from "./AllowancePanel";
import { PointsWallet } from "./PointsWallet";
import { UsageBudgetPanel } from "./UsageBudgetPanel";
import { RefreshOffer, useWalletRefresh, WalletPage } from "./WalletPage";

const { wylaAllowance, wylaCredit } = appStrings;
const WITHOUT_USAGE = {
  loading: wylaCredit.balanceLoading,
  read: wylaCredit.balanceUnknown,
  failed: wylaCredit.balanceUnavailable,
};

export function WylaUsageScreen() {
  const budget = useSmartWyla((wyla) => wyla.usageBudget);
  const allowance = useSmartWyla((wyla) => wyla.allowance);
  const countsInPoints = useSmartWyla((wyla) => wyla.pricing === "points");
  const { status, refresh } = useWalletRefresh();
  let panel = countsInPoints ? <PointsWallet /> : null;
  if (allowance) panel = <AllowancePanel allowance={allowance} />;
  if (budget) panel = <UsageBudgetPanel usage={budget} />;
  return (
    <WalletPage title={wylaAllowance.usage} ready={panel !== null || status !== "loading"}>
      {panel ?? (
        <RefreshOffer text={WITHOUT_USAGE[status]} loading={status === "loading"} onPress={refresh} />
      )}
    </WalletPage>
  );
}
