import { type PropsWithChildren, useEffect, useRef, useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import Animated, { type SharedValue, useAnimatedStyle } from "react-native-reanimated";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { useKeyboardInset } from "@/core/keyboard/useKeyboardGeometry";
import { lightDialogFrame } from "@/core/look/colorSets";
import { androidDialogGlassTint, radius } from "@/core/look/theme";
import { useWholeWindow } from "@/platform/keyboard";
import { getSwipeDialogSize, type SheetPresentation } from "./dialogGeometry";
import type { OverlayFrame } from "./OverlayAccessoryHost";
import type { SheetMotion } from "./sheetMotion";

interface Props {
  sheet: SheetMotion;
  presentation: SheetPresentation;
  slidesIn: boolean;
  /** The system has told whether it wants motion; nothing slides in before. */
  isMotionKnown: boolean;
  maintainHeight: boolean;
  exactWidth?: number;
  keyboardMotion: SharedValue<number>;
  /** An opaque surface's colour; null for the tint of the presentation. */
  fill: string | null;
  onFrame: (frame: OverlayFrame) => void;
  style: StyleProp<ViewStyle>;
}

/** The dialog's surface: it follows the finger, reports its place and, from below, slides in. */
export function DialogAnimatedSurface({
  sheet,
  presentation,
  slidesIn,
  isMotionKnown,
  maintainHeight,
  exactWidth,
  keyboardMotion,
  fill,
  onFrame,
  style,
  children,
}: PropsWithChildren<Props>) {
  const { dark, colors } = useTheme();
  const insets = useSafeAreaInsets();
  const window = useWholeWindow();
  const keyboardInset = useKeyboardInset();
  const isSheet = presentation === "bottom-sheet";
  const { transform: _unused, ...own } = StyleSheet.flatten(style) ?? {};
  const size = getSwipeDialogSize(own, window, insets, presentation);
  const { maxHeight, space } = size;
  const width = exactWidth ?? size.width;
  const surface = StyleSheet.flatten<ViewStyle>([
    styles.surface,
    own,
    !dark && lightDialogFrame,
    isSheet && styles.squareBottom,
    styles.placed,
    { width, maxHeight },
  ]);

  /** The tallest surface at one width: a rotated phone starts anew. */
  const [tallest, setTallest] = useState({ width: 0, height: 0 });
  const { height } = tallest;
  const hasSlidIn = useRef(false);
  useEffect(() => {
    if (!slidesIn || !isMotionKnown || height <= 0 || hasSlidIn.current) return;
    hasSlidIn.current = true;
    sheet.slideIn(height + keyboardInset);
  }, [height, isMotionKnown, keyboardInset, sheet, slidesIn]);

  const follow = useAnimatedStyle(() => ({ transform: [{ translateY: sheet.offset.get() }] }));

  const isHeightKept = maintainHeight && Math.abs(tallest.width - width) < 1;
  const ownMaxHeight = typeof own.maxHeight === "number" ? own.maxHeight : Number.POSITIVE_INFINITY;
  const borders = getBorder(surface.borderTopWidth, surface) + getBorder(surface.borderBottomWidth, surface);
  const keptHeight = useAnimatedStyle(() => {
    if (!isHeightKept) return { minHeight: 0 };
    const room = space.height - Math.max(space.floor, keyboardMotion.get());
    return { minHeight: Math.max(0, Math.min(height, ownMaxHeight, room) - borders) };
  });

  return (
    <Animated.View
      style={[surface, follow]}
      onLayout={({ nativeEvent: { layout } }) => {
        onFrame(layout);
        setTallest((current) =>
          Math.abs(current.width - layout.width) < 1 && current.height >= layout.height
            ? current
            : { width: layout.width, height: layout.height },
        );
      }}
    >
      <View
        testID="swipe-dialog-tint"
        style={[
          StyleSheet.absoluteFill,
          styles.tint,
          {
            backgroundColor:
              fill ?? (isSheet ? colors.surface : androidDialogGlassTint[dark ? "dark" : "light"]),
          },
        ]}
      />
      <Animated.View style={[styles.content, keptHeight]}>{children}</Animated.View>
    </Animated.View>
  );
}

function getBorder(width: ViewStyle["borderTopWidth"], { borderWidth }: ViewStyle): number {
  return width ?? borderWidth ?? 0;
}

const styles = StyleSheet.create({
  surface: { borderRadius: radius.sheet, flexShrink: 1, overflow: "hidden" },
  squareBottom: { borderBottomLeftRadius: 0, borderBottomRightRadius: 0 },
  placed: { alignSelf: "center", marginHorizontal: 0, maxWidth: "100%" },
  tint: { pointerEvents: "none" },
  content: { flexShrink: 1 },
});
