/*
 * Draws a small head and one line of words while an answer is awaited. The slow flag picks the
 * wording, which serves as the drawn text, as the label in a polite live region, and as the value
 * that useMotion gets to fade the words in.
 */
import { Animated, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { WylaHead } from "@/chat/look/WylaHead";
import { glide, useMotion } from "@/companion/portrait/motions";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { AppText } from "@/core/look/AppText";
import { motion, space, typeRoles } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.smartWyla.chat.thinking;

/** Stands in the thread while an answer is prepared, and says so when that takes long. */
export function WylaThinking({ slow }: { slow: boolean }) {
  const { colors } = useTheme();
  const top = useIconAlignedTextOffset();
  // Also the key of the animated view: when the setting changes, React mounts a new view, so none
  // keeps an opacity from the other mode.
  const isStill = useReduceMotion();
  const wording = slow ? texts.slow : texts.reading;
  // With reduced motion the first argument is null and the style leaves the opacity out, so the
  // words are fully visible whatever this value holds.
  const opacity = useMotion(isStill ? null : wording, (value) => glide(value, 1, motion.standard));
  return (
    <View accessibilityRole="text" accessible aria-label={wording} aria-live="polite" style={styles.row}>
      <WylaHead size={20} state="thinking" />
      <Animated.View key={String(isStill)} style={[styles.words, !isStill && { opacity }]}>
        <AppText numberOfLines={1} style={[styles.wording, { color: colors.onSurfaceVariant, top }]}>
          {wording}
        </AppText>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs, minHeight: 28 },
  words: { flex: 1 },
  wording: { ...typeRoles.body, fontSize: 13, lineHeight: 18 },
});
