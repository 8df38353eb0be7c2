import { Platform, StyleSheet, Switch, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";

interface Props {
  value: boolean;
  onValueChange: (value: boolean) => void;
  disabled?: boolean;
  /** As a rule the row round it tells the state. */
  accessible?: boolean;
  accessibilityLabel?: string;
}

export function SettingsSwitch({
  value,
  onValueChange,
  disabled = false,
  accessible = false,
  accessibilityLabel,
}: Props) {
  const { colors, dark } = useTheme();
  // In the dark a thumb of the surface's colour has no shadow to set it off.
  const restingThumb = dark ? colors.onSurfaceVariant : colors.surface;
  const thumb = value ? colors.primary : restingThumb;
  return (
    <View
      aria-hidden={!accessible}
      importantForAccessibility={accessible ? "auto" : "no-hide-descendants"}
      style={[styles.switch, disabled && styles.disabled]}
    >
      <Switch
        value={value}
        onValueChange={onValueChange}
        disabled={disabled}
        accessible={accessible}
        aria-label={accessibilityLabel}
        thumbColor={thumb}
        trackColor={{ false: `${colors.outline}80`, true: `${colors.primary}80` }}
        ios_backgroundColor={colors.outlineVariant}
        {...browserThumb(thumb)}
        ref={Platform.OS === "web" && !accessible ? leaveToRow : undefined}
      />
      {value ? (
        <View pointerEvents="none" style={styles.mark}>
          <Icon source="check" size={13} color={colors.onPrimary} />
        </View>
      ) : null}
    </View>
  );
}

/** A browser's switch takes the colour of its thumb when on from a property of its own. */
function browserThumb(color: string) {
  return Platform.OS === "web" ? { activeThumbColor: color } : null;
}

/** A browser's Tab would stop at the row and once more here, where nothing has a name. */
function leaveToRow(control: Switch | null): void {
  if (control) (control as unknown as HTMLInputElement).tabIndex = -1;
}

const styles = StyleSheet.create({
  /** "On" is to the left, as on every phone set to Arabic. */
  switch: { transform: [{ scaleX: -1 }] },
  disabled: { opacity: 0.5 },
  /** Lies on the thumb: the two tracks are nearly as bright as each other. */
  mark: {
    alignItems: "center",
    aspectRatio: 1,
    bottom: 0,
    justifyContent: "center",
    position: "absolute",
    right: 0,
    top: 0,
    transform: [{ scaleX: -1 }],
  },
});
