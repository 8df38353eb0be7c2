/*
 * Turns a spot and a few flags into an animated picture. One pose is built for peeking at a side
 * edge and another for standing, and both are driven by the owner's `entrance` value and an eased
 * lean kept here. The picture takes no touches itself: FloatingCompanion lays pressable zones over
 * it and passes the press back as `isPressed`.
 */
import { useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { CompanionPortrait } from "@/companion/portrait/CompanionPortrait";
import { between, useEased } from "@/companion/portrait/motions";
import { peekingArtwork, standingArtwork } from "@/companion/portrait/stillArtworks";
import { motion } from "@/core/look/theme";
import type { CompanionSpot } from "./companionSpot";

interface Props {
  spot: CompanionSpot;
  active: boolean;
  acknowledged?: number;
  speaking: boolean;
  isCalm: boolean;
  isInviting: boolean;
  isPressed: boolean;
  isTalking: boolean;
  still: boolean;
  /** 0 while he is away, 1 when he has come. */
  entrance: Animated.Value;
  /** Where his head is while he moves along the edge; without it he is at his spot. */
  movingTop: Animated.Value | null;
}

/** Wyla's picture: standing, or held fast to the window's edge. */
export function FigurePicture(props: Props) {
  const { entrance, still, isTalking } = props;
  const { side, picture, head } = props.spot;
  const [hasPicture, setHasPicture] = useState(false);
  // Talk makes him lean only at an edge; standing, he reacts to a press alone.
  const isLeaning = props.isPressed || (side !== null && isTalking);
  const leaning = useEased(Number(isLeaning), still ? 0 : motion.quick);
  const inward = side === "right" ? -1 : 1;
  // At an edge he turns about his outer lower corner. With a height of 200, the top of his outer
  // side tips inward by 200 * 1.1 * sin 2.5°, about 9.6 pixels, and the shift of 0.045 * 200 = 9
  // takes nearly all of it back, so he stays at the edge.
  const pose = side
    ? {
        transformOrigin: [side === "left" ? 0 : picture.width, picture.height, 0],
        transform: [
          { translateY: props.movingTop ?? picture.y },
          { translateX: between(entrance, still ? 0 : -inward * picture.width, 0) },
          { translateX: between(leaning, 0, -inward * 0.045 * picture.height) },
          { scale: between(leaning, 1, 1.1) },
          { rotate: between(leaning, "0deg", `${inward * 2.5}deg`) },
        ],
      }
    : {
        transformOrigin: [picture.width / 2, picture.height, 0],
        transform: [
          { translateY: picture.y },
          { scale: between(entrance, still ? 1 : 0.86, 1) },
          { scale: between(leaning, 1, 0.96) },
        ],
      };
  // No `top` here: the style pins it to 0 and `translateY` alone sets the height, so `movingTop`
  // can drive it.
  const place = { left: picture.x, width: picture.width, height: picture.height };
  return (
    <Animated.View style={[styles.picture, place, { opacity: entrance }, pose]}>
      <View style={side === "right" && styles.mirrored}>
        <CompanionPortrait
          acknowledged={props.acknowledged}
          active={props.active}
          artwork={side ? peekingArtwork : standingArtwork}
          calm={props.isCalm}
          onPresentationReady={setHasPicture}
          size={picture.width}
          speaking={props.speaking}
        />
        {props.isInviting && hasPicture && !isTalking ? (
          <View
            style={[styles.dot, { left: 0.8 * head.width - 4, top: head.y - picture.y + 0.06 * head.height }]}
            testID="companion-invitation"
          />
        ) : null}
      </View>
    </Animated.View>
  );
}

/**
 * The dot's `left` subtracts 4, half its width, so change both together.
 */
const styles = StyleSheet.create({
  picture: { pointerEvents: "none", position: "absolute", top: 0 },
  mirrored: { transform: [{ scaleX: -1 }] },
  dot: {
    backgroundColor: "#E9B949",
    borderColor: "#FFFFFF",
    borderRadius: 4,
    borderWidth: 1,
    height: 8,
    position: "absolute",
    width: 8,
  },
});
