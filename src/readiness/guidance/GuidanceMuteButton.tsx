import { IconButton } from "react-native-paper";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.mentalExercises.guidance;

export function GuidanceMuteButton({
  muted,
  onPress,
  color,
  disabled,
}: {
  muted: boolean;
  onPress(): void;
  color?: string;
  disabled?: boolean;
}) {
  return (
    <IconButton
      accessibilityLabel={muted ? texts.unmute : texts.mute}
      disabled={disabled}
      icon={muted ? "volume-off" : "volume-high"}
      iconColor={color}
      onPress={onPress}
      style={{ margin: 0 }}
    />
  );
}
