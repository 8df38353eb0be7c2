import type { ReactNode } from "react";
import { EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { SettingsGroup } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import type { TimerAlertMode } from "@/core/preferences/experiencePreferences";
import { appStrings } from "@/core/texts/appStrings";
import { notifications } from "@/platform/notifications";
import { areCompletionAlarmsSupported } from "@/timer/alerts/exactAlarms";

const texts = appStrings.preferences;
const wording = {
  assured: { label: texts.timerAlertsAssuredLabel, description: texts.timerAlertsAssuredDescription },
  standard: { label: texts.timerAlertsStandardLabel, description: texts.timerAlertsStandardDescription },
  off: { label: texts.timerAlertsOffLabel, description: texts.timerAlertsOffDescription },
};

interface Props {
  mode: TimerAlertMode;
  disabled: boolean;
  footer: ReactNode;
  /** Also for the mode that is selected: that asks again for what it lacks. */
  onChange: (mode: TimerAlertMode) => void;
}

/** The modes that this device has. A stored one that it lacks shows as the strongest that it has. */
export function TimerAlertModeGroup({ mode, disabled, footer, onChange }: Props) {
  const offered = listOfferedModes();
  const shown = offered.includes(mode) ? mode : offered[0];
  return (
    <SettingsGroup footer={footer} label={texts.timerAlertsLabel}>
      {offered.map((id) => (
        <EditorChoiceRow
          {...wording[id]}
          disabled={disabled}
          key={id}
          onPress={withTick(() => onChange(id))}
          selected={id === shown}
        />
      ))}
    </SettingsGroup>
  );
}

function listOfferedModes(): TimerAlertMode[] {
  if (!notifications.supported) return ["off"];
  return areCompletionAlarmsSupported() ? ["assured", "standard", "off"] : ["standard", "off"];
}
