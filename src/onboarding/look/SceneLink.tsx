/*
 * Draws a text-only button for the lesser choice in a scene, with a dark glow behind the letters
 * to keep them readable over a picture.
 */
import { Pressable, StyleSheet } from "react-native";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { onboardingSceneColors as colors, sceneTextGlow } from "./sceneColors";

interface Props {
  label: string;
  onPress: () => void;
  disabled?: boolean;
}

/** The quiet way on, under a scene's action. */
export function SceneLink({ label, onPress, disabled = false }: Props) {
  // Pressed and disabled look the same, both faded to 0.55. No `aria-label` is needed, since the
  // visible text already names the button.
  return (
    <Pressable
      role="button"
      disabled={disabled}
      onPress={() => onPress()}
      style={({ pressed }) => [styles.link, (pressed || disabled) && styles.faded]}
    >
      <AppText style={styles.label}>{label}</AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: {
    alignSelf: "center",
    borderRadius: radius.pill,
    justifyContent: "center",
    minHeight: touchTarget,
    paddingHorizontal: space.md,
  },
  faded: { opacity: 0.55 },
  label: {
    ...sceneTextGlow(8),
    color: colors.inkQuiet,
    fontFamily: fontFamilies.medium,
    fontSize: 15,
    lineHeight: 22,
    textAlign: "center",
  },
});
