import type { TextProps } from "react-native";

/** What makes a one-line text shrink to its room, down to `minimumScale` of its size. */
export function useTextFit(
  minimumScale: number,
): Pick<TextProps, "adjustsFontSizeToFit" | "minimumFontScale" | "id" | "onLayout"> {
  return { adjustsFontSizeToFit: true, minimumFontScale: minimumScale };
}
