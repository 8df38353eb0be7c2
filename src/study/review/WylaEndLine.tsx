/*
 * Draws the companion's badge beside a speech bubble with the given text. The outer view is one
 * accessible element whose label joins the speaker's name and the text, so a screen reader speaks
 * them as a single sentence, and the polite live region lets it finish what it is saying first.
 */
import { Image } from "expo-image";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { companionSpeechColors } from "@/core/look/colorSets";
import { radius, space } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";

/**
 * Width, height and twice the corner radius, which makes the picture a circle.
 */
const BADGE = 48;

/** The closing line, as the companion says it. */
export function WylaEndLine({ text }: { text: string }) {
  const { surface, border, ink } = companionSpeechColors(useTheme().dark);
  return (
    <View
      accessible
      aria-live="polite"
      aria-label={`${cardsStrings.wylaEnd.wylaLabel}: ${text}`}
      style={layout.row}
    >
      <Image
        source={require("@assets/images/readiness/companion-badge.png")}
        accessibilityLabel=""
        style={styles.badge}
      />
      <View style={[styles.bubble, { backgroundColor: surface, borderColor: border }]}>
        <StudyText style={{ color: ink }}>{text}</StudyText>
      </View>
    </View>
  );
}

/**
 * `flex: 1` gives the bubble the width left by the badge, so long text wraps inside it. The top
 * right corner has its own radius, which overrides the common one.
 */
const styles = StyleSheet.create({
  badge: { borderRadius: BADGE / 2, height: BADGE, width: BADGE },
  bubble: {
    borderRadius: radius.row,
    borderTopRightRadius: space.xxs,
    borderWidth: 1,
    flex: 1,
    padding: space.sm,
  },
});
