import { type ReactNode, useEffect, useLayoutEffect, useState } from "react";
import {
  type GestureResponderHandlers,
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from "react-native";
import { type ComposedGesture, Gesture, GestureDetector } from "react-native-gesture-handler";
import { useTheme } from "react-native-paper";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { KeyboardInsetOwner } from "@/core/keyboard/KeyboardInsetOwner";
import { useKeyboardMotion } from "@/core/keyboard/useKeyboardMotion";
import { useReduceMotionSetting } from "@/core/kit/useReduceMotion";
import { DIALOG_EDGE_GAP } from "@/core/look/responsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { useWholeWindow } from "@/platform/keyboard";
import { holdPageWhileDragging } from "@/platform/view/dragHold";
import { leftToRight } from "@/platform/view/viewStyles";
import { createContentTouches } from "./contentTouches";
import { DialogAnimatedSurface } from "./DialogAnimatedSurface";
import { DialogContentTheme } from "./DialogContentTheme";
import type { SheetPresentation } from "./dialogGeometry";
import { OverlayAccessoryHost, type OverlayFrame } from "./OverlayAccessoryHost";
import { type OverlayScope, OverlayScopeProvider } from "./overlayScope";
import { createSheetDrag } from "./sheetDrag";
import { createSheetMotion } from "./sheetMotion";
import { useBackAction } from "./useBackAction";

export interface SwipeDismissableDialogProps {
  visible: boolean;
  /** Called once the way out has been played; the owner then sets `visible` to false. */
  onDismiss?: () => void;
  /** Asked before every dismissal: the dialog closes only when `proceed` is called. */
  onDismissRequest?: (proceed: () => void) => void;
  /** True uses the back action up, for a step back inside the dialog. */
  onBackPress?: () => boolean;
  presentation?: SheetPresentation;
  enterFromBottom?: boolean;
  /** False while something runs, or while another sheet lies over this one. */
  interactionEnabled?: boolean;
  /** Content that gets shorter doesn't shrink the surface. */
  maintainHeight?: boolean;
  /** For a picture: a wide window would make the surface wider than a style's `maxWidth`. */
  exactWidth?: number;
  opaque?: boolean;
  surfaceColor?: string;
  showDragHandle?: boolean;
  /** Asked at each touch: as a rule, whether the content is scrolled to its top. */
  canStartContentDrag?: () => boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode | ((content: SwipeDialogContent) => ReactNode);
}

/** What a dialog hands to content that scrolls or closes by itself. */
export interface SwipeDialogContent {
  /** Attached round a scroll view: at the list's top the same drag moves the dialog. */
  androidScrollGesture: ComposedGesture;
  /** Spread on an area that moves the dialog when it is dragged down. */
  contentPanHandlers: GestureResponderHandlers;
  dismiss: () => void;
}

interface Props extends Omit<SwipeDismissableDialogProps, "visible"> {
  scope: OverlayScope;
  hasNudged: boolean;
  onNudged: () => void;
}

/** One showing of the dialog, from its way in to the moment it is hidden. */
export function SwipeDialogLayer({
  scope,
  hasNudged,
  onNudged,
  onDismiss,
  onDismissRequest,
  onBackPress,
  presentation = "dialog",
  enterFromBottom = false,
  interactionEnabled = true,
  maintainHeight = false,
  exactWidth,
  opaque = false,
  surfaceColor,
  showDragHandle = true,
  canStartContentDrag = always,
  style,
  children,
}: Props) {
  const theme = useTheme();
  const insets = useSafeAreaInsets();
  const window = useWholeWindow();
  const keyboardMotion = useKeyboardMotion();
  const reduceMotion = useReduceMotionSetting(true);
  const animationScale = theme.animation.scale;
  const isInstant = animationScale === 0 || (enterFromBottom && reduceMotion !== false);
  const [frame, setFrame] = useState<OverlayFrame | null>(null);
  const [sheet] = useState(createSheetMotion);
  const [touches] = useState(createContentTouches);
  const [handleDrag] = useState(() => createSheetDrag(sheet, {}));
  const [contentDrag] = useState(() => createSheetDrag(sheet, { ask: touches.ask }));
  const [scrollGesture] = useState(() =>
    Gesture.Simultaneous(
      createSheetDrag(sheet, { ask: touches.askForList, yieldsToScrolling: true }),
      Gesture.Native(),
    ),
  );
  const isDrawnByFunction = typeof children === "function";

  useLayoutEffect(() => {
    touches.update({ isWholeContent: !isDrawnByFunction, canStart: canStartContentDrag });
    sheet.update({
      interactionEnabled,
      isInstant,
      animationScale,
      windowHeight: window.height,
      onDismiss,
      onDismissRequest,
    });
  });
  useLayoutEffect(() => {
    if (enterFromBottom) sheet.waitBelow();
    else {
      sheet.appear(!hasNudged);
      onNudged();
    }
    return sheet.close;
    // Once for each showing.
  }, []);
  useEffect(() => holdPageWhileDragging(() => sheet.isDragged.get()), [sheet]);
  // Also while it is busy: the action must not close what lies below it instead.
  useBackAction(
    true,
    () => {
      if (interactionEnabled && !onBackPress?.()) sheet.dismiss();
    },
    scope,
  );

  const isSheet = presentation === "bottom-sheet";
  const backdropStyle = useAnimatedStyle(() => ({ opacity: sheet.backdrop.get() }));
  const aboveKeyboard = useAnimatedStyle(() => ({
    paddingBottom: isSheet
      ? keyboardMotion.get()
      : Math.max(insets.bottom, keyboardMotion.get()) + DIALOG_EDGE_GAP,
  }));
  const bodyPadding = useAnimatedStyle(() => ({
    paddingBottom: isSheet ? Math.max(12, insets.bottom - keyboardMotion.get()) : 0,
  }));

  return (
    <View
      accessibilityViewIsModal
      aria-modal
      aria-live="polite"
      aria-hidden={!interactionEnabled}
      importantForAccessibility={interactionEnabled ? "auto" : "no-hide-descendants"}
      onAccessibilityEscape={sheet.dismiss}
      style={[StyleSheet.absoluteFill, { pointerEvents: interactionEnabled ? "auto" : "none" }]}
    >
      <Animated.View
        style={[
          StyleSheet.absoluteFill,
          styles.untouched,
          { backgroundColor: theme.colors.backdrop },
          backdropStyle,
        ]}
      />
      <OverlayAccessoryHost frame={frame} perch={showDragHandle ? 32 : 0} translateY={sheet.offset}>
        <Animated.View
          style={[
            StyleSheet.absoluteFill,
            styles.frame,
            isSheet ? styles.atBottom : styles.inMiddle,
            { paddingTop: insets.top + DIALOG_EDGE_GAP },
            aboveKeyboard,
          ]}
        >
          {/* Inside the frame: in a browser an animated view lets no touch through to what lies below. */}
          <Pressable
            role="button"
            aria-label={appStrings.common.close}
            onPress={sheet.dismiss}
            style={styles.ground}
          />
          <DialogAnimatedSurface
            sheet={sheet}
            presentation={presentation}
            slidesIn={enterFromBottom}
            isMotionKnown={reduceMotion !== null || animationScale === 0}
            maintainHeight={maintainHeight}
            exactWidth={exactWidth}
            keyboardMotion={keyboardMotion}
            fill={opaque ? (surfaceColor ?? theme.colors.surface) : null}
            onFrame={setFrame}
            style={style}
          >
            <GestureDetector gesture={contentDrag}>
              <Animated.View style={[styles.body, maintainHeight && styles.fill, bodyPadding]}>
                {showDragHandle ? (
                  <GestureDetector gesture={handleDrag}>
                    <View
                      role="button"
                      aria-label={appStrings.common.swipeDownToClose}
                      accessibilityActions={[{ name: "activate", label: appStrings.common.swipeDownToClose }]}
                      onAccessibilityAction={sheet.dismiss}
                      style={styles.handle}
                    >
                      <View style={[styles.handleBar, { backgroundColor: theme.colors.onSurfaceVariant }]} />
                    </View>
                  </GestureDetector>
                ) : null}
                <OverlayScopeProvider value={scope}>
                  <DialogContentTheme>
                    <KeyboardInsetOwner>
                      {isDrawnByFunction
                        ? children({
                            androidScrollGesture: scrollGesture,
                            contentPanHandlers: touches.handlers,
                            dismiss: sheet.dismiss,
                          })
                        : (children as ReactNode)}
                    </KeyboardInsetOwner>
                  </DialogContentTheme>
                </OverlayScopeProvider>
              </Animated.View>
            </GestureDetector>
          </DialogAnimatedSurface>
        </Animated.View>
      </OverlayAccessoryHost>
    </View>
  );
}

function always() {
  return true;
}

const styles = StyleSheet.create({
  untouched: { pointerEvents: "none" },
  // Touched, it gets the keyboard's place back from a question: the ring would frame the whole window.
  ground: { ...StyleSheet.absoluteFill, outlineStyle: "solid", outlineWidth: 0 },
  frame: { alignItems: "center", ...leftToRight },
  inMiddle: { justifyContent: "center", paddingHorizontal: DIALOG_EDGE_GAP },
  atBottom: { justifyContent: "flex-end" },
  body: { flexShrink: 1 },
  fill: { flexGrow: 1 },
  handle: { alignItems: "center", height: 34, justifyContent: "center", width: "100%", zIndex: 1 },
  handleBar: { borderRadius: 3, height: 5, opacity: 0.48, width: 44 },
});
