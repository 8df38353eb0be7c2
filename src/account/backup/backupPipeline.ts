import { cardImageIds } from "@/cards/content/cardMedia";
import type { ReadonlySignal } from "@/core/state/signal";
import { UnreadableBackupError } from "@/core/storage/unreadableBackupError";
import type { BackupStores } from "./backupStores";
import { parseBackupFile } from "./parseBackupFile";
import { createPortableSnapshot, restorePortableSnapshot } from "./portableSnapshot";
import { serializePlainBackupPayload } from "./serializeBackup";

export type BackupPipeline = ReturnType<typeof createBackupPipeline>;

/** The stores as the cloud needs them: into the text of a plain file, and back. */
export function createBackupPipeline(stores: ReadonlySignal<BackupStores>) {
  const isReady = () => stores.get().areReady && !stores.get().isFocusing();

  /** Asked at each call: a session may begin while a backup downloads. */
  function readyParts() {
    if (!isReady()) throw new Error("backup-not-ready");
    return stores.get().parts;
  }

  return {
    isReady,
    subscribe: stores.subscribe,
    /** With the user's own pictures that it names. */
    async snapshot(): Promise<{ text: string; imageIds: string[] }> {
      const snapshot = await createPortableSnapshot(readyParts());
      // The flowers in the cloud may be all that is left of a garden that cannot be read.
      if (!snapshot.garden) throw new UnreadableBackupError("The garden could not be read.", "garden");
      const imageIds = cardImageIds(snapshot.cards?.cards ?? [], "own");
      return { text: serializePlainBackupPayload(snapshot), imageIds };
    },
    async restore(text: string): Promise<void> {
      const parts = readyParts();
      const file = parseBackupFile(text);
      if (file.status !== "plain") throw new Error("invalid-backup");
      await restorePortableSnapshot(file.payload, parts);
    },
  };
}
