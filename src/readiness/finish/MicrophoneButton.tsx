/*
 * Renders the button that starts and stops dictation, drawn wholly from the phase it is given. It
 * holds no state of its own: a touch calls `toggle`, and the new phase changes icon, label and
 * colours.
 */
import { StyleSheet } from "react-native";
import { IconButton } from "react-native-paper";
import { touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { Dictation } from "@/intentions/speech/useDictation";

const texts = appStrings.intentions.voice;

interface Props {
  dictation: Dictation;
  disabled: boolean;
  /** At rest it has the colour of the icon; while it listens it looks like the filled button. */
  colors: { icon: string; button: string; buttonText: string };
}

export function MicrophoneButton({ dictation: { phase, toggle }, disabled, colors }: Props) {
  const isListening = phase === "listening";
  // While dictation prepares or finishes, a touch is refused; while it listens, the button is busy
  // but stays enabled, as it is the way to stop.
  return (
    <IconButton
      accessibilityLabel={isListening ? texts.stop : texts.open}
      aria-busy={phase !== "ready"}
      containerColor={isListening ? colors.button : undefined}
      disabled={disabled || phase === "preparing" || phase === "finishing"}
      icon={isListening ? "stop" : "microphone-outline"}
      iconColor={isListening ? colors.buttonText : colors.icon}
      onPress={toggle}
      size={20}
      style={styles.button}
    />
  );
}

const styles = StyleSheet.create({
  button: { borderRadius: touchTarget / 2, height: touchTarget, margin: 0, width: touchTarget },
});
