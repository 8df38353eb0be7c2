import type { HabitKind } from "@/habits/records/habit";

export const kindIcons: Record<HabitKind, string> = {
  build: "sprout-outline",
  reduce: "shield-outline",
  abstain: "anchor",
};
