let isAllowed: boolean | null = null;

export const canScheduleExactAlarms = async () => isAllowed;

export function allowExactAlarms(next: boolean | null): void {
  isAllowed = next;
}
