import { NATIVE_LINK_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { openLink } from "@/platform/links";

/** Hands an address to the system; rejects when nothing opened it in time. */
export async function openOutside(address: string): Promise<void> {
  const hasOpened = await waitForNativeOperation(openLink(address), { timeoutMs: NATIVE_LINK_TIMEOUT_MS });
  if (!hasOpened) throw new Error("The link could not be opened");
}
