import { StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { selectionFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import { useSingleTap } from "@/core/kit/useSingleTap";
import { space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { GuidedButton } from "@/guided/kit/GuidedButton";
import { layout } from "@/guided/kit/layout";
import { openGuidedContent } from "@/guided/kit/openGuidedContent";
import { ProgressFailure } from "@/guided/kit/ProgressFailure";
import { useLearningProgress } from "@/guided/progress/LearningProgressProvider";

const texts = appStrings.learning;

interface Props {
  lessons: readonly GuidedContentItem[];
  index: number;
  canComplete: boolean;
}

export function LessonActionBar({ lessons, index, canComplete }: Props) {
  const { progress, ready, setLessonCompleted } = useLearningProgress();
  const once = useSingleTap();
  const { id } = lessons[index]!;
  const isCompleted = progress.get(id)?.completed ?? false;

  function toggle() {
    if (isCompleted) selectionFeedback();
    else successFeedback();
    setLessonCompleted(id, !isCompleted);
  }

  return (
    <View style={styles.bar}>
      <ProgressFailure />
      <View style={layout.row}>
        {lessons.length > 1 ? (
          <Neighbour icon="chevron-right" label={texts.previousLesson} lesson={lessons[index - 1]} />
        ) : null}
        <GuidedButton
          disabled={!ready || !canComplete}
          icon={isCompleted ? "check-circle" : "check"}
          mode={isCompleted ? "outlined" : "contained"}
          onPress={once(toggle)}
          style={layout.fill}
        >
          {isCompleted ? texts.completed : texts.markCompleted}
        </GuidedButton>
        {lessons.length > 1 ? (
          <Neighbour icon="chevron-left" label={texts.nextLesson} lesson={lessons[index + 1]} />
        ) : null}
      </View>
    </View>
  );
}

function Neighbour({ icon, label, lesson }: { icon: string; label: string; lesson?: GuidedContentItem }) {
  return (
    <IconButton
      accessibilityLabel={label}
      disabled={!lesson}
      icon={icon}
      mode="outlined"
      onPress={() => lesson && openGuidedContent(lesson, "replace")}
      style={styles.neighbour}
    />
  );
}

const styles = StyleSheet.create({
  bar: { gap: space.sm, paddingHorizontal: space.gutter, paddingVertical: space.sm },
  neighbour: { borderRadius: touchTarget / 2, height: touchTarget, margin: 0, width: touchTarget },
});
