import type { MD3Theme } from "react-native-paper";
import { colors, darkTimerDialColors, ostrelMarkColors } from "@/core/look/theme";

export interface TimerDialPalette {
  /** The two ends of the progress arc. */
  accentStart: string;
  accentEnd: string;
  dialTrack: string;
  quietTrack: string;
  knob: string;
  knobBorder: string;
  centerSurface: string;
  centerBorder: string;
  shadow: string;
  useDarkSurface: boolean;
}

export interface TimerDialAccent {
  start: string;
  end: string;
}

export function getThemeDialPalette(theme: MD3Theme): TimerDialPalette {
  const shared = { shadow: theme.colors.shadow, useDarkSurface: theme.dark };
  if (theme.dark) return { ...darkTimerDialColors, ...shared };
  // A light page needs the dark knob with the white ring.
  return { ...colors, ...shared, knob: colors.knobBorder, knobBorder: colors.knob };
}

/** Without a palette of its own, a quiet dial at night wears the brand's colours. */
export function getQuietAccent(theme: MD3Theme, ownPalette: TimerDialPalette | undefined): TimerDialAccent {
  if (ownPalette) return { start: ownPalette.accentStart, end: ownPalette.accentEnd };
  return theme.dark
    ? { start: ostrelMarkColors.cream, end: ostrelMarkColors.green }
    : { start: colors.accentStart, end: colors.accentEnd };
}
