import { useSyncExternalStore } from "react";
import type { BackupMetadata } from "@/core/account/accountRecords";
import { relativeBackupTime } from "@/core/account/backupRules";
import { onAppReturn } from "@/core/state/onAppReturn";
import { appStrings } from "@/core/texts/appStrings";

/** In words. It does not tick: the clock is read at each drawing and at the return to the app. */
export function useBackupAge(backup: BackupMetadata | null | undefined): string {
  const read = () => relativeBackupTime(backup?.updatedAt ?? null, Date.now(), appStrings.account);
  return useSyncExternalStore(onAppReturn, read);
}
