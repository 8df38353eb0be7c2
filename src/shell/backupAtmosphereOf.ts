import type { BackupAtmosphere } from "@/account/backup/useLatestBackupStores";
import type { FocusAtmosphereState } from "@/home/atmospheres/focusAtmosphereStore";

/** A backup must hear of a choice that could not be read or saved; the screens just go on. */
export function backupAtmosphereOf(state: FocusAtmosphereState): BackupAtmosphere {
  return {
    isReady: state.isReady,
    preferredAtmosphereId: state.isChosen ? state.preferredAtmosphereId : null,
    selectAtmosphere: state.restoreAtmosphere,
  };
}
