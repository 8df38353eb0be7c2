import type { ReviewGrade } from "@/cards/scheduling/fsrs";
import type { Cards } from "@/cards/store/cards";
import { captureError } from "@/core/errors/captureError";
import { asFields, asOneOf } from "@/core/parse";
import { createRecord } from "@/core/storage/record";

type Grades = ReadonlyMap<string, ReviewGrade>;

/** The grades of a recitation that are not saved yet, by card. Each was paid for. */
const kept = createRecord<Grades>({
  key: "@ostrel/cards/recited-grades-v1",
  empty: () => new Map(),
  parse: (stored) =>
    new Map(
      Object.entries(asFields(stored) ?? {}).flatMap(([cardId, value]) => {
        const grade = asOneOf(value, [1, 2, 3] as const);
        return grade ? [[cardId, grade]] : [];
      }),
    ),
  serialize: (grades) => Object.fromEntries(grades),
  isEmpty: (grades) => grades.size === 0,
});

/** Null once it is saved, or no longer wanted. Those that an earlier recitation could not save stay. */
export async function keepRecitedGrade(cardId: string, grade: ReviewGrade | null): Promise<void> {
  const others = (grades: Grades) => [...grades].filter(([id]) => id !== cardId);
  await kept
    .update((grades) => new Map(grade ? [...others(grades), [cardId, grade]] : others(grades)))
    .catch(() => undefined);
}

let saving: Promise<void> | undefined;

/** Once in each run, before any recitation: saves what the last run was ended with. */
export function saveLeftGrades(grade: Cards["grade"]): Promise<void> {
  return (saving ??= saveLeft(grade).catch((error: unknown) =>
    captureError(error, {
      operation: "cards.recitation.saveLeft",
      safeMessage: "Could not save the grades of a recitation that was cut short",
    }),
  ));
}

async function saveLeft(grade: Cards["grade"]): Promise<void> {
  await saveRecitedGrades(await kept.read(), grade);
}

/** One that fails stops none of the others. It stays kept, and is told of at the end. */
export async function saveRecitedGrades(
  grades: Iterable<readonly [string, ReviewGrade]>,
  grade: Cards["grade"],
  onSaved?: (cardId: string) => void,
): Promise<void> {
  const failures: unknown[] = [];
  for (const [cardId, value] of grades) {
    try {
      if (await gradeIfThere(grade, cardId, value)) onSaved?.(cardId);
      await keepRecitedGrade(cardId, null);
    } catch (error) {
      failures.push(error);
    }
  }
  if (failures.length > 0) throw failures[0];
}

/** False for a card that was deleted or has left its pack: nothing can take its grade any more. */
async function gradeIfThere(
  grade: Cards["grade"],
  cardId: string,
  value: ReviewGrade,
  isSecond = false,
): Promise<boolean> {
  try {
    await grade(cardId, value);
    return true;
  } catch (error) {
    const { message } = error as Error;
    // At first it may only say that the card was changed in that moment.
    if (message === "stale_card" && !isSecond) return gradeIfThere(grade, cardId, value, true);
    if (message === "stale_card" || message === "missing_card") return false;
    throw error;
  }
}
