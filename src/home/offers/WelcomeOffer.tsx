/*
 * Decides when an existing user's greeting may speak on home. The outer component mounts the inner
 * one around a pending welcome, and the inner one asks for the turn, keeps the open and readable
 * flags and hands their setters to the lazily loaded part. The chosen outcome comes back through
 * the close handler.
 */
import { useState } from "react";
import { openPage, returnToTab } from "@/core/kit/pageNavigation";
import { usePresence } from "@/core/kit/usePresence";
import { lazyPart } from "@/core/launch/lazyPart";
import { useSignal } from "@/core/state/signal";
import { homeLakeParts } from "@/home/lake/homeLakeParts";
import { useHomeVoice } from "@/home/screen/useHomeVoice";
import { useIsAtRest } from "@/home/screen/useIsAtRest";
import { useHome } from "@/home/session/useHome";
import { useOnboarding } from "@/onboarding/gate/OnboardingProvider";
import type { WelcomeOutcome } from "@/onboarding/welcome/createWelcome";

const WelcomeBack = lazyPart(() => import("@/onboarding/flows"), "WelcomeBack");

/** The one greeting of an existing user. Nobody else loads its code. */
export function WelcomeOffer() {
  const { isWelcomePending } = useOnboarding();
  return usePresence(isWelcomePending) ? <Turn /> : null;
}

/** It holds the others back while it loads, and hands its turn back if the user begins something meanwhile. */
function Turn() {
  const { isWelcomePending, finishWelcome } = useOnboarding();
  const { draft } = useHome();
  const [isOpen, setOpen] = useState(false);
  // Starts true, so the turn can be asked for before the loaded part has reported anything.
  const [isReadable, setReadable] = useState(true);
  const isAtRest = useIsAtRest();
  const isInRooms = useSignal(homeLakeParts, (parts) => parts.isSheetOpen);
  // Rest is needed only until the greeting opens; from then on isOpen upholds the request. An open
  // rooms sheet or an unreadable greeting withdraws it in either case.
  const hasTurn = useHomeVoice(
    "welcome",
    isWelcomePending && isReadable && !isInRooms && (isOpen || isAtRest),
  );

  function close(outcome: WelcomeOutcome, isReturner: boolean) {
    finishWelcome();
    if (outcome === "cards") returnToTab("/cards");
    if (outcome === "protection") openPage("/focus-protection");
    // The cycle length and the due start go into one change, so the start is not announced ahead
    // of its length.
    if (outcome === "startSession") draft.change({ isShortCycle: isReturner, isStartDue: true });
  }

  return (
    <WelcomeBack
      hasTurn={hasTurn}
      isOpen={isOpen}
      onClose={close}
      onOpen={() => setOpen(true)}
      onReadable={setReadable}
    />
  );
}
