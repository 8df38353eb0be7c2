import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsRow } from "@/core/kit/SettingsRow";

interface Props {
  title: string;
  description?: string;
  checked: boolean;
  /** The caller turns the preference round. */
  onPress: () => void;
  disabled?: boolean;
  hasError?: boolean;
  icon?: string;
  accessibilityLabel?: string;
}

/** An on/off preference; a press ticks first. */
export function PreferenceSwitchRow({ hasError = false, onPress, ...row }: Props) {
  return (
    <SettingsRow
      {...row}
      accessory="switch"
      descriptionTone={hasError ? "error" : "neutral"}
      onPress={() => {
        selectionFeedback();
        onPress();
      }}
    />
  );
}
