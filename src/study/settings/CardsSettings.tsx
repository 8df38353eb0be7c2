/*
 * Builds the cards section of the settings from two stored switches and the reminder settings
 * below them. The values shown come from useCardsSettings, so a press only asks for the opposite
 * value, and a row changes when the settings do. Both switches stay disabled until the settings
 * are ready. Each switch remembers its own failed save and shows the error in place of its
 * footnote.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useCardsSettings } from "@/cards/CardsProvider";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SettingsFootnote, SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { CardReminderSettings } from "./CardReminderSettings";

const texts = cardsStrings.settings;

/** The cards' section of the settings. */
export function CardsSettings() {
  const { colors } = useTheme();
  const { settings, settingsReady, setTabEnabled, updateSettings } = useCardsSettings();
  return (
    <View>
      <View style={styles.introduction}>
        <AppText variant="bodyLarge" style={{ color: colors.onSurface }}>
          {texts.lineOne}
        </AppText>
        <AppText variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {texts.lineTwo}
        </AppText>
      </View>
      <StoredSwitch
        icon="cards-outline"
        title={texts.showInTabBar}
        footnote={texts.footnote}
        checked={settings.tabEnabled}
        disabled={!settingsReady}
        save={setTabEnabled}
      />
      <StoredSwitch
        icon="timer-outline"
        title={texts.showSessionTime}
        footnote={texts.sessionTimeFootnote}
        checked={settings.sessionTime}
        disabled={!settingsReady}
        save={(sessionTime) => updateSettings({ sessionTime })}
      />
      <CardReminderSettings />
    </View>
  );
}

interface SwitchProps {
  icon: string;
  title: string;
  footnote: string;
  checked: boolean;
  disabled: boolean;
  /** False when it could not be stored. */
  save: (checked: boolean) => Promise<boolean>;
}

/**
 * footnote and save are taken out here so that the rest can be spread onto the row as it stands.
 */
function StoredSwitch({ footnote, save, ...row }: SwitchProps) {
  const [hasFailed, setFailed] = useState(false);
  // An earlier error is cleared before the new attempt, so it doesn't stand there while the save
  // runs. A switch that is on calls save(false); if the answer is false, hasFailed becomes true
  // and the error appears.
  async function turn() {
    selectionFeedback();
    setFailed(false);
    setFailed(!(await save(!row.checked)));
  }
  return (
    <SettingsGroup
      footer={hasFailed ? <SettingsFootnote tone="error">{texts.saveFailed}</SettingsFootnote> : footnote}
    >
      <SettingsRow {...row} accessory="switch" onPress={() => void turn()} />
    </SettingsGroup>
  );
}

const styles = StyleSheet.create({
  introduction: { gap: space.xxs, paddingHorizontal: space.md },
});
