/** What was handed to the share sheet, as the file was at that moment. The sheet closes at once. */
export const shared: { uri: string; mimeType?: string; content: Buffer }[] = [];

export const sharing = {
  isAvailableAsync: async () => true,
  async shareAsync(uri: string, { mimeType }: { mimeType?: string } = {}) {
    if (!uri.startsWith("file://")) throw new Error("Only local file URLs are supported");
    const { File } = require("expo-file-system");
    shared.push({ uri, mimeType, content: Buffer.from(await new File(uri).bytes()) });
  },
};

/** Nothing is drawn here: a view's picture is the mark of a PNG. */
export const viewShot = {
  async captureRef(view: unknown, { result }: { result?: string }) {
    if (!view || result !== "base64") throw new Error("Failed to snapshot view");
    return btoa("\x89PNG");
  },
};
