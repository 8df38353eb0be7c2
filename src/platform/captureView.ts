import { PixelRatio, Platform, type View } from "react-native";
import { files } from "./files";
import type { PictureSize } from "./pictures";
import { uniqueName } from "./uniqueName";

/**
 * Draws a mounted view into a PNG among the cached files and answers its address; `files.remove`
 * releases it. `size` is in pixels and has the view's proportions. The view needs
 * `collapsable={false}`; a scale or offset belongs on a wrapper round it.
 */
export async function captureView(view: View, size?: PictureSize): Promise<string> {
  const { captureRef } = await import("react-native-view-shot");
  // Android takes the size as pixels, iOS as points.
  const unit = Platform.OS === "ios" ? PixelRatio.get() : 1;
  // Its own files may lie outside the folders of the file store.
  const text = await captureRef(view, {
    format: "png",
    result: "base64",
    ...(size && { width: size.width / unit, height: size.height / unit }),
  });
  const content = atob(text.replace(/\s/g, ""));
  const bytes = new Uint8Array(content.length);
  for (let index = 0; index < bytes.length; index += 1) bytes[index] = content.charCodeAt(index);
  const uri = files.uri("cache", "captures", `ostrel-${uniqueName().slice(0, 8)}.png`);
  await files.write(uri, bytes);
  return uri;
}
