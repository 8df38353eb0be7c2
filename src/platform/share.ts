import * as Sharing from "expo-sharing";
import { Share } from "react-native";

export interface SharedFile {
  /** An address of the file store. */
  uri: string;
  mimeType: string;
  /** Apple's name of the type, "public.json". */
  typeId?: string;
  /** Stands over the share sheet. */
  title?: string;
  /** The browser has no share sheet for it, and was given it to download. */
  onDownload?: () => void;
}

export function canShareFiles(): Promise<boolean> {
  return Sharing.isAvailableAsync();
}

/** Ends when the share sheet is closed, whatever the user chose; rejects when it could not open. */
export function shareFile({ uri, mimeType, typeId, title }: SharedFile): Promise<void> {
  return Sharing.shareAsync(uri, { mimeType, UTI: typeId, dialogTitle: title });
}

export function canShareText(): boolean {
  return true;
}

/** False when the user closed the sheet or the device has none. */
export async function shareText(text: string): Promise<boolean> {
  return Share.share({ message: text }).then(
    ({ action }) => action !== Share.dismissedAction,
    () => false,
  );
}
