/*
 * Edits the prayer options in a sheet with one overview page and a page for each option. Changes
 * from the pages are merged into a local copy, which reaches the caller's save function only
 * through finish. A successful save closes the sheet; a failed one leaves it open with the copy
 * intact, so it can be tried again. While saving, the fields are disabled and the ways of closing
 * are held back.
 */
import { useRef, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { InlineSaveStatus } from "@/core/kit/InlineSaveStatus";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { ScreenHeader } from "@/core/kit/ScreenHeader";
import { useScrollTop } from "@/core/kit/useScrollTop";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { PrayerPreferences } from "@/prayer/times/prayerPreferences";
import { type PrayerChoices, PrayerOptionsPage, type PrayerOptionsPageId } from "./PrayerOptionsPage";
import { usePrayerSheetStyle } from "./usePrayerSheetStyle";

const texts = appStrings.prayerReminders;
const messages = [texts.saveError, texts.saving, texts.optionsNote];

interface Props {
  /** Read once, as the sheet opens. */
  preferences: PrayerPreferences;
  /**
   * Must resolve to true only when the choices are stored, since true closes the sheet. False and
   * a rejection are treated alike.
   */
  save: (choices: PrayerChoices) => Promise<boolean>;
  onDismiss: () => void;
}

/** Edits a copy over several pages; only Done on the first page saves it. */
export function PrayerOptions({ preferences, save, onDismiss }: Props) {
  const { prayers, method, madhab, adjustments } = preferences;
  // Picks out the four editable fields, so the other preferences are neither held here nor handed
  // to save.
  const [choices, setChoices] = useState<PrayerChoices>({ prayers, method, madhab, adjustments });
  const [page, setPage] = useState<PrayerOptionsPageId>("options");
  const [isSaving, setSaving] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  // State shows up only with the next render, so two quick presses could both find isSaving false.
  // The ref changes at once and stops the second.
  const isInFlight = useRef(false);
  const { isAtTop, reset, scrollProps } = useScrollTop();
  const isOverview = page === "options";

  // The tracked scroll position is reset along with the page, because the scroll view is keyed by
  // page and starts again at its top. Without the reset, isAtTop could still answer for the page
  // just left.
  function showPage(next: PrayerOptionsPageId) {
    selectionFeedback();
    endDoubleTap();
    reset();
    setPage(next);
  }

  /** Answers whether the sheet stays. */
  function stepBack(): boolean {
    if (!isSaving && !isOverview) showPage("options");
    return isSaving || !isOverview;
  }

  // Serves both Done and the retry button. On a page below the overview it merely goes back there;
  // on the overview it saves. The catch turns a rejection into false, so the lines that release
  // the ref and the saving state run in either case.
  async function finish() {
    if (isInFlight.current) return;
    if (!isOverview) return showPage("options");
    isInFlight.current = true;
    setSaving(true);
    const isSaved = await save(choices).catch(() => false);
    isInFlight.current = false;
    setSaving(false);
    if (isSaved) onDismiss();
    else setFailed(true);
  }

  // Used while no save has failed; the error text takes its place afterwards.
  const note = isSaving ? texts.saving : texts.optionsNote;
  return (
    <SwipeDismissableDialog
      canStartContentDrag={() => !isSaving && isAtTop()}
      maintainHeight
      onBackPress={stepBack}
      onDismiss={onDismiss}
      onDismissRequest={isSaving ? refuse : undefined}
      opaque
      style={usePrayerSheetStyle()}
      visible
    >
      {({ androidScrollGesture }) => (
        <>
          <ScreenHeader
            backLabel={texts.back}
            closeLabel={texts.close}
            onBack={isOverview ? undefined : stepBack}
            onClose={isSaving ? refuse : onDismiss}
            size="inline"
            style={styles.header}
            title={texts[page]}
          />
          <GestureDetector gesture={androidScrollGesture} key={page}>
            <ScrollView {...scrollProps} contentContainerStyle={styles.page} style={styles.fill}>
              <PrayerOptionsPage
                choices={choices}
                disabled={isSaving}
                onChange={(change) => setChoices({ ...choices, ...change })}
                onOpen={showPage}
                page={page}
              />
            </ScrollView>
          </GestureDetector>
          <View style={styles.footer}>
            <InlineSaveStatus
              busy={isSaving}
              hasError={hasFailed}
              message={hasFailed ? texts.saveError : note}
              messages={messages}
              onRetry={finish}
              retryLabel={texts.retry}
            />
            <AppButton
              contentStyle={styles.done}
              disabled={isSaving}
              loading={isSaving}
              mode="contained"
              onPress={finish}
            >
              {texts.done}
            </AppButton>
          </View>
        </>
      )}
    </SwipeDismissableDialog>
  );
}

/**
 * Takes the place of the closing handlers during a save, so the sheet cannot go before its outcome
 * is known.
 */
function refuse() {}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { marginTop: -space.md, paddingHorizontal: space.sm },
  page: { gap: space.sm, paddingBottom: space.xs, paddingHorizontal: space.md },
  footer: { paddingBottom: space.md, paddingHorizontal: space.md },
  done: { minHeight: 50 },
});
