import { readCardsBackupSources, restoreCardsBackupParts } from "../backup/backupParts";
import { type CardsBackup, createCardsBackup } from "../backup/cardsBackup";
import { mergeCardsRecords } from "../database/cardWrites";
import type { StoreParts } from "./storeParts";

export type BackupOperations = ReturnType<typeof createBackupOperations>;

export function createBackupOperations({ core, loading, plan }: StoreParts) {
  return {
    createBackup: (): Promise<CardsBackup> =>
      loading.change(async () => {
        const sources = await readCardsBackupSources(() => core.state.get().study);
        const { decks, schedules } = core.state.get();
        return createCardsBackup({ decks, cards: core.allCards(), schedules }, sources);
      }),

    /** Adds what the device lacks and changes nothing that it has. */
    restoreBackup: (backup: CardsBackup): Promise<void> =>
      loading.change(async () => {
        await mergeCardsRecords(backup);
        // First, so that the cards are there even if a further part fails.
        await loading.read();
        await restoreCardsBackupParts(backup, core.state.get().decks, core.now(), plan.updateStudy);
      }),
  };
}
