import { useRef } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { GuidedButton } from "@/guided/kit/GuidedButton";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";
import { lessonGroupSummary } from "@/guided/library/courses";
import { useWindowSize } from "@/platform/view/window";
import { LessonOutline, type OutlineProps } from "./LessonOutline";

const texts = appStrings.learning;
/** Leaves the row before the current one in sight. */
const LEAD = 56;

interface Props extends OutlineProps {
  visible: boolean;
  onClose: () => void;
  onOpenCourse?: () => void;
}

export function LessonOutlineSheet({ visible, onClose, onOpenLesson, onOpenCourse, ...outline }: Props) {
  const { height } = useWindowSize();
  const list = useRef<ScrollView>(null);
  const { completed } = lessonGroupSummary(outline.lessons, outline.progress);
  return (
    <SwipeDismissableDialog
      canStartContentDrag={() => false}
      enterFromBottom
      onDismiss={onClose}
      opaque
      presentation="bottom-sheet"
      style={[styles.sheet, { maxHeight: Math.round(height * 0.72) }]}
      visible={visible}
    >
      {({ dismiss }) => (
        <>
          <View style={[layout.row, styles.header]}>
            <View style={layout.fill}>
              <GuidedText role="heading" variant="titleLarge">
                {texts.curriculum}
              </GuidedText>
              <GuidedText tone="muted">{texts.completedCount(completed, outline.lessons.length)}</GuidedText>
            </View>
            <IconButton accessibilityLabel={appStrings.common.close} icon="close" onPress={dismiss} />
          </View>
          <ScrollView contentContainerStyle={styles.list} ref={list}>
            <LessonOutline
              {...outline}
              onCurrentLessonLayout={(top) =>
                list.current?.scrollTo({ y: Math.max(0, top - LEAD), animated: false })
              }
              onOpenLesson={(lesson) => {
                onClose();
                onOpenLesson(lesson);
              }}
            />
          </ScrollView>
          {onOpenCourse ? (
            <GuidedButton
              icon="information-outline"
              onPress={() => {
                onClose();
                onOpenCourse();
              }}
              style={styles.footer}
            >
              {texts.courseOverview}
            </GuidedButton>
          ) : null}
        </>
      )}
    </SwipeDismissableDialog>
  );
}

const styles = StyleSheet.create({
  sheet: { maxWidth: 560, width: "100%" },
  header: { paddingLeft: space.xs, paddingRight: space.xl },
  list: { padding: space.sm, paddingTop: 0 },
  footer: { marginBottom: space.sm, marginHorizontal: space.sm },
});
