import { BlurView } from "expo-blur";
import type { ReactNode, RefObject } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import { useSurfaceBackdrop } from "@/core/background/surfaceBackdrop";
import { canvasCardStyle } from "./canvasCardStyle";
import { lightSurfaceColors } from "./colorSets";
import { usePowerSaving } from "./PowerSavingContext";

interface Props {
  children?: ReactNode;
  variant?: "glass" | "content";
  intensity?: number;
  /** The view that draws the screen's background; without it nothing is blurred. */
  blurTarget?: RefObject<View | null>;
  style?: StyleProp<ViewStyle>;
}

/** The app's card: frosted glass over the scene, flat and opaque on the canvas. */
export function GlassSurface({ children, variant = "glass", intensity = 58, blurTarget, style }: Props) {
  const { dark } = useTheme();
  const backdrop = useSurfaceBackdrop();
  const isPowerSaving = usePowerSaving();
  if (backdrop === "canvas") return <View style={canvasCardStyle(style, dark)}>{children}</View>;

  const look = [styles.surface, (dark ? darkGlass : lightGlass)[variant], style];
  if (isPowerSaving || !blurTarget) return <View style={look}>{children}</View>;
  return (
    <BlurView
      blurTarget={blurTarget}
      blurMethod="dimezisBlurViewSdk31Plus"
      intensity={intensity}
      tint={dark ? "dark" : "light"}
      style={look}
    >
      {children}
    </BlurView>
  );
}

const styles = StyleSheet.create({ surface: { borderWidth: 1, overflow: "hidden" } });
const lightGlass = StyleSheet.create({
  glass: { backgroundColor: lightSurfaceColors.glass, borderColor: lightSurfaceColors.glassBorder },
  content: { backgroundColor: lightSurfaceColors.content, borderColor: lightSurfaceColors.contentBorder },
});
const darkGlass = StyleSheet.create({
  glass: { backgroundColor: "rgba(17,33,27,0.58)", borderColor: "rgba(206,235,222,0.18)" },
  content: { backgroundColor: "rgba(17,33,27,0.9)", borderColor: "rgba(206,235,222,0.18)" },
});
