/*
 * Copies notes and the last session between the stored command data and a backup. A restore is
 * validated before the update starts.
 */
import { readCommandData, updateCommandData } from "./commandData";
import { MAX_MEMORY_KEYS, parseWylaBackup, type WylaBackup } from "./wylaBackup";

export async function createWylaBackup(): Promise<WylaBackup> {
  const { memory, lastSession } = await readCommandData();
  return { version: 1, memory, lastSession };
}

/** What the device remembers wins. A plan staged before the restore can no longer run. */
export async function restoreWylaBackup(part: WylaBackup): Promise<void> {
  const backup = parseWylaBackup(part);
  if (!backup) throw new Error("invalid_wyla_backup");
  // Spreading the device's notes last lets them win and puts its new keys at the end, where the
  // slice from the back keeps them.
  await updateCommandData((current) => ({
    ...current,
    memory: Object.fromEntries(
      Object.entries({ ...backup.memory, ...current.memory }).slice(-MAX_MEMORY_KEYS),
    ),
    lastSession: current.lastSession ?? backup.lastSession,
    pending: null,
    revisions: [],
  }));
}
