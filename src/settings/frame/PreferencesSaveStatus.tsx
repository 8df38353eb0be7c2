/*
 * Turns the save state held by the preferences provider into one line of words with a retry. The
 * words follow from the status, the error flag and a short-lived local flag, which is raised when
 * a running save ends well and lowered again by a timer.
 */
import { useEffect, useState } from "react";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { InlineSaveStatus } from "@/core/kit/InlineSaveStatus";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { appStrings } from "@/core/texts/appStrings";

const SAVED_MS = 1800;
const texts = appStrings.preferences.persistence;
const messages = [texts.automatic, texts.saving, texts.saved, texts.notice, texts.retrying];

/** Tells whether the preferences are stored, with a retry when they are not. */
export function PreferencesSaveStatus() {
  const status = useAppPreferences((preferences) => preferences.preferencesPersistenceStatus);
  const hasError = useAppPreferences((preferences) => preferences.hasPreferencesPersistenceError);
  const retry = useAppPreferences((preferences) => preferences.retryPreferencesPersistence);
  const [previous, setPrevious] = useState(status);
  const [justSaved, setJustSaved] = useState(false);
  // Compared while rendering, so the flag is right before the new status is painted. Only the step
  // from saving to saved raises it; a status that is already saved at mount keeps the automatic
  // wording.
  if (status !== previous) {
    setPrevious(status);
    setJustSaved(previous === "saving" && status === "saved" && !hasError);
  }
  useEffect(() => {
    if (!justSaved) return;
    const timer = setTimeout(() => setJustSaved(false), SAVED_MS);
    return () => clearTimeout(timer);
  }, [justSaved]);

  function chooseMessage() {
    // Saving comes first, so a retry after an error reads as retrying and not as the notice.
    if (status === "saving") return hasError ? texts.retrying : texts.saving;
    if (hasError) return texts.notice;
    return justSaved ? texts.saved : texts.automatic;
  }

  return (
    <InlineSaveStatus
      busy={status === "saving"}
      hasError={hasError}
      message={chooseMessage()}
      messages={messages}
      onRetry={() => {
        selectionFeedback();
        retry();
      }}
      retryLabel={texts.retry}
    />
  );
}
