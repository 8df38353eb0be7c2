import { StyleSheet, View } from "react-native";
import { CORE_ASPECT, lakeLightColors, lightTint } from "@/rooms/scene/lakeLightLook";
import { boxAt, LightPicture } from "./LightPicture";

interface Props {
  light: number;
  /** In place of the light's own, as in a room. */
  color?: string;
  size?: number;
  opacity?: number;
}

/** A still light that stands for a person in a list; the row round it carries the name. */
export function PersonLight({
  light,
  color = lakeLightColors[lightTint(light)],
  size = 36,
  opacity = 1,
}: Props) {
  const middle = size / 2;
  const core = 0.26 * size;
  return (
    <View aria-hidden style={[styles.night, { height: size, width: size }]}>
      <LightPicture picture="glow" style={[boxAt(middle, middle, 0.88 * size), { opacity }]} tint={color} />
      <LightPicture picture="core" style={[boxAt(middle, middle, core, core * CORE_ASPECT), { opacity }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  // A piece of the lake at night: on a white sheet a pale light would be lost.
  night: { backgroundColor: "#1F3B34", borderRadius: 999, pointerEvents: "none" },
});
