/*
 * Draws one icon button that starts and stops dictation. It holds no state: the phase from the
 * dictation hook picks icon and label, and presses go back through toggle.
 */
import { IconButton, useTheme } from "react-native-paper";
import { touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { Dictation } from "./useDictation";

const texts = appStrings.intentions.voice;

interface Props extends Pick<Dictation, "phase" | "toggle"> {
  disabled?: boolean;
  color?: string;
}

export function DictationButton({ phase, toggle, disabled = false, color }: Props) {
  const { colors } = useTheme();
  // One toggle serves both directions, so the button is blocked while dictation is preparing or
  // finishing and a press cannot land between two states.
  const isListening = phase === "listening";
  return (
    <IconButton
      icon={isListening ? "stop-circle-outline" : "microphone-outline"}
      size={22}
      iconColor={color ?? colors.primary}
      accessibilityLabel={isListening ? texts.stop : texts.open}
      disabled={disabled || phase === "preparing" || phase === "finishing"}
      onPress={toggle}
      style={{ height: touchTarget, margin: 0, opacity: isListening ? 1 : 0.85, width: touchTarget }}
    />
  );
}
