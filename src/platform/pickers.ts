import * as Documents from "expo-document-picker";
import * as Images from "expo-image-picker";
import { PickerError } from "./pickerError";

export { PickerError } from "./pickerError";

/**
 * System dialogs in which the user picks something. Null when the user picked nothing;
 * anything that went wrong is a `PickerError`. The files are copies among the cached ones.
 */
export interface PickedFile {
  uri: string;
  name: string;
  /** Bytes; null when the device does not tell. */
  size: number | null;
  mimeType: string | null;
}

export interface PickedPicture extends PickedFile {
  width: number;
  height: number;
}

/** Media types such as "application/pdf"; none for any file. */
export async function pickDocument(...types: string[]): Promise<PickedFile | null> {
  const { assets } = await attempt(() =>
    Documents.getDocumentAsync({ type: types.length > 0 ? types : "*/*", copyToCacheDirectory: true }),
  );
  const picked = assets?.[0];
  if (!picked) return null;
  return { uri: picked.uri, name: picked.name, size: picked.size ?? null, mimeType: picked.mimeType ?? null };
}

/** At most `limit` pictures, in the order they were tapped. */
export async function pickPictures(limit: number): Promise<PickedPicture[] | null> {
  const { assets } = await attempt(() =>
    Images.launchImageLibraryAsync({
      mediaTypes: "images",
      allowsMultipleSelection: limit > 1,
      selectionLimit: limit,
      orderedSelection: limit > 1,
    }),
  );
  return assets?.slice(0, limit).map(toPicture) ?? null;
}

export async function takePicture(): Promise<PickedPicture | null> {
  const { granted } = await attempt(() => Images.requestCameraPermissionsAsync());
  if (!granted) throw new PickerError("denied");
  const { assets } = await attempt(() => Images.launchCameraAsync({ mediaTypes: "images" }));
  return assets?.[0] ? toPicture(assets[0]) : null;
}

function toPicture({
  uri,
  fileName,
  fileSize,
  mimeType,
  width,
  height,
}: Images.ImagePickerAsset): PickedPicture {
  const name = fileName ?? uri.slice(uri.lastIndexOf("/") + 1);
  return { uri, name, size: fileSize ?? null, mimeType: mimeType ?? null, width, height };
}

async function attempt<T>(work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    throw new PickerError("failed", { cause: error });
  }
}
