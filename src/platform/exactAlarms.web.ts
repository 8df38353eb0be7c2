export const canScheduleExactAlarms = async (): Promise<boolean | null> => null;
