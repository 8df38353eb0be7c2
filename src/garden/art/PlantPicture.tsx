import { Image, type ImageProps } from "expo-image";
import { StyleSheet } from "react-native";

/** Fills its parent, and is there at once: a fade or a late load would show as a blink. */
export function PlantPicture({ style, ...rest }: ImageProps) {
  return (
    <Image
      accessibilityLabel=""
      accessible={false}
      contentFit="fill"
      draggable={false}
      loading="eager"
      transition={0}
      {...rest}
      style={[StyleSheet.absoluteFill, style]}
    />
  );
}
