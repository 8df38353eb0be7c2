/** 25 MiB: the largest backup file, and in characters the longest backup that goes to the cloud and back. */
export const BACKUP_MAX_FILE_BYTES = 26_214_400;
