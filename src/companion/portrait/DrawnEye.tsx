/*
 * Draws a simple eye over a painted one: a patch of skin hides the original, then a lit disc with
 * a pupil, or an arc, goes on top. Sizes are fractions of the shorter side of the eye's frame, so
 * the drawing scales with the portrait.
 */
import { StyleSheet, View } from "react-native";
import type { PlacedBox } from "./artwork";

export const EYE_LIGHT = "#FFF4DA";
export const EYE_GLOW = "#F2C14E";
/** Light alone is lost on his pale face. */
const EYE_INK = "#4A3118";

interface Props {
  /** "up", "smile", or any other for a lowered lid. */
  face: string;
  skin: string;
  outer: "left" | "right";
  glow: boolean;
  frame: PlacedBox;
  /** Hides the painted eye. */
  cover: PlacedBox;
}

/** An expression, laid over a painted eye. */
export function DrawnEye({ face, skin, outer, glow, frame, cover }: Props) {
  // The shorter side keeps the disc round and inside a frame that is not square.
  const side = Math.min(frame.width, frame.height);
  const x = frame.left + frame.width / 2;
  const y = frame.top + frame.height / 2;
  // Centred on the eye, then moved down by drop; a negative drop moves it up. The two digits added
  // to the glow colour are its alpha, and CC is 80 percent.
  const disc = (diameter: number, drop: number) => ({
    backgroundColor: EYE_LIGHT,
    borderRadius: diameter / 2,
    boxShadow: glow ? `0 0 ${Math.max(4, 0.8 * side)}px ${EYE_GLOW}CC` : undefined,
    height: diameter,
    left: x - diameter / 2,
    top: y + drop - diameter / 2,
    width: diameter,
  });

  // Placed inside the disc, so top is a fraction of the disc's diameter, not of the frame.
  const pupil = (diameter: number, top: number) => {
    const size = 0.62 * diameter;
    const place = {
      borderRadius: size / 2,
      height: size,
      left: (diameter - size) / 2,
      top: top * diameter,
      width: size,
    };
    return <View style={[styles.part, styles.pupil, place]} />;
  };

  function draw() {
    // With a side of 20 the disc is 16.8 wide and sits 4.8 above the centre, its pupil close to
    // the upper edge.
    if (face === "up")
      return <View style={[styles.part, disc(0.84 * side, -0.24 * side)]}>{pupil(0.84 * side, 0.04)}</View>;
    if (face === "smile") {
      // At least 1.5, or the arc would fade away in a small portrait. It has no bottom border,
      // which leaves the arch open below.
      const stroke = Math.max(1.5, 0.2 * side);
      const arc = {
        borderLeftWidth: stroke,
        borderRightWidth: stroke,
        borderTopWidth: stroke,
        borderTopLeftRadius: 0.48 * side,
        borderTopRightRadius: 0.48 * side,
        height: 0.48 * side,
        left: x - 0.48 * side,
        top: y - 0.3072 * side,
        width: 0.96 * side,
      };
      return <View style={[styles.part, arc, styles.arc]} />;
    }
    const diameter = 0.9 * side;
    // Reaches from 0.42 above the disc to 0.3 into it. The extra width keeps its ends out of sight
    // when it is tilted, and the tilt lowers the outer end of either eye.
    const lid = {
      backgroundColor: skin,
      height: 0.72 * diameter,
      left: -0.2 * diameter,
      top: -0.42 * diameter,
      transform: [{ rotate: outer === "left" ? "-18deg" : "18deg" }],
      width: 1.4 * diameter,
    };
    // The disc must clip, or the lid would lie over the face around it.
    return (
      <View style={[styles.part, styles.clipped, disc(diameter, 0.06 * side)]}>
        {pupil(diameter, 0.26)}
        <View style={[styles.part, lid]} />
      </View>
    );
  }

  return (
    <>
      <View style={[styles.part, cover, { backgroundColor: skin, borderRadius: cover.width / 2 }]} />
      {draw()}
    </>
  );
}

const styles = StyleSheet.create({
  part: { pointerEvents: "none", position: "absolute" },
  arc: { borderColor: EYE_INK },
  pupil: { backgroundColor: EYE_INK },
  clipped: { overflow: "hidden" },
});
