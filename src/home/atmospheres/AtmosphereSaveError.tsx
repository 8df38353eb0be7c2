/*
 * Shows a snackbar with a retry while the provider reports that keeping the choice has failed. The
 * failure comes from the shared atmosphere state, and only the dismissal is local.
 */
import { useState } from "react";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar, SNACKBAR_DURATIONS } from "@/core/dialogs/AppSnackbar";
import { appStrings } from "@/core/texts/appStrings";
import { useFocusAtmosphere } from "./FocusAtmosphereProvider";

const texts = appStrings.focusAtmospheres;

/** Once dismissed, it comes back only with another failure. */
export function AtmosphereSaveError() {
  const { persistenceStatus, retryPersistence } = useFocusAtmosphere();
  const hasFailed = persistenceStatus === "error";
  const [isDismissed, setDismissed] = useState(false);
  // Set while rendering, under a condition that the update itself makes false, so it can't loop.
  // Leaving the "error" status, as for "saving", clears the dismissal, and a later failure shows
  // again.
  if (!hasFailed && isDismissed) setDismissed(false);
  return (
    <AppPortal>
      <AppSnackbar
        tone="error"
        visible={hasFailed && !isDismissed}
        duration={SNACKBAR_DURATIONS.action}
        onDismiss={() => setDismissed(true)}
        action={{ label: texts.retry, onPress: () => void retryPersistence() }}
      >
        {texts.persistenceError}
      </AppSnackbar>
    </AppPortal>
  );
}
