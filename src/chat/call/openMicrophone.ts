/*
 * Starts the audio session, then the microphone, each under its own time limit. At any moment
 * `undoLateAnswer` belongs to the step being waited for, so a step that answers after its limit is
 * still undone.
 */
import { NATIVE_PERMISSION_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import type { VoiceStream, WebRtc } from "@/platform/webRtc";
import { claimVoiceSession } from "./claimVoiceSession";
import { microphoneFailure } from "./ensureMicrophone";

const SESSION_LIMIT_MS = 10_000;

/** Android's stack knows only the last three. */
const CLEAN_SPEECH = {
  echoCancellation: true,
  noiseSuppression: true,
  autoGainControl: true,
  googEchoCancellation: true,
  googNoiseSuppression: true,
  googAutoGainControl: true,
};

/** Starts the voice session and the microphone. After a failure neither is on, even if it answers late. */
export async function openMicrophone(webRtc: WebRtc) {
  // Claimed before the start, so that the failure path can always leave the session.
  const leaveSession = claimVoiceSession(webRtc);
  let undoLateAnswer: (() => Promise<unknown>) | undefined;
  try {
    const starting = webRtc.startAudioSession();
    undoLateAnswer = () => starting.then(leaveSession);
    await waitForNativeOperation(starting, { timeoutMs: SESSION_LIMIT_MS });

    const opening = webRtc.getUserMedia({ audio: CLEAN_SPEECH, video: false });
    // Replaces the earlier undo: the session has started by now, and only the stream can still
    // come late.
    undoLateAnswer = () => opening.then(stopStream);
    const stream = await waitForNativeOperation(opening, { timeoutMs: NATIVE_PERMISSION_TIMEOUT_MS });
    return { stream, leaveSession };
  } catch (error) {
    // Not awaited, because a hanging step may never answer and the caller needs its error now.
    undoLateAnswer?.().catch(() => undefined);
    await leaveSession().catch(() => undefined);
    throw microphoneFailure(error);
  }
}

export function stopStream(stream: VoiceStream): void {
  for (const track of stream.getTracks()) track.stop();
  stream.release?.();
}
