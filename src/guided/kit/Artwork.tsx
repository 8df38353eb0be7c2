import { Image } from "expo-image";
import { useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, useTheme } from "react-native-paper";

interface Props {
  url: string | null;
  /** Stands in for a picture that is missing or cannot be had. */
  icon: string;
  iconSize: number;
  style: StyleProp<ViewStyle>;
}

export function Artwork({ url, icon, iconSize, style }: Props) {
  const { colors } = useTheme();
  const [failedUrl, setFailedUrl] = useState<string | null>(null);
  return (
    <View aria-hidden style={[styles.frame, { backgroundColor: colors.primaryContainer }, style]}>
      {url && url !== failedUrl ? (
        <Image
          contentFit="cover"
          onError={() => setFailedUrl(url)}
          source={{ uri: url }}
          style={StyleSheet.absoluteFill}
          transition={0}
        />
      ) : (
        <Icon color={colors.primary} size={iconSize} source={icon} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { alignItems: "center", justifyContent: "center", overflow: "hidden" },
});
