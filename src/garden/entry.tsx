import type { ComponentType } from "react";
import { Icon, useTheme } from "react-native-paper";
import { AbsentPart } from "@/core/kit/absent";
import type { FocusRoundKey, FocusRoundObservation } from "@/timer/engine/vererazuTimer";
import type { GrowthOutcome } from "@/timer/session/growthOutcome";

// The garden is not built yet: this module gives the home screen what it asks of it.

/** How one flower looks. */
export interface PlantLook {
  species: string;
  color: "light" | "alt" | "pearl";
  dew: boolean;
}

interface PlantGlyphProps {
  /** From a seed, 1, to a flower, 4. */
  stage?: 1 | 2 | 3 | 4;
  size?: number;
  look?: PlantLook;
}

export function PlantGlyph({ stage = 4, size = 22 }: PlantGlyphProps) {
  return <Icon source={stage === 4 ? "flower" : "sprout"} size={size} color={useTheme().colors.primary} />;
}

/** The flowers of a finished cycle; null while there is no garden. */
export const CycleFlowers: ComponentType<{ count: number; disabled?: boolean }> | null = null;

/** What the garden keeps of a cycle besides its flowers. */
interface GrowthCycle {
  outcome?: GrowthOutcome;
  title?: string;
  summaryDismissed?: boolean;
}

/** Loading for good would keep a newcomer's first cycle waiting for its length. */
const garden = { isReady: false, hasFailed: true, plantCount: 0 };

export function useGarden() {
  return garden;
}

export function recordGrowthCompletion(_round: FocusRoundObservation & { intentionText: string }): void {}
/** The flower of an interrupted round grows without dew. */
export function recordGrowthPause(_round: FocusRoundKey): void {}
export function recordGrowthFocusTotal(_seconds: number): void {}
export function tintGrowthPlant(_round: FocusRoundKey, _color: string): void {}
export function rememberGrowthCycle(_cycleSeed: number, _cycle: GrowthCycle): void {}
export async function flushGrowth(): Promise<void> {}

/** The flowers of one cycle, and the look of the last of them; null when the garden doesn't know it. */
export function useCycleFlowers(_cycleSeed: number | null): { count: number; look?: PlantLook } | null {
  return null;
}

/** The week's flowers on the islet of the lake scene. */
export const IsletMeadow = AbsentPart;

/** Today's flowers as a row of a sheet; null while there is no garden. */
export const GrowthBadge: ComponentType<{ row: true }> | null = null;
