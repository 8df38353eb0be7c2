/**
 * Lists the readiness exercises and derives the hub's order from them. An exercise carries its
 * category, icon, route and availability, and the category alone decides which group it falls
 * into.
 */
export type ExerciseId = "mindDump" | "disconnect" | "visualFocus" | "recall" | "breathing";

/** In the hub's order. "during" runs inside focus rounds. */
const CATEGORIES = ["before", "relax", "during"] as const;
export type ExerciseCategory = (typeof CATEGORIES)[number];

export interface ReadinessExercise {
  readonly id: ExerciseId;
  readonly category: ExerciseCategory;
  readonly icon: string;
  readonly route: `/readiness/${string}`;
  readonly availability: "available" | "soon";
}

function available(id: ExerciseId, category: ExerciseCategory, icon: string, page: string) {
  return { id, category, icon, route: `/readiness/${page}`, availability: "available" } as const;
}

export const EXERCISES: readonly ReadinessExercise[] = [
  available("mindDump", "before", "text-box-outline", "mind-dump"),
  available("disconnect", "before", "cellphone-off", "disconnect"),
  available("visualFocus", "before", "bullseye", "visual-focus"),
  available("recall", "during", "book-open-page-variant-outline", "recall"),
  available("breathing", "relax", "weather-windy", "breathing"),
];

/**
 * Groups follow CATEGORIES, and within a group the order of EXERCISES stays. Breathing therefore
 * comes before recall here although it is listed after it: "relax" precedes "during".
 */
export const HUB_EXERCISES: readonly ReadinessExercise[] = CATEGORIES.flatMap((category) =>
  EXERCISES.filter((exercise) => exercise.category === category),
);
