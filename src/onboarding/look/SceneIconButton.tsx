/*
 * Draws an icon as a round button with the full touch target, however small the icon is, and
 * builds the mute button on top of it. Neither keeps any state of its own.
 */
import { Pressable, StyleSheet } from "react-native";
import { Icon } from "react-native-paper";
import { radius, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { onboardingSceneColors as colors } from "./sceneColors";

interface Props {
  icon: string;
  size: number;
  /**
   * The icon carries no text, so this is the only name a screen reader has for the button.
   */
  label: string;
  onPress: () => void;
  disabled?: boolean;
}

/** A bare icon in a scene's header. */
export function SceneIconButton({ icon, size, label, onPress, disabled = false }: Props) {
  // The wrapper keeps the press event away from a handler that declares no parameter.
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={() => onPress()}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Icon color={disabled ? colors.inkDim : colors.inkSoft} size={size} source={icon} />
    </Pressable>
  );
}

export function SceneMuteButton({ muted, onPress }: { muted: boolean; onPress: () => void }) {
  const { voiceOff, voiceOn } = appStrings.onboarding;
  // Icon and label both follow `muted`, so they change only once the parent has flipped it after a
  // press.
  return (
    <SceneIconButton
      icon={muted ? "volume-off" : "volume-high"}
      label={muted ? voiceOff : voiceOn}
      onPress={onPress}
      size={22}
    />
  );
}

const styles = StyleSheet.create({
  button: {
    alignItems: "center",
    borderRadius: radius.pill,
    height: touchTarget,
    justifyContent: "center",
    width: touchTarget,
  },
  pressed: { backgroundColor: colors.pillPressed },
});
