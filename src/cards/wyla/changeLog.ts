import { loadRecentActions } from "@/cards/database/actionLog";
import { asFields, asString } from "@/core/parse";

const UNDO_AFTER_RESTART_MS = 172_800_000;

/** A change that the companion made, with what stood before it. */
export interface LoggedChange {
  kind: string;
  targetId: string | null;
  before: unknown;
  undone: boolean;
}

/** By operation id: the changes of this run, and those of the last two days. */
export function createChangeLog() {
  const changes = new Map<string, LoggedChange>();
  let isRestored = false;
  return {
    changes,
    /** The cards are there without it, so a failure is left to the next load. */
    async restore(now: number): Promise<void> {
      if (isRestored) return;
      const actions = await loadRecentActions(now - UNDO_AFTER_RESTART_MS).catch(() => null);
      isRestored = actions !== null;
      for (const { operationId, kind, before, after, undoneAt } of actions ?? []) {
        const targetId = asString(asFields(after)?.targetId);
        changes.set(operationId, { kind, targetId, before, undone: undoneAt !== null });
      }
    },
  };
}
