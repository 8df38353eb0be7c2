/*
 * Draws a circle: the radius is half the side.
 */
import { View } from "react-native";

export function Dot({ color, size = 8 }: { color: string; size?: number }) {
  return <View style={{ backgroundColor: color, borderRadius: size / 2, height: size, width: size }} />;
}
