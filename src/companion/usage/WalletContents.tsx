import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { coversRequests } from "@/companion/wallet/allowance";
import { AllowancePanel } from "./AllowancePanel";
import { PointsWallet } from "./PointsWallet";
import { UsageBudgetPanel } from "./UsageBudgetPanel";

/** What is left, in the measure by which the wallet counts. */
export function WalletContents() {
  const budget = useSmartWyla((wyla) => wyla.usageBudget);
  const allowance = useSmartWyla((wyla) => wyla.allowance);
  if (budget) return <UsageBudgetPanel usage={budget} />;
  return allowance && coversRequests(allowance) ? <AllowancePanel allowance={allowance} /> : <PointsWallet />;
}
