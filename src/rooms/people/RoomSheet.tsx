import { createContext, type ReactNode, use, useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import type { SwipeDismissableDialogProps } from "@/core/dialogs/SwipeDialogLayer";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { useUnsavedQuestion } from "@/core/dialogs/useUnsavedQuestion";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { AppText } from "@/core/look/AppText";
import { space, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { useWindowSize } from "@/platform/view/window";

const HEADER_HEIGHT = 48;
/** The content scrolls; only the handle drags the sheet. */
const preventContentDrag = () => false;

interface Props extends Pick<
  SwipeDismissableDialogProps,
  "visible" | "onDismissRequest" | "interactionEnabled"
> {
  title: string;
  onDismiss(): void;
  /** A step back inside the sheet, by its button or by the back action. */
  onBack?: () => void;
  /** It keeps its full height, whatever it holds. */
  isTall?: boolean;
  /** Its children bring their own `SheetScroll`, and what must stay in sight beside it. */
  isFramed?: boolean;
  isCloseDisabled?: boolean;
  children: ReactNode;
}

const TellUnsaved = createContext<(isUnsaved: boolean) => void>(() => undefined);

/** For a form in a `RoomSheet`: no way out of the sheet takes what was typed or chosen along without asking. */
export function useUnsavedInSheet(isUnsaved: boolean): void {
  const tell = use(TellUnsaved);
  useEffect(() => {
    tell(isUnsaved);
    return () => tell(false);
  }, [isUnsaved, tell]);
}

/** The frame of the rooms' bottom sheets. */
export function RoomSheet({
  title,
  onBack,
  onDismissRequest = (proceed) => proceed(),
  isTall,
  isFramed,
  isCloseDisabled,
  children,
  ...sheet
}: Props) {
  const { colors } = useTheme();
  const [isUnsaved, setUnsaved] = useState(false);
  const { leave, question } = useUnsavedQuestion(() => isUnsaved, sheet.visible);
  const goBack = onBack && (() => leave(onBack));
  const height = useWindowSize().height * 0.8 - HEADER_HEIGHT;
  return (
    <SwipeDismissableDialog
      {...sheet}
      canStartContentDrag={preventContentDrag}
      enterFromBottom
      onBackPress={() => {
        goBack?.();
        return goBack !== undefined;
      }}
      onDismissRequest={(proceed) => leave(() => onDismissRequest(proceed))}
      opaque
      presentation="bottom-sheet"
      style={styles.sheet}
      surfaceColor={colors.surface}
    >
      <View style={styles.header}>
        {goBack ? (
          <IconButton
            accessibilityLabel={focusRoomsStrings.roomsSheet.back}
            icon="arrow-right"
            onPress={goBack}
            style={styles.button}
          />
        ) : null}
        <AppText
          numberOfLines={2}
          role="heading"
          style={[styles.title, !goBack && styles.firstTitle]}
          variant="titleLarge"
        >
          {title}
        </AppText>
        <IconButton
          accessibilityLabel={appStrings.common.close}
          disabled={isCloseDisabled}
          icon="close"
          onPress={() => leave(sheet.onDismiss)}
          size={20}
          style={styles.button}
          testID="room-sheet-close"
        />
      </View>
      <View style={[styles.frame, isTall ? { height } : { maxHeight: height }]}>
        <TellUnsaved value={setUnsaved}>
          {isFramed ? children : <SheetScroll>{children}</SheetScroll>}
        </TellUnsaved>
      </View>
      {question}
    </SwipeDismissableDialog>
  );
}

export function SheetScroll({ children }: { children: ReactNode }) {
  return (
    <KeyboardAwareScrollView bounces={false} contentContainerStyle={styles.content} style={styles.scroll}>
      {children}
    </KeyboardAwareScrollView>
  );
}

/** Below the scrolling part, so that nobody has to look for the button. */
export function SheetFoot({ children }: { children: ReactNode }) {
  return <View style={styles.foot}>{children}</View>;
}

/** A quiet line; with `isError`, one that is announced at once. */
export function SheetNote({ children, isError = false }: { children: string | null; isError?: boolean }) {
  const { colors } = useTheme();
  if (!children) return null;
  return (
    <AppText
      role={isError ? "alert" : undefined}
      style={{ color: isError ? colors.error : colors.onSurfaceVariant }}
      variant="bodyMedium"
    >
      {children}
    </AppText>
  );
}

const styles = StyleSheet.create({
  sheet: { maxWidth: 560, width: "100%" },
  header: {
    alignItems: "center",
    flexDirection: "row-reverse",
    minHeight: HEADER_HEIGHT,
    paddingHorizontal: space.xs,
  },
  title: { ...typeRoles.heading, flex: 1 },
  firstTitle: { marginRight: space.sm },
  button: { height: 48, margin: 0, width: 48 },
  frame: { flexShrink: 1 },
  scroll: { flexGrow: 0, flexShrink: 1 },
  foot: { gap: space.xs, paddingHorizontal: space.gutter, paddingTop: space.xs },
  content: { gap: space.sm, paddingBottom: space.sm, paddingHorizontal: space.gutter, paddingTop: space.xs },
});
