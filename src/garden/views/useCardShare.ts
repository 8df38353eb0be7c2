/*
 * Takes a share from idle to sharing and then back to idle or on to failed, and hands out the ref
 * to attach with the flags for a button and an error line.
 */
import { useRef, useState } from "react";
import type { View } from "react-native";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { shareViewImage } from "@/core/kit/shareViewImage";
import type { PictureSize } from "@/platform/pictures";

/** Shares the view behind `cardRef` as a picture, one share at a time. `prepare` runs before the capture. */
export function useCardShare(title: string, size?: PictureSize, prepare?: () => Promise<void>) {
  const cardRef = useRef<View>(null);
  const [status, setStatus] = useState<"idle" | "sharing" | "failed">("idle");
  const [isSecondTap] = useState(createDoubleTapCheck);

  function share() {
    // A failed share may be tried again. `status` is that of the last render, so a tap that comes
    // before the next one is left to `isSecondTap`.
    if (status === "sharing" || isSecondTap()) return;
    selectionFeedback();
    setStatus("sharing");
    // The ref is read only once `prepare` has finished, and a rejection from either step ends in
    // failed.
    Promise.resolve(prepare?.())
      .then(() => shareViewImage(cardRef.current, title, size))
      .then(
        () => setStatus("idle"),
        () => setStatus("failed"),
      );
  }

  return { cardRef, isSharing: status === "sharing", hasFailed: status === "failed", share };
}
