import { useEffect } from "react";
import { useSignal } from "@/core/state/signal";
import { flushGrowth, getGrowthSnapshot, type GrowthSnapshot, subscribeGrowth } from "./growthStore";

const snapshot = { get: getGrowthSnapshot, subscribe: subscribeGrowth };

/** Loads the garden, or tries again after a failure. Pick the narrowest stored value, as with `useSignal`. */
export function useGrowthStore(): GrowthSnapshot;
export function useGrowthStore<S>(select: (snapshot: GrowthSnapshot) => S): S;
export function useGrowthStore(select?: (snapshot: GrowthSnapshot) => unknown) {
  useEffect(() => void flushGrowth().catch(() => undefined), []);
  return useSignal(snapshot, select);
}
