/*
 * Lists a course's lessons in their groups, under a heading with the course's standing. A group
 * with a title becomes a section that folds, one without a plain surface, and both take their rows
 * from `rowsOf`. The one `action` steers the resume mark as well as which section starts open. A
 * long group is drawn in part at first, and a deferred render adds the rest.
 */
import { useDeferredValue } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { ProgressLine } from "@/core/kit/ProgressLine";
import { GlassSurface } from "@/core/look/GlassSurface";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";
import { openGuidedContent } from "@/guided/kit/openGuidedContent";
import type { ProgressMap } from "@/guided/progress/learningProgress";
import { CourseInfoSection } from "./CourseInfoSection";
import { type CourseLessonGroup, courseLessonGroups } from "./courseLessons";
import { type Course, courseAction, courseProgress, lessonGroupSummary } from "./courses";
import { LessonRow } from "./LessonRow";

const texts = appStrings.learning;
/** More than a screen holds; the rest of a long course follows once the page is there. */
const FIRST_ROWS = 16;

export function CourseCurriculum({ course, progress }: { course: Course; progress: ProgressMap }) {
  const groups = courseLessonGroups(course.lessons, course);
  const action = courseAction(course, progress);
  // Null for a course to start or to review, so no row carries the mark then.
  const resumeId = action.kind === "resume" ? action.lesson.id : null;
  // Numbers run through the whole course: its sixth lesson shows 6 even as the first of its unit.
  const numbers = new Map(course.lessons.map(({ id }, index) => [id, index + 1]));
  // The first render uses `FIRST_ROWS`, then React renders again in the background with
  // `Infinity`. The cut applies to each group: one of 20 lessons starts with 16 rows, one of 10 is
  // whole at once.
  const mostRows = useDeferredValue(Infinity, FIRST_ROWS);

  // Relies on groups that hold only this course's lessons: `numbers` has no entry for others, and
  // the `!` below would hide that.
  const rowsOf = ({ lessons }: CourseLessonGroup) =>
    lessons
      .slice(0, mostRows)
      .map((lesson) => (
        <LessonRow
          key={lesson.id}
          lesson={lesson}
          mark={lesson.id === resumeId ? texts.resumeHere : undefined}
          number={numbers.get(lesson.id)!}
          onOpen={openGuidedContent}
          progress={progress.get(lesson.id)}
        />
      ));

  return (
    <View style={styles.groups}>
      <View style={[layout.row, styles.heading]}>
        <GuidedText role="heading" style={layout.fill} variant="titleLarge">
          {texts.curriculum}
        </GuidedText>
        <CourseStanding
          completed={courseProgress(course, progress).completed}
          total={course.lessons.length}
        />
      </View>
      {groups.map((group) => {
        if (!group.title) {
          return (
            <GlassSurface key={group.id} style={[layout.card, styles.untitled]}>
              {rowsOf(group)}
            </GlassSurface>
          );
        }
        // Taken from the full group, so a unit of 20 says 20 while only 16 rows are drawn.
        const total = group.lessons.length;
        const { minutes, completed } = lessonGroupSummary(group.lessons, progress);
        const meta = texts.unitMeta(total, minutes);
        // Says the completed count as well, because the section's label replaces the texts in its
        // header, `UnitStanding` included.
        const label = [group.title, meta, completed > 0 && texts.completedCount(completed, total)];
        // `includes` compares by identity, so `action.lesson` has to be the very object that the
        // group holds. A group that stands alone starts open whatever the action is.
        return (
          <CourseInfoSection
            accessibilityLabel={label.filter(Boolean).join(". ")}
            isOpenByItself={groups.length === 1 || group.lessons.includes(action.lesson)}
            key={group.id}
            standing={<UnitStanding completed={completed} total={total} />}
            subtitle={meta}
            title={group.title}
          >
            {rowsOf(group)}
          </CourseInfoSection>
        );
      })}
    </View>
  );
}

interface Counts {
  completed: number;
  total: number;
}

/**
 * With 12 lessons, 3 completed give the figure and its bar, and 12 give the check mark. The meter
 * is one element with one label for a screen reader, so its figure is not read separately.
 */
function CourseStanding({ completed, total }: Counts) {
  const { colors } = useTheme();
  // Comes before the comparison below, so 0 of 0 does not pass for a completed course.
  if (completed === 0) return null;
  return completed === total ? (
    <View style={[layout.row, styles.done]}>
      <Icon color={colors.primary} size={20} source="check" />
      <GuidedText tone="primary" variant="labelLarge">
        {texts.courseCompleted}
      </GuidedText>
    </View>
  ) : (
    <View accessible aria-label={texts.completedCount(completed, total)} role="img" style={styles.meter}>
      <GuidedText centred style={layout.figures} tone="muted" variant="labelMedium">
        {texts.courseProgressCount(completed, total)}
      </GuidedText>
      <ProgressLine done={completed} style={styles.bar} total={total} />
    </View>
  );
}

/**
 * Has no label of its own: whoever places it in a section says the count in that section's label.
 */
function UnitStanding({ completed, total }: Counts) {
  const { colors } = useTheme();
  if (completed === 0) return null;
  return completed === total ? (
    <Icon color={colors.primary} size={22} source="check-circle" />
  ) : (
    <GuidedText style={layout.figures} tone="muted" variant="labelMedium">
      {texts.courseProgressCount(completed, total)}
    </GuidedText>
  );
}

/**
 * The meter is 80 wide, but shrinks with a row narrower than about 267, where 30% is less than
 * that.
 */
const styles = StyleSheet.create({
  groups: { gap: space.sm },
  heading: { paddingHorizontal: space.xxs },
  untitled: { padding: space.xs },
  done: { gap: space.xxs },
  meter: { gap: space.xxs, maxWidth: "30%", width: 80 },
  bar: { height: 3 },
});
