import { useSignal } from "@/core/state/signal";
import { type ClipSource, isSpoken } from "./clip";
import { deviceVoiceId } from "./deviceVoice";

type Line = { source: ClipSource | null };

/**
 * Whether the line can be heard on this device; where not, show its text. The device's voice never
 * starts by itself, so an `automatic` line needs a recording. The mute switch is not asked here.
 */
export function canSound({ source }: Line, automatic = false): boolean {
  if (source === null) return false;
  return !isSpoken(source) || (!automatic && deviceVoiceId.get() !== null);
}

export function useCanSound(line: Line | null, automatic = false): boolean {
  return useSignal(deviceVoiceId, () => line !== null && canSound(line, automatic));
}
