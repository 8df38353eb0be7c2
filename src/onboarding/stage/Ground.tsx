import { Image } from "expo-image";
import { StyleSheet, View } from "react-native";
import { useWholeWindow } from "@/platform/keyboard";
import groundPicture from "@assets/images/onboarding-conversation-ground.jpg";
import { conversationGround } from "./conversationGeometry";

/** The islet at first light. It fills the window, and its grass lies at `feetY`. */
export function Ground({ feetY }: { feetY: number }) {
  const { width, height } = useWholeWindow();
  return (
    // Clipped here: a browser would scroll a clipping frame that holds buttons.
    <View aria-hidden style={styles.window}>
      <Image
        accessibilityLabel=""
        contentFit="fill"
        loading="eager"
        source={groundPicture}
        style={[styles.ground, conversationGround({ windowWidth: width, windowHeight: height, feetY })]}
        transition={0}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  window: { ...StyleSheet.absoluteFill, overflow: "hidden", pointerEvents: "none" },
  ground: { position: "absolute" },
});
