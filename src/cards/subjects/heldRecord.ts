import { forgetLastBackup } from "@/core/account/accountMetadata";
import { createShared } from "@/core/async/shared";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import { createRecord } from "@/core/storage/record";

interface HeldRecord<T> {
  /** Null until the first read. */
  held: ReadonlySignal<T | null>;
  /** The held value; reads the stored one at the first call. An unreadable one counts as empty. */
  read(): Promise<T>;
  /**
   * Shows the change at once and then applies it to the stored record too, so `change` runs twice
   * and must depend on nothing but its input.
   */
  change(change: (value: T) => T): Promise<T>;
  /** Changes only the stored record; one that stays the same is not written. */
  update(change: (value: T) => T): Promise<T>;
}

/** A small record that screens read without waiting, in step with its stored form. */
export function createHeldRecord<T>(options: {
  key: string;
  empty: T;
  parse: (stored: unknown) => T | null;
  /** The cloud may still have what was damaged here. */
  isInBackup?: true;
}): HeldRecord<T> {
  const record = createRecord<T>({
    ...options,
    empty: () => options.empty,
    keepsDamaged: true,
    beforePutAside: options.isInBackup && forgetLastBackup,
  });
  const held = createSignal<T | null>(null);

  const firstRead = createShared(async () => {
    const stored = await record.read().catch(() => options.empty);
    // A change may have come first.
    if (held.get() === null) held.set(stored);
  });

  let pending = 0;

  function update(change: (value: T) => T): Promise<T> {
    return record.update((value) => {
      const next = change(value);
      return isSame(next, value) ? value : next;
    });
  }

  return {
    held,
    update,
    async read() {
      if (held.get() === null) await firstRead();
      return held.get()!;
    },
    async change(change) {
      const value = held.get();
      if (value !== null) held.set(change(value));
      pending += 1;
      const stored = await update(change).finally(() => (pending -= 1));
      // While a later change is on its way, the stored record lacks what is shown already.
      if (pending === 0 && !isSame(stored, held.get())) held.set(stored);
      return stored;
    },
  };
}

function isSame(a: unknown, b: unknown): boolean {
  return JSON.stringify(a) === JSON.stringify(b);
}
