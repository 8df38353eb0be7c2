import { forgetLastBackup } from "@/core/account/accountMetadata";
import { restartApp } from "@/platform/restartApp";

/** What was lost on this device must come back from the cloud before a backup replaces it there. */
export const keepCloudBackup = forgetLastBackup;

/** Everything that holds the damaged data has to read it anew. */
export async function finishRepair(): Promise<void> {
  await keepCloudBackup();
  await restartApp();
}
