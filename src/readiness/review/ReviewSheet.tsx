/*
 * Frames the review as an opaque bottom sheet that is visible for as long as it is mounted. To
 * close it, the owner must stop rendering it.
 */
import type { PropsWithChildren } from "react";
import { StyleSheet, View } from "react-native";
import type { SwipeDismissableDialogProps } from "@/core/dialogs/SwipeDialogLayer";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { space } from "@/core/look/theme";
import { useWindowSize } from "@/platform/view/window";

type Props = PropsWithChildren<Pick<SwipeDismissableDialogProps, "onDismiss" | "onDismissRequest">>;

/**
 * Refuses a drag that starts on the content, so a vertical move over the list scrolls instead of
 * pulling the sheet away.
 */
const never = () => false;

export function ReviewSheet({ children, ...closing }: Props) {
  // A window 800 high gives a sheet of at most 576; the content may shrink to fit.
  const maxHeight = Math.round(useWindowSize().height * 0.72);
  return (
    <SwipeDismissableDialog
      {...closing}
      canStartContentDrag={never}
      enterFromBottom
      opaque
      presentation="bottom-sheet"
      style={[styles.sheet, { maxHeight }]}
      visible
    >
      <View style={styles.content}>{children}</View>
    </SwipeDismissableDialog>
  );
}

const styles = StyleSheet.create({
  sheet: { maxWidth: 560, width: "100%" },
  content: { flexShrink: 1, paddingBottom: space.xs, paddingHorizontal: space.gutter },
});
