/*
 * Offers the switch for being counted among those focusing now. The value and its saving belong to
 * `useFocusingNowSharing`; only the mark of a failed save is kept here, and it replaces the
 * details in the footer.
 */
import { useState } from "react";
import { SettingsFootnote, SettingsGroup } from "@/core/kit/SettingsRow";
import { BACKEND_ORIGIN } from "@/core/settings";
import { appStrings } from "@/core/texts/appStrings";
import { PreferenceSwitchRow } from "@/settings/frame/PreferenceSwitchRow";
import { useFocusingNowSharing } from "@/timer/session/focusingNowSharing";

const texts = appStrings.preferences.settingsNavigation.privacyData.focusingNow;

/** Absent without a server: nobody is counted then. */
export function FocusingNowSharingGroup() {
  const { loaded, enabled, setEnabled } = useFocusingNowSharing();
  const [hasSaveFailed, setSaveFailed] = useState(false);

  async function toggle() {
    setSaveFailed(false);
    // `setEnabled` reports a failed save by its result. The mark was cleared before the attempt,
    // so an old error does not stay beside a new try.
    if (!(await setEnabled(!enabled))) setSaveFailed(true);
  }

  // Must stay below the hooks, which React needs in the same order on every render.
  if (!BACKEND_ORIGIN) return null;
  return (
    <SettingsGroup
      footer={
        hasSaveFailed ? <SettingsFootnote tone="error">{texts.saveFailed}</SettingsFootnote> : texts.details
      }
      label={texts.groupTitle}
    >
      <PreferenceSwitchRow
        accessibilityLabel={texts.title}
        checked={enabled}
        description={texts.description}
        disabled={!loaded}
        icon="account-group-outline"
        onPress={toggle}
        title={texts.title}
      />
    </SettingsGroup>
  );
}
