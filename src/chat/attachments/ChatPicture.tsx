import { Image, type ImageProps } from "expo-image";
import { usePlayable } from "@/core/media/usePlayable";

interface Props {
  /** A data URL, or the file of a picture that was kept. */
  uri: string;
  label?: string;
  fit?: "cover" | "contain";
  style?: ImageProps["style"];
}

export function ChatPicture({ uri, label, fit = "cover", style }: Props) {
  const isFile = uri.startsWith("file://");
  const opened = usePlayable(isFile ? uri : null);
  return (
    <Image
      source={isFile ? opened : uri}
      contentFit={fit}
      transition={0}
      // Nothing here comes from the network, and a kept file's name may be used again.
      cachePolicy="none"
      draggable={false}
      accessible={label !== undefined}
      accessibilityLabel={label}
      accessibilityIgnoresInvertColors
      style={style}
    />
  );
}
