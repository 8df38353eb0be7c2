import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors, capsuleTextMetrics } from "@/core/look/colorSets";
import { fontFamilies, radius } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

/** Tells a newcomer, alone with the scene, how to get the controls back. */
export function FocusIntroHint({ isOverDarkScene, bottom }: { isOverDarkScene: boolean; bottom: number }) {
  const { dark } = useTheme();
  const { surface, border, ink } = capsuleSurfaceColors[dark || isOverDarkScene ? "dark" : "light"];
  return (
    <View style={[styles.hint, { backgroundColor: surface, borderColor: border, bottom }]}>
      <AppText style={[styles.text, { color: ink }]}>{appStrings.vererazu.home.focusMode.introHint}</AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  hint: {
    alignSelf: "center",
    borderRadius: radius.pill,
    borderWidth: 1,
    paddingHorizontal: 16,
    paddingVertical: 9,
    pointerEvents: "none",
    position: "absolute",
  },
  text: { ...capsuleTextMetrics, fontFamily: fontFamilies.medium, textAlign: "center" },
});
