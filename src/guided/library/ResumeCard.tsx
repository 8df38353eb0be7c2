/*
 * Offers the lesson to go on with as a card that opens it with one press. Course and lesson come
 * as a pair, as findResume returns them; the course supplies just the small line under the
 * lesson's title.
 */
import { StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { GlassSurface } from "@/core/look/GlassSurface";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";
import { openGuidedContent } from "@/guided/kit/openGuidedContent";
import type { Course } from "./courses";

const texts = appStrings.learning;

/**
 * The press hands over the lesson, not the course. The ripple carries one label for the whole
 * card, and the play circle is hidden from assistive technology because it would add nothing to
 * that label.
 */
export function ResumeCard({ course, lesson }: { course: Course; lesson: GuidedContentItem }) {
  const { colors } = useTheme();
  return (
    <GlassSurface style={layout.card} variant="content">
      <TouchableRipple
        aria-label={texts.continueLesson(lesson.title)}
        onPress={() => openGuidedContent(lesson)}
        role="button"
      >
        <View style={[layout.row, styles.content]}>
          <View style={styles.texts}>
            <GuidedText tone="muted" variant="labelMedium">
              {texts.continueLearning}
            </GuidedText>
            <GuidedText numberOfLines={2} variant="titleMedium">
              {lesson.title}
            </GuidedText>
            <GuidedText numberOfLines={1} tone="muted" variant="bodySmall">
              {course.title}
            </GuidedText>
          </View>
          <View aria-hidden style={[styles.play, { backgroundColor: colors.primary }]}>
            <Icon color={colors.onPrimary} size={30} source="play" />
          </View>
        </View>
      </TouchableRipple>
    </GlassSurface>
  );
}

/**
 * The texts take the width that is left, so a long title wraps and is cut after two lines while
 * the circle keeps its size. Its radius of 28 is half of 56, which makes it round.
 */
const styles = StyleSheet.create({
  content: { padding: space.md },
  texts: { flex: 1, gap: 2 },
  play: { alignItems: "center", borderRadius: 28, height: 56, justifyContent: "center", width: 56 },
});
