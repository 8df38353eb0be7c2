import {
  readCardsBackupSources,
  restoreCardsBackupParts,
  restoreCardsSubjects,
} from "@/cards/backup/backupParts";
import type { CardsBackup } from "@/cards/backup/backupParts";
import { createCardsBackup } from "@/cards/backup/cardsBackup";
import { mergeCardsRecords } from "@/cards/database/cardWrites";
import type { StoreParts } from "./storeParts";

export type BackupOperations = ReturnType<typeof createBackupOperations>;

export function createBackupOperations({ core, loading, plan }: StoreParts) {
  return {
    createBackup: (): Promise<CardsBackup> =>
      loading.change(async () => {
        await plan.requireStudy();
        const sources = await readCardsBackupSources(() => core.state.get().study);
        const { decks, schedules } = core.state.get();
        return createCardsBackup({ decks, cards: core.allCards(), schedules }, sources);
      }),

    /** Adds what the device lacks and changes nothing that it has. Answers how many cards came. */
    restoreBackup: (backup: CardsBackup): Promise<number> =>
      core.inTurn(async () => {
        await loading.ensureLoaded(backup.decks.length === 0);
        const { decks } = core.state.get();
        const cardsBefore = core.allCards().length;
        // Before the decks: once those are on the device their subjects count as in use, and a
        // restore that is repeated after a break would no longer archive them.
        await restoreCardsSubjects(backup, decks, core.now());
        await mergeCardsRecords(backup);
        try {
          await plan.requireStudy();
          await restoreCardsBackupParts(backup, decks, core.now(), plan.updateStudy);
        } finally {
          await loading.read();
        }
        return core.allCards().length - cardsBefore;
      }),
  };
}
