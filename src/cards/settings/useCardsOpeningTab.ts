/*
 * Waits for the settings, then gathers the last place of work, the timer's activity and the launch
 * check, and moves to the cards tab if all of them allow it.
 */
import { usePathname } from "expo-router";
import { useEffect, useEffectEvent } from "react";
import { useCardsSettings } from "@/cards/CardsProvider";
import { returnToTab } from "@/core/kit/pageNavigation";
import { isExternalLaunch, launchChecked } from "@/core/launch/launchMarkers";
import { ensureTimerActivity, getTimerActivity } from "@/timer/engine/timerActivity";
import { openingTab, readWorkTab } from "./workTab";

/**
 * Held outside the hook, so that mounting it again decides nothing anew.
 */
let isDecided = false;

/** Once in a run of the app, leads whoever last worked with the cards back to them. */
export function useCardsOpeningTab(): void {
  const { settings, settingsReady } = useCardsSettings();
  const path = usePathname();

  const decide = useEffectEvent((worked: Awaited<ReturnType<typeof readWorkTab>>) => {
    // The user may have gone to another page during the wait; the effect event sees the current
    // path, not the one at the start.
    if (path !== "/" && path !== "/index") return;
    const tab = openingTab({
      worked,
      focusActive: getTimerActivity().active,
      externalLaunch: isExternalLaunch(),
      cardsTab: settings.tabEnabled,
    });
    if (tab === "cards") returnToTab("/cards");
  });

  useEffect(() => {
    if (!settingsReady || isDecided) return;
    // Set before the wait, so a second effect run cannot start a second decision.
    isDecided = true;
    Promise.all([readWorkTab(), ensureTimerActivity().catch(() => undefined), launchChecked()])
      .then(([worked]) => decide(worked))
      .catch(() => undefined);
  }, [settingsReady]);
}
