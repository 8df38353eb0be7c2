/*
 * Holds the pieces the permission guides share: the header, the numbered steps, the film with its
 * words, and the common dialog styles. Paragraphs arrive as lists of parts, and one helper draws
 * them for both header and steps. The film's layout decides what shrinks when the window is low.
 */
import { ScrollView, StyleSheet, Text, View } from "react-native";
import { useTheme } from "react-native-paper";
import { SettingsIconWell } from "@/core/kit/SettingsIconWell";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { firstStrongIsolate } from "@/core/texts/direction";
import { StepMarker } from "@/protection/page/StepMarker";
import { MIN_VIDEO_HEIGHT, useProtectionGuideLayout } from "./guideLayout";
import type { GuideParagraph } from "./permissionGuides";
import { ProtectionGuideVideo } from "./ProtectionGuideVideo";
import type { ProtectionVideoGuide } from "./protectionVideoGuides";

/**
 * `scroll` may shrink and `foot` may not, so in a dialog of limited height the content scrolls and
 * the buttons stay in view.
 */
export const guideStyles = StyleSheet.create({
  dialog: { borderRadius: 30, borderWidth: StyleSheet.hairlineWidth, maxWidth: 460, width: "100%" },
  scroll: { flexShrink: 1 },
  content: { gap: space.sm, paddingBottom: space.xs, paddingHorizontal: space.lg },
  foot: { gap: space.xxs, paddingBottom: space.sm, paddingHorizontal: space.lg, paddingTop: space.xs },
});

export function GuideHeader({ icon, title, intro }: { icon?: string; title: string; intro: GuideParagraph }) {
  const { colors } = useTheme();
  return (
    <>
      <View style={styles.row}>
        {icon ? <SettingsIconWell icon={icon} round /> : null}
        <AppText accessibilityRole="header" style={styles.fill} variant="titleLarge">
          {title}
        </AppText>
      </View>
      <AppText style={[styles.intro, { color: colors.onSurfaceVariant }]} variant="bodyMedium">
        {draw(intro)}
      </AppText>
    </>
  );
}

/**
 * The index serves as key and, plus one, as the number shown: the first step has key 0 and marker
 * 1. That suits a list that is not reordered while it shows.
 */
export function GuideSteps({ steps }: { steps: readonly GuideParagraph[] }) {
  return steps.map((step, index) => (
    <View key={index} style={styles.row}>
      <StepMarker number={index + 1} />
      <AppText style={styles.fill} variant="bodyLarge">
        {draw(step)}
      </AppText>
    </View>
  ));
}

interface FilmProps {
  guide: ProtectionVideoGuide;
  intro: GuideParagraph;
  /** While false it is out of the layout, and the film keeps its place. */
  active?: boolean;
}

/** In a low window the film gives way, so that all of it shows; only after it do the words scroll. */
export function GuideFilm({ guide, intro, active = true }: FilmProps) {
  const { colors } = useTheme();
  const { videoHeight } = useProtectionGuideLayout();
  const { androidDisclosure, videoGuide } = appStrings.focusProtection;
  return (
    <View style={[guideStyles.content, active ? styles.watching : styles.hidden]}>
      <ScrollView contentContainerStyle={styles.words} style={guideStyles.scroll}>
        {active ? <GuideHeader intro={intro} title={androidDisclosure.title} /> : null}
      </ScrollView>
      <View style={[styles.film, { height: videoHeight }]}>
        <ProtectionGuideVideo active={active} guide={guide} />
      </View>
      <AppText style={[styles.note, { color: colors.onSurfaceVariant }]} variant="bodySmall">
        {videoGuide.variation}
      </AppText>
    </View>
  );
}

/** An English name of a setting keeps its own order inside the Arabic sentence. */
function draw(parts: GuideParagraph) {
  // Only the first character decides: a part that begins with a Latin letter is isolated as a
  // whole, one that begins with a digit or an Arabic letter is left as it is. The text is also the
  // key, so the parts of one paragraph must differ from each other.
  return parts.map(({ text, emphasis }) => (
    <Text key={text} style={emphasis && styles.emphasis}>
      {/^[A-Za-z]/.test(text) ? firstStrongIsolate(text) : text}
    </Text>
  ));
}

/**
 * Missing height is shared out by flexShrink times natural height. With words and film equally
 * tall, the film's 1000 against the words' 1 makes it give up about 1000 of every 1001 points,
 * until MIN_VIDEO_HEIGHT stops it and the words have to shrink and scroll.
 */
const styles = StyleSheet.create({
  row: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm },
  fill: { flex: 1 },
  intro: { lineHeight: 22 },
  watching: { flexShrink: 1, gap: space.xs, paddingBottom: 0 },
  hidden: { display: "none" },
  words: { gap: space.xxs },
  film: { flexShrink: 1000, minHeight: MIN_VIDEO_HEIGHT },
  note: { textAlign: "center" },
  emphasis: { fontFamily: fontFamilies.bold },
});
