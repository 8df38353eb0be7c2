/*
 * Gathers the settings that apply while focusing: two rows that lead to other pages, then three
 * switches. The rows change nothing themselves; the first also shows the companion's current tone,
 * and the second appears only where app blocking is available. The switches read their values from
 * the app preferences and write the opposite back through the matching setter, so the page holds
 * no state of its own.
 */
import { useWylaFocusCompanionSetting } from "@/companion/focus/useWylaFocusCompanionSetting";
import { openPage } from "@/core/kit/pageNavigation";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { withTick } from "@/core/kit/withTick";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { WylaPortraitIcon } from "@/settings/companion/WylaPortraitIcon";
import { PreferenceSwitchRow } from "@/settings/frame/PreferenceSwitchRow";

const texts = appStrings.preferences;
/**
 * The companion has a section of the general settings page; the target param asks for its focus
 * part.
 */
const companionTones = {
  pathname: "/settings-section",
  params: { section: "wyla-companion", target: "focus" },
};

/** What surrounds a round of focus. */
export function FocusEnvironmentSettings() {
  // The tone is named only when the setting is ready and has not failed. Until then the row has no
  // description but can still be pressed, so the page behind it stays within reach.
  const companion = useWylaFocusCompanionSetting();
  // Depends on the platform alone, not on whether protection is set up or switched on, so the way
  // to set it up is there from the start.
  const canBlockApps = useFocusProtection(({ nativeStatus }) => nativeStatus.platformAvailable);
  // Taken whole, without a selector, because three values and their three setters are needed.
  const preferences = useAppPreferences();
  const { simplifyFocusScreen, keepScreenAwake, ambientAudioFocusOnlyEnabled } = preferences;
  return (
    <>
      <SettingsGroup>
        <SettingsRow
          description={
            companion.ready && !companion.failed ? texts.wylaFocusTones[companion.tone].label : undefined
          }
          icon={<WylaPortraitIcon />}
          onPress={withTick(() => openPage(companionTones))}
          title={texts.settingsNavigation.wylaCompanion.rowTitle}
        />
        {canBlockApps ? (
          <SettingsRow
            description={appStrings.focusProtection.subtitle}
            icon="shield-outline"
            onPress={withTick(() => openPage("/focus-protection"))}
            title={appStrings.focusProtection.title}
          />
        ) : null}
      </SettingsGroup>
      <SettingsGroup label={texts.behaviorSection}>
        <PreferenceSwitchRow
          accessibilityLabel={texts.simplifyFocusScreenAccessibility}
          checked={simplifyFocusScreen}
          description={texts.simplifyFocusScreenDescription}
          onPress={() => preferences.setSimplifyFocusScreen(!simplifyFocusScreen)}
          title={texts.simplifyFocusScreenLabel}
        />
        <PreferenceSwitchRow
          accessibilityLabel={texts.keepScreenAwakeAccessibility}
          checked={keepScreenAwake}
          description={texts.keepScreenAwakeDescription}
          onPress={() => preferences.setKeepScreenAwake(!keepScreenAwake)}
          title={texts.keepScreenAwakeLabel}
        />
        <PreferenceSwitchRow
          accessibilityLabel={texts.ambientAudioFocusOnlyAccessibility}
          checked={ambientAudioFocusOnlyEnabled}
          description={texts.ambientAudioFocusOnlyDescription}
          onPress={() => preferences.setAmbientAudioFocusOnlyEnabled(!ambientAudioFocusOnlyEnabled)}
          title={texts.ambientAudioFocusOnlyLabel}
        />
      </SettingsGroup>
    </>
  );
}
