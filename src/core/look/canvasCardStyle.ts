/*
 * Builds a card's style as a list in which later entries win: a default frame, the caller's own
 * style, then the canvas colours wherever the caller's are missing or translucent. So a caller can
 * change the border's width, but can't keep a see-through rgba ground.
 */
import { type ColorValue, type StyleProp, StyleSheet, type ViewStyle } from "react-native";
import { canvasSurfaceColors } from "./colorSets";

/** A card on the plain canvas: what its own style leaves translucent becomes opaque. */
export function canvasCardStyle(style: StyleProp<ViewStyle>, dark: boolean): StyleProp<ViewStyle> {
  const { card, cardBorder } = canvasSurfaceColors[dark ? "dark" : "light"];
  const own = StyleSheet.flatten(style) ?? {};
  return [
    { borderWidth: 1, overflow: "hidden" },
    own,
    isReplaced(own.backgroundColor) && { backgroundColor: card },
    isReplaced(own.borderColor) && { borderColor: cardBorder },
  ];
}

function isReplaced(color: ColorValue | undefined): boolean {
  if (color === undefined) return true;
  const channel = String.raw`\s*[\d.]+\s*`;
  // Matches comma-separated rgba with a plain number as alpha: ".5" is below 1 and gets replaced,
  // "1" isn't. Other notations don't match and are kept.
  const rgba = new RegExp(String.raw`^\s*rgba\(${channel},${channel},${channel},\s*([\d.]+)\s*\)\s*$`, "iu");
  const alpha = typeof color === "string" ? rgba.exec(color)?.[1] : undefined;
  return alpha !== undefined && Number(alpha) < 1;
}
