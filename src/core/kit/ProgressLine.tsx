import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import { clamp } from "@/core/clamp";
import { radius, space } from "@/core/look/theme";

/** Any progress at all shows. */
export const PROGRESS_MIN_FILL = space.xs;

interface Props {
  done: number;
  total: number;
  /** Without it the line is only seen. */
  label?: string;
  style?: StyleProp<ViewStyle>;
}

export function ProgressLine({ done, total, label, style }: Props) {
  const { colors } = useTheme();
  const share = total > 0 ? clamp(done / total, 0, 1) : 0;
  const spoken = label
    ? ({
        accessible: true,
        role: "progressbar",
        "aria-label": label,
        "aria-valuemin": 0,
        "aria-valuemax": total,
        "aria-valuenow": Math.min(done, total),
      } as const)
    : { "aria-hidden": true };
  return (
    <View {...spoken} style={[styles.track, { backgroundColor: `${colors.primary}22` }, style]}>
      {share > 0 ? (
        <View style={[styles.fill, { backgroundColor: colors.primary, width: `${share * 100}%` }]} />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  track: { borderRadius: radius.pill, flexDirection: "row-reverse", height: 4 },
  fill: { borderRadius: radius.pill, minWidth: PROGRESS_MIN_FILL },
});
