import { StyleSheet, View } from "react-native";
import { TouchableRipple, useTheme } from "react-native-paper";
import { FittedText } from "@/core/look/FittedText";
import { radius, space, typeRoles } from "@/core/look/theme";
import { selectionFeedback } from "./hapticFeedback";

interface Props<Value extends string | number> {
  options: readonly { value: Value; label: string; weight?: number }[];
  value: Value;
  onChange: (value: Value) => void;
  accessibilityLabel?: string;
}

export function SegmentedControl<Value extends string | number>({
  options,
  value,
  onChange,
  accessibilityLabel,
}: Props<Value>) {
  const { colors, dark } = useTheme();
  const raised = {
    backgroundColor: dark ? colors.surfaceVariant : colors.surface,
    shadowColor: colors.shadow,
    shadowOpacity: dark ? 0.24 : 0.08,
  };
  function choose(next: Value) {
    if (next === value) return;
    selectionFeedback();
    onChange(next);
  }
  return (
    <View
      role="tablist"
      aria-label={accessibilityLabel}
      // The primary colour at 7 %.
      style={[styles.track, { backgroundColor: `${colors.primary}12` }]}
    >
      {options.map((option) => {
        const isChosen = option.value === value;
        return (
          <TouchableRipple
            key={option.value}
            borderless
            role="tab"
            aria-selected={isChosen}
            rippleColor={`${colors.primary}14`}
            onPress={() => choose(option.value)}
            style={[styles.segment, { flex: option.weight ?? 1 }, isChosen && [styles.chosen, raised]]}
          >
            <FittedText
              variant="labelLarge"
              minimumFontScale={0.5}
              style={[styles.label, { color: isChosen ? colors.primary : colors.onSurfaceVariant }]}
            >
              {option.label}
            </FittedText>
          </TouchableRipple>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  track: { borderRadius: radius.row, flexDirection: "row-reverse", gap: space.xxs, padding: space.xxs },
  segment: {
    alignItems: "center",
    borderRadius: radius.row - space.xxs,
    justifyContent: "center",
    minHeight: 40,
    overflow: "hidden",
    paddingHorizontal: space.xs,
  },
  chosen: { elevation: 1, shadowOffset: { width: 0, height: 1 }, shadowRadius: 3 },
  label: { ...typeRoles.label, textAlign: "center" },
});
