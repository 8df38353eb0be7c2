/*
 * Draws a share as a thin bar and exposes it as a progress bar, with the same whole percentage for
 * the width and for the accessibility value.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { clamp } from "@/core/clamp";
import { radius } from "@/core/look/theme";

interface Props {
  /** From 0 to 1. */
  share: number;
  /** It needs the user's attention. */
  warm?: boolean;
  label: string;
}

export function UsageBar({ share, warm = false, label }: Props) {
  const { colors } = useTheme();
  // A share of 0.456 gives 46 and one of 1.3 gives 100. A division by zero, which yields NaN or
  // Infinity, gives an empty bar.
  const now = Number.isFinite(share) ? Math.round(clamp(share, 0, 1) * 100) : 0;
  return (
    <View
      accessible
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={now}
      style={[styles.track, { backgroundColor: warm ? colors.tertiaryContainer : colors.surfaceVariant }]}
    >
      <View
        style={[styles.fill, { backgroundColor: warm ? colors.tertiary : colors.primary, width: `${now}%` }]}
      />
    </View>
  );
}

/**
 * The fill has no height of its own and stretches to that of the track.
 */
const styles = StyleSheet.create({
  track: { borderRadius: radius.pill, flexDirection: "row-reverse", height: 4, overflow: "hidden" },
  fill: { borderRadius: radius.pill },
});
