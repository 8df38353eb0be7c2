import { useState } from "react";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";

/**
 * Whether a dialog that the clock brings may show. It waits until the user has closed what is open: under a
 * call or a sheet nobody would see it, and the next Back would close it.
 */
export function useTurnAmongDialogs(isDue: boolean): boolean {
  const isUncovered = useIsTopOverlayScope(null);
  const [hadTurn, setHadTurn] = useState(false);
  const hasTurn = isDue && (hadTurn || isUncovered);
  if (hasTurn !== hadTurn) setHadTurn(hasTurn);
  return hasTurn;
}
