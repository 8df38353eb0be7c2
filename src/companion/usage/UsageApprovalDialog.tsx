/*
 * Asks whether a request may use up to a given share of the plan, and passes the answer on with
 * the request it belongs to.
 */
import { planShare, type UsageBudget } from "@/companion/wallet/usageBudget";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { appStrings } from "@/core/texts/appStrings";
import type { UsageApprovalRequest } from "./usageApproval";

const texts = appStrings.wylaUsageBudget;

interface Props {
  request: UsageApprovalRequest | null;
  budget: UsageBudget | null;
  onAnswer: (request: UsageApprovalRequest, isApproved: boolean) => void;
}

export function UsageApprovalDialog({ request, budget, onAnswer }: Props) {
  // With a budget at hand the share is worked out from the request's ceiling; otherwise the
  // request's own percentage is used.
  const share = request && (budget ? planShare(request.ceilingMicros, budget) : request.percent);
  // Returns a handler for each answer, which does nothing without a request. Dismissing the dialog
  // counts as a refusal.
  const answer = (isApproved: boolean) => () => void (request && onAnswer(request, isApproved));
  return (
    <FreshGlassDialog
      visible={request !== null}
      title={texts.approveTitle}
      description={texts.approveBody(share ?? 0, texts.shareOf[budget?.plan ?? "monthly"])}
      onDismiss={answer(false)}
      actions={[
        { label: texts.approveAction, tone: "primary", onPress: answer(true) },
        { label: appStrings.smartWyla.notNow, tone: "neutral", onPress: answer(false) },
      ]}
    />
  );
}
