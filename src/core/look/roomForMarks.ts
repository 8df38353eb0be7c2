import { type StyleProp, StyleSheet, type TextStyle } from "react-native";
import { textOverhang } from "@/platform/view/viewStyles";

/**
 * The marks over and under Arabic letters stand outside the line, and are cut off where the text's view
 * ends. So the view grows, while the letters and all round them stay where they are.
 */
export function roomForMarks(given: StyleProp<TextStyle>, numberOfLines?: number): TextStyle | null {
  const overhang = textOverhang(numberOfLines);
  if (!overhang) return null;
  const style = StyleSheet.flatten(given) ?? {};
  // A ground or a frame would grow with it.
  if (style.backgroundColor !== undefined || style.borderWidth !== undefined) return null;
  const { margin = 0, marginVertical = margin, padding = 0, paddingVertical = padding } = style;
  const { marginTop = marginVertical, marginBottom = marginVertical } = style;
  const { paddingTop = paddingVertical, paddingBottom = paddingVertical } = style;
  const { height, minHeight } = style;
  const { above, below } = overhang;
  const grow = (size: unknown, by: number) => (typeof size === "number" ? size + by : undefined);
  const room = {
    marginTop: grow(marginTop, -above),
    marginBottom: grow(marginBottom, -below),
    paddingTop: grow(paddingTop, above),
    paddingBottom: grow(paddingBottom, below),
  };
  if (Object.values(room).includes(undefined)) return null;
  return {
    ...room,
    ...(height !== undefined && { height: grow(height, above + below) ?? height }),
    ...(minHeight !== undefined && { minHeight: grow(minHeight, above + below) ?? minHeight }),
  };
}
