import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { withTick } from "@/core/kit/withTick";
import { space } from "@/core/look/theme";
import { useHasLargeText } from "@/core/look/useHasLargeText";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import {
  createVererazuSettings,
  getVererazuPreset,
  type VererazuPreset,
  type VererazuSettings,
} from "@/core/preferences/timerSettings";
import { appStrings } from "@/core/texts/appStrings";
import { TimerModeChip } from "./TimerModeChip";

const texts = appStrings.vererazu.settings;
const offeredPresets = ["icebreaker", "balanced", "flow", "calm"].map(getVererazuPreset);

interface Props {
  settings: VererazuSettings;
  onChange: (settings: VererazuSettings) => void;
}

/** The presets, and the way back to the user's own timer once they have one. */
export function TimerModeChoices({ settings, onChange }: Props) {
  const own = useAppPreferences((preferences) => preferences.customVererazuSettings);
  const hasOwn = useAppPreferences((preferences) => preferences.hasCustomVererazuSettings);
  const hasSaved = useAppPreferences((preferences) => preferences.hasSavedVererazuSettings);

  // Two lines either way: the fifth chip comes with the first change of a number, which must stay under the finger.
  const hasLargeText = useHasLargeText();
  const box = [styles.chip, { flexBasis: hasLargeText ? "auto" : hasOwn ? "30%" : "45%" } as const];

  function choose(next: VererazuSettings) {
    // A second press must not undo what was set under this chip.
    if (hasSaved && next.modeId === settings.modeId) return;
    // Going on by itself after a break is a habit of the user's, whatever the lengths.
    onChange({ ...next, autoStartFocusRounds: settings.autoStartFocusRounds });
  }

  return (
    <View role="radiogroup" style={styles.chips}>
      {offeredPresets.map((preset) => (
        <PresetChoice
          isSelected={settings.modeId === preset.id}
          key={preset.id}
          onSelect={({ id }) => choose(createVererazuSettings(id))}
          preset={preset}
          style={box}
        />
      ))}
      {hasOwn ? (
        <TimerModeChip
          hint={texts.timerEditor.customModeHint}
          label={texts.customModeTitle}
          onPress={withTick(() => choose(own))}
          selected={settings.modeId === "custom"}
          style={box}
        />
      ) : null}
    </View>
  );
}

interface PresetProps {
  preset: VererazuPreset;
  isSelected: boolean;
  onSelect: (preset: VererazuPreset) => void;
  style: StyleProp<ViewStyle>;
}

function PresetChoice({ preset, isSelected, onSelect, style }: PresetProps) {
  return (
    <TimerModeChip
      hint={texts.presetDescriptions[preset.id]}
      label={preset.settings.timerKind === "open" ? texts.openTimerSummary : preset.title}
      onPress={withTick(() => onSelect(preset))}
      selected={isSelected}
      style={style}
    />
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xs },
  chip: { flexGrow: 1, flexShrink: 0 },
});
