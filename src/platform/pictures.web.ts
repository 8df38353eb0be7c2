/*
 * Scales, measures and crops pictures in the browser. The bytes are decoded to a bitmap, which
 * `save` draws onto a canvas and writes to the cached files as a new JPEG. `save` takes over the
 * bitmap and closes it; measuring writes nothing and closes its own.
 */
import { files } from "./files";
import type { Picture, PictureArea, PictureSize } from "./pictures";
import { uniqueName } from "./uniqueName";

export async function toJpeg(
  uri: string,
  quality: number,
  side: Partial<PictureSize> = {},
): Promise<Picture> {
  const source = await createImageBitmap(await blobOf(uri));
  // The width wins when both sides are given, and the proportions stay: 4000 × 3000 with a width
  // of 1000 gives 0.25, so 1000 × 750.
  const scale = side.width ? side.width / source.width : side.height ? side.height / source.height : 1;
  const width = Math.max(1, Math.round(source.width * scale));
  // At least 1, because an empty canvas cannot be encoded: 3000 × 2 brought to a width of 100
  // would round to a height of 0.
  const height = Math.max(1, Math.round(source.height * scale));
  return save(source, { width, height }, quality);
}

export async function measurePicture(uri: string): Promise<PictureSize> {
  const source = await createImageBitmap(await blobOf(uri));
  const { width, height } = source;
  source.close();
  return { width, height };
}

export async function cropToJpeg(uri: string, quality: number, area: PictureArea): Promise<Picture> {
  const { originX, originY, width, height } = area;
  // The bitmap holds just the cut-out part, so `save` draws it at its own size and scales nothing.
  return save(await createImageBitmap(await blobOf(uri), originX, originY, width, height), area, quality);
}

async function blobOf(uri: string) {
  return new Blob([(await files.readBytes(uri)) as Uint8Array<ArrayBuffer>]);
}

async function save(source: ImageBitmap, { width, height }: PictureSize, quality: number): Promise<Picture> {
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext("2d")!;
  context.imageSmoothingQuality = "high";
  context.drawImage(source, 0, 0, width, height);
  source.close();
  const jpeg = await canvas.convertToBlob({ type: "image/jpeg", quality });
  const target = files.uri("cache", "pictures", `${uniqueName()}.jpg`);
  await files.write(target, new Uint8Array(await jpeg.arrayBuffer()));
  return { uri: target, width, height };
}
