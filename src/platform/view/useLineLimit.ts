import type { TextProps } from "react-native";

/** What ends a text of several lines after the given one. */
export function useLineLimit(numberOfLines: number): Pick<TextProps, "numberOfLines" | "id" | "onLayout"> {
  return { numberOfLines };
}
