/*
 * Maps a tone and the current theme to the colours of an exercise's ending. The "night" tone takes
 * fixed colours whatever the theme, while "scene" follows the theme's light or dark setting.
 */
import type { MD3Theme } from "react-native-paper";
import { exerciseColors, nightRoomColors, readinessAccentColors } from "@/readiness/look/exerciseColors";

export type FinishTone = "night" | "scene";

export function finishPalette(tone: FinishTone, { dark, colors }: MD3Theme) {
  const isNight = tone === "night";
  const night = nightRoomColors;
  const day = exerciseColors(dark);
  const accent = readinessAccentColors(dark);
  return {
    button: isNight ? night.pine : colors.primary,
    buttonText: isNight ? night.buttonText : colors.onPrimary,
    text: isNight ? night.text : day.title,
    secondary: isNight ? night.secondary : day.secondary,
    icon: isNight ? night.sage : accent.icon,
    field: isNight ? night.option : day.surface,
    border: isNight ? night.border : day.border,
    capsule: isNight ? night.option : day.capsule,
    chosenCapsule: isNight ? night.calmRing : accent.highlight,
    chosenCapsuleEdge: isNight ? night.sage : accent.border,
    capsuleText: isNight ? night.sage : day.capsuleText,
  };
}

/**
 * Derived from the function, so a colour added there reaches the components that take the palette
 * without a second list to maintain.
 */
export type FinishPalette = ReturnType<typeof finishPalette>;
