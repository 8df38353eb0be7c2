/*
 * Compares the latest inputs with those kept in a ref and sets a move where one has begun. Each
 * move gets a new key, so two smiles in a row remain distinct.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { WylaMove } from "@/companion/figure/figureInputs";

export const PONDER_EVERY_MS = 90_000;
export const SMILE_HOLD_MS = 4000;

/** Turns the onset of `thinking`, and each change of the `smile` count, into a move. */
export function useWylaMoves({
  active,
  thinking,
  smile = 0,
}: {
  active: boolean;
  thinking: boolean;
  smile?: number;
}) {
  const [move, setMove] = useState<WylaMove | null>(null);
  if (!active && move) setMove(null);
  const last = useRef({ thinking, smile, ponderAt: -Infinity, key: 0 });
  const begin = useEffectEvent((id: WylaMove["id"]) => {
    last.current.key += 1;
    setMove({ id, key: last.current.key });
  });

  useEffect(() => {
    const before = last.current;
    const ponders = active && thinking && !before.thinking && Date.now() - before.ponderAt >= PONDER_EVERY_MS;
    // Recorded while inactive too, or a smile counted in that time would be played late on
    // becoming active.
    last.current = { ...before, thinking, smile, ponderAt: ponders ? Date.now() : before.ponderAt };
    if (ponders) begin("ponder");
    // Comes after the ponder, so the smile wins if both begin together.
    if (active && smile !== before.smile) begin("smile");
  }, [active, smile, thinking]);

  useEffect(() => {
    if (move?.id !== "smile") return;
    const timer = setTimeout(() => setMove(null), SMILE_HOLD_MS);
    return () => clearTimeout(timer);
  }, [move]);

  return move;
}
