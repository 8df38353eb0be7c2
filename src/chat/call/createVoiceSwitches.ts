import type { OnVoiceEvent } from "./voiceTransport";

export const LEVELS_INTERVAL_MS = 200;

const SPEECH_LEVEL = 0.025;
/** For so long after an interruption, the microphone may still hear the companion himself. */
const ECHO_MS = 400;

interface Line {
  setMicrophone(on: boolean): void;
  setOutput(on: boolean): void;
  emit: OnVoiceEvent;
}

/** What both transports do alike: muting, interrupting, and letting the companion back in once the user speaks. */
export function createVoiceSwitches({ setMicrophone, setOutput, emit }: Line) {
  let isMuted = true;
  let interruptedAt: number | null = null;

  function resumeOutput() {
    interruptedAt = null;
    setOutput(true);
  }

  function noteUserSpeech() {
    if (interruptedAt !== null && !isMuted && Date.now() - interruptedAt > ECHO_MS) resumeOutput();
  }

  return {
    isMuted: () => isMuted,
    isInterrupted: () => interruptedAt !== null,
    mute(on: boolean) {
      isMuted = on;
      setMicrophone(!on);
    },
    interrupt() {
      interruptedAt = Date.now();
      setOutput(false);
      emit({ type: "output_audio_buffer.stopped" });
    },
    resumeOutput,
    noteUserSpeech,
    reportLevels(input: number, output: number) {
      const outputLevel = interruptedAt === null ? output : 0;
      emit({ type: "wyla.audio.levels", inputLevel: isMuted ? 0 : input, outputLevel });
      if (input > SPEECH_LEVEL) noteUserSpeech();
    },
  };
}
