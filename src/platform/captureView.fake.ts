import type { View } from "react-native";
import { files } from "./files.fake";
import type { PictureSize } from "./pictures";

export const captures = {
  made: [] as { uri: string; size?: PictureSize }[],
  /** While set, every capture rejects with it. */
  failure: null as Error | null,
};

/** Leaves a file that holds only the mark of a PNG. */
export async function captureView(_view: View, size?: PictureSize): Promise<string> {
  if (captures.failure) throw captures.failure;
  const uri = files.uri("cache", "captures", `${captures.made.length + 1}.png`);
  await files.write(uri, Uint8Array.of(0x89, 0x50, 0x4e, 0x47));
  captures.made.push({ uri, size });
  return uri;
}
