/** Sprout, leaves, bud, flower. */
export type PlantStage = 1 | 2 | 3 | 4;
export const PLANT_STAGES: readonly PlantStage[] = [1, 2, 3, 4];

/** What an open round needs for a flower. */
export const OPEN_GROWTH_SECONDS = 900;

export function isPlantStage(value: unknown): value is PlantStage {
  return PLANT_STAGES.includes(value as PlantStage);
}

/** `duration` is null for an open round. A planned round opens its flower only by being completed. */
export function plantStage(elapsed: number, duration: number | null): PlantStage {
  const seconds = Number.isFinite(elapsed) ? elapsed : 0;
  if (duration === null) {
    if (seconds >= OPEN_GROWTH_SECONDS) return 4;
    return seconds >= 600 ? 3 : seconds >= 300 ? 2 : 1;
  }
  const share = duration > 0 ? seconds / duration : 0;
  return share >= 0.65 ? 3 : share >= 0.2 ? 2 : 1;
}

export function continuationStage(elapsed: number): PlantStage {
  return Math.min(3, plantStage(elapsed, null)) as PlantStage;
}
