/*
 * Renders the mute switch for spoken guidance. The parent holds `muted`; icon and label follow it,
 * the label naming what a touch will do, and the touch handler is wrapped by `useSingleTap`.
 */
import { IconButton } from "react-native-paper";
import { useSingleTap } from "@/core/kit/useSingleTap";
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
  const once = useSingleTap();
  return (
    <IconButton
      accessibilityLabel={muted ? texts.unmute : texts.mute}
      disabled={disabled}
      icon={muted ? "volume-off" : "volume-high"}
      iconColor={color}
      onPress={once(onPress)}
      style={{ margin: 0 }}
    />
  );
}
