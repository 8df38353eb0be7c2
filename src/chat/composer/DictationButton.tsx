/*
 * Runs dictation into whichever text the composer field currently stands for, and copies its phase
 * and notice into the composer state. Other parts of the composer read them there, to hold back
 * sending or to show a status line.
 */
import { useEffect } from "react";
import { isLocked } from "@/chat/cards/cardsTask";
import { useChat, useChatRule } from "@/chat/host/ChatContext";
import { changeFields } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { useDictation } from "@/intentions/speech/useDictation";
import { useComposerField } from "./composerField";
import { RoundButton } from "./RoundButton";

/** The dictation lives as long as its button: a closed chat holds no microphone. */
export function DictationButton() {
  const { engine, composer } = useChat();
  const { value, onChangeText, maxLength = Infinity } = useComposerField();
  const isHeld = useChatRule(({ flow }) => engine.state.get().busy || isLocked(flow.state.get()));
  const { phase, notice, toggle } = useDictation({
    enabled: true,
    mode: "dictation",
    value,
    onChangeText,
    maxLength,
    onStart: () => engine.state.get().page?.stop(),
  });
  // The cleanup matters most on unmount: without it the composer would stay in the phase
  // "listening", with its send button gone.
  useEffect(() => {
    changeFields(composer, { dictation: phase, dictationProblem: notice });
    return () => changeFields(composer, { dictation: "ready", dictationProblem: null });
  }, [composer, notice, phase]);

  // While listening the button always works, even if the chat has become busy, since it is the way
  // to stop.
  const isListening = phase === "listening";
  return (
    <RoundButton
      busy={phase !== "ready"}
      disabled={!isListening && (isHeld || phase !== "ready")}
      icon={isListening ? "stop" : "microphone-outline"}
      label={isListening ? appStrings.intentions.voice.stop : appStrings.smartWyla.dictate}
      look={isListening ? "filled" : "plain"}
      onPress={toggle}
    />
  );
}
