import { Image } from "expo-image";
import { StyleSheet, View } from "react-native";
import { radius } from "@/core/look/theme";

/** Wyla's face, as the icon of a row that leads to him. */
export function WylaPortraitIcon() {
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.frame}>
      <Image
        contentFit="cover"
        source={require("@assets/images/readiness/companion-badge.png")}
        style={StyleSheet.absoluteFill}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { borderRadius: radius.control, height: 36, overflow: "hidden", width: 36 },
});
