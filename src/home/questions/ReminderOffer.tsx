import { router, useLocalSearchParams } from "expo-router";
import { useState } from "react";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { FocusReminderSetupDialog } from "@/core/preferences/FocusReminderSetupDialog";
import { FocusReminderDiscoveryCard } from "@/home/notices/FocusReminderDiscoveryCard";
import { useIsAtRest } from "@/home/screen/useIsAtRest";

/** A reminder of the routine: offered once the screen is at rest, and set up here, also after a tap on one. */
export function ReminderOffer({ isCovered }: { isCovered: boolean }) {
  const { focusReminder } = useLocalSearchParams<{ focusReminder?: string }>();
  const [isOpen, setOpen] = useState(false);
  const isAtRest = useIsAtRest();
  const bottomOffset = useTabContentInset();
  const isOffered = useAppPreferences((preferences) => preferences.shouldOfferFocusReminder);
  const dismissOffer = useAppPreferences((preferences) => preferences.dismissFocusReminderOffer);

  function dismiss() {
    selectionFeedback();
    dismissOffer();
  }
  function close() {
    setOpen(false);
    if (focusReminder) router.setParams({ focusReminder: undefined });
  }
  return (
    <>
      {isOffered && isAtRest && !isCovered && !isOpen ? (
        <FocusReminderDiscoveryCard
          bottomOffset={bottomOffset}
          onDismiss={dismiss}
          onSetup={() => {
            dismiss();
            setOpen(true);
          }}
        />
      ) : null}
      <FocusReminderSetupDialog onDismiss={close} visible={isOpen || focusReminder === "open"} />
    </>
  );
}
