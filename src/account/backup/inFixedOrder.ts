import type { CardsBackup } from "@/cards/backup/backupParts";
import type { PlanningData } from "@/planning/model/planningData";

// A store holds its records in the order of their coming until the next start, and in its
// database's order after it. A backup must not look changed for that.

/** The order of the intentions is the user's own, and stays. */
export function planningInFixedOrder(data: PlanningData): PlanningData {
  return {
    ...data,
    occurrenceStates: sorted(
      data.occurrenceStates,
      (state) => `${state.intentionId} ${state.occurrenceDate}`,
    ),
  };
}

export function cardsInFixedOrder(backup: CardsBackup): CardsBackup {
  return {
    ...backup,
    decks: sorted(backup.decks, ({ id }) => id),
    cards: sorted(backup.cards, ({ id }) => id),
    schedules: sorted(backup.schedules, ({ cardId }) => cardId),
  };
}

function sorted<T>(records: readonly T[], keyOf: (record: T) => string): T[] {
  return [...records].sort((a, b) => (keyOf(a) < keyOf(b) ? -1 : 1));
}
