import { clamp } from "@/core/clamp";

/** The share of the way behind the user. The step in front of them, counted from 0, is part of it. */
export function onboardingProgress(index: number, total: number): number {
  return total > 0 ? clamp((index + 1) / total, 0, 1) : 0;
}
