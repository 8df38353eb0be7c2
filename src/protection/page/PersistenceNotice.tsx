import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { InlineNotice } from "./InlineNotice";

const { errors } = appStrings.focusProtection;

export function PersistenceNotice() {
  const hasFailed = useFocusProtection((protection) => protection.hasPersistenceError);
  const retry = useFocusProtection((protection) => protection.retryPersistence);
  if (!hasFailed) return null;
  return (
    <InlineNotice
      action={errors.retry}
      icon="content-save-alert-outline"
      onPress={retry}
      text={errors.persistence}
    />
  );
}
