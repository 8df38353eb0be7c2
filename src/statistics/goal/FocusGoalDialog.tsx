/*
 * Puts the goal form into a scrolling bottom sheet that can be swiped away. The form reports its
 * running work upwards, and while there is some the sheet refuses requests to dismiss it. Swiping
 * down on the content drags the sheet only when the content is scrolled to its top, so that
 * scrolling back up does not close it.
 */
import { useEffect, useRef, useState } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { space } from "@/core/look/theme";
import { useWindowSize } from "@/platform/view/window";
import { FocusGoalForm, type GoalWork } from "./FocusGoalForm";

interface Props {
  visible: boolean;
  onDismiss: () => void;
  /** Shown under the heading where it is given. */
  todayFocusSeconds?: number;
  /** Before the garden leads to the timer, for a sheet that lies over it. */
  onLeave?: () => void;
}

/** Sets, changes, pauses and resumes the daily goal, from today on. */
export function FocusGoalDialog({ visible, onDismiss, todayFocusSeconds, onLeave }: Props) {
  const { height } = useWindowSize();
  const [work, setWork] = useState<GoalWork>(null);
  // A ref, since the drag asks for it when it starts and scrolling should not draw the sheet anew.
  const isAtTop = useRef(true);
  // A sheet that was closed while scrolled down would otherwise open with the drag still blocked.
  useEffect(() => void (isAtTop.current = true), [visible]);
  return (
    <SwipeDismissableDialog
      canStartContentDrag={() => isAtTop.current}
      enterFromBottom
      onDismiss={onDismiss}
      onDismissRequest={work ? refuse : undefined}
      presentation="bottom-sheet"
      style={[styles.sheet, { maxHeight: Math.round(height * 0.86) }]}
      visible={visible}
    >
      {({ androidScrollGesture }) => (
        <GestureDetector gesture={androidScrollGesture}>
          <ScrollView
            bounces={false}
            contentContainerStyle={styles.content}
            onScroll={({ nativeEvent }) => void (isAtTop.current = nativeEvent.contentOffset.y <= 0)}
            scrollEventThrottle={16}
          >
            <FocusGoalForm
              onDismiss={onDismiss}
              onLeave={onLeave}
              onWork={setWork}
              todayFocusSeconds={todayFocusSeconds}
              work={work}
            />
          </ScrollView>
        </GestureDetector>
      )}
    </SwipeDismissableDialog>
  );
}

/**
 * Takes the place of the usual dismissal while a write runs, so that its outcome, and above all a
 * failure, still has a form to appear in. It stands outside the component because it needs nothing
 * from it.
 */
function refuse() {}

const styles = StyleSheet.create({
  sheet: { maxWidth: 560, width: "100%" },
  content: { gap: space.md, paddingBottom: space.sm, paddingHorizontal: space.gutter },
});
