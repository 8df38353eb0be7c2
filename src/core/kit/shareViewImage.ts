import type { View } from "react-native";
import { NATIVE_SHARE_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { captureView } from "@/platform/captureView";
import { files } from "@/platform/files";
import type { PictureSize } from "@/platform/pictures";
import { canShareFiles, shareFile } from "@/platform/share";

/** In pixels. */
export const STORY_IMAGE_SIZE: PictureSize = Object.freeze({ width: 1080, height: 1920 });

/** Hands a picture of the view to the share sheet, and fails when any step does. */
export async function shareViewImage(view: View | null, title: string, size?: PictureSize): Promise<void> {
  if (!view || !(await canShareFiles())) throw new Error("Sharing unavailable");
  const uri = await captureView(view, size);
  const share = async () => shareFile({ uri, title, mimeType: "image/png", typeId: "public.png" });
  await waitForNativeOperation(share(), {
    timeoutMs: NATIVE_SHARE_TIMEOUT_MS,
    // Not at the time limit: the sheet may still be reading it.
    onSettled: () => void files.remove(uri).catch(() => undefined),
  });
}
