/*
 * Draws a thin progress bar for a share from 0 to 1.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";

/** Fills from the right. */
export function GoalBar({ share }: { share: number }) {
  // The track appends two alpha digits to this colour, which needs primary to be in #rrggbb form.
  const { primary } = useTheme().colors;
  return (
    <View style={[styles.track, { backgroundColor: `${primary}22` }]}>
      <View style={[styles.fill, { backgroundColor: primary, width: `${Math.round(share * 1000) / 10}%` }]} />
    </View>
  );
}

/**
 * The track has no height of its own and takes the fill's 4; its hidden overflow cuts off a share
 * above 1.
 */
const styles = StyleSheet.create({
  track: { alignItems: "flex-end", borderRadius: 2, overflow: "hidden" },
  fill: { borderRadius: 2, height: 4 },
});
