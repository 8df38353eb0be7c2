/*
 * Shows a notice with a retry button while the store reports a persistence error, and nothing
 * otherwise.
 */
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { InlineNotice } from "./InlineNotice";

const { errors } = appStrings.focusProtection;

/** The settings could not be saved, or not even be read. */
export function PersistenceNotice() {
  // Tells the two failures apart: once the settings have been read, the error is about saving.
  // Each value has its own selector, which picks just what is needed here.
  const isRead = useFocusProtection((protection) => protection.areSettingsRead);
  const hasFailed = useFocusProtection((protection) => protection.hasPersistenceError);
  const retry = useFocusProtection((protection) => protection.retryPersistence);
  if (!hasFailed) return null;
  return (
    <InlineNotice
      action={errors.retry}
      icon={isRead ? "content-save-alert-outline" : "alert-circle-outline"}
      onPress={retry}
      text={isRead ? errors.persistence : errors.unread}
    />
  );
}
