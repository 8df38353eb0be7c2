import { Image, type ImageStyle } from "expo-image";
import type { StyleProp } from "react-native";

export interface TintedPictureProps {
  source: number;
  /** Without one the picture keeps its own colours. */
  tint?: string;
  style: StyleProp<ImageStyle>;
}

/** A bundled shape in one colour, stretched to its box. It says nothing to a screen reader. */
export function TintedPicture({ source, tint, style }: TintedPictureProps) {
  return (
    <Image
      accessible={false}
      contentFit="fill"
      source={source}
      style={style}
      tintColor={tint}
      transition={0}
    />
  );
}
