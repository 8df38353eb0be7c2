/*
 * Opens a lesson's link through the platform once `contentUrl` has accepted the address, and
 * throws if it is refused or nothing opens it in time.
 */
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { contentUrl } from "@/guided/catalog/contentValues";
import { openLink } from "@/platform/links";

const OPEN_TIMEOUT_MS = 10_000;

/** Always outside the app. */
export async function openLessonLink(link: string): Promise<void> {
  const address = contentUrl(link);
  if (!address) throw new Error("Invalid lesson link");
  if (!(await waitForNativeOperation(openLink(address), { timeoutMs: OPEN_TIMEOUT_MS })))
    throw new Error("Nothing opened the lesson link");
}
