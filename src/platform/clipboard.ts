import * as Clipboard from "expo-clipboard";

/** False when the device refuses. */
export async function copyText(text: string): Promise<boolean> {
  return Clipboard.setStringAsync(text).catch(() => false);
}

/** Null when there is no text or the device refuses. */
export async function readCopiedText(): Promise<string | null> {
  return (await Clipboard.getStringAsync().catch(() => "")) || null;
}
