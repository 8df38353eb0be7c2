import type { ReadonlySignal } from "@/core/state/signal";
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
    snapshot: async () => serializePlainBackupPayload(await createPortableSnapshot(readyParts())),
    async restore(text: string): Promise<void> {
      const parts = readyParts();
      const file = parseBackupFile(text);
      if (file.status !== "plain") throw new Error("invalid-backup");
      await restorePortableSnapshot(file.payload, parts);
    },
  };
}
