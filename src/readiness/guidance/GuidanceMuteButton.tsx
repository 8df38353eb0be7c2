import { IconButton } from "react-native-paper";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.mentalExercises.guidance;

export function GuidanceMuteButton({
  muted,
  onPress,
  color,
}: {
  muted: boolean;
  onPress(): void;
  color?: string;
}) {
  return (
    <IconButton
      accessibilityLabel={muted ? texts.unmute : texts.mute}
      icon={muted ? "volume-off" : "volume-high"}
      iconColor={color}
      onPress={onPress}
      style={{ margin: 0 }}
    />
  );
}
