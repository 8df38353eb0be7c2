/*
 * Places a passive hint pill over the scene and picks its colours and height above the bottom
 * edge. Over a dark scene it stands at the tab inset; otherwise it moves further down where the
 * islet would be in its way. It takes no touches, so a tap on it reaches what lies beneath.
 */
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { isletFootY } from "@/core/background/islet";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors, capsuleTextMetrics } from "@/core/look/colorSets";
import { fontFamilies, radius } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { KeepClear } from "@/home/lake/KeepClear";
import { useWindowSize } from "@/platform/view/window";

const PADDING = 9;
/**
 * One line at the reader's font scale, the padding above and below, and 1 for each border: a line
 * height of 20 at scale 1.5 gives 30 + 18 + 2 = 50.
 */
const ownHeight = (fontScale: number) => capsuleTextMetrics.lineHeight * fontScale + 2 * PADDING + 2;

/** Tells a newcomer, alone with the scene, how to get the controls back. */
export function FocusIntroHint({ isOverDarkScene }: { isOverDarkScene: boolean }) {
  const { dark } = useTheme();
  const { width, height, fontScale } = useWindowSize();
  const tabInset = useTabContentInset();
  // On a short phone it would lie over the people on the islet's shore.
  const underIslet = height - isletFootY({ width, height }) - ownHeight(fontScale);
  // The smaller value is the lower place. If 40 is left under the islet and the tab inset is 80,
  // the hint stands at 40.
  const bottom = isOverDarkScene ? tabInset : Math.min(tabInset, underIslet);
  const { surface, border, ink } = capsuleSurfaceColors[dark || isOverDarkScene ? "dark" : "light"];
  return (
    <KeepClear isPassing style={[styles.hint, { backgroundColor: surface, borderColor: border, bottom }]}>
      <AppText style={[styles.text, { color: ink }]}>{appStrings.vererazu.home.focusMode.introHint}</AppText>
    </KeepClear>
  );
}

const styles = StyleSheet.create({
  hint: {
    alignSelf: "center",
    borderRadius: radius.pill,
    borderWidth: 1,
    paddingHorizontal: 16,
    paddingVertical: PADDING,
    pointerEvents: "none",
    position: "absolute",
  },
  text: { ...capsuleTextMetrics, fontFamily: fontFamilies.medium, textAlign: "center" },
});
