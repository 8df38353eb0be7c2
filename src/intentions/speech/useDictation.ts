import { useEffect, useEffectEvent, useRef, useState } from "react";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import {
  createIntentionSpeechSession,
  IDLE_SPEECH,
  type IntentionSpeechSession,
  type SpeechMode,
  type SpeechSessionState,
  type VoiceError,
} from "./intentionSpeechSession";
import { appendVoiceText, INTENTION_MAX_LENGTH } from "./voiceText";

interface Options {
  /** The field is shown and can be edited. */
  enabled: boolean;
  value: string;
  onChangeText: (text: string) => void;
  onStart?: () => void;
  /** Nothing more will be heard. */
  onEnd?: () => void;
  maxLength?: number;
  mode?: SpeechMode;
}

export interface Dictation {
  phase: SpeechSessionState["phase"];
  /** Begins or ends listening; does nothing while either is under way. */
  toggle: () => void;
  notice: VoiceError | null;
  dismissNotice: () => void;
}

/** Lets the user speak into a text field: what is heard follows the text that stood there. */
export function useDictation({
  enabled,
  value,
  onChangeText,
  onStart,
  onEnd,
  maxLength = INTENTION_MAX_LENGTH,
  mode,
}: Options): Dictation {
  const [phase, setPhase] = useState(IDLE_SPEECH.phase);
  const [notice, setNotice] = useState<VoiceError | null>(null);
  const session = useRef<IntentionSpeechSession>(null);
  const textBefore = useRef("");

  const write = useEffectEvent((transcript: string) => {
    onChangeText(appendVoiceText(textBefore.current, transcript, maxLength));
  });

  const end = useEffectEvent(() => onEnd?.());

  useEffect(() => {
    if (!enabled) return;
    let last = IDLE_SPEECH;
    const created = createIntentionSpeechSession((state) => {
      setPhase(state.phase);
      if (state.transcript && state.transcript !== last.transcript) write(state.transcript);
      // A second failed start tells the same again.
      if (state.error && (state.error !== last.error || last.phase === "ready")) setNotice(state.error);
      if (state.phase === "ready" && last.phase !== "ready") end();
      last = state;
    }, mode);
    session.current = created;
    return () => {
      created.dispose();
      session.current = null;
      setPhase(IDLE_SPEECH.phase);
    };
  }, [enabled, mode]);

  function toggle() {
    if (!session.current) return;
    selectionFeedback();
    setNotice(null);
    if (phase === "listening") {
      session.current.stop();
    } else if (phase === "ready") {
      textBefore.current = value;
      onStart?.();
      session.current.start();
    }
  }

  return { phase, toggle, notice, dismissNotice: () => setNotice(null) };
}
