import type { Horizon } from "@/cards/packs/examUnits";
import { asOneOf } from "@/core/parse";
import type { ExamHorizon } from "./examHorizon";

export function asHorizon(answer: unknown): Horizon | null {
  return asOneOf(answer, ["soon", "weeks", "months", "unsure"] as const);
}

/** The user's rough answer counts for the one exam that they were asked about. */
export function horizonOf(horizon: ExamHorizon | null, subjectId: string | undefined): Horizon | null {
  return horizon && horizon.unit === subjectId ? asHorizon(horizon.answer) : null;
}
