/*
 * Frames a dialog with a fixed header, a scrolling body and an optional footer that stays below
 * the body. While it is held, the close button is disabled and requests to dismiss are answered
 * with false, yet the owner can still hide it through visible. The body can also scroll to its end
 * by itself after its content has grown.
 */
import { type PropsWithChildren, type ReactNode, useRef } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { common } from "@/core/texts/app/common";
import { statisticsStyles } from "./statisticsStyles";

interface Props {
  visible?: boolean;
  title: string;
  onClose: () => void;
  /** The user cannot close it meanwhile; its owner can. */
  isHeld?: boolean;
  /** From the moment this is set, its end is scrolled into view once: something was added there. */
  showsEnd?: boolean;
  /** For a list that a search makes shorter: the field stays where it is. */
  keepsHeight?: boolean;
  footer?: ReactNode;
}

export function StatisticsModal({
  visible = true,
  title,
  onClose,
  isHeld = false,
  showsEnd = false,
  keepsHeight = false,
  footer,
  children,
}: PropsWithChildren<Props>) {
  const scroll = useRef<ScrollView>(null);
  // A ref rather than state, since remembering this needs no new render.
  const hasShownEnd = useRef(false);
  // Runs when the content's size changes, so the added part is already laid out and scrollToEnd
  // can reach it.
  function revealEnd() {
    if (showsEnd && !hasShownEnd.current) scroll.current?.scrollToEnd();
    // Copying the flag makes later size changes leave the scroll position alone. A size change
    // while showsEnd is false arms it again.
    hasShownEnd.current = showsEnd;
  }
  return (
    <SwipeDismissableDialog
      canStartContentDrag={never}
      maintainHeight={keepsHeight}
      onDismiss={onClose}
      onDismissRequest={isHeld ? never : undefined}
      style={statisticsStyles.modal}
      visible={visible}
    >
      <View style={styles.header}>
        <AppText
          accessibilityRole="header"
          style={[statisticsStyles.title, statisticsStyles.flex]}
          variant="titleLarge"
        >
          {title}
        </AppText>
        <IconButton
          accessibilityLabel={common.close}
          disabled={isHeld}
          icon="close"
          onPress={onClose}
          size={20}
          style={styles.close}
        />
      </View>
      <ScrollView
        contentContainerStyle={statisticsStyles.modalContent}
        keyboardShouldPersistTaps="handled"
        onContentSizeChange={revealEnd}
        ref={scroll}
        style={styles.scroll}
      >
        {children}
      </ScrollView>
      {footer ? <View style={statisticsStyles.footer}>{footer}</View> : null}
    </SwipeDismissableDialog>
  );
}

/**
 * Also given as canStartContentDrag, so that a drag on the content is left to the scroll view.
 */
function never() {
  return false;
}

/**
 * In row-reverse the title comes first from the right and the close button ends up on the left.
 */
const styles = StyleSheet.create({
  header: {
    alignItems: "center",
    flexDirection: "row-reverse",
    paddingBottom: space.xs,
    paddingLeft: space.sm,
    paddingRight: space.lg,
  },
  close: { margin: 0 },
  scroll: { flexGrow: 1, flexShrink: 1 },
});
