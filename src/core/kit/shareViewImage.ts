import type { View } from "react-native";
import { captureView } from "@/platform/captureView";
import type { PictureSize } from "@/platform/pictures";
import { shareTemporaryFile } from "./shareTemporaryFile";

/** The size of a shared picture, in pixels. */
export const STORY_IMAGE_SIZE: PictureSize = Object.freeze({ width: 1080, height: 1920 });

/** Hands a picture of the view to the share sheet, and fails when any step does. */
export async function shareViewImage(
  view: View | null,
  title: string,
  size?: PictureSize,
  onPresent?: () => void,
): Promise<void> {
  if (!view) throw new Error("Sharing unavailable");
  await shareTemporaryFile(() => captureView(view, size), {
    title,
    mimeType: "image/png",
    typeId: "public.png",
    onPresent,
  });
}
