import { StyleSheet, View } from "react-native";
import { TouchableRipple, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";

const HEIGHT = 40;
const SLOP = (touchTarget - HEIGHT) / 2;

interface Props {
  label: string;
  selected: boolean;
  onPress: () => void;
  dot?: boolean;
  count?: number;
  accessibilityLabel?: string;
}

export function FilterChip({ label, selected, onPress, dot = false, count, accessibilityLabel }: Props) {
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
      <View style={styles.content}>
        <AppText
          variant="labelLarge"
          numberOfLines={1}
          style={[styles.label, { color: selected ? colors.onPrimaryContainer : colors.onSurfaceVariant }]}
        >
          {label}
        </AppText>
        {count ? (
          <View
            style={[styles.badge, { backgroundColor: selected ? colors.primary : colors.surfaceVariant }]}
          >
            <AppText
              variant="labelMedium"
              style={[styles.count, { color: selected ? colors.onPrimary : colors.onSurfaceVariant }]}
            >
              {count}
            </AppText>
          </View>
        ) : null}
        {dot && <View style={[styles.dot, { backgroundColor: colors.primary }]} />}
      </View>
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
  content: { alignItems: "center", flexDirection: "row-reverse", gap: 6, justifyContent: "center" },
  label: { ...typeRoles.label, flexShrink: 1, textAlign: "center" },
  badge: { borderRadius: radius.pill, minWidth: 20, paddingHorizontal: 6, paddingVertical: 2 },
  count: { fontVariant: ["tabular-nums"], textAlign: "center" },
  dot: { borderRadius: 3, height: 6, width: 6 },
});
