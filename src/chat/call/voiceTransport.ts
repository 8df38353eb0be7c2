import type { Fields } from "@/core/parse";

/** What the service says on the call's channel, unchecked but for its type, and what a transport measures. */
export type VoiceEvent = Fields & { type: string };

export type OnVoiceEvent = (event: VoiceEvent) => void;

/** The sound of one call. Its microphone is muted at first; after `close` it reports nothing. */
export interface VoiceTransport {
  mute(on: boolean): void;
  /** Silences the companion until the user speaks again. */
  interrupt(): void;
  resumeOutput(): void;
  /** Every later call gets the first one's answer. */
  close(): Promise<void>;
}

export interface WebRtcTransport extends VoiceTransport {
  /** With all its candidates. */
  offer(): Promise<string>;
  /** Resolves once the session has started. */
  answer(sdp: string): Promise<void>;
}

export interface SpeechSettings {
  speed?: number;
  stability?: number;
  similarityBoost?: number;
}

export interface ElevenLabsTransport extends VoiceTransport {
  connect(conversationToken: string, voiceId: string, tts?: SpeechSettings): Promise<void>;
}
