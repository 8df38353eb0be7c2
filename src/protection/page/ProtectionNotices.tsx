/*
 * Stacks up to three notices below PersistenceNotice: a native protection error, a running
 * temporary allowance and the setup flow's message. They don't depend on one another, so several
 * can show at once. The error is read from the protection context, the allowance end is handed in
 * by the caller, and the message lives in the flow, where this component both sets and clears it.
 */
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { formatProtectionInstant } from "@/protection/model/protectionTime";
import { needsRepair } from "@/protection/store/nativeProtection";
import { InlineNotice } from "./InlineNotice";
import { PersistenceNotice } from "./PersistenceNotice";
import { getNativeErrorText } from "./protectionStatus";
import type { SetupFlow } from "./useSetupFlow";

const { errors, authorization, temporaryAllowance } = appStrings.focusProtection;

export function ProtectionNotices({ allowanceEnd, flow }: { allowanceEnd: number | null; flow: SetupFlow }) {
  const protection = useFocusProtection();
  // Decides both the label and the press of the error notice, so the two agree: the settings when
  // a repair is needed, otherwise a retry.
  const isBroken = needsRepair(protection.nativeStatus);

  async function repair() {
    // Only a failed opening leaves a message, which then appears as the last notice below.
    if (!(await protection.openAuthorizationSettings())) flow.setMessage(errors.openSettingsFailed);
  }

  return (
    <>
      <PersistenceNotice />
      {protection.hasNativeProtectionError ? (
        <InlineNotice
          action={isBroken ? authorization.openSettings : errors.retry}
          icon="shield-alert-outline"
          onPress={isBroken ? repair : protection.retryNativeProtection}
          text={getNativeErrorText(protection.nativeStatus)}
        />
      ) : null}
      {allowanceEnd === null ? null : (
        <InlineNotice
          action={temporaryAllowance.endNow}
          icon="timer-sand"
          onPress={protection.endTemporaryAllowance}
          text={temporaryAllowance.activeUntil(formatProtectionInstant(allowanceEnd))}
          tone="info"
        />
      )}
      {flow.message ? (
        <InlineNotice icon="information-outline" onPress={() => flow.setMessage(null)} text={flow.message} />
      ) : null}
    </>
  );
}
