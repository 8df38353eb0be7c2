/*
 * Draws the recall page: a switch, a trial pause, the choice of pacing and a start button.
 * Settings are read from the recall store, while changing them and starting both go through run,
 * which also tells whether an action is busy or has failed. The page is held back by its entry
 * surface until the settings have loaded or failed to load and the example has finished preparing.
 * From then on, unloaded settings or a busy action lock the controls.
 */
import { useIsFocused, useLocalSearchParams } from "expo-router";
import { Fragment, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { Divider, Icon, useTheme } from "react-native-paper";
import { useCanSound } from "@/companion/voice/canSound";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { AppButton } from "@/core/kit/AppButton";
import { EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { returnToTab } from "@/core/kit/pageNavigation";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { ScreenHeader } from "@/core/kit/ScreenHeader";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { AppText } from "@/core/look/AppText";
import { space, touchTarget } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { useExerciseFinish } from "@/readiness/finish/useExerciseFinish";
import { ExerciseGlassSurface, ExerciseScreenBackground } from "@/readiness/look/exerciseSurfaces";
import { ExerciseEntrySurface, useExerciseEntryReady } from "@/readiness/room/ExerciseEntrySurface";
import { returnToHub } from "@/readiness/room/returnToHub";
import { FailureLine } from "./FailureLine";
import { recallClips } from "./recallClips";
import { RecallExample } from "./RecallExample";
import { useRecall } from "./RecallProvider";
import { RECALL_PACINGS } from "./recallSettings";
import { useRecallActions } from "./useRecallActions";

const shared = appStrings.mentalExercises;
const texts = shared.recall;

/**
 * An existing session decides between returning and starting, and enabled picks the wording within
 * each. With a session and recall switched off, for example, the label is enableAndReturn.
 */
function startLabel(hasSession: boolean, enabled: boolean): string {
  if (hasSession) return enabled ? shared.finish.returnToSession : texts.enableAndReturn;
  return enabled ? texts.startEnabled : texts.startFocus;
}

/** Explains recall pauses, lets one be tried, and sets them. They happen in the rounds. */
export function RecallScreen() {
  const { colors } = useTheme();
  const focused = useIsFocused();
  // Only the exact value "focus" counts; without the parameter the page behaves as opened from the
  // hub.
  const isFromFocus = useLocalSearchParams<{ from?: string }>().from === "focus";
  const { isReady, hasLoadError, retryLoad, settings } = useRecall();
  // The intention is shown above the start button only while there is no session.
  const { hasSession, currentIntention, finish } = useExerciseFinish();
  // The failed value is itself an action, so the retry line can pass it straight back to run.
  const { isBusy, failed, run } = useRecallActions(focused, () => finish(null));
  // Never set back to false, so an example that is retried and loads again does not hide the page.
  const [isPrepared, setPrepared] = useState(false);
  // Serves as the example's key: going from 0 to 1 makes React discard the example and mount a new
  // one, with a new player and fresh state. That is how a retry prepares it again.
  const [exampleKey, setExampleKey] = useState(0);
  const [isExpanded, setExpanded] = useState(false);
  // A load error counts as ready too; otherwise the page would stay hidden along with the line
  // that offers to load again.
  const isPresented = useExerciseEntryReady((isReady || hasLoadError) && isPrepared);
  // The closing clip speaks for both cues here: whether it can sound decides which explanation is
  // shown.
  const hasVoice = useCanSound(recallClips.close);
  // Until the settings have loaded, a toggle or a pacing would be changed from values that are not
  // the stored ones. The example does not depend on this lock, only on the page being presented,
  // focused and not busy.
  const isLocked = !isReady || isBusy;
  // Shared by the scrolled content and the footer, so both keep the same width and edges.
  const column = [styles.column, { maxWidth: useResponsiveLayout().contentMaxWidth }];
  // Goes on the footer, where it replaces the lower half of the column's vertical padding and
  // keeps the start button clear of the tab bar.
  const paddingBottom = useTabContentInset() + space.xs;
  const quiet = { color: colors.onSurfaceVariant };
  const label = startLabel(hasSession, settings.enabled);

  function leave() {
    returnToHub();
    // Coming from focus, leaving takes two steps: the hub is restored first, then the tab at "/"
    // is brought to the front. Otherwise it ends at the hub.
    if (isFromFocus) returnToTab("/");
  }
  // The back action is taken over only for a page opened from focus and in front, so that it does
  // the same as the header's back button. In other cases the usual back handling applies.
  useBackAction(focused && isFromFocus, leave);

  return (
    <ExerciseScreenBackground backdrop="canvas">
      <ExerciseEntrySurface visible={isPresented}>
        <SafeAreaFrame edges={["top", "left", "right"]} style={styles.fill}>
          <ScrollView contentContainerStyle={column}>
            <ScreenHeader
              backLabel={shared.back}
              onBack={leave}
              style={styles.header}
              title={shared.items.recall.title}
            />
            <AppText variant="bodyLarge">
              {hasVoice ? texts.compactSteps : texts.compactStepsWithoutVoice}
            </AppText>
            <SettingsGroup>
              <SettingsRow
                accessory="switch"
                checked={settings.enabled}
                description={settings.enabled ? texts.statusOn : texts.statusOff}
                descriptionTone={settings.enabled ? "primary" : "neutral"}
                disabled={isLocked}
                icon="book-open-page-variant-outline"
                onPress={() => run("toggle")}
                title={texts.switchTitle}
              />
            </SettingsGroup>
            <RecallExample
              active={isPresented && focused && !isBusy}
              focused={focused}
              key={exampleKey}
              onPrepared={() => setPrepared(true)}
              onRetry={() => setExampleKey(exampleKey + 1)}
            />
            {hasLoadError ? <FailureLine onRetry={retryLoad} text={shared.loadFailed} /> : null}
            <SectionLabel>{texts.pacingTitle}</SectionLabel>
            <ExerciseGlassSurface style={styles.choices}>
              {RECALL_PACINGS.map((pacing, index) => (
                <Fragment key={pacing}>
                  {index > 0 ? <Divider /> : null}
                  <EditorChoiceRow
                    description={texts.pacingChoices[pacing].note}
                    disabled={isLocked}
                    label={texts.pacingChoices[pacing].title}
                    onPress={() => pacing !== settings.pacing && run(pacing)}
                    selected={pacing === settings.pacing}
                  />
                </Fragment>
              ))}
            </ExerciseGlassSurface>
            <View style={styles.note}>
              <Icon color={quiet.color} size={18} source="cellphone-lock" />
              <AppText style={[styles.fill, quiet]} variant="bodySmall">
                {texts.backgroundNote}
              </AppText>
            </View>
            <AppButton
              accessibilityLabel={texts.detailsTitle}
              aria-expanded={isExpanded}
              icon={isExpanded ? "chevron-up" : "chevron-down"}
              onPress={() => {
                selectionFeedback();
                setExpanded(!isExpanded);
              }}
              style={styles.details}
            >
              {texts.detailsTitle}
            </AppButton>
            {isExpanded ? <AppText variant="bodyMedium">{texts.enableDescription}</AppText> : null}
          </ScrollView>
          <Divider />
          <View style={[column, { paddingBottom }]}>
            {!hasSession && currentIntention ? (
              <AppText numberOfLines={2} style={[styles.centred, quiet]} variant="bodyMedium">
                {currentIntention}
              </AppText>
            ) : null}
            {failed ? (
              <FailureLine disabled={isBusy} onRetry={() => run(failed)} text={texts.saveFailed} />
            ) : null}
            <AppButton
              accessibilityLabel={label}
              contentStyle={styles.button}
              disabled={isLocked}
              icon="timer-outline"
              loading={isBusy}
              mode="contained"
              onPress={() => run("start")}
            >
              {label}
            </AppButton>
          </View>
        </SafeAreaFrame>
      </ExerciseEntrySurface>
    </ExerciseScreenBackground>
  );
}

/**
 * The header's negative margins take back some of the padding that the column puts around it. The
 * column's full width is limited by the maxWidth added while rendering.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { marginHorizontal: -space.sm, marginTop: -space.xs },
  column: {
    alignSelf: "center",
    gap: space.sm,
    paddingHorizontal: space.gutter,
    paddingVertical: space.sm,
    width: "100%",
  },
  choices: { overflow: "hidden" },
  note: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs, paddingHorizontal: space.md },
  details: { alignSelf: "flex-end" },
  centred: { textAlign: "center" },
  button: { flexDirection: "row-reverse", minHeight: touchTarget },
});
