import { Image } from "expo-image";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import { ICON_WELL_SIZE } from "@/core/kit/SettingsIconWell";
import { colorChannels, luminance } from "@/core/look/luminance";
import { radius } from "@/core/look/theme";

/** The room chooses its colour; on one above this, white is lost. */
const LIGHT_COLOR = 0.36;

interface Props {
  color: string;
  imageUrl: string | null;
  /** Stands on the colour where there is no picture. */
  icon: string;
}

/** A room's own scene, in place of its icon. */
export function SceneMark({ color, imageUrl, icon }: Props) {
  const [failedUrl, setFailedUrl] = useState<string | null>(null);
  return (
    <View aria-hidden style={[styles.mark, { backgroundColor: color }]}>
      {imageUrl && imageUrl !== failedUrl ? (
        <Image
          contentFit="cover"
          onError={() => setFailedUrl(imageUrl)}
          source={{ uri: imageUrl }}
          style={StyleSheet.absoluteFill}
          transition={0}
        />
      ) : (
        <Icon
          color={luminance(colorChannels(color)) > LIGHT_COLOR ? "#1F2A26" : "#FFFFFF"}
          size={20}
          source={icon}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  mark: {
    alignItems: "center",
    borderRadius: radius.control,
    height: ICON_WELL_SIZE,
    justifyContent: "center",
    overflow: "hidden",
    width: ICON_WELL_SIZE,
  },
});
