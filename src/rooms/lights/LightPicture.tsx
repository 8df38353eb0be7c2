import { Image, type ImageStyle } from "expo-image";
import { type StyleProp, StyleSheet } from "react-native";
import core from "@assets/images/lake-core.png";
import glow from "@assets/images/lake-glow.png";
import horizon from "@assets/images/lake-horizon.png";
import reflection from "@assets/images/lake-reflection.png";
import ripple from "@assets/images/lake-ripple.png";

const pictures = { core, glow, horizon, reflection, ripple };

interface Props {
  picture: keyof typeof pictures;
  tint?: string;
  /** Without one it fills its parent. */
  style?: StyleProp<ImageStyle>;
}

/** One of the shapes that lights are made of, stretched to its box. */
export function LightPicture({ picture, tint, style = StyleSheet.absoluteFill }: Props) {
  return (
    <Image
      accessibilityLabel=""
      contentFit="fill"
      source={pictures[picture]}
      style={style}
      tintColor={tint}
      transition={0}
    />
  );
}

/** The style of a box round a centre. */
export function boxAt(x: number, y: number, width: number, height = width) {
  return { position: "absolute", left: x - width / 2, top: y - height / 2, width, height } as const;
}
