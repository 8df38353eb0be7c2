/*
 * Polls the device's media volume through a native module and turns each reading into low, loud
 * enough or unknown. One observer loop serves two users: a wait that holds a line back until the
 * volume is up or the time runs out, and a hook that reports quiet speech while it lasts. Each
 * observer owns a single timer, and the function it returns ends the loop.
 */
import { useEffect, useState } from "react";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { useAppActive } from "@/core/state/useAppActive";
import { getAppActivity } from "@/platform/appState";
import { nativeModule } from "@/platform/nativeModule";

export const LOW_MEDIA_VOLUME = 0.12;
export const VOLUME_WAIT_MS = 20_000;
const POLL_MS = 400;
const READING_LIMIT_MS = 1000;

interface ReadinessAudio {
  getMediaVolumeAsync(): Promise<unknown>;
}

const volumeModule = () => nativeModule<ReadinessAudio>("ReadinessAudio");

async function readIsLow(module: ReadinessAudio): Promise<boolean | null> {
  try {
    const volume = await waitForNativeOperation(module.getMediaVolumeAsync(), {
      timeoutMs: READING_LIMIT_MS,
    });
    // The bound itself is low: 0.12 gives true, 0.13 gives false. NaN or a value outside 0 to 1
    // counts as unreadable.
    return typeof volume === "number" && volume >= 0 && volume <= 1 ? volume <= LOW_MEDIA_VOLUME : null;
  } catch {
    return null;
  }
}

/** Tells again and again whether the media volume is too low for speech; null when it can't be read. */
export function observeSpeechVolume(
  isActive: () => boolean,
  onReading: (isLow: boolean | null) => void,
): () => void {
  const module = volumeModule();
  let isCancelled = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const goesOn = () => !isCancelled && isActive();

  async function poll(from: ReadinessAudio) {
    if (!goesOn()) return;
    const isLow = await readIsLow(from);
    // A reading may take up to a second, and the observer may have been cancelled meanwhile.
    if (!goesOn()) return;
    onReading(isLow);
    // Asked once more because onReading may itself cancel. Setting the timer only now keeps
    // readings from overlapping.
    if (goesOn()) timer = setTimeout(poll, POLL_MS, from);
  }

  if (module) void poll(module);
  else onReading(null);
  return () => {
    isCancelled = true;
    clearTimeout(timer);
  };
}

interface VolumeWait {
  /** Whether the waiting line is still wanted. */
  valid(): boolean;
  /**
   * Comes again with each low reading, so it must bear repeats.
   */
  onWaiting(): void;
  onReady(): void;
  onExpired(): void;
}

/** Holds a line back until it could be heard. */
export function waitForSpeechVolume({ valid, onWaiting, onReady, onExpired }: VolumeWait): () => void {
  // Without a module the observer reports before it returns, and cancel would then use stopPolling
  // before it is assigned.
  if (!volumeModule()) {
    if (valid()) onReady();
    return () => {};
  }
  let wasLow = false;
  const expiry = setTimeout(() => {
    cancel();
    if (valid()) onExpired();
  }, VOLUME_WAIT_MS);
  const stopPolling = observeSpeechVolume(valid, (isLow) => {
    // An unreadable volume keeps the last known answer: low then null goes on waiting, while null
    // as the first reading lets the line through.
    wasLow = isLow ?? wasLow;
    if (wasLow) return onWaiting();
    cancel();
    onReady();
  });
  function cancel() {
    clearTimeout(expiry);
    stopPolling();
  }
  return cancel;
}

/** True while speech is `active` and too quiet to be heard. */
export function useSpeechVolume(active: boolean): boolean {
  const isWatching = useAppActive() && active;
  const [isLow, setLow] = useState(false);
  useEffect(() => {
    if (!isWatching) return;
    const cancel = observeSpeechVolume(
      () => getAppActivity() === "active",
      (reading) => reading !== null && setLow(reading),
    );
    return () => {
      cancel();
      setLow(false);
    };
  }, [isWatching]);
  return isWatching && isLow;
}
