import { StyleSheet } from "react-native";
import { TouchableRipple, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";

const HEIGHT = 40;
const SLOP = (touchTarget - HEIGHT) / 2;

interface Props {
  label: string;
  selected: boolean;
  onPress: () => void;
  accessibilityLabel?: string;
}

export function FilterChip({ label, selected, onPress, accessibilityLabel }: Props) {
  const { colors } = useTheme();
  return (
    <TouchableRipple
      borderless
      role="button"
      aria-label={accessibilityLabel ?? label}
      aria-selected={selected}
      // A browser's button is pressed, never selected.
      aria-pressed={selected}
      hitSlop={{ top: SLOP, bottom: SLOP }}
      rippleColor={`${colors.primary}14`}
      onPress={() => onPress()}
      style={[
        styles.chip,
        selected
          ? { backgroundColor: colors.primaryContainer, borderColor: colors.primary }
          : { backgroundColor: colors.surface, borderColor: colors.outlineVariant },
      ]}
    >
      <AppText
        variant="labelLarge"
        numberOfLines={1}
        style={[styles.label, { color: selected ? colors.onPrimaryContainer : colors.onSurfaceVariant }]}
      >
        {label}
      </AppText>
    </TouchableRipple>
  );
}

const styles = StyleSheet.create({
  chip: {
    borderRadius: radius.pill,
    borderWidth: 1,
    justifyContent: "center",
    marginVertical: SLOP,
    minHeight: HEIGHT,
    minWidth: touchTarget,
    paddingHorizontal: space.md,
  },
  label: { ...typeRoles.label, textAlign: "center" },
});
