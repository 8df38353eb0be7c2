/*
 * Leads a picture from the camera or library into the card pictures. The picked file is turned
 * into a JPEG in the cache, shortened if needed, and `adoptCardImage` stores its bytes under their
 * hash. The result comes back already held, and the caller has to release it.
 */
import { MAX_CARD_IMAGE_SIDE, parseCardImage } from "@/cards/content/cardMedia";
import type { CardImage } from "@/cards/content/types";
import { files } from "@/platform/files";
import { type PickedPicture, PickerError, pickPictures, takePicture } from "@/platform/pickers";
import { type Picture, toJpeg } from "@/platform/pictures";
import { cardImageHash, releaseCardImage, retainCardImage, storeCardImage } from "./cardImages";

const QUALITY = 0.7;

/**
 * A new picture for a card, held until `releaseCardImage`; null when the user chose none.
 * Fails with "camera_permission" or "invalid_image".
 */
export async function pickCardImage(source: "camera" | "library"): Promise<CardImage | null> {
  const picked = source === "camera" ? await takePhoto() : (await pickPictures(1))?.[0];
  if (!picked) return null;
  return adoptCardImage(await toJpeg(picked.uri, QUALITY, shortenedSide(picked)));
}

/** Moves a cached JPEG among the cards' pictures, and holds it until `releaseCardImage`. */
export async function adoptCardImage(saved: Picture): Promise<CardImage> {
  try {
    const bytes = await files.readBytes(saved.uri);
    const image = parseCardImage({
      id: await cardImageHash(bytes),
      width: saved.width,
      height: saved.height,
    });
    if (!image) throw new Error("invalid_image");
    // Held before it is stored: no card names the picture yet, so a cleanup right after storing
    // would delete it.
    retainCardImage(image.id);
    try {
      await storeCardImage(image.id, bytes);
    } catch (error) {
      // The caller gets no image and so couldn't release it; the hold has to end here.
      releaseCardImage(image.id);
      throw error;
    }
    return image;
  } finally {
    // Runs after success and failure alike. An error in removing is swallowed, so that it doesn't
    // hide the result or the first error.
    await files.remove(saved.uri).catch(() => undefined);
  }
}

async function takePhoto(): Promise<PickedPicture | null> {
  try {
    return await takePicture();
  } catch (error) {
    // Other picker errors pass on unchanged.
    if (error instanceof PickerError && error.code === "denied") {
      throw new Error("camera_permission", { cause: error });
    }
    throw error;
  }
}

function shortenedSide({ width, height }: PickedPicture): { width: number } | { height: number } | undefined {
  // Undefined leaves the size as it is.
  if (Math.max(width, height) <= MAX_CARD_IMAGE_SIDE) return undefined;
  // Just the longer side is given: 3000 by 4000 limits the height, and a square its width.
  return width >= height ? { width: MAX_CARD_IMAGE_SIDE } : { height: MAX_CARD_IMAGE_SIDE };
}
