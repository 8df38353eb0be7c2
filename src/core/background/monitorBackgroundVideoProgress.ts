const SAMPLE_MS = 500;
const MAXIMUM_SAMPLES = 16;
const MOVEMENT_SECONDS = 0.05;

interface Options {
  /** May throw or answer something that is no number while the player is not ready. */
  readCurrentTime: () => number;
  canContinue: () => boolean;
  onStalled: () => void;
}

/** Watches a started film until it has moved; reports once when it does not. Gives the stop function. */
export function monitorBackgroundVideoProgress({
  readCurrentTime,
  canContinue,
  onStalled,
}: Options): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  if (!canContinue()) return () => undefined;
  let baseline = read();
  let samples = 0;

  function read(): number | null {
    try {
      const time = readCurrentTime();
      return Number.isFinite(time) && time >= 0 ? time : null;
    } catch {
      return null;
    }
  }

  function sample() {
    if (!canContinue()) return;
    const time = read();
    if (time !== null && baseline !== null && Math.abs(time - baseline) >= MOVEMENT_SECONDS) return;
    baseline ??= time;
    samples += 1;
    if (samples >= MAXIMUM_SAMPLES) onStalled();
    else timer = setTimeout(sample, SAMPLE_MS);
  }

  timer = setTimeout(sample, SAMPLE_MS);
  return () => clearTimeout(timer);
}
