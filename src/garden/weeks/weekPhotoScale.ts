import type { EdgeInsets } from "react-native-safe-area-context";
import { getDialogWidth } from "@/core/look/responsiveLayout";

/** The picture is laid out at this size on every device. */
export const WEEK_STORY_WIDTH = 360;
export const WEEK_STORY_HEIGHT = 640;

interface Window {
  width: number;
  height: number;
  fontScale: number;
  insets: EdgeInsets;
  platform: string;
}

/** How large the picture can be shown between its dialog's title and two buttons. */
export function weekPhotoScale({ width, height, fontScale, insets, platform }: Window): number {
  const across = getDialogWidth(width - 2 * Math.max(insets.left, insets.right), 400, 0.9) - 48;
  const available = height - insets.top - insets.bottom - (platform === "android" ? 88 : 32);
  const title = 46 + 30 * fontScale * (fontScale > 1.4 ? 2 : 1);
  const actions = 30 + 2 * Math.max(48, 21 * fontScale + 18);
  const room = available - title - actions - 16;
  return Math.min(0.66, Math.max(0.3, room / WEEK_STORY_HEIGHT), Math.max(0, across) / WEEK_STORY_WIDTH);
}
