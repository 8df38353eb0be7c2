/** What the pictures show that the user picks or takes next; without any the picker is closed. */
export const gallery: string[] = [];

const SIZE = { width: 3000, height: 2000 };
const JPEG_START = [0xff, 0xd8, 0xff];
let made = 0;

function cached(folder: string, bytes: Uint8Array) {
  const { File, Paths } = require("expo-file-system");
  const file = new File(Paths.cache, folder, `${(made += 1)}.jpg`);
  file.create({ intermediates: true });
  file.write(bytes);
  return { uri: file.uri as string, ...SIZE };
}

async function pick(limit: number) {
  const assets = gallery
    .splice(0, limit)
    .map((words) => cached("ImagePicker", Uint8Array.from([...JPEG_START, ...Buffer.from(words)])));
  return assets.length > 0 ? { canceled: false, assets } : { canceled: true, assets: null };
}

export const imagePicker = {
  requestCameraPermissionsAsync: async () => ({ granted: true }),
  launchCameraAsync: () => pick(1),
  launchImageLibraryAsync: ({ selectionLimit }: { selectionLimit: number }) => pick(selectionLimit),
};

/** It draws nothing: the result is a new cached file with the same bytes. */
export const imageManipulator = {
  SaveFormat: { JPEG: "jpeg" },
  ImageManipulator: {
    manipulate: (uri: string) => ({
      resize() {},
      async renderAsync() {
        const bytes = await new (require("expo-file-system").File)(uri).bytes();
        return { saveAsync: async () => cached("ImageManipulator", bytes) };
      },
    }),
  },
};
