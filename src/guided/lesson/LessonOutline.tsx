import { Fragment } from "react";
import { StyleSheet } from "react-native";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { GuidedText } from "@/guided/kit/GuidedText";
import type { CourseLessonGroup } from "@/guided/library/courseLessons";
import { LessonRow } from "@/guided/library/LessonRow";
import type { ProgressMap } from "@/guided/progress/learningProgress";

export interface OutlineProps {
  groups: readonly CourseLessonGroup[];
  lessons: readonly GuidedContentItem[];
  currentId: string;
  progress: ProgressMap;
  onOpenLesson: (lesson: GuidedContentItem) => void;
}

interface Props extends OutlineProps {
  /** The top of the current lesson's row, in the view that holds the outline. */
  onCurrentLessonLayout?: (top: number) => void;
}

export function LessonOutline({
  groups,
  lessons,
  currentId,
  progress,
  onOpenLesson,
  onCurrentLessonLayout,
}: Props) {
  return groups.map((group) => (
    <Fragment key={group.id}>
      {group.title ? (
        <GuidedText role="heading" style={styles.unit} tone="muted" variant="labelLarge">
          {group.title}
        </GuidedText>
      ) : null}
      {group.lessons.map((lesson) => {
        const row = { lesson, number: lessons.indexOf(lesson) + 1, progress: progress.get(lesson.id) };
        return lesson.id === currentId ? (
          <LessonRow
            key={lesson.id}
            {...row}
            mark={appStrings.learning.currentLesson}
            onLayout={({ nativeEvent }) => onCurrentLessonLayout?.(nativeEvent.layout.y)}
          />
        ) : (
          <LessonRow key={lesson.id} {...row} onOpen={onOpenLesson} />
        );
      })}
    </Fragment>
  ));
}

const styles = StyleSheet.create({
  unit: { paddingBottom: space.xxs, paddingHorizontal: space.sm, paddingTop: space.sm },
});
