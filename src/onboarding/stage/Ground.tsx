import { Image } from "expo-image";
import { StyleSheet } from "react-native";
import groundPicture from "@assets/images/onboarding-conversation-ground.jpg";
import { useWholeWindow } from "@/platform/keyboard";
import { conversationGround } from "./conversationGeometry";

/** The islet at first light. It fills the window, and its grass lies at `feetY`. */
export function Ground({ feetY }: { feetY: number }) {
  const { width, height } = useWholeWindow();
  return (
    <Image
      accessibilityLabel=""
      aria-hidden
      contentFit="fill"
      loading="eager"
      source={groundPicture}
      style={[styles.ground, conversationGround({ windowWidth: width, windowHeight: height, feetY })]}
      transition={0}
    />
  );
}

const styles = StyleSheet.create({ ground: { pointerEvents: "none", position: "absolute" } });
