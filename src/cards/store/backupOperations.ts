import { readCardsBackupSources, restoreCardsBackupParts } from "@/cards/backup/backupParts";
import { createCardsBackup } from "@/cards/backup/cardsBackup";
import type { CardsBackup } from "@/cards/backup/backupParts";
import { mergeCardsRecords } from "@/cards/database/cardWrites";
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
      core.inTurn(async () => {
        await loading.ensureLoaded(backup.decks.length === 0);
        // As they were before: a subject that only the backup brings may arrive archived.
        const { decks } = core.state.get();
        await mergeCardsRecords(backup);
        try {
          await restoreCardsBackupParts(backup, decks, core.now(), plan.updateStudy);
        } finally {
          // After the subjects, so that archived ones take no share of today's new cards.
          await loading.read();
        }
      }),
  };
}
