/*
 * Turns a destination into a move inside the app or a link handed to the device. Pages are opened
 * without waiting, so for them the promise says nothing about the page having appeared; only a
 * link is awaited.
 */
import { CAMPAIGN_SCREENS, type Destination } from "@/campaigns/records/campaign";
import { NATIVE_LINK_TIMEOUT_MS, waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { isTabPath, openPage, returnToTab } from "@/core/kit/pageNavigation";
import { openLink } from "@/platform/links";

/** Rejects when nothing on the device opens a link. */
export async function openDestination(
  destination: Destination,
  mode: "push" | "replace" = "push",
): Promise<void> {
  const { value } = destination;
  switch (destination.type) {
    case "screen": {
      const path = CAMPAIGN_SCREENS[destination.value];
      // A tab is returned to, never pushed or replaced, so `mode` has no effect on it.
      return void (isTabPath(path) ? returnToTab(path) : openPage(path, mode));
    }
    case "course":
      return void openPage({ pathname: "/library-course", params: { courseId: value } }, mode);
    case "content":
      return void openPage({ pathname: "/content-player", params: { contentId: value } }, mode);
    case "pack":
      return void openPage({ pathname: "/cards-pack", params: { id: value } }, mode);
    case "url": {
      // The wait has a limit, and an answer of false becomes an error, so that the caller has one
      // way to learn of a failure.
      const isOpen = await waitForNativeOperation(openLink(value), { timeoutMs: NATIVE_LINK_TIMEOUT_MS });
      if (!isOpen) throw new Error("Link not opened");
    }
  }
}
