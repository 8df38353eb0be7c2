/*
 * Ties the timer to the companion while the calling component is mounted. One effect registers the
 * timer's command handlers, to be loaded on first use, and watches the timer for starts, whose
 * recipe and intention go to the journal. Both halves return a stop function, and the effect's
 * cleanup calls them.
 */
import { use, useEffect } from "react";
import { SmartWylaContext } from "@/companion/store/SmartWylaProvider";
import { useAppPreferencesSignal } from "@/core/preferences/AppPreferencesProvider";
import { registerOnFirstUse } from "./registerOnFirstUse";
import type { TimerCommandSurface } from "./timerCommandSurface";

const loadHandlers = () => import("@/chat/handlers/timerHandlers");
const loadJournal = () => import("@/chat/commands/journal");

export function useWylaTimerCommands(surface: TimerCommandSurface): void {
  const wyla = use(SmartWylaContext);
  const preferences = useAppPreferencesSignal();
  useEffect(() => {
    if (!wyla.get().enabled) return;
    const stops = [
      registerOnFirstUse(loadHandlers, (code) => ({
        remove: code.registerTimerCommands({ surface, preferences, closeChat: () => wyla.get().close() }),
      })),
      rememberStarts(surface),
    ];
    return () => stops.forEach((stop) => stop());
  }, [preferences, surface, wyla]);
}

/** Whoever starts the timer, the companion can later offer "the same as last time". */
function rememberStarts(surface: TimerCommandSurface): () => void {
  let before = surface.read();
  return surface.subscribe(() => {
    const now = surface.read();
    // A running timer that is read back from storage has not just started.
    const hasStarted = before.ready && before.status === "idle" && now.status === "running";
    // Moves on before the early return, so that each notice is compared with the one just before
    // it.
    before = now;
    if (!hasStarted || !now.recipe) return;
    // Copied before the journal is loaded: the timer may have changed by the time the import
    // resolves.
    const lastSession = { ...now.recipe, intention: now.intention.trim() };
    loadJournal()
      .then(({ updateCommandData }) => updateCommandData((data) => ({ ...data, lastSession })))
      .catch(() => undefined);
  });
}
