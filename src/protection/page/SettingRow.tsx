/*
 * Wraps SettingsRow as a controlled switch that takes its lock from the protection context, so
 * callers don't have to pass it.
 */
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";

interface Props {
  icon: string;
  title: string;
  description?: string;
  checked: boolean;
  onChange: (on: boolean) => void;
}

/** A switch that stands still while a commitment holds. */
export function SettingRow({ onChange, ...row }: Props) {
  const isLocked = useFocusProtection((protection) => protection.isCommitmentLocked);
  return (
    <SettingsRow
      {...row}
      accessory="switch"
      disabled={isLocked}
      onPress={() => {
        selectionFeedback();
        // The row keeps no state of its own: the switch moves once the caller passes the new
        // checked.
        onChange(!row.checked);
      }}
    />
  );
}
