import type { MD3Theme } from "react-native-paper";
import { lightTonalColors } from "@/core/look/colorSets";
import { colorChannels, luminance } from "@/core/look/luminance";

/** A shared picture looks the same whatever the app's theme. */
export const statisticsImageColors = { background: "#EFF7F1", ink: "#254B3C", rule: "#AEC9BA" } as const;

/** Above it, a thin bar is too faint on a light card. */
const MOST_LUMINANCE = 0.18;

export function statisticsTones({ dark, colors }: MD3Theme): Record<keyof typeof lightTonalColors, string> {
  if (!dark) return lightTonalColors;
  return {
    control: colors.surfaceVariant,
    controlIndicator: colors.surface,
    inset: colors.surfaceVariant,
    track: colors.outlineVariant,
    gridline: colors.outlineVariant,
    reference: colors.onSurfaceVariant,
  };
}

/** A tag's colour as it is drawn: darkened in the light theme until it stands out. */
export function statisticsTagColor(color: string, dark: boolean): string {
  if (dark || !/^#[0-9a-f]{6}$/i.test(color)) return color;
  let channels = colorChannels(color);
  if (luminance(channels) <= MOST_LUMINANCE) return color;
  while (luminance(channels) > MOST_LUMINANCE)
    channels = channels.map((channel) => Math.floor(channel * 0.95));
  return `#${channels.map((channel) => channel.toString(16).padStart(2, "0")).join("")}`;
}
