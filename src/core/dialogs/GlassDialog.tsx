/*
 * Builds a dialog from optional parts and hands showing, fading and dismissal to `AppDialog`.
 * Header, content and actions form one body, which is either scrolled or laid out plainly; with
 * sticky actions, the footer and actions move out of the body and stand below it. The corner
 * buttons come last, laid over the rest. A small child without any output tells the owner when the
 * content has really been unmounted.
 */
import { type ReactNode, type Ref, useEffect, useEffectEvent } from "react";
import { type ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { dialogCloseDiscColors } from "@/core/look/colorSets";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { AppDialog } from "./AppDialog";
import { GlassDialogActions } from "./GlassDialogActions";
import type { GlassDialogAction } from "./GlassDialogChoiceList";
import { GlassDialogHeader } from "./GlassDialogHeader";
import { GlassDialogBackdrop, glassDialogSurfaceStyle } from "./glassDialogSurface";

interface Props {
  visible: boolean;
  /**
   * The corner close button calls this directly as well, so the owner has to set `visible` to
   * false in response.
   */
  onDismiss?: () => void;
  /** It has left the screen: it has faded out, or its owner is gone. */
  onClosed?: () => void;
  /**
   * Passed on to `AppDialog` only: the corner close button works whatever this says.
   */
  dismissable?: boolean;
  title?: string;
  description?: string;
  icon?: string;
  children?: ReactNode;
  actions?: readonly GlassDialogAction[];
  /**
   * When false, `scrollRef`, `stickyActions` and `stickyFooter` have no effect.
   */
  scrollable?: boolean;
  scrollRef?: Ref<ScrollView>;
  /** The actions stay below what scrolls. */
  stickyActions?: boolean;
  /** Between what scrolls and the sticky actions. */
  stickyFooter?: ReactNode;
  maxWidth?: number;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  onBack?: () => void;
  backLabel?: string;
  closable?: boolean;
  /**
   * Matters only together with `closable`.
   */
  closeDisc?: boolean;
}

/** The app's dialog for a confirmation, a choice or a short form. Its owner places it in an `AppPortal`. */
export function GlassDialog({
  visible,
  onDismiss,
  onClosed,
  dismissable = true,
  title,
  description,
  icon,
  children,
  actions = [],
  scrollable = true,
  scrollRef,
  stickyActions = false,
  stickyFooter,
  maxWidth = 400,
  style,
  testID,
  onBack,
  backLabel,
  closable = false,
  closeDisc = false,
}: Props) {
  const theme = useTheme();
  // Without a scroll view there is nothing to stick below, so the actions then stay in the body.
  const hasStickyActions = scrollable && stickyActions;
  // Null for an empty list, so that no padded, empty row is left. The area is placed once: in the
  // body or below it.
  const actionArea = actions.length > 0 ? <GlassDialogActions actions={actions} /> : null;
  const body = (
    <>
      {title || description || icon ? (
        <GlassDialogHeader
          title={title}
          description={description}
          icon={icon}
          cornered={onBack !== undefined || closable}
        />
      ) : null}
      {children ? <View style={styles.content}>{children}</View> : null}
      {hasStickyActions ? null : actionArea}
    </>
  );
  return (
    <AppDialog
      visible={visible}
      onDismiss={onDismiss}
      dismissable={dismissable}
      style={[glassDialogSurfaceStyle(theme, maxWidth), style]}
      testID={testID}
    >
      <GlassDialogBackdrop />
      {onClosed ? <ClosedReport onClosed={onClosed} /> : null}
      {scrollable ? (
        <KeyboardAwareScrollView ref={scrollRef} bounces={false} style={styles.scroll}>
          {body}
        </KeyboardAwareScrollView>
      ) : (
        body
      )}
      {hasStickyActions && stickyFooter ? <View style={styles.footer}>{stickyFooter}</View> : null}
      {hasStickyActions ? actionArea : null}
      {onBack ? (
        <IconButton
          icon="arrow-right"
          iconColor={theme.colors.onSurfaceVariant}
          accessibilityLabel={backLabel}
          onPress={onBack}
          style={styles.back}
        />
      ) : null}
      {closable ? (
        <IconButton
          icon="close"
          size={closeDisc ? 20 : undefined}
          iconColor={theme.colors.onSurfaceVariant}
          accessibilityLabel={appStrings.common.close}
          hitSlop={closeDisc ? 6 : undefined}
          onPress={onDismiss}
          style={[
            styles.close,
            closeDisc && [
              styles.closeDisc,
              { backgroundColor: theme.dark ? dialogCloseDiscColors.dark : dialogCloseDiscColors.light },
            ],
          ]}
          testID="glass-dialog-close"
        />
      ) : null}
    </AppDialog>
  );
}

/** The modal layer keeps its content until it has faded out. */
function ClosedReport({ onClosed }: { onClosed: () => void }) {
  // Reads the newest `onClosed` when called, so an owner may pass a new function at each render.
  const report = useEffectEvent(onClosed);
  // The empty list keeps the cleanup for the unmount. With `onClosed` as a dependency, a changed
  // function would run it while the dialog is still open.
  useEffect(() => () => report(), []);
  return null;
}

/**
 * The scroll view is as tall as its content but gives way when space is short, which leaves room
 * for the sticky parts. The disc is 36 wide and gains a `hitSlop` of 6 on both sides: 36 + 6 + 6 =
 * 48 to touch.
 */
const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { paddingHorizontal: 24, paddingBottom: 16 },
  footer: { paddingHorizontal: 24, paddingTop: 8 },
  back: { position: "absolute", top: space.xs, right: space.xs, margin: 0 },
  close: { position: "absolute", top: space.xs, left: space.xs, margin: 0 },
  closeDisc: { top: space.sm, left: space.sm, width: 36, height: 36 },
});
