/*
 * Sums up a week's plants as counts, focus time, a pose and one star flower. `weekStory` puts the
 * plants in bloom order first and takes everything else from that list, whose length decides the
 * pose. If the list is empty there is no story, and callers get null.
 */
import type { WeekPose } from "@/companion/figure/weekPosePictures";
import type { LocalDayKey } from "@/core/time/days";
import { glintsOnBloom, type GrowthPlant, inBloomOrder } from "@/garden/model/growthPlant";

export interface WeekStory {
  week: LocalDayKey;
  flowers: number;
  /**
   * A missing or negative duration adds 0, so it cannot lower the sum.
   */
  focusSeconds: number;
  species: number;
  /** Rare and pearl flowers. */
  rare: number;
  pose: WeekPose;
  /** The flower in the pot: the last rare one, or else the last. */
  star: GrowthPlant;
}

/** The fewest flowers for a pose. */
export const WEEK_POSE_FLOWERS = { wave: 7, gift: 25 } as const;

/**
 * The higher threshold is tested first, since 25 would pass the lower one too: 6 is calm, 7 to 24
 * wave, 25 gift.
 */
export function weekPose(flowers: number): WeekPose {
  if (flowers >= WEEK_POSE_FLOWERS.gift) return "gift";
  return flowers >= WEEK_POSE_FLOWERS.wave ? "wave" : "calm";
}

export function weekStory(week: LocalDayKey, plants: readonly GrowthPlant[]): WeekStory | null {
  const flowers = inBloomOrder(plants);
  const glinting = flowers.filter(glintsOnBloom);
  const star = glinting.at(-1) ?? flowers.at(-1);
  if (!star) return null;
  return {
    week,
    flowers: flowers.length,
    focusSeconds: flowers.reduce((sum, plant) => sum + Math.max(0, plant.durationSeconds ?? 0), 0),
    species: new Set(flowers.map((plant) => plant.look.species)).size,
    rare: glinting.length,
    pose: weekPose(flowers.length),
    star,
  };
}
