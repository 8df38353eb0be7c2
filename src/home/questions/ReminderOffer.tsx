/*
 * Offers a focus reminder as a card over home's lower end and hosts the dialog that sets it up.
 * The card takes its turn through the shared home card hooks and reports its layout to them. The
 * dialog has two sources, local state after a tap on the card and the focusReminder route
 * parameter, so closing has to clear both.
 */
import { router, useLocalSearchParams } from "expo-router";
import { useState } from "react";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { lazyDialog } from "@/core/launch/lazyDialog";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { FocusReminderDiscoveryCard } from "@/home/notices/FocusReminderDiscoveryCard";
import { useHomeCard, useHomeCardTurn } from "@/home/offers/homeCard";
import { notifications } from "@/platform/notifications";

const FocusReminderSetupDialog = lazyDialog(
  () => import("@/core/preferences/FocusReminderSetupDialog"),
  "FocusReminderSetupDialog",
);

/** A reminder of the routine: offered once the screen is at rest, and set up here, also after a tap on one. */
export function ReminderOffer() {
  const { focusReminder } = useLocalSearchParams<{ focusReminder?: string }>();
  const [isOpen, setOpen] = useState(false);
  const bottomOffset = useTabContentInset();
  const isOffered = useAppPreferences((preferences) => preferences.shouldOfferFocusReminder);
  const dismissOffer = useAppPreferences((preferences) => preferences.dismissFocusReminderOffer);
  // Where notifications are not supported no turn is asked for at all.
  const isShown = useHomeCardTurn("reminderOffer", isOffered && notifications.supported);
  const noteCard = useHomeCard(isShown, bottomOffset);

  function dismiss() {
    selectionFeedback();
    dismissOffer();
  }
  function close() {
    setOpen(false);
    // Resetting the local state is not enough: with the parameter still at "open" the dialog would
    // remain visible after it was dismissed.
    if (focusReminder) router.setParams({ focusReminder: undefined });
  }
  return (
    <>
      {isShown ? (
        <FocusReminderDiscoveryCard
          bottomOffset={bottomOffset}
          onDismiss={dismiss}
          onLayout={noteCard}
          onSetup={() => {
            // Beginning the setup also uses up the offer, so the card does not depend on whether
            // the dialog is completed.
            dismiss();
            setOpen(true);
          }}
        />
      ) : null}
      <FocusReminderSetupDialog onDismiss={close} visible={isOpen || focusReminder === "open"} />
    </>
  );
}
