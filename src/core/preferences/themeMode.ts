/*
 * Lists the theme modes, checks unknown values against them and resolves "system" to dark or
 * light.
 */
import { asOneOf } from "@/core/parse";

const APP_THEME_MODES = ["dark", "light", "system"] as const;
export type AppThemeMode = (typeof APP_THEME_MODES)[number];

export function isAppThemeMode(value: unknown): value is AppThemeMode {
  return asOneOf(value, APP_THEME_MODES) !== null;
}

export function resolveAppThemeMode(
  mode: AppThemeMode,
  systemScheme: string | null | undefined,
): "dark" | "light" {
  if (mode !== "system") return mode;
  // A scheme that is null, undefined or unknown gives light.
  return systemScheme === "dark" ? "dark" : "light";
}
