import { clamp } from "@/core/clamp";

/** The hours of focus at which a room's plant reaches its three stages. */
const STAGE_HOURS = [1, 10, 50];
/** An empty plant still shows a sliver. */
const LEAST_FILL = 0.06;

export function roomPlant(focusedSeconds: number) {
  const seconds = Math.max(0, focusedSeconds);
  const hours = seconds / 3600;
  const stage = STAGE_HOURS.filter((reached) => hours >= reached).length;
  const segments = STAGE_HOURS.map((end, index) => {
    const start = STAGE_HOURS[index - 1] ?? 0;
    return clamp((hours - start) / (end - start), index === 0 ? LEAST_FILL : 0, 1);
  });
  const next = STAGE_HOURS[stage];
  return {
    stage,
    segments,
    percent: Math.floor(100 * (segments[stage] ?? 1)),
    remainingSeconds: next === undefined ? null : Math.max(60, next * 3600 - seconds),
  };
}
