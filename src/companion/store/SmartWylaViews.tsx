import { KeptPointsNotice } from "@/companion/usage/KeptPointsNotice";
import { UsageApprovalDialog } from "@/companion/usage/UsageApprovalDialog";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import type { SmartWyla } from "./smartWyla";

/** What the store needs above every screen: its question about a large request, and a word after a sign-in. */
export function SmartWylaViews({ wyla }: { wyla: ReadonlySignal<SmartWyla> }) {
  const approval = useSignal(wyla, (state) => state.approval);
  const budget = useSignal(wyla, (state) => state.usageBudget);
  return (
    <>
      <UsageApprovalDialog
        request={approval}
        budget={budget}
        onAnswer={(request, isApproved) => wyla.get().answerApproval(request, isApproved)}
      />
      <KeptPointsNotice />
    </>
  );
}
