import { files } from "./files.fake";
import type { Picture, PictureArea, PictureSize } from "./pictures";

let copies = 0;

/** Copies the file as it is; the sizes are those that were asked for. */
export async function toJpeg(
  uri: string,
  _quality: number,
  side: Partial<PictureSize> = {},
): Promise<Picture> {
  const target = files.uri("cache", "pictures", `${(copies += 1)}.jpg`);
  await files.copy(uri, target);
  return { uri: target, width: side.width ?? 100, height: side.height ?? 100 };
}

/** Every picture measures the same here. */
export async function measurePicture(_uri: string): Promise<PictureSize> {
  return { width: 1280, height: 960 };
}

export function cropToJpeg(uri: string, quality: number, area: PictureArea): Promise<Picture> {
  return toJpeg(uri, quality, area);
}
