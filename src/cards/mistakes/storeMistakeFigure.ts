/*
 * Writes the photo to a temporary cache file, because measuring and cropping work on a file, and
 * has the cropped figure adopted as a card's picture.
 */
import type { CardImage } from "@/cards/content/types";
import { adoptCardImage } from "@/cards/images/pickCardImage";
import { randomId } from "@/core/hash";
import { files } from "@/platform/files";
import { cropToJpeg, measurePicture } from "@/platform/pictures";
import { type FigureBox, figureCrop } from "./photoMistake";

const PHOTO = /^data:image\/(?:jpeg|png);base64,/;
const MIN_SIDE = 40;
const QUALITY = 0.8;

/** The figure of a photographed question as a card's picture, held until `releaseCardImage`; null when it fails. */
export async function storeMistakeFigure(photo: string, box: FigureBox): Promise<CardImage | null> {
  if (!PHOTO.test(photo)) return null;
  const source = files.uri("cache", `mistake-${randomId()}.jpg`);
  try {
    // `atob` gives one character for each byte, so its code is the byte.
    const bytes = Uint8Array.from(atob(photo.replace(PHOTO, "")), (character) => character.charCodeAt(0));
    await files.write(source, bytes);
    const { width, height } = await measurePicture(source);
    const crop = figureCrop(box, width, height);
    // The margin counts here: a box 20 thousandths wide in a photo of 400 pixels gives about 28,
    // too few.
    if (crop.width < MIN_SIDE || crop.height < MIN_SIDE) return null;
    // The `await` keeps a rejection inside this `try` and the source file in place until the crop
    // is done.
    return await adoptCardImage(await cropToJpeg(source, QUALITY, crop));
  } catch {
    return null;
  } finally {
    await files.remove(source).catch(() => undefined);
  }
}
