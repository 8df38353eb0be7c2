import type { PropsWithChildren } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { headerIconButtonColors } from "@/core/look/colorSets";

/** The inside of a round glass button: its sign. The button itself is read out. */
export function HeaderDisc({ children }: PropsWithChildren) {
  const { dark } = useTheme();
  const { surface, border } = headerIconButtonColors[dark ? "dark" : "light"];
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[styles.disc, { backgroundColor: surface, borderColor: border }]}
    >
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  disc: {
    alignItems: "center",
    borderRadius: 28,
    borderWidth: 1,
    height: 52,
    justifyContent: "center",
    pointerEvents: "none",
    width: 52,
  },
});
