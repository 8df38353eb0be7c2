/*
 * Waits out a long pause in a focus round and then offers the booster sheet, if the offer can be
 * claimed and home gives it a turn.
 */
import { useEffect, useState } from "react";
import { lazyDialog } from "@/core/launch/lazyDialog";
import { useAppActive } from "@/core/state/useAppActive";
import { useHomeVoice } from "@/home/screen/useHomeVoice";
import { useHome } from "@/home/session/useHome";
import { claimBoosterOffer } from "@/readiness/offers/claimBoosterOffer";

const BoosterSheet = lazyDialog(() => import("@/readiness/offers/BoosterSheet"), "BoosterSheet");

const STALLED_MS = 60_000;

/** Asks what stopped a round that has stayed paused for a minute in front of the user. */
export function BoosterOffer() {
  const { timer, isFocused } = useHome();
  const isPaused = timer.phase === "focus" && timer.status === "paused";
  // Names the round, as in "7:2" for seed 7 and round 2, so an offer made in one round does not
  // show in the next.
  const round = `${timer.cycleSeed}:${timer.currentRound}`;
  const [offeredIn, setOfferedIn] = useState<string | null>(null);
  const isStalling = useAppActive() && isFocused && isPaused;
  useEffect(() => {
    if (!isStalling) return;
    // Claimed only after the full wait. Leaving the app or home, or resuming, cancels it, and the
    // next pause counts from zero.
    const wait = setTimeout(() => claimBoosterOffer() && setOfferedIn(round), STALLED_MS);
    return () => clearTimeout(wait);
  }, [isStalling, round]);

  // Uses isPaused and not isStalling, so a short absence keeps an offer already made, while
  // resuming withdraws it.
  const hasTurn = useHomeVoice("booster", isPaused && offeredIn === round);
  return <BoosterSheet onDismiss={() => setOfferedIn(null)} visible={hasTurn} />;
}
