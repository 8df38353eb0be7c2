/** What the user picks next; after that, and without it, the picker is closed. */
export const documents: { name: string; content: string }[] = [];

export const documentPicker = {
  async getDocumentAsync() {
    const picked = documents.shift();
    if (!picked) return { canceled: true, assets: null };
    const { File, Paths } = require("expo-file-system");
    const copy = new File(Paths.cache, "DocumentPicker", picked.name);
    copy.create({ intermediates: true });
    copy.write(picked.content);
    return { canceled: false, assets: [{ uri: copy.uri, name: picked.name, size: copy.size }] };
  },
};
