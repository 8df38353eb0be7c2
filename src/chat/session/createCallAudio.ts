import { acquireSmartWylaAudio } from "@/chat/call/acquireSmartWylaAudio";
import { WylaError } from "@/companion/client/wylaError";
import { acquireAudioCapture, isAudioCaptureActive, releaseAudioCapture } from "@/sound/session/audioSession";
import { interruptRecitation } from "@/sound/session/recitationPolicy";

/** One call's hold on the device's sound. It gives back exactly what it took, also while it is still taking. */
export function createCallAudio() {
  let taking: Promise<unknown> = Promise.resolve();
  let isReleased = false;
  let resumeRecitation: (() => void) | undefined;
  let hasCapture = false;
  let releaseLease: (() => void) | null = null;

  async function take(onTakenAway: () => void): Promise<void> {
    if (isAudioCaptureActive()) throw new WylaError("busy");
    resumeRecitation = interruptRecitation();
    await acquireAudioCapture({ preserveRecitation: true });
    hasCapture = true;
    if (isReleased) return;
    releaseLease = acquireSmartWylaAudio(onTakenAway);
    if (!releaseLease) throw new WylaError("busy");
  }

  return {
    take: (onTakenAway: () => void) => (taking = take(onTakenAway)),

    /** Never fails. The microphone counts as held until this has settled. */
    async release(): Promise<void> {
      isReleased = true;
      await taking.catch(() => undefined);
      releaseLease?.();
      if (hasCapture) await releaseAudioCapture().catch(() => undefined);
      resumeRecitation?.();
    },
  };
}
