/*
 * Derives the companion's look from the state of a conversation by plain functions that keep
 * nothing between calls. The conversation is first reduced to one aura; aura and mood then give
 * the expression and, together with the voice levels, the light of the eyes. The face by the pot
 * uses the same path during a conversation and a reduced one outside it.
 */
import { clamp } from "@/core/clamp";

export type WylaAura =
  | "off"
  | "dormant"
  | "awake"
  | "speaking"
  | "thinking"
  | "preparing"
  | "listening"
  | "waiting";
export type WylaExpression = "open" | "up" | "smile" | "sorry";

/** The numbers go from 0 to 1. */
export interface EyeLight {
  glow: number;
  /** What the loudness of a voice adds. */
  voice: number;
  pulse: "none" | "slow" | "speech";
  wide: number;
}

interface Mood {
  glad?: boolean;
  troubled?: boolean;
}

interface Levels {
  /** Of the microphone. */
  input: number;
  /** Of his voice; absent where it is not measured. */
  output?: number | null;
}

interface Conversation {
  enabled: boolean;
  engaged: boolean;
  status: string;
  /** Present while he waits for a follow-up. */
  followUp?: unknown;
  resting: boolean;
  introducing: boolean;
  microphoneOpen?: boolean;
}

export function wylaAuraState(conversation: Conversation): WylaAura {
  // An absent microphoneOpen counts as open, so only an explicit false makes a listening companion
  // dormant.
  const { enabled, engaged, status, followUp, resting, introducing, microphoneOpen = true } = conversation;
  // The order decides: being disabled beats all else, and resting hides any status, even speaking.
  if (!enabled) return "off";
  if (!engaged) return introducing ? "awake" : "dormant";
  if (resting) return "dormant";
  if (status === "speaking" || status === "thinking") return status;
  if (status === "connecting" || status === "reconnecting") return "preparing";
  if (status !== "listening") return "awake";
  if (!microphoneOpen) return "dormant";
  // The loose comparison takes null and undefined alike as no follow-up; any other value, even 0
  // or false, means waiting.
  return followUp == null ? "listening" : "waiting";
}

export function isAwake(aura: WylaAura): boolean {
  return aura !== "off" && aura !== "dormant";
}

export function wylaExpression(aura: WylaAura, { glad, troubled }: Mood): WylaExpression {
  // Trouble comes before gladness here and in the eye light, so face and light agree when both are
  // set.
  if (troubled) return "sorry";
  if (glad) return "smile";
  return aura === "thinking" || aura === "preparing" ? "up" : "open";
}

export function wylaEyeLight(aura: WylaAura, { input, output, glad, troubled }: Levels & Mood): EyeLight {
  // Fills in a steady light without voice or pulse, so each case names only what differs.
  const light = (glow: number, rest?: Partial<EyeLight>): EyeLight => ({
    glow,
    voice: 0,
    pulse: "none",
    wide: 0,
    ...rest,
  });
  // Must come before the mood, or a glad companion would glow while switched off. Being dormant
  // does not stop the mood: glad still gives 0.6.
  if (aura === "off") return light(0);
  if (troubled) return light(0.22);
  if (glad) return light(aura === "dormant" ? 0.6 : 0.9);
  switch (aura) {
    case "dormant":
      return light(0);
    case "listening":
    case "waiting":
      // The clamp keeps a level above 1 from going past 0.5 + 0.35 = 0.85.
      return light(0.5, { voice: 0.35 * clamp(input, 0, 1), wide: 0.3 });
    case "thinking":
      return light(0.4, { pulse: "slow" });
    case "preparing":
      return light(0.3, { pulse: "slow" });
    case "speaking":
      // Without a measured loudness a pulse stands in for the voice. With one, the base is lower
      // to leave room for it: loudness 0.5 gives 0.72 + 0.14 = 0.86. A measured 0 is still a
      // measurement.
      return output == null
        ? light(0.8, { pulse: "speech", wide: 0.4 })
        : light(0.72, { voice: 0.28 * clamp(output, 0, 1), wide: 0.4 });
    case "awake":
      return light(0.55);
  }
}

/** The face by the pot: that of the conversation while there is one, otherwise lit only by a line. */
export function focusVisuals(
  state: Levels & Mood & { engaged: boolean; recordedSpeaking: boolean; aura: WylaAura },
) {
  if (state.engaged)
    return { expression: wylaExpression(state.aura, state), eyes: wylaEyeLight(state.aura, state) };
  // Neither mood nor levels are passed on, so a recorded line gives a pulsing 0.8 and silence
  // gives 0.
  const eyes = wylaEyeLight(state.recordedSpeaking ? "speaking" : "dormant", { input: 0 });
  return { expression: "open" as WylaExpression, eyes };
}

/** When a person should rather sleep. */
export function isLateNight(date: Date): boolean {
  // The night spans midnight, hence two tests joined by "or". Hours are in the device's local
  // time; 4:59 still counts, 5:00 does not.
  return date.getHours() === 23 || date.getHours() < 5;
}
