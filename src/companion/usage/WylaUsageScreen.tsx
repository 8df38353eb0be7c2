import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { appStrings } from "@/core/texts/appStrings";
import { AllowancePanel } from "./AllowancePanel";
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
  const { status, refresh } = useWalletRefresh();
  const panel = budget ? (
    <UsageBudgetPanel usage={budget} />
  ) : (
    allowance && <AllowancePanel allowance={allowance} />
  );
  return (
    <WalletPage title={wylaAllowance.usage} ready={panel !== null || status !== "loading"}>
      {panel ?? (
        <RefreshOffer text={WITHOUT_USAGE[status]} loading={status === "loading"} onPress={refresh} />
      )}
    </WalletPage>
  );
}
