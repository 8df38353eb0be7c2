/*
 * Checks the service's answers to a start before the call relies on them. Missing or malformed
 * essentials throw, while the speech settings are optional and are brought into range.
 */
import { clamp } from "@/core/clamp";
import { asFields, asFinite, asString } from "@/core/parse";
import type { SpeechSettings } from "./voiceTransport";

export interface ElevenLabsStart {
  provider: "elevenlabs";
  id: string;
  remaining: number;
  token: string;
  voiceId: string;
  tts: SpeechSettings;
}

/**
 * Name, least and most allowed value.
 */
const SPEECH_RANGES = [
  ["speed", 0.7, 1.2],
  ["stability", 0, 1],
  ["similarityBoost", 0, 1],
] as const;

/** Of the wallet as the service sent it. */
export function prefersElevenLabs(wallet: unknown): boolean {
  return asFields(wallet)?.voice === "elevenlabs";
}

/** The answer to a start that asked for that voice. With "openai" the service wants a WebRTC offer instead. */
export function parseVoiceStart(answer: unknown): ElevenLabsStart | { provider: "openai" } {
  const fields = asFields(answer) ?? fail("start answer must be an object");
  if (fields.provider === "openai") return { provider: "openai" };
  // `fail` returns `never`, so below this line the provider is known to be "elevenlabs".
  if (fields.provider !== "elevenlabs") fail("unknown voice provider");
  // `||` refuses an empty id as well; `remaining` uses `??`, so that 0 is accepted.
  const id = asString(fields.id) || fail("session id missing");
  const remaining = asFinite(fields.remaining) ?? fail("remaining must be a number");
  const conversation = asFields(fields.conversation) ?? {};
  const token = asString(conversation.token) || fail("conversation token missing");
  const voiceId = asString(conversation.voiceId) ?? "";
  // Exactly 20 letters or digits; a missing id has become "" and fails here too.
  if (!/^[A-Za-z0-9]{20}$/.test(voiceId)) fail("voice id malformed");

  const tts: SpeechSettings = {};
  for (const [name, least, most] of SPEECH_RANGES) {
    const value = asFinite(asFields(conversation.tts)?.[name]);
    // A speed of 1.5 becomes 1.2. A value that is not a finite number stays unset instead of
    // getting a default.
    if (value !== null) tts[name] = clamp(value, least, most);
  }
  return { provider: "elevenlabs", id, remaining, token, voiceId, tts };
}

/** The answer to a start that sent an offer. */
export function parseLiveStart(answer: unknown): { id: string; sdp: string } {
  const { id, sdp } = asFields(answer) ?? {};
  return { id: asString(id) || fail("session id missing"), sdp: asString(sdp) || fail("sdp answer missing") };
}

function fail(message: string): never {
  throw new Error(message);
}
