/*
 * Records what is shared in two lists instead of opening a sheet. With `missing` set, a file
 * rejects, a text gives false, and neither is recorded.
 */
import type { SharedFile } from "./share";

/**
 * Nothing here empties the lists; entries stay until a test removes them.
 */
export const sharedTexts: string[] = [];
export const sharedFiles: SharedFile[] = [];

/** While set, there is no share sheet. */
export const shareSheet = { missing: false };

export async function canShareFiles(): Promise<boolean> {
  return !shareSheet.missing;
}

export async function shareFile(file: SharedFile): Promise<void> {
  if (shareSheet.missing) throw new Error("no share sheet");
  sharedFiles.push(file);
}

export function canShareText(): boolean {
  return !shareSheet.missing;
}

export async function shareText(text: string): Promise<boolean> {
  if (!shareSheet.missing) sharedTexts.push(text);
  return !shareSheet.missing;
}
