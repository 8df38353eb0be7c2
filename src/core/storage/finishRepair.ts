import { forgetLastBackup } from "@/core/account/accountMetadata";
import { restartApp } from "@/platform/restartApp";

/**
 * Begins a repair: what was lost on this device must come back from the cloud before a backup
 * replaces it there, even if the app is ended half-way.
 */
export const keepCloudBackup = forgetLastBackup;

/** Ends it: everything that holds the damaged data has to read it anew. */
export const finishRepair = restartApp;
