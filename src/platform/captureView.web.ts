import type { View } from "react-native";
import { files } from "./files";
import type { PictureSize } from "./pictures";
import { uniqueName } from "./uniqueName";

export async function captureView(view: View, size?: PictureSize): Promise<string> {
  const { toBlob } = await import("html-to-image");
  const node = view as unknown as HTMLElement;
  const picture = await toBlob(
    node,
    size
      ? { canvasWidth: size.width, canvasHeight: size.height, pixelRatio: 1 }
      : { pixelRatio: Math.max(3, devicePixelRatio) },
  );
  if (!picture) throw new Error("The view has no picture.");
  const uri = files.uri("cache", "captures", `ostrel-${uniqueName().slice(0, 8)}.png`);
  await files.write(uri, new Uint8Array(await picture.arrayBuffer()));
  return uri;
}
