import { useWylaHelpPreferences } from "@/companion/help/helpPreferences";
import { useWylaVoiceSetting } from "@/companion/voice/useWylaVoiceSetting";
import { SettingsGroup } from "@/core/kit/SettingsRow";
import { appStrings } from "@/core/texts/appStrings";
import { updateGrowth } from "@/garden/model/growthStore";
import { useGrowthStore } from "@/garden/model/useGrowthStore";
import { PreferenceSwitchRow } from "@/settings/frame/PreferenceSwitchRow";

const texts = appStrings.preferences;

/** Where Wyla is heard and seen. */
export function WylaVoiceGroup() {
  const voice = useWylaVoiceSetting();
  const help = useWylaHelpPreferences();
  const isBesidePot = useGrowthStore(({ state }) => state.display !== "hidden");
  const isGardenReady = useGrowthStore(({ ready }) => ready);

  const toggleHelp = () =>
    help.update((now) => ({ ...now, showInPages: !help.preferences.showInPages })).catch(() => undefined);
  const togglePot = () =>
    updateGrowth((now) => ({ ...now, display: now.display === "hidden" ? "normal" : "hidden" }));

  return (
    <SettingsGroup label={appStrings.smartWyla.groupVoice}>
      <PreferenceSwitchRow
        checked={!voice.muted}
        description={voice.failed ? texts.wylaVoiceSaveFailed : texts.wylaVoiceDescription}
        disabled={!voice.ready}
        hasError={voice.failed}
        onPress={voice.toggle}
        title={texts.wylaVoiceLabel}
      />
      <PreferenceSwitchRow
        accessibilityLabel={texts.wylaShowInPagesAccessibility}
        checked={help.preferences.showInPages}
        description={texts.wylaShowInPagesDescription}
        disabled={!help.ready}
        onPress={toggleHelp}
        title={texts.wylaShowInPagesLabel}
      />
      <PreferenceSwitchRow
        checked={isBesidePot}
        description={texts.wylaShowInFocusDescription}
        disabled={!isGardenReady}
        onPress={togglePot}
        title={texts.wylaShowInFocusLabel}
      />
    </SettingsGroup>
  );
}
