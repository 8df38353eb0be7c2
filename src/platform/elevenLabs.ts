import type { VoiceConversation } from "@elevenlabs/client";
import { loadWebRtc } from "./webRtc";

export type Conversation = Pick<
  VoiceConversation,
  "endSession" | "setMicMuted" | "setVolume" | "getInputVolume" | "getOutputVolume"
>;

export type ConversationOptions = Parameters<typeof VoiceConversation.startSession>[0];

export interface ElevenLabs {
  startSession(options: ConversationOptions): Promise<Conversation>;
  /** The client starts the phone's voice session by itself, and leaves it on when it cannot connect. */
  stopAudioSession(): Promise<void>;
}

/** Null in a build without the native modules. */
export async function loadElevenLabs(): Promise<ElevenLabs | null> {
  const webRtc = await loadWebRtc();
  if (!webRtc) return null;
  const { URL, URLSearchParams } = globalThis;
  // It gives the client the phone's WebRTC, and the whole app a poorer `URL`, which is taken back.
  await import("@elevenlabs/react-native");
  Object.assign(globalThis, { URL, URLSearchParams });
  const client = await import("@elevenlabs/client");
  return {
    startSession: (options) => client.VoiceConversation.startSession(options),
    stopAudioSession: webRtc.stopAudioSession,
  };
}
