import { ImageManipulator, SaveFormat } from "expo-image-manipulator";

export interface PictureSize {
  width: number;
  height: number;
}

export interface Picture extends PictureSize {
  /** A new file among the cached ones. */
  uri: string;
}

/** A JPEG copy, upright, with one side brought to a length and the other in proportion. */
export async function toJpeg(uri: string, quality: number, side?: Partial<PictureSize>): Promise<Picture> {
  const context = ImageManipulator.manipulate(uri);
  if (side) context.resize(side);
  const picture = await context.renderAsync();
  const saved = await picture.saveAsync({ format: SaveFormat.JPEG, compress: quality });
  return { uri: saved.uri, width: saved.width, height: saved.height };
}

export interface PictureArea extends PictureSize {
  originX: number;
  originY: number;
}

export async function measurePicture(uri: string): Promise<PictureSize> {
  const context = ImageManipulator.manipulate(uri);
  try {
    const picture = await context.renderAsync();
    const { width, height } = picture;
    picture.release();
    return { width, height };
  } finally {
    context.release();
  }
}

/** A JPEG of a part of the picture. */
export async function cropToJpeg(uri: string, quality: number, area: PictureArea): Promise<Picture> {
  const context = ImageManipulator.manipulate(uri);
  try {
    const picture = await context.crop(area).renderAsync();
    const saved = await picture
      .saveAsync({ format: SaveFormat.JPEG, compress: quality })
      .finally(() => picture.release());
    return { uri: saved.uri, width: saved.width, height: saved.height };
  } finally {
    context.release();
  }
}
