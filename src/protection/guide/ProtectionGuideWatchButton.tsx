/*
 * Draws a pill-shaped button that offers the guide film and tells how long it is. It keeps no
 * state; the parent decides what a press does.
 */
import { StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { ProtectionVideoGuide } from "./protectionVideoGuides";

const texts = appStrings.focusProtection.videoGuide;

interface Props {
  guide: ProtectionVideoGuide;
  onPress: () => void;
}

/**
 * The label for screen readers joins the offer and the length in one phrase, while the eye gets
 * them as two lines. Both take durationSeconds as it is, so turning seconds into words is left to
 * the texts.
 */
export function ProtectionGuideWatchButton({ guide, onPress }: Props) {
  const { colors } = useTheme();
  const color = colors.onSecondaryContainer;
  return (
    <TouchableRipple
      aria-label={texts.watchDuration(guide.durationSeconds)}
      borderless
      onPress={onPress}
      role="button"
      style={[styles.pill, { backgroundColor: colors.secondaryContainer }]}
    >
      <View style={styles.content}>
        <Icon color={colors.primary} size={28} source="play-circle" />
        <View>
          <AppText style={{ color }} variant="labelLarge">
            {texts.watch}
          </AppText>
          <AppText style={{ color }} variant="bodySmall">
            {texts.duration(guide.durationSeconds)}
          </AppText>
        </View>
      </View>
    </TouchableRipple>
  );
}

/**
 * In a left-to-right layout, row-reverse puts the icon at the right edge with space.md beside it,
 * and the text ends at the left with the wider space.xl. minHeight keeps the pill at least
 * touchTarget high, however small the text is.
 */
const styles = StyleSheet.create({
  pill: { alignSelf: "center", borderRadius: radius.pill },
  content: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xs,
    minHeight: touchTarget,
    paddingLeft: space.xl,
    paddingRight: space.md,
    paddingVertical: space.xs,
  },
});
