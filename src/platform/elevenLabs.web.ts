import type { ElevenLabs } from "./elevenLabs";

export async function loadElevenLabs(): Promise<ElevenLabs | null> {
  const client = await import("@elevenlabs/client");
  return {
    startSession: (options) => client.VoiceConversation.startSession(options),
    stopAudioSession: async () => {},
  };
}
