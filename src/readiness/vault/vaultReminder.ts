import { createRerun } from "@/core/async/rerun";
import { needsVaultReminder, type ThoughtVault, VAULT_REMINDER_DELAY_MS } from "./thoughtVaultRecord";

/** Requests run in the order of their calls, and answer whether they succeeded. */
export interface ReminderNotification {
  schedule(at: number): Promise<boolean>;
  cancel(): Promise<boolean>;
}

interface Needs {
  notification: ReminderNotification;
  now(): number;
  getVault(): ThoughtVault;
  changeVault(change: (vault: ThoughtVault) => ThoughtVault): Promise<boolean>;
  isWanted(): boolean;
}

/** Keeps the notification and the vault's `reminderAt` in step. Nobody waits for it: the system's question may stay open. */
export function createVaultReminder({ notification, now, getVault, changeVault, isWanted }: Needs) {
  let cancels = 0;
  let saves = 0;

  const plan = createRerun(async () => {
    if (!isWanted() || !needsVaultReminder(getVault(), now())) return;
    const cancelsBefore = cancels;
    const stands = (vault: ThoughtVault) => cancels === cancelsBefore && vault.thoughts.length > 0;
    const reminderAt = now() + VAULT_REMINDER_DELAY_MS;
    if (!(await notification.schedule(reminderAt))) return;
    const isRecorded =
      stands(getVault()) &&
      (await changeVault((vault) => (stands(vault) ? { ...vault, reminderAt } : vault)));
    if (!isRecorded) await notification.cancel();
  });

  return {
    planAfterSave(): void {
      saves += 1;
      void plan();
    },
    async cancel(): Promise<void> {
      cancels += 1;
      const savesBefore = saves;
      if (!(await notification.cancel())) return;
      await changeVault((vault) => (vault.reminderAt === null ? vault : { ...vault, reminderAt: null }));
      // A thought saved meanwhile has relied on the reminder that is now gone.
      if (saves !== savesBefore) await plan();
    },
  };
}
