/** Characters from which a long title takes a smaller type. */
export const SCREEN_TITLE_STEP_AT = 22;

export function screenTitleVariant(title: string, size: "standard" | "inline") {
  const isLong = [...title.trim()].length >= SCREEN_TITLE_STEP_AT;
  if (size === "standard") return isLong ? "titleLarge" : "headlineSmall";
  return isLong ? "titleSmall" : "titleMedium";
}
