import { useEffect, useState } from "react";
import { onAppActivityChange } from "@/platform/appState";

export const NEW_VISIT_AFTER_MS = 30 * 60_000;

/** True for the whole visit in which the welcome was `active`: one greeting is enough for it. */
export function useWelcomeVisitQuiet(active: boolean): boolean {
  const [isQuiet, setQuiet] = useState(false);
  if (active && !isQuiet) setQuiet(true);
  useEffect(() => {
    if (!isQuiet) return;
    let leftAt: number | null = null;
    return onAppActivityChange((activity) => {
      if (activity !== "active") return void (leftAt ??= Date.now());
      if (leftAt !== null && Date.now() - leftAt >= NEW_VISIT_AFTER_MS) setQuiet(false);
      leftAt = null;
    });
  }, [isQuiet]);
  return isQuiet;
}
