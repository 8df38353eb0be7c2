/*
 * Gives exercise screens their background and the glass cards that lie on it. The background
 * creates one ref, hands it to AppBackground as the blur target and shares it through context,
 * from which each card below reads it.
 */
import { createContext, type PropsWithChildren, type RefObject, use, useRef } from "react";
import type { StyleProp, View, ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import { AppBackground } from "@/core/background/AppBackground";
import { type Backdrop, useSurfaceBackdrop } from "@/core/background/surfaceBackdrop";
import { GlassSurface } from "@/core/look/GlassSurface";
import { radius } from "@/core/look/theme";
import { exerciseColors } from "./exerciseColors";

/**
 * Stays undefined for a card outside ExerciseScreenBackground.
 */
const BlurTargetContext = createContext<RefObject<View | null> | undefined>(undefined);

export function ExerciseScreenBackground({
  backdrop = "scene",
  children,
}: PropsWithChildren<{ backdrop?: Backdrop }>) {
  const blurTarget = useRef<View>(null);
  return (
    <BlurTargetContext value={blurTarget}>
      <AppBackground backdrop={backdrop} blurTarget={blurTarget}>
        {children}
      </AppBackground>
    </BlurTargetContext>
  );
}

/** The frame wins over `style`, so that all cards of the exercises look alike. */
export function ExerciseGlassSurface({
  children,
  style,
}: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) {
  const { surface, border } = exerciseColors(useTheme().dark);
  const isFlat = useSurfaceBackdrop() === "canvas";
  // On a canvas backdrop the frame sets no colors, so those from the style or from GlassSurface
  // itself remain. Radius and border width apply on both kinds of backdrop.
  const frame = {
    borderRadius: radius.card,
    borderWidth: 1,
    ...(!isFlat && { backgroundColor: surface, borderColor: border }),
  };
  return (
    <GlassSurface blurTarget={use(BlurTargetContext)} intensity={42} style={[style, frame]}>
      {children}
    </GlassSurface>
  );
}
