import { StyleSheet, View } from "react-native";

/** The dashes that stand for the goal, on a column and in the key. */
export function GoalMark({ color }: { color: string }) {
  return (
    <View style={styles.mark}>
      {[0, 1, 2].map((dash) => (
        <View key={dash} style={[styles.dash, { backgroundColor: color }]} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  mark: { flexDirection: "row", gap: 3, maxWidth: "100%", width: 24 },
  dash: { flex: 1, height: 2 },
});
