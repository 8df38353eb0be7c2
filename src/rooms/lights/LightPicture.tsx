import { StyleSheet } from "react-native";
import { TintedPicture, type TintedPictureProps } from "@/platform/view/TintedPicture";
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
  style?: TintedPictureProps["style"];
}

/** One of the shapes that lights are made of, stretched to its box. */
export function LightPicture({ picture, tint, style = StyleSheet.absoluteFill }: Props) {
  return <TintedPicture source={pictures[picture]} style={style} tint={tint} />;
}

/** The style of a box round a centre. */
export function boxAt(x: number, y: number, width: number, height = width) {
  return { position: "absolute", left: x - width / 2, top: y - height / 2, width, height } as const;
}
