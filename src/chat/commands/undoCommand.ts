/*
 * Takes back an earlier command by running the undo action kept in its journal entry. Everything
 * is decided inside the command turn: the entry is read, checked against its target's present
 * revision, marked, and only then is the action run.
 */
import {
  CommandRefusal,
  type CommandResult,
  refusalResult,
  STALE,
  UNAVAILABLE,
  UNCERTAIN,
} from "./commandHandler";
import { commandRevision, prepareCommands } from "./commandRegistry";
import { inCommandTurn, isAppInFront, isCommandRunning, runGuarded } from "./commandTurn";
import {
  type CommandJournalEntry,
  ENTRY_LIFETIME_MS,
  readCommandData,
  updateCommandData,
  withEntry,
  withoutPending,
} from "./journal";
import { recordCommandResult } from "./recordCommandResult";

/** Never once the user has changed the target since: the undo would overwrite that. */
export function canUndo({ undo, undoRevision, undone, at }: CommandJournalEntry): boolean {
  // An entry of exactly `ENTRY_LIFETIME_MS` still counts; one millisecond more and it has expired.
  if (!undo || !undoRevision || undone || Date.now() - at > ENTRY_LIFETIME_MS) return false;
  return commandRevision(undo) === undoRevision;
}

/** Never fails. */
export async function undoCommand(entryId: string): Promise<CommandResult> {
  if (isCommandRunning() || !isAppInFront()) return UNAVAILABLE;
  return inCommandTurn(async () => {
    await prepareCommands();
    const entry = (await readCommandData()).entries.find(({ id }) => id === entryId);
    // A second call for the same entry ends here, since `undone` is set by then.
    if (!entry?.undo || !canUndo(entry)) return STALE;
    // Marked first, so that it runs once at most.
    await updateCommandData((data) => withoutPending(withEntry(data, entryId, { undone: true })));
    const result = await runGuarded(entry.undo, `${entryId}:undo`, entry.undoRevision);
    // The undo has already happened, so a failed write of this mark is swallowed and the result
    // stays "done".
    if (result.status === "done")
      await updateCommandData((data) => withEntry(data, entryId, { reverted: true })).catch(() => undefined);
    return result;
  }).catch((error: unknown) =>
    recordCommandResult(error instanceof CommandRefusal ? refusalResult(error) : UNCERTAIN),
  );
}
