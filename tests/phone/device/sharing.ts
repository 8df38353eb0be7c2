/** The files that the share sheet was opened with, as they were at that moment. */
export const sharedFiles: { bytes: Uint8Array; mimeType?: string; dialogTitle?: string }[] = [];

export const sharingModule = {
  async shareAsync(url: string, options: { mimeType?: string; dialogTitle?: string }) {
    const { File } = require("expo-file-system");
    sharedFiles.push({ ...options, bytes: await new File(url).bytes() });
  },
};

/** Nothing is drawn here: a view's picture is the mark of a PNG. */
export const viewShot = {
  async captureRef(view: unknown, { result }: { result?: string }) {
    if (!view || result !== "base64") throw new Error("Failed to snapshot view");
    return btoa("\x89PNG");
  },
};
