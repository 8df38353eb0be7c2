/*
 * Loads three records side by side into one signal and writes changes back to two of them. Parked
 * thoughts are only read and followed here. A load can be repeated, and only the latest one may
 * touch the signal.
 */
import { createLatest } from "@/core/async/latest";
import { createQueue } from "@/core/async/queue";
import { changeFields, createSignal } from "@/core/state/signal";
import type { RecordStorage } from "@/core/storage/blankAsMissing";
import { waitForReadinessStorage } from "@/readiness/readinessStorage";
import { type ParkedThought, readParkedThoughts, subscribeParkedThoughts } from "./parkedThoughts";
import { createThoughtSuggestionsRecord, type ThoughtSuggestions } from "./thoughtSuggestions";
import { createThoughtVaultRecord, type ThoughtVault } from "./thoughtVaultRecord";

/** Each record is null until it has loaded. */
export interface LoadedRecords {
  vault: ThoughtVault | null;
  parked: readonly ParkedThought[] | null;
  suggestions: ThoughtSuggestions | null;
  hasLoadError: boolean;
}

type Source = "vault" | "parked" | "suggestions";

/** The vault's three records in memory. A change shows once it is written; what has not loaded is never changed. */
export function createVaultRecords(storage: RecordStorage, now: () => number) {
  const vaultRecord = createThoughtVaultRecord(storage);
  const suggestionsRecord = createThoughtSuggestionsRecord(storage);
  const records = createSignal<LoadedRecords>({
    vault: null,
    parked: null,
    suggestions: null,
    hasLoadError: false,
  });
  // One queue for each record: changes to the same record wait for each other, while the two
  // records do not hold each other up.
  const vaultChanges = createQueue();
  const suggestionChanges = createQueue();
  const beginLoad = createLatest();

  function load() {
    const isLatest = beginLoad();
    // Shared by the sources of one load. If the vault's wait fails, the set holds "vault" and the
    // error shows; if its value still arrives later, the set is empty again and the error goes.
    const failed = new Set<Source>();
    changeFields(records, { hasLoadError: false });

    function watch<S extends Source>(source: S, loading: Promise<LoadedRecords[S]>) {
      const taking = loading.then((value) => {
        failed.delete(source);
        if (isLatest()) changeFields(records, { [source]: value, hasLoadError: failed.size > 0 });
      });
      // Only the waiting is given up here. The read goes on, and a late value is still taken by
      // the handler above.
      waitForReadinessStorage(taking).catch(() => {
        failed.add(source);
        if (isLatest()) changeFields(records, { hasLoadError: true });
      });
    }

    // A loaded vault is not read again on a retry, so an older read cannot replace changes made
    // since.
    if (!records.get().vault) watch("vault", vaultRecord.read());
    watch("parked", readParkedThoughts());
    watch("suggestions", suggestionsRecord.load(now()));
  }

  return {
    records,
    load,
    start(): () => void {
      const unsubscribe = subscribeParkedThoughts((parked) => changeFields(records, { parked }));
      load();
      return () => {
        // Begins a new load in name only, which makes results still on their way outdated, so they
        // are dropped.
        beginLoad();
        unsubscribe();
      };
    },
    changeVault: (change: (vault: ThoughtVault) => ThoughtVault): Promise<boolean> =>
      vaultChanges(async () => {
        // Read inside the queue, so each change builds on the result of the one before it.
        const { vault: current } = records.get();
        if (!current) return false;
        const vault = change(current);
        // The same object means no change and no write. If the write fails, the memory keeps the
        // old vault and the answer is false.
        if (vault !== current) await vaultRecord.write(vault);
        changeFields(records, { vault });
        return true;
      }).catch(() => false),
    changeSuggestions: (change: (suggestions: ThoughtSuggestions) => ThoughtSuggestions): Promise<boolean> =>
      suggestionChanges(async () => {
        const { suggestions: current } = records.get();
        if (!current) return false;
        const suggestions = change(current);
        await suggestionsRecord.save(suggestions);
        changeFields(records, { suggestions });
        return true;
      }).catch(() => false),
  };
}
