/*
 * Turns a photo, gallery pictures or a single image file into data URLs. Without a camera the
 * gallery is opened, and without a gallery the file picker. Camera and gallery pictures pass
 * through `fitAll` and `fit`, which encode them as JPEG in ever poorer steps until the URL is
 * short enough; a file is only checked and encoded. Cached copies are removed in `finally` blocks,
 * so failures leave none behind either.
 */
import { files } from "@/platform/files";
import { pickDocument, type PickedPicture, PickerError, pickPictures, takePicture } from "@/platform/pickers";
import { toJpeg } from "@/platform/pictures";
import { removeCachedCopy } from "./removeCachedCopy";

// Pictures as data URLs of at most so many characters. They fail with "image_read", "image_size" or "image_format".

export const CHAT_PICTURE_LIMIT = 460_000;
export const CHAT_PICTURES_MAX = 3;
export const CARD_PAGE_LIMIT = 700_000;
const USUAL_LIMIT = 1_400_000;
/**
 * In base64 this many bytes make 1,398,104 characters, which with the prefix still stays below
 * `USUAL_LIMIT`.
 */
const MAX_FILE_BYTES = 1_048_576;

/**
 * Ordered from best to poorest, because `fit` takes the first step that is short enough.
 */
const FITTING_STEPS = [
  { side: 1280, quality: 0.7 },
  { side: 1280, quality: 0.55 },
  { side: 1024, quality: 0.5 },
  { side: 1024, quality: 0.4 },
];

/** Who does not allow the camera gets the gallery. */
export async function captureStudyImage(limit = USUAL_LIMIT): Promise<string | null> {
  try {
    const photo = await takePicture();
    return photo && ((await fitAll([photo], limit))[0] ?? null);
  } catch (error) {
    // Errors from fitting, such as "image_size", are no `PickerError` and are passed on; they must
    // not open the gallery after a photo was taken.
    if (error instanceof PickerError && error.code !== "failed") return pickStudyImage(limit);
    throw error;
  }
}

export async function pickStudyImages(count: number, limit: number): Promise<string[]> {
  try {
    return await fitAll((await pickPictures(count)) ?? [], limit);
  } catch (error) {
    if (!(error instanceof PickerError) || error.code !== "unavailable") throw error;
    const file = await pickStudyFile();
    return file ? [file] : [];
  }
}

export const pickStudyImage = async (limit = USUAL_LIMIT) => (await pickStudyImages(1, limit))[0] ?? null;
export const captureChatImage = () => captureStudyImage(CHAT_PICTURE_LIMIT);
export const pickChatImages = (count: number) => pickStudyImages(count, CHAT_PICTURE_LIMIT);

/** Where the device has no gallery: one small file, as it is. */
export async function pickStudyFile(): Promise<string | null> {
  const file = await pickDocument("image/png", "image/jpeg");
  if (!file) return null;
  try {
    // An unknown size counts as 0 and passes here; an empty file is then refused by `readBase64`.
    if (((await files.size(file.uri)) ?? 0) > MAX_FILE_BYTES) throw new Error("image_size");
    const text = await readBase64(file.uri);
    // The type is told from how the content begins, not from the file's name.
    const type = text.startsWith("iVBORw0KGgo") ? "png" : text.startsWith("/9j/") ? "jpeg" : null;
    if (!type) throw new Error("image_format");
    return `data:image/${type};base64,${text}`;
  } finally {
    await removeCachedCopy(file.uri);
  }
}

/**
 * Names only the longer side and never enlarges: for a side of 1280, 3000 × 2000 gives a width of
 * 1280, and 800 × 600 a width of 800. With both sides 0 the width is `side` itself.
 */
export function fitLongestSide(width: number, height: number, side: number) {
  if (height > 0 && !(width >= height)) return { height: Math.min(side, height) };
  return { width: width > 0 ? Math.min(side, width) : side };
}

async function fitAll(pictures: readonly PickedPicture[], limit: number): Promise<string[]> {
  try {
    const fitted = [];
    for (const picture of pictures) fitted.push(await fit(picture, limit));
    return fitted;
  } finally {
    // Covers all pictures, also those not reached because an earlier one failed.
    await Promise.all(pictures.map(({ uri }) => removeCachedCopy(uri)));
  }
}

async function fit({ uri, width, height }: PickedPicture, limit: number): Promise<string> {
  for (const { side, quality } of FITTING_STEPS) {
    // Each step starts from the original picture, so the losses of earlier steps do not add up.
    const jpeg = await toJpeg(uri, quality, fitLongestSide(width, height, side)).catch(unreadable);
    const text = await readBase64(jpeg.uri).finally(() => removeCachedCopy(jpeg.uri));
    const url = `data:image/jpeg;base64,${text}`;
    if (url.length <= limit) return url;
  }
  throw new Error("image_size");
}

async function readBase64(uri: string): Promise<string> {
  const bytes = await files.readBytes(uri).catch(unreadable);
  let binary = "";
  // In pieces: a call takes only so many values.
  for (let at = 0; at < bytes.length; at += 8192)
    binary += String.fromCharCode(...bytes.subarray(at, at + 8192));
  return btoa(binary) || unreadable();
}

function unreadable(cause?: unknown): never {
  throw new Error("image_read", { cause });
}
