export interface TapCounter {
  count: number;
  lastTapAt: number;
}

export const TAPS_AT_REST: TapCounter = { count: 0, lastTapAt: 0 };
const LONGEST_GAP_MS = 1000;

/** Counts quick taps; a pause, or a clock that went back, begins anew. */
export function advanceDeviceCodeTap(previous: TapCounter, now: number): TapCounter {
  const gap = now - previous.lastTapAt;
  const isQuick = previous.count > 0 && gap >= 0 && gap <= LONGEST_GAP_MS;
  return { count: isQuick ? previous.count + 1 : 1, lastTapAt: now };
}
