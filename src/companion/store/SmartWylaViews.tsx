import { usePathname } from "expo-router";
import { useEffect } from "react";
import { UsageApprovalDialog } from "@/companion/usage/UsageApprovalDialog";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import type { SmartWyla } from "./smartWyla";

/** What the store needs above every screen: its question, and word that its wallet's page is gone. */
export function SmartWylaViews({ wyla }: { wyla: ReadonlySignal<SmartWyla> }) {
  const approval = useSignal(wyla, (state) => state.approval);
  const budget = useSignal(wyla, (state) => state.usageBudget);
  const path = usePathname();
  useEffect(() => {
    if (path !== "/wyla-wallet") wyla.get().closeWallet();
  }, [path, wyla]);
  return (
    <UsageApprovalDialog
      request={approval}
      budget={budget}
      onAnswer={(request, isApproved) => wyla.get().answerApproval(request, isApproved)}
    />
  );
}
