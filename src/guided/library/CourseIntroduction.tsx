/*
 * Draws the head of a course: artwork, description, facts, and a button that opens the lesson
 * `courseAction` picks. The description is folded to a few lines and gets its own button only if
 * that cuts something. To find out, `Description` lays out hidden copies, keeps their heights and
 * calls `onMeasured` once both are known. A course without a description makes no such call, so a
 * parent must not wait for it then.
 */
import { useEffect, useState } from "react";
import { type LayoutChangeEvent, Pressable, StyleSheet, View } from "react-native";
import { GlassSurface } from "@/core/look/GlassSurface";
import { space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { Artwork } from "@/guided/kit/Artwork";
import { GuidedButton } from "@/guided/kit/GuidedButton";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";
import { openGuidedContent } from "@/guided/kit/openGuidedContent";
import type { ProgressMap } from "@/guided/progress/learningProgress";
import { hiddenInPlace } from "@/platform/view/viewStyles";
import { type Course, courseAction, topicAndLevel, totalMinutes } from "./courses";

const texts = appStrings.learning;
/**
 * Holds words for each kind that `courseAction` returns; a new kind needs an entry here.
 */
const ACTIONS = { start: texts.startCourse, resume: texts.resumeCourse, review: texts.reviewCourse };
/**
 * Shared by the visible text and the cut copy. If they differed, the button would go by the wrong
 * height.
 */
const COLLAPSED_LINES = 6;

interface Props {
  course: Course;
  progress: ProgressMap;
  /** It is known whether the description needs its button. */
  onMeasured: () => void;
}

export function CourseIntroduction({ course, progress, onMeasured }: Props) {
  // `CourseCurriculum` makes the same call, so with the same course and progress this button leads
  // to the lesson that is marked there.
  const action = courseAction(course, progress);
  const topic = topicAndLevel(course);
  // A course may come without its `course` record, and then no instructor is named.
  const instructor = course.course?.instructor;
  return (
    <GlassSurface style={layout.card} variant="content">
      {course.artworkUrl ? (
        <Artwork
          icon="book-open-page-variant-outline"
          iconSize={40}
          style={styles.cover}
          url={course.artworkUrl}
        />
      ) : null}
      <View style={layout.panel}>
        {course.description ? <Description onMeasured={onMeasured} text={course.description} /> : null}
        <View style={styles.facts}>
          {topic ? <GuidedText tone="muted">{topic}</GuidedText> : null}
          {instructor ? <GuidedText variant="labelLarge">{texts.presentedBy(instructor)}</GuidedText> : null}
          <GuidedText tone="muted">
            {texts.courseMeta(course.lessons.length, totalMinutes(course.lessons))}
          </GuidedText>
        </View>
        <GuidedButton mode="contained" onPress={() => openGuidedContent(action.lesson)}>
          {ACTIONS[action.kind]}
        </GuidedButton>
      </View>
    </GlassSurface>
  );
}

/** A browser does not tell a text's lines, so the heights of two hidden copies say whether it is cut. */
function Description({ text, onMeasured }: { text: string; onMeasured: () => void }) {
  const [isExpanded, setExpanded] = useState(false);
  // 0 stands for not measured yet, which works because `measure` does not store a 0.
  const [heights, setHeights] = useState({ whole: 0, cut: 0 });
  const isMeasured = heights.whole > 0 && heights.cut > 0;
  // Also runs again when the parent passes a new function, so `onMeasured` should be stable or
  // bear a repeated call.
  useEffect(() => {
    if (isMeasured) onMeasured();
  }, [isMeasured, onMeasured]);

  // Both copies can report before the next render. The function passed to `setHeights` builds on
  // the latest heights, where a spread of `heights` itself could drop the first report.
  function measure(copy: keyof typeof heights, { nativeEvent }: LayoutChangeEvent) {
    const { height } = nativeEvent.layout;
    // A page that lies under another one has no size.
    if (height > 0) setHeights((known) => ({ ...known, [copy]: height }));
  }

  // The visible text cannot serve for measuring, since its height changes when it is expanded. The
  // button needs a difference of more than 1: nine lines of 27 give 243 against 162 and show it,
  // six give 162 twice and do not.
  return (
    <View>
      <View aria-hidden style={[styles.copies, hiddenInPlace]}>
        <GuidedText
          onLayout={(event) => measure("whole", event)}
          style={styles.description}
          variant="bodyLarge"
        >
          {text}
        </GuidedText>
        <GuidedText
          numberOfLines={COLLAPSED_LINES}
          onLayout={(event) => measure("cut", event)}
          style={styles.description}
          variant="bodyLarge"
        >
          {text}
        </GuidedText>
      </View>
      <GuidedText
        numberOfLines={isExpanded ? undefined : COLLAPSED_LINES}
        style={styles.description}
        variant="bodyLarge"
      >
        {text}
      </GuidedText>
      {heights.whole > heights.cut + 1 ? (
        <Pressable
          aria-expanded={isExpanded}
          onPress={() => setExpanded(!isExpanded)}
          role="button"
          style={styles.more}
        >
          <GuidedText tone="primary" variant="labelLarge" weight="bold">
            {isExpanded ? texts.readLess : texts.readMore}
          </GuidedText>
        </Pressable>
      ) : null}
    </View>
  );
}

/**
 * `copies` takes the full width without adding height, so its texts wrap where the visible one
 * does. They need the same `description` style and variant for that.
 */
const styles = StyleSheet.create({
  cover: { aspectRatio: 2.2, width: "100%" },
  facts: { gap: space.xxs },
  description: { lineHeight: 27 },
  copies: { left: 0, position: "absolute", right: 0, top: 0 },
  more: { alignSelf: "flex-end", justifyContent: "center", marginBottom: -space.xs, minHeight: touchTarget },
});
