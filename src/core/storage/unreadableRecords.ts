import { createSignal } from "@/core/state/signal";

export interface UnreadableRecord {
  /** A newer app wrote it: it is sound, and only an update opens it. */
  isNewer: boolean;
  /** What it held may come back from a backup. */
  isInBackup: boolean;
  /** See `StrictRecord`. */
  beginAnew(): Promise<void>;
}

/** The storage answered, and this app cannot read what it holds. */
export class UnreadableRecordError extends Error {
  override readonly name = "UnreadableRecordError";

  constructor(
    message: string,
    readonly key: string,
    readonly isNewer: boolean,
  ) {
    super(message);
  }
}

/** The strict records, by key, whose last read met a text that no retry will help. */
export const unreadableRecords = createSignal<ReadonlyMap<string, UnreadableRecord>>(new Map());

export function noteUnreadable(key: string, record: UnreadableRecord): void {
  if (unreadableRecords.get().get(key)?.isNewer === record.isNewer) return;
  unreadableRecords.update((known) => new Map(known).set(key, record));
}

export function noteReadable(key: string): void {
  if (!unreadableRecords.get().has(key)) return;
  unreadableRecords.update((known) => new Map([...known].filter(([other]) => other !== key)));
}
