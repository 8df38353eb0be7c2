import { View } from "react-native";
import { useWylaFocusCompanionSetting } from "@/companion/focus/useWylaFocusCompanionSetting";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { openPage } from "@/core/kit/pageNavigation";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { appStrings } from "@/core/texts/appStrings";
import { PrayerReminderSettings } from "@/settings/prayer/PrayerReminderSettings";
import { WylaDiagnosticsGroup } from "./WylaDiagnosticsGroup";
import { WylaFocusToneSetting } from "./WylaFocusToneSetting";
import { WylaVoiceGroup } from "./WylaVoiceGroup";

const texts = appStrings.smartWyla;

/** Each hears where its block lies within this page. */
interface Props {
  onFocusLayout?: (y: number) => void;
  onPrayerLayout?: (y: number) => void;
}

export function WylaCompanionSettings({ onFocusLayout, onPrayerLayout }: Props) {
  return (
    <>
      <TalkGroup />
      <View onLayout={({ nativeEvent }) => onFocusLayout?.(nativeEvent.layout.y)}>
        <FocusTone />
      </View>
      <View onLayout={({ nativeEvent }) => onPrayerLayout?.(nativeEvent.layout.y)}>
        <PrayerReminderSettings />
      </View>
      <WylaVoiceGroup />
      <WylaDiagnosticsGroup />
    </>
  );
}

function TalkGroup() {
  const { enabled, active, usageBudget, pricing, open, showMemory } = useSmartWyla();
  if (!enabled) return null;
  // The other wallets do count messages.
  const hasBudget = usageBudget !== null || pricing === "unknown";
  return (
    <SettingsGroup footer={texts.settingsTouch} label={texts.groupTalk}>
      <SettingsRow
        description={texts.settingsDescription}
        icon="chat-processing-outline"
        onPress={() => open()}
        title={texts.open}
      />
      <SettingsRow
        description={hasBudget ? appStrings.wylaUsageBudget.description : undefined}
        disabled={active}
        icon="chart-donut"
        onPress={() => openPage("/wyla-usage")}
        title={appStrings.wylaUsageBudget.title}
      />
      <SettingsRow
        description={texts.memoryDescription}
        icon="head-heart-outline"
        onPress={() => showMemory()}
        title={texts.control.memory}
      />
    </SettingsGroup>
  );
}

function FocusTone() {
  const { tone, ready, failed, setTone, retry } = useWylaFocusCompanionSetting();
  return (
    <>
      <WylaFocusToneSetting disabled={!ready} onChange={setTone} tone={tone} />
      {failed ? (
        <SettingsGroup>
          <SettingsRow
            accessory="none"
            icon="refresh"
            onPress={() => retry()}
            title={appStrings.mentalExercises.retry}
          />
        </SettingsGroup>
      ) : null}
    </>
  );
}
