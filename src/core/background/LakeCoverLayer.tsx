import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { type CoverTransform, getCoverTransform } from "./getCoverTransform";

/** Fills its parent as the lake does, and tells its content where the lake's points lie in it. */
export function LakeCoverLayer({ children }: { children(transform: CoverTransform): ReactNode }) {
  const [transform, setTransform] = useState<CoverTransform | null>(null);
  return (
    <View
      onLayout={({ nativeEvent }) => setTransform(getCoverTransform(nativeEvent.layout))}
      style={styles.layer}
    >
      {transform ? children(transform) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { inset: 0, overflow: "hidden", pointerEvents: "box-none", position: "absolute" },
});
