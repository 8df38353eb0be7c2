/*
 * Derives the dial's protection segment and publishes it through protectionSlot instead of drawing
 * it in place. The provider's state and the timer give an indicator, the indicator gives the dial,
 * and a layout effect puts its label, drawing, hit test and press handler into the slot. The
 * segment's ref leads back here, so touches are measured on the view that was drawn. Only the
 * details dialog is rendered directly.
 */
import { useEffect, useLayoutEffect, useRef, useState } from "react";
import type { View } from "react-native";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { useIsSummaryOpen } from "@/home/screen/useIsSummaryOpen";
import { useHome } from "@/home/session/useHome";
import { useActiveIntentionSession, useIntentions } from "@/intentions/IntentionsProvider";
import {
  getSessionProtectionIndicator,
  isSessionProtectionExpected,
} from "@/protection/control/sessionIndicator";
import { FocusProtectionDialDetailsDialog } from "@/protection/dial/FocusProtectionDialDetailsDialog";
import { FocusProtectionDialSegment, SEGMENT_SLOP } from "@/protection/dial/FocusProtectionDialSegment";
import { useFocusProtectionDial } from "@/protection/dial/useFocusProtectionDial";
import { useFocusProtection } from "@/protection/FocusProtectionProvider";
import { protectionSlot } from "./protectionSlot";

/** Works out the dial's segment apart from the readout, which is drawn with every second, and shows its details. */
export function ProtectionDial() {
  const { timer, isFocused } = useHome();
  const { phase, status, isCycleInProgress: cycleInProgress } = timer;
  const protection = useFocusProtection();
  const indicator = getSessionProtectionIndicator({
    authorizationStatus: protection.nativeStatus.authorizationStatus,
    hasNativeError: protection.hasNativeProtectionError,
    hasStopped: protection.hasSessionProtectionStopped,
    isActive: protection.isSessionProtectionActive,
    isExpected: isSessionProtectionExpected(protection.effectiveConfiguration, {
      phase,
      status,
      cycleInProgress,
    }),
    isReady: protection.isReady,
    platformAvailable: protection.nativeStatus.platformAvailable,
    isTemporarilyPaused: protection.isProtectionTemporarilyPaused,
    timerStatus: status,
  });
  const hasFinishedFocus = useHasFinishedFocus();
  const dial = useFocusProtectionDial({
    cycleKey: timer.cycleSeed,
    hasFinishedFocus,
    indicator,
    phase,
    status,
  });
  const isUncovered = useIsTopOverlayScope(null);
  const isSummaryOpen = useIsSummaryOpen();
  // The glow is kept for an idle timer with home in front and nothing over it. A change here
  // publishes the slot anew, since draw closes over the value.
  const glowAllowed = isFocused && status === "idle" && isUncovered && !isSummaryOpen;

  const segment = useRef<View>(null);
  // A layout effect fills the slot before the screen is painted. When dial or glowAllowed changes,
  // the cleanup empties the slot first; if the dial is no longer shown, the early return leaves it
  // empty.
  useLayoutEffect(() => {
    if (!dial.shown) return;
    protectionSlot.set({
      label: dial.label,
      draw: (look) => (
        <FocusProtectionDialSegment {...look} dial={dial} glowAllowed={glowAllowed} ref={segment} />
      ),
      // Reads the ref at the time of the call, so a segment mounted after this effect ran is still
      // found.
      covers: (x, y) => isOn(segment.current, x, y),
      press: dial.onPress,
    });
    return () => protectionSlot.set(null);
  }, [dial, glowAllowed]);

  // Losing focus removes the dialog only; the slot stays filled until the dial changes or this
  // unmounts.
  return isFocused ? <FocusProtectionDialDetailsDialog dial={dial} /> : null;
}

/** Measured at the touch: in quiet focus the dial has moved and grown since it was laid out. */
function isOn(view: View | null, x: number, y: number): boolean {
  const rect = view?.getBoundingClientRect?.();
  // A missing view, a view without this measuring method and a width of zero all end here, so a
  // segment that is not laid out takes no taps.
  if (!rect?.width) return false;
  const { left, right, top, bottom } = SEGMENT_SLOP;
  // The edges count as inside. With a left edge at 100, a width of 40 and a slop of 8 on both
  // sides, x hits from 92 to 148.
  return (
    x >= rect.x - left &&
    x <= rect.x + rect.width + right &&
    y >= rect.y - top &&
    y <= rect.y + rect.height + bottom
  );
}

/**
 * Turns true once the achievement snapshot holds any focus time and stays true while mounted,
 * which also ends the asking. Until then a new pulse or session id starts another query, though
 * the effect never reads their values.
 */
function useHasFinishedFocus(): boolean {
  const isReady = useIntentions((intentions) => intentions.isReady);
  const pulse = useIntentions((intentions) => intentions.achievementProgressPulseId);
  const getSnapshot = useIntentions((intentions) => intentions.getAchievementSnapshot);
  const sessionId = useActiveIntentionSession((session) => session?.id ?? null);
  const [hasFinished, setFinished] = useState(false);
  useEffect(() => {
    if (!isReady || hasFinished) return;
    // A failed snapshot is ignored and the next trigger asks again. Overlapping queries need no
    // cancelling, because an answer can only set the flag to true.
    getSnapshot().then(
      ({ totalFocusSeconds }) => totalFocusSeconds > 0 && setFinished(true),
      () => undefined,
    );
  }, [getSnapshot, hasFinished, isReady, pulse, sessionId]);
  return hasFinished;
}
