import { StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import { statisticsTones } from "./statisticsColors";

interface Props {
  /** From 0 to 1. */
  progress: number;
  height?: number;
  /** Of the empty part. */
  color?: string;
  /** Over the fill's own look; a least width shows only for some progress. */
  fill?: ViewStyle;
  /** Makes it a progress bar for screen readers. */
  spoken?: { label: string; now: number; max: number; text: string };
}

/** A bar that fills from the right. */
export function Track({ progress, height = 6, color, fill, spoken }: Props) {
  const theme = useTheme();
  const shape = { borderRadius: height / 2, height };
  return (
    <View
      {...(spoken && {
        accessible: true,
        role: "progressbar",
        "aria-label": spoken.label,
        "aria-valuemin": 0,
        "aria-valuemax": spoken.max,
        "aria-valuenow": spoken.now,
        "aria-valuetext": spoken.text,
      })}
      style={[styles.track, shape, { backgroundColor: color ?? statisticsTones(theme).track }]}
    >
      {progress > 0 ? (
        <View style={[shape, { backgroundColor: theme.colors.primary, width: `${progress * 100}%` }, fill]} />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ track: { flexDirection: "row-reverse", overflow: "hidden" } });
