import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { coversRequests } from "@/companion/wallet/allowance";
import { AllowancePanel } from "./AllowancePanel";
import { GuestKeyRows } from "./GuestKeyRows";
import { PointsWallet } from "./PointsWallet";
import { SignInGift } from "./SignInGift";
import { UsageBudgetPanel } from "./UsageBudgetPanel";

interface Props {
  /** Where a guest goes on who signs in from here; without it, where the account's page leads back to. */
  onSignedIn?: () => void;
}

export function WalletContents({ onSignedIn }: Props) {
  const isGuest = useSmartWyla((wyla) => !wyla.signedIn);
  return (
    <>
      {isGuest ? <SignInGift onSignedIn={onSignedIn} /> : null}
      <Remaining />
      {isGuest ? <GuestKeyRows /> : null}
    </>
  );
}

/** What is left, in the measure by which the wallet counts. */
function Remaining() {
  const budget = useSmartWyla((wyla) => wyla.usageBudget);
  const allowance = useSmartWyla((wyla) => wyla.allowance);
  if (budget) return <UsageBudgetPanel usage={budget} />;
  return allowance && coversRequests(allowance) ? <AllowancePanel allowance={allowance} /> : <PointsWallet />;
}
