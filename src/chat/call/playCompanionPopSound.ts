import { isReadinessAudioBusy } from "@/companion/voice/readinessAudioLock";
import { getAppActivity } from "@/platform/appState";
import { playPop, POP_SOUNDS } from "@/readiness/guidance/playPop";
import { isAudioCaptureActive } from "@/sound/session/audioSession";

export const COMPANION_POP_INTERVAL_MS = 30_000;

let lastPopAt: number | null = null;
let variant = -1;

const maySound = () => getAppActivity() === "active" && !isAudioCaptureActive() && !isReadinessAudioBusy();

/** Tells that a call has closed by itself. It stays silent until the microphone has been given back. */
export function playCompanionPopSound(): void {
  const now = Date.now();
  if (!canPlayCompanionPop(now, lastPopAt) || !maySound()) return;
  lastPopAt = now;
  variant = nextCompanionPopVariant(variant);
  playPop(POP_SOUNDS[variant]!, 0.35, maySound).catch(() => undefined);
}

/** A clock that was set back must not silence it for that long. */
export function canPlayCompanionPop(now: number, last: number | null): boolean {
  return last === null || now < last || now - last >= COMPANION_POP_INTERVAL_MS;
}

export function nextCompanionPopVariant(index: number): number {
  return (index + 1) % POP_SOUNDS.length;
}
