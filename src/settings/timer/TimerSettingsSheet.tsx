/*
 * Frames a page of timer settings as a bottom sheet: a header with title, optional status and
 * close button, a scrolling body for the children, and an optional footer. The dialog is mounted
 * visible and has no state here for being closed. The close button calls the dialog's own dismiss,
 * and onClose is handed to the dialog as its onDismiss, so the caller leaves the route there and
 * not at the press.
 */
import type { PropsWithChildren, ReactNode } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { IconButton, Portal, useTheme } from "react-native-paper";
import { WylaHelp } from "@/companion/help/WylaHelp";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useWindowSize } from "@/platform/view/window";

interface Props {
  title: string;
  /** Called once the sheet has left. */
  onClose: () => void;
  /** What went wrong, in a few words beside the title. */
  status?: string;
  /**
   * Rendered after the scroll view and not inside it, so it stays in view while the body scrolls.
   * Without it, no empty bordered strip is drawn.
   */
  footer?: ReactNode;
  /**
   * True by default. The one flag goes both to the dialog and to the help topic's active state, so
   * the two change together.
   */
  interactionEnabled?: boolean;
}

/** A sheet that is a route of its own, over the page that opened it. */
export function TimerSettingsSheet({
  title,
  onClose,
  status,
  footer,
  interactionEnabled = true,
  children,
}: PropsWithChildren<Props>) {
  const { colors } = useTheme();
  const { height } = useWindowSize();
  const hairline = { borderColor: colors.outlineVariant };

  // The height limit follows the window on each render: a window 800 high gives Math.round(800 *
  // 0.72), which is 576. Longer content scrolls within that limit.
  return (
    // iOS shows the route above the app's own host, so its wheels need one inside it.
    <Portal.Host>
      <SwipeDismissableDialog
        canStartContentDrag={never}
        enterFromBottom
        interactionEnabled={interactionEnabled}
        maintainHeight
        onDismiss={onClose}
        presentation="bottom-sheet"
        style={[styles.sheet, { maxHeight: Math.round(height * 0.72) }]}
        visible
      >
        {({ dismiss }) => (
          <>
            <WylaHelp active={interactionEnabled} topic="focus_timer_and_goal" />
            <View style={[styles.header, hairline]}>
              <AppText accessibilityRole="header" style={styles.title} variant="titleLarge">
                {title}
              </AppText>
              {status ? (
                <AppText
                  aria-live="polite"
                  numberOfLines={1}
                  style={[styles.status, { color: colors.error }]}
                  variant="bodySmall"
                >
                  {status}
                </AppText>
              ) : null}
              <IconButton
                accessibilityLabel={appStrings.common.close}
                icon="close"
                onPress={dismiss}
                style={styles.button}
              />
            </View>
            <ScrollView
              contentContainerStyle={styles.content}
              keyboardShouldPersistTaps="handled"
              style={styles.body}
            >
              {children}
            </ScrollView>
            {footer ? <View style={[styles.footer, hairline]}>{footer}</View> : null}
          </>
        )}
      </SwipeDismissableDialog>
    </Portal.Host>
  );
}

/**
 * Refuses every drag that begins on the content, so moving a wheel or the scroll view can't turn
 * into pulling the sheet away. It sits outside the component, which keeps its identity the same
 * between renders.
 */
function never() {
  return false;
}

const styles = StyleSheet.create({
  sheet: { maxWidth: 560, width: "100%" },
  header: {
    alignItems: "center",
    borderBottomWidth: StyleSheet.hairlineWidth,
    flexDirection: "row-reverse",
    gap: space.xxs,
    marginTop: -space.xs,
    paddingBottom: space.xxs,
    paddingLeft: space.sm,
    paddingRight: space.gutter,
  },
  title: { flex: 1, fontFamily: fontFamilies.bold },
  status: { maxWidth: "45%" },
  button: { margin: 0 },
  body: { flexGrow: 1, flexShrink: 1 },
  content: { gap: space.sm, paddingHorizontal: space.gutter, paddingVertical: space.sm },
  footer: {
    borderTopWidth: StyleSheet.hairlineWidth,
    gap: space.xs,
    paddingHorizontal: space.gutter,
    paddingTop: space.sm,
  },
});
