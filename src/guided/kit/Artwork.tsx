/*
 * Shows a picture, or an icon when there is no address or the picture failed to load. A failure is
 * remembered together with the address and the catalog it happened under.
 */
import { Image } from "expo-image";
import { useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { useGuidedContentCatalog } from "@/guided/GuidedContentProvider";

interface Props {
  url: string | null;
  /** Stands in for a picture that is missing or cannot be had. */
  icon: string;
  iconSize: number;
  style: StyleProp<ViewStyle>;
}

export function Artwork({ url, icon, iconSize, style }: Props) {
  const { colors } = useTheme();
  // Every refresh that succeeds brings another catalog, and with it another try.
  const catalog = useGuidedContentCatalog((view) => view.catalog);
  const [failure, setFailure] = useState({ url: null as string | null, catalog });
  // Worked out anew at each render, so nothing has to be reset: another address or another catalog
  // object no longer matches the stored failure, and the picture is tried again. The catalog is
  // compared by identity, not by content.
  const hasFailed = failure.url === url && failure.catalog === catalog;
  return (
    <View aria-hidden style={[styles.frame, { backgroundColor: colors.primaryContainer }, style]}>
      {url && !hasFailed ? (
        <Image
          contentFit="cover"
          onError={() => setFailure({ url, catalog })}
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
