/*
 * Draws a filled circle, 12 across, in the given colour.
 */
import { View } from "react-native";

export function TagDot({ color }: { color: string }) {
  return <View style={{ backgroundColor: color, borderRadius: 6, height: 12, width: 12 }} />;
}
