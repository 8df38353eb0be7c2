import { useState } from "react";
import { useSignal } from "@/core/state/signal";
import { unreadableRecords } from "./unreadableRecords";

/** For a view that could not read its data: whether that is damaged or from a newer app, and the way out. */
export function useUnreadableRecords(keys: readonly string[]) {
  const all = useSignal(unreadableRecords);
  const records = keys.flatMap((key) => all.get(key) ?? []);
  const damaged = records.filter(({ isNewer }) => !isNewer);
  const [isBusy, setBusy] = useState(false);
  const [hasFailed, setFailed] = useState(false);

  /** `whenDone` reads the data again. */
  async function beginAnew(whenDone?: () => void) {
    if (isBusy) return;
    setBusy(true);
    setFailed(false);
    try {
      const repair = damaged.some(({ isInBackup }) => isInBackup) ? await import("./finishRepair") : null;
      await repair?.keepCloudBackup();
      for (const record of damaged) await record.beginAnew();
      await repair?.finishRepair();
      whenDone?.();
    } catch {
      setFailed(true);
    }
    setBusy(false);
  }

  return {
    isUnreadable: records.length > 0,
    isNewer: records.length > damaged.length,
    isDamaged: damaged.length > 0,
    isBusy,
    hasFailed,
    beginAnew,
  };
}
