import type { PropsWithChildren } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { headerIconButtonColors } from "@/core/look/colorSets";
import { fontFamilies } from "@/core/look/theme";

/** The inside of a round glass button: its sign, and a word under it. The button itself is read out. */
export function HeaderDisc({ label, children }: PropsWithChildren<{ label?: string }>) {
  const { colors, dark } = useTheme();
  const { surface, border } = headerIconButtonColors[dark ? "dark" : "light"];
  return (
    <>
      <View
        aria-hidden
        importantForAccessibility="no-hide-descendants"
        style={[styles.disc, { backgroundColor: surface, borderColor: border }]}
      >
        {children}
      </View>
      {label ? (
        <AppText
          aria-hidden
          importantForAccessibility="no"
          style={[styles.label, { color: colors.onSurfaceVariant }]}
        >
          {label}
        </AppText>
      ) : null}
    </>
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
  label: { fontFamily: fontFamilies.medium, fontSize: 12, lineHeight: 18, maxWidth: 76, textAlign: "center" },
});
