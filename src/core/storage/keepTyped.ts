import type { StoredRecord } from "./record";

export const TYPED_SAVE_DELAY = 600;

interface Field<T> {
  record: Pick<StoredRecord<T>, "read" | "write">;
  get(): T;
  subscribe(listener: () => void): () => void;
  /** Nothing is typed there. */
  isBlank(value: T): boolean;
  /** Gets what an earlier run has left, while nothing is typed. */
  restore(value: T): void;
}

const ignore = () => undefined;

/** Keeps what is typed and not sent over a restart, until the returned function is called. */
export function keepTyped<T>({ record, get, subscribe, isBlank, restore }: Field<T>): () => void {
  let isKept = true;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let unsubscribe = () => {};
  let seen = "";

  function write() {
    clearTimeout(timer);
    timer = undefined;
    void record.write(get()).catch(ignore);
  }

  function follow() {
    const now = JSON.stringify(get());
    if (now === seen) return;
    seen = now;
    clearTimeout(timer);
    if (isBlank(get())) write();
    else timer = setTimeout(write, TYPED_SAVE_DELAY);
  }

  void record
    .read()
    .catch(() => null)
    .then((left) => {
      if (!isKept) return;
      const isTyped = !isBlank(get());
      if (!isTyped && left !== null && !isBlank(left)) restore(left);
      seen = JSON.stringify(get());
      if (isTyped) write();
      unsubscribe = subscribe(follow);
    });

  return () => {
    isKept = false;
    unsubscribe();
    // Pasted and left at once, a text has not been written yet.
    if (timer !== undefined) write();
  };
}
