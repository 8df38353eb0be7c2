import { useState } from "react";
import { useSignal } from "@/core/state/signal";
import { damagedDatabases } from "./userDatabase";

/** For a page that could not read its data: when that is damaged, a retry will not help, but this will. */
export function useDatabaseRepair() {
  const isDamaged = useSignal(damagedDatabases, (names) => names.length > 0);
  const [isRepairing, setRepairing] = useState(false);
  async function repair() {
    setRepairing(true);
    try {
      const { repairDatabases } = await import("./repairDatabases");
      await repairDatabases();
    } catch {
      // A full storage; the damaged files are untouched, and the button is there again.
    }
    setRepairing(false);
  }
  return { isDamaged, isRepairing, repair };
}
