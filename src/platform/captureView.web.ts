import type { View } from "react-native";
import { files } from "./files";
import { loadedFonts } from "./fonts.web";
import type { PictureSize } from "./pictures";
import { uniqueName } from "./uniqueName";

export async function captureView(view: View, size?: PictureSize): Promise<string> {
  const { getFontEmbedCSS, toBlob } = await import("html-to-image");
  const node = view as unknown as HTMLElement;
  const fonts = await Promise.all([getFontEmbedCSS(node), ...[...loadedFonts].map(embedFont)]);
  const picture = await toBlob(node, {
    fontEmbedCSS: fonts.join("\n"),
    ...(size
      ? { canvasWidth: size.width, canvasHeight: size.height, pixelRatio: 1 }
      : { pixelRatio: Math.max(3, devicePixelRatio) }),
  });
  if (!picture) throw new Error("The view has no picture.");
  const uri = files.uri("cache", "captures", `ostrel-${uniqueName().slice(0, 8)}.png`);
  await files.write(uri, new Uint8Array(await picture.arrayBuffer()));
  return uri;
}

/** The picture is drawn apart from the page, and has only the fonts that are written into it. */
async function embedFont([family, uri]: [string, string]): Promise<string> {
  const font = await (await fetch(uri)).blob();
  const address = await new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(reader.result);
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(font);
  });
  return `@font-face { font-family: "${family}"; src: url("${address}"); }`;
}
