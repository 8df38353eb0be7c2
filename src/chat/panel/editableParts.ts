import { type ActionKind, isGiven, type WylaAction } from "@/chat/plans/wylaAction";

export type EditablePart = "text" | "date" | "time";

/** Elsewhere these arguments name the target, or the day that something was found on. */
const EDITABLE: Partial<Record<ActionKind, readonly EditablePart[]>> = {
  "planning.create": ["text", "date", "time"],
  "planning.update": ["text", "date", "time"],
  "planning.move": ["date"],
  "habit.create": ["text", "time"],
  "habit.update": ["text", "time"],
  "idea.save": ["text"],
};

/** What the user may word or time otherwise before the action runs. */
export function editableParts({ kind, args }: WylaAction): EditablePart[] {
  // The days of a series have to fit its first one.
  const isSeries = isGiven(args.recurrence) && args.recurrence !== "none";
  return (EDITABLE[kind] ?? []).filter((part) => isGiven(args[part]) && !(part === "date" && isSeries));
}
