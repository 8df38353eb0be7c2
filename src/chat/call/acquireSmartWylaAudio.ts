import { acquireReadinessAudio, CONVERSATION_AUDIO_PRIORITY } from "@/companion/voice/readinessAudioLock";

/** Silences every other voice for a call. Null while a recitation plays; `stop` is called when one starts. */
export function acquireSmartWylaAudio(stop: () => void): (() => void) | null {
  return acquireReadinessAudio(CONVERSATION_AUDIO_PRIORITY, stop);
}
