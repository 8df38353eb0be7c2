/*
 * Asks about a round's end that was missed, with the minutes from the missedEnd state. A value
 * other than null asks for a turn among the dialogs, and the answers go back to the same store,
 * which reports whether it is busy or blocked.
 */
import { useEffect } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { useIsSummaryOpen } from "@/home/screen/useIsSummaryOpen";
import { useTurnAmongDialogs } from "@/home/screen/useTurnAmongDialogs";
import { useHome } from "@/home/session/useHome";

export function MissedEndQuestion() {
  const { missedEnd } = useHome();
  const { minutes, isBusy, isBlocked } = useSignal(missedEnd.state);
  const isSummaryOpen = useIsSummaryOpen();
  // An open summary holds the question back without clearing it; with minutes still set, it asks
  // again after the summary closes.
  const isVisible = useTurnAmongDialogs(minutes !== null && !isSummaryOpen);
  // Noted when the question is visible and not when minutes arrive, since it may have to wait for
  // its turn.
  useEffect(() => {
    if (isVisible) missedEnd.noteShown();
  }, [isVisible, missedEnd]);
  const texts = appStrings.vererazu.missedEnd;
  return (
    <AppPortal>
      <GlassDialog
        actions={[
          { label: texts.accept, tone: "primary", loading: isBusy, onPress: () => void missedEnd.accept() },
          { label: texts.decline, disabled: isBusy, onPress: missedEnd.dismiss },
        ]}
        description={isBlocked ? appStrings.preferences.notificationsBlockedInBrowser : texts.body}
        dismissable={!isBusy}
        icon="bell-ring-outline"
        onDismiss={missedEnd.dismiss}
        title={texts.title(minutes ?? 1)}
        visible={isVisible}
      />
    </AppPortal>
  );
}
