/*
 * Shows one notice for up to three kinds of failed save and retries the one it names. Unsaved
 * storage comes first, then the preferences, then planning; when one is solved, the next takes its
 * place. Storage and planning retries are tracked here, while the progress of the preferences
 * comes in from the owner.
 */
import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { InlineSaveStatus } from "@/core/kit/InlineSaveStatus";
import { capsuleSurfaceColors } from "@/core/look/colorSets";
import { radius, space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { hasUnsaved, retryUnsaved } from "@/core/storage/unsaved";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.preferences.persistence;
const { planningSaveFailed } = appStrings.intentions.closure;
const { unsaved } = appStrings.common;

interface Props {
  hasPreferencesError: boolean;
  preferencesSaving: boolean;
  /** Focus sessions could not be written into planning. */
  hasPlanningError: boolean;
  onRetryPreferences: () => void;
  onRetryPlanning: () => Promise<unknown>;
}

/** Tells of a save that failed, and tries it again: first what was focused on, then the preferences. */
export function HomeSaveNotice({
  hasPreferencesError,
  preferencesSaving,
  hasPlanningError,
  onRetryPreferences,
  onRetryPlanning,
}: Props) {
  const { dark } = useTheme();
  const isUnsaved = useSignal(hasUnsaved);
  const [isRetrying, setRetrying] = useState(false);
  // Doubles the state because a ref changes at once. Two presses before the next render would both
  // see isRetrying as false, but the second finds the ref already true.
  const retrying = useRef(false);
  // Stands after all hooks, since their order must be the same whether or not the notice shows.
  if (!hasPreferencesError && !isUnsaved && !hasPlanningError) return null;

  // Unsaved storage outranks the preferences: with both failing, this is false, and both the
  // message and the retry concern storage.
  const isAboutPreferences = hasPreferencesError && !isUnsaved;
  const isSavingPreferences = isAboutPreferences && preferencesSaving;
  const { surface, border } = capsuleSurfaceColors[dark ? "dark" : "light"];

  // The preferences leave early without taking the lock, because their busy state arrives as
  // preferencesSaving. The other two hold the lock until their promise settles, and the caught
  // rejection lets the lines after it run on failure too.
  async function retry() {
    if (retrying.current || isSavingPreferences) return;
    selectionFeedback();
    if (isAboutPreferences) return onRetryPreferences();
    retrying.current = true;
    setRetrying(true);
    // A failure leaves the notice where it is.
    await (isUnsaved ? retryUnsaved() : onRetryPlanning()).catch(() => undefined);
    retrying.current = false;
    setRetrying(false);
  }

  return (
    <View style={[styles.notice, { backgroundColor: surface, borderColor: border }]}>
      <InlineSaveStatus
        hasError
        message={
          isUnsaved
            ? unsaved
            : isAboutPreferences
              ? preferencesSaving
                ? texts.retrying
                : texts.notice
              : planningSaveFailed
        }
        messages={[texts.notice, texts.retrying, planningSaveFailed, ...(isUnsaved ? [unsaved] : [])]}
        busy={isRetrying || isSavingPreferences}
        retryLabel={texts.retry}
        onRetry={retry}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  notice: {
    borderRadius: radius.row,
    borderWidth: StyleSheet.hairlineWidth,
    marginHorizontal: space.gutter,
    paddingHorizontal: space.sm,
  },
});
