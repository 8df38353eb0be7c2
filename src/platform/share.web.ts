import { download } from "./download.web";
import { files } from "./files";
import type { SharedFile } from "./share";

export async function canShareFiles(): Promise<boolean> {
  return true;
}

/** Where the browser has no share sheet for files, it saves the file among the downloads. */
export async function shareFile({ uri, mimeType, title, onDownload }: SharedFile): Promise<void> {
  const name = decodeURIComponent(uri.slice(uri.lastIndexOf("/") + 1));
  const content = await files.readBytes(uri);
  const file = new File([content as Uint8Array<ArrayBuffer>], name, { type: mimeType });
  if (navigator.canShare?.({ files: [file] })) {
    try {
      return await navigator.share({ files: [file], title });
    } catch (error) {
      const { name } = error as DOMException;
      if (name === "AbortError") return;
      // The sheet is refused when the press lies too far back; the download is not.
      if (name !== "NotAllowedError") throw error;
    }
  }
  download(file);
  onDownload?.();
}

export function canShareText(): boolean {
  return "share" in navigator;
}

export async function shareText(text: string): Promise<boolean> {
  if (!navigator.share) return false;
  return navigator.share({ text }).then(
    () => true,
    () => false,
  );
}
