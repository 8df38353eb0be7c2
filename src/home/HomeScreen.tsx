/*
 * Runs the home session and shares it with the screen below. One useHomeSession result goes to
 * each session hook, so they all act on the same timer. HomeContext then hands that result down
 * with shownTimer in place of timer. Descendants that read the context thus get the timer to
 * display, while the hooks here keep the real one.
 */
import { useState } from "react";
import { AppBackground } from "@/core/background/AppBackground";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { lazyPart } from "@/core/launch/lazyPart";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import { HomeRecall } from "./readiness/HomeRecall";
import { HomeContent } from "./screen/HomeContent";
import { useFirstIntention } from "./session/useFirstIntention";
import { HomeContext, useHomeSession } from "./session/useHome";
import { useMeditationStart } from "./session/useMeditationStart";
import { usePlannedFocus } from "./session/usePlannedFocus";
import { useSessionPublishing } from "./session/useSessionPublishing";
import { useStartRequests } from "./session/useStartRequests";
import { useTimerNotificationActions } from "./session/useTimerNotificationActions";

/** What home asks, offers and tells. Nothing of it shows at the start, which need not wait for it. */
const HomeDialogs = lazyPart(() => import("./HomeDialogs"), "HomeDialogs", { isNeeded: true });

/** The timer: what people see every day. It owns the one running session. */
export function HomeScreen() {
  const home = useHomeSession();
  useSessionPublishing(home);
  usePlannedFocus(home);
  useMeditationStart(home);
  useFirstIntention(home);
  useStartRequests(home);
  useTimerNotificationActions(home);

  const { timer, shownTimer, quiet, finale, isFocused } = home;
  // A failed restore counts as ready by itself; otherwise both the timer and quiet must have
  // settled.
  useAppLaunchScreenReady(timer.hasRestoreError || (timer.isReady && quiet.isSettled));
  const { minimizeFocusSession } = useVererazuFocusDisplay();
  // Back minimizes the focus session while the shown timer is the session's own. When another
  // timer is shown in its place, back ends the finale instead.
  useBackAction(quiet.isOn && isFocused, shownTimer === timer ? minimizeFocusSession : finale.end);

  return (
    <HomeContext value={{ ...home, timer: shownTimer }}>
      <AppBackground backdrop="scene">
        <HomeLayers />
        <HomeRecall />
      </AppBackground>
    </HomeContext>
  );
}

/**
 * Holds the sheet's state below HomeScreen, so opening or closing the sheet doesn't run the
 * session hooks again.
 */
function HomeLayers() {
  const [isSheetOpen, setSheetOpen] = useState(false);
  return (
    <>
      <HomeContent onOpenSheet={() => setSheetOpen(true)} />
      <HomeDialogs isSheetOpen={isSheetOpen} onCloseSheet={() => setSheetOpen(false)} />
    </>
  );
}
