/*
 * Lays out one playing source as an icon, a title and a remove button, with a volume slider below
 * when the caller supplies a level and a way to change it.
 */
import { StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { touchTarget, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { VolumeSlider } from "./VolumeSlider";

interface Props {
  icon: string;
  title: string;
  removeLabel: string;
  onRemove: () => void;
  /** Without it the row has no slider. */
  level?: number;
  /**
   * The slider needs both this and level. A level of 0 still shows it, because the row compares
   * with undefined and does not test for a truthy number.
   */
  onLevelChange?: (level: number) => void;
}

/** One of the sounds that play, with its level. */
export function MixerRow({ icon, title, removeLabel, onRemove, level, onLevelChange }: Props) {
  const { colors } = useTheme();
  return (
    <View>
      <View style={styles.row}>
        <Icon source={icon} size={20} color={colors.primary} />
        <AppText numberOfLines={1} variant="bodyMedium" style={styles.title}>
          {title}
        </AppText>
        <IconButton
          icon="close"
          size={18}
          accessibilityLabel={removeLabel}
          onPress={onRemove}
          style={styles.button}
        />
      </View>
      {level !== undefined && onLevelChange ? (
        <VolumeSlider
          accessibilityLabel={appStrings.ambientAudio.soundLevel(title)}
          value={level}
          onChange={onLevelChange}
        />
      ) : null}
    </View>
  );
}

/**
 * The close icon is 18 wide, but its button takes the full touchTarget, and the title's flex gives
 * way to it.
 */
const styles = StyleSheet.create({
  row: { alignItems: "center", flexDirection: "row-reverse", gap: 12, minHeight: touchTarget },
  title: { ...typeRoles.label, flex: 1 },
  button: { height: touchTarget, margin: 0, width: touchTarget },
});
