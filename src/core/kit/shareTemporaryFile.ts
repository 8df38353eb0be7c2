import { NATIVE_SHARE_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { files } from "@/platform/files";
import { canShareFiles, type SharedFile, shareFile } from "@/platform/share";

interface Options extends Omit<SharedFile, "uri"> {
  /** The share sheet has been asked to open. */
  onPresent?: () => void;
}

/** Makes a file, hands it to the share sheet and removes it afterwards; fails when any step does. */
export async function shareTemporaryFile(
  makeFile: () => Promise<string>,
  { onPresent, ...file }: Options,
): Promise<void> {
  if (!(await canShareFiles())) throw new Error("Sharing unavailable");
  const uri = await makeFile();
  const share = async () => shareFile({ uri, ...file });
  const shared = waitForNativeOperation(share(), {
    timeoutMs: NATIVE_SHARE_TIMEOUT_MS,
    // Not at the time limit: the sheet may still be reading it.
    onSettled: () => void files.remove(uri).catch(() => undefined),
  });
  // Nobody waits for it when `onPresent` throws.
  shared.catch(() => undefined);
  onPresent?.();
  await shared;
}
