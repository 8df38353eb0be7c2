/*
 * Draws a course as one pressable card, from the artwork down to the lesson count and minutes.
 * Progress comes from the learning context and the sums from `courses`, so the card holds no state
 * of its own. `isUnderWay` decides on both the progress line and the spoken count, which keeps
 * what is seen and what is read aloud in step.
 */
import { StyleSheet, View } from "react-native";
import { TouchableRipple, useTheme } from "react-native-paper";
import { ProgressLine } from "@/core/kit/ProgressLine";
import { GlassSurface } from "@/core/look/GlassSurface";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { Artwork } from "@/guided/kit/Artwork";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";
import { useLearningProgress } from "@/guided/progress/LearningProgressProvider";
import { type Course, courseProgress, topicAndLevel, totalMinutes } from "./courses";

const texts = appStrings.learning;

export function CourseCard({ course, onPress }: { course: Course; onPress: () => void }) {
  const { colors } = useTheme();
  const progress = useLearningProgress((learning) => learning.progress);
  const { started, completed } = courseProgress(course, progress);
  // `started` covers a course with nothing completed yet: its line then shows 0 of the total
  // instead of staying away.
  const isUnderWay = started || completed > 0;
  // Shared by the label, the progress line and the meta text, so they agree on the total.
  const count = course.lessons.length;
  // This label replaces the card's inner texts for a screen reader. An untouched course puts
  // `false` in second place, which is filtered out before the join, so no stray full stop follows
  // the title.
  const label = [texts.openCourse(course.title), isUnderWay && texts.completedCount(completed, count)];
  const topic = topicAndLevel(course);
  return (
    <GlassSurface style={[layout.card, styles.grows]} variant="content">
      <TouchableRipple
        aria-label={label.filter(Boolean).join(". ")}
        onPress={() => onPress()}
        role="button"
        style={styles.grows}
      >
        <View>
          <View>
            <Artwork
              icon="book-open-page-variant-outline"
              iconSize={40}
              style={styles.cover}
              url={course.artworkUrl}
            />
            {isUnderWay ? (
              <ProgressLine
                done={completed}
                style={[styles.bar, { backgroundColor: colors.surfaceVariant }]}
                total={count}
              />
            ) : null}
          </View>
          <View style={styles.texts}>
            {topic ? (
              <GuidedText tone="muted" variant="labelMedium">
                {topic}
              </GuidedText>
            ) : null}
            <GuidedText variant="titleLarge">{course.title}</GuidedText>
            {course.description ? (
              <GuidedText numberOfLines={2} tone="muted">
                {course.description}
              </GuidedText>
            ) : null}
            <GuidedText tone="muted" variant="labelMedium">
              {texts.courseMeta(count, totalMinutes(course.lessons))}
            </GuidedText>
          </View>
        </View>
      </TouchableRipple>
    </GlassSurface>
  );
}

/**
 * `bar` is absolute within the view that holds the cover, so it lies over the artwork's lower edge
 * and a card does not grow once its course is under way. At a width of 260 the cover is 100 high.
 */
const styles = StyleSheet.create({
  grows: { flexGrow: 1 },
  cover: { aspectRatio: 2.6, width: "100%" },
  bar: { borderRadius: 0, bottom: 0, left: 0, position: "absolute", right: 0 },
  texts: { gap: 6, padding: space.md },
});
