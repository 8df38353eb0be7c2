import { Children, type ComponentProps, isValidElement, type ReactNode } from "react";
import { Animated, StyleSheet, View, type ViewStyle } from "react-native";
import { Dialog, Modal, useTheme } from "react-native-paper";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { KeyboardInsetOwner } from "@/core/keyboard/KeyboardInsetOwner";
import { useKeyboardInset } from "@/core/keyboard/useKeyboardGeometry";
import { useDialogGuard, useGuardedLayer } from "@/core/kit/LayerGuard";
import { lightDialogFrame, lightSurfaceColors } from "@/core/look/colorSets";
import { radius } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useKeyboardOffset, useWholeWindow } from "@/platform/keyboard";
import { leftToRight } from "@/platform/view/viewStyles";
import { DialogContentTheme } from "./DialogContentTheme";
import { getAppDialogSize } from "./dialogGeometry";
import { OverlayScopeProvider, useOverlayScope } from "./overlayScope";
import { useBackAction } from "./useBackAction";

type AppDialogProps = ComponentProps<typeof Dialog>;

/**
 * The app's modal dialog. Its owner places it in an `AppPortal`, so that it covers the screens.
 * It stands on the toolkit's modal layer, whose own dialog names its backdrop in English.
 */
export function AppDialog({ style, theme: ownTheme, children, ...rest }: AppDialogProps) {
  const { visible, dismissable = true, onDismiss } = rest;
  const theme = useTheme();
  const scope = useOverlayScope(visible);
  const guard = useDialogGuard(visible);
  useGuardedLayer(visible);
  const insets = useSafeAreaInsets();
  const window = useWholeWindow();
  const keyboardInset = useKeyboardInset(visible);
  const keyboardOffset = useKeyboardOffset();
  // The toolkit's modal layer doesn't hear of it in a browser.
  useBackAction(
    visible,
    () => {
      if (dismissable) onDismiss?.();
    },
    scope,
  );

  const own = (StyleSheet.flatten(style) ?? {}) as ViewStyle;
  return (
    <OverlayScopeProvider value={scope}>
      <DialogContentTheme>
        <KeyboardInsetOwner>
          <View aria-modal={visible} style={[StyleSheet.absoluteFill, styles.layer]}>
            <Modal
              {...rest}
              theme={ownTheme ?? theme}
              overlayAccessibilityLabel={appStrings.common.close}
              contentContainerStyle={[
                { backgroundColor: theme.colors.elevation.level3, borderRadius: radius.sheet },
                startsWithPart(children) && styles.partsMargin,
                style,
                !theme.dark && lightDialogFrame,
                !theme.dark && own.backgroundColor !== "transparent" && styles.lightFill,
                styles.surface,
                getAppDialogSize(own, window, insets, keyboardInset),
                // Half the keyboard's height keeps it in the middle of what is left.
                !own.transform && { transform: [{ translateY: Animated.divide(keyboardOffset, 2) }] },
              ]}
            >
              {own.overflow === "hidden" ? <View style={clipOf(own)}>{children}</View> : children}
            </Modal>
          </View>
          {guard}
        </KeyboardInsetOwner>
      </DialogContentTheme>
    </OverlayScopeProvider>
  );
}

AppDialog.Actions = Dialog.Actions;
AppDialog.Content = Dialog.Content;
AppDialog.Icon = Dialog.Icon;
AppDialog.ScrollArea = Dialog.ScrollArea;
AppDialog.Title = Dialog.Title;

/** The toolkit's parts leave the room above the first of them to the dialog. */
function startsWithPart(children: ReactNode): boolean {
  const [first] = Children.toArray(children);
  const parts: unknown[] = [Dialog.Actions, Dialog.Content, Dialog.ScrollArea, Dialog.Title];
  return isValidElement(first) && parts.includes(first.type);
}

/** The content is clipped inside the surface: on iOS a surface that clips cuts off its own shadow. */
function clipOf({ borderRadius = radius.sheet, borderWidth = 0 }: ViewStyle): ViewStyle {
  return { borderRadius: Number(borderRadius) - borderWidth, flexGrow: 1, flexShrink: 1, overflow: "hidden" };
}

const styles = StyleSheet.create({
  layer: { pointerEvents: "box-none" },
  partsMargin: { paddingTop: 24 },
  lightFill: { backgroundColor: lightSurfaceColors.dialog },
  surface: {
    alignSelf: "center",
    ...leftToRight,
    justifyContent: "flex-start",
    marginHorizontal: 0,
    maxWidth: "100%",
    overflow: "visible",
  },
});
