import { files } from "./files";
import type { Picture, PictureSize } from "./pictures";
import { uniqueName } from "./uniqueName";

export async function toJpeg(
  uri: string,
  quality: number,
  side: Partial<PictureSize> = {},
): Promise<Picture> {
  const content = (await files.readBytes(uri)) as Uint8Array<ArrayBuffer>;
  const source = await createImageBitmap(new Blob([content]));
  const scale = side.width ? side.width / source.width : side.height ? side.height / source.height : 1;
  const width = Math.max(1, Math.round(source.width * scale));
  const height = Math.max(1, Math.round(source.height * scale));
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
