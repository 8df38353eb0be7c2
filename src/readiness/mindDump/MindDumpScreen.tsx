/*
 * Puts the mind dump exercise together and holds the state its parts share. DraftArea reports what
 * happened to a thought: a save starts a flight of its text and raises the save counter, a discard
 * adds a bubble at the measured spawn point, and a failure opens the snackbar. Focus and the open
 * sheet decide whether the voice, the bubbles and the wake lock are active. Flights and bubbles
 * depend on measured positions, so layout, scrolling, focus and the keyboard each trigger a new
 * measurement.
 */
import { useIsFocused } from "expo-router";
import { useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import { ReadinessCompanion } from "@/companion/floating/ReadinessCompanion";
import { useCompanionVoice } from "@/companion/voice/useCompanionVoice";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { KeyboardAvoidingArea } from "@/core/keyboard/KeyboardAvoidingArea";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { KeyboardRevealGroup } from "@/core/keyboard/KeyboardRevealGroup";
import { useKeyboardInset } from "@/core/keyboard/useKeyboardGeometry";
import { useKeyboardVisible } from "@/core/keyboard/useKeyboardVisible";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { ScreenHeader } from "@/core/kit/ScreenHeader";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { useScreenAwake } from "@/core/kit/useScreenAwake";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { ExerciseScreenBackground } from "@/readiness/look/exerciseSurfaces";
import { ThoughtVaultSheet } from "@/readiness/review/ThoughtVaultSheet";
import { useRowPages } from "@/readiness/review/useRowPages";
import { ExerciseEntrySurface, useExerciseEntryReady } from "@/readiness/room/ExerciseEntrySurface";
import { returnToHub } from "@/readiness/room/returnToHub";
import { useCompanionIntro } from "@/readiness/room/useCompanionIntro";
import { useThoughtVault } from "@/readiness/vault/ThoughtVaultProvider";
import { DraftArea } from "./DraftArea";
import { useMindDumpFeedback } from "./mindDumpFeedback";
import { MindDumpFooter } from "./MindDumpFooter";
import { SavedThoughts } from "./SavedThoughts";
import { ThoughtBubbleField } from "./ThoughtBubbleField";
import { type Flight, ThoughtFlight } from "./ThoughtFlight";
import { ThoughtVaultCapsule } from "./ThoughtVaultCapsule";
import { useBubbles } from "./useBubbles";
import { useMindDumpPlaces } from "./useMindDumpPlaces";
import { VaultStatus } from "./VaultStatus";

const texts = appStrings.mentalExercises;
const PAGE_SIZE = 30;

/** The user writes down what is on their mind, and saves each thought or lets it go. */
export function MindDumpScreen() {
  const isFocused = useIsFocused();
  const isReady = useThoughtVault((vault) => vault.isReady);
  const count = useThoughtVault((vault) => vault.allThoughts.length);
  // Before loading ends, or after it fails, a count of 0 does not mean an empty vault. The capsule
  // then gets null; a count above 0 is shown in any case.
  const isCountKnown = useThoughtVault((vault) => vault.isReady && !vault.hasLoadError);
  // A load error also counts as an answer, so a vault that cannot be read does not hold back the
  // screen.
  const isRevealed = useExerciseEntryReady(
    useThoughtVault((vault) => vault.suggestionsReady || vault.hasLoadError),
  );
  const [isSheetOpen, setSheetOpen] = useState(false);
  const [isBusy, setBusy] = useState(false);
  const [hasSaveFailed, setSaveFailed] = useState(false);
  // Counts the saves of this mount. Each new value makes the capsule glow, tells the companion,
  // and as the key of ThoughtFlight remounts it, so a second save starts its flight from the
  // beginning.
  const [saves, setSaves] = useState(0);
  const [flight, setFlight] = useState<Flight | null>(null);
  // Drops the flight during render as soon as the screen loses focus, so it does not show up again
  // on return. The check on flight ends the repeated render.
  if (!isFocused && flight) setFlight(null);
  // SavedThoughts draws only rowCount rows, while the scroll handler passes the full count along,
  // so that more rows can follow as the user scrolls.
  const { rowCount, followScroll } = useRowPages(PAGE_SIZE);
  // The open sheet counts as leaving the exercise, although the screen keeps its focus.
  const isOpen = isFocused && !isSheetOpen;
  const isTyping = useKeyboardVisible();
  const isCovered = useKeyboardInset() > 0;
  const reduceMotion = useReduceMotion();
  useScreenAwake(isOpen && isRevealed && isReady, "readiness-mind-dump");

  const voice = useCompanionVoice(isOpen);
  // The intro has to wait until the screen is revealed and open, and it does not start while the
  // user is typing.
  const intro = useCompanionIntro("introMindDump", voice, isRevealed && isOpen && !isTyping, isFocused);
  const feedback = useMindDumpFeedback(isFocused, isOpen, isTyping, voice.play);
  const afloat = useBubbles(isOpen, voice.ready && !voice.muted);

  const { contentMaxWidth } = useResponsiveLayout();
  const inset = useTabContentInset();
  // The inset of the tab bar is left out while the keyboard is up, so the footer keeps just its
  // small gap.
  const bottom = space.sm + (isTyping ? 0 : inset);
  const { screen, draft, field, capsule, footer, area, measureArea, getSpawnPoint, getFlightPath } =
    useMindDumpPlaces();
  // An effect event, so that a new identity of measureArea does not run the effect again; only
  // focus and the keyboard do.
  const measureAgain = useEffectEvent(measureArea);
  useEffect(() => measureAgain(), [isFocused, isCovered]);

  function showSaved(text: string) {
    // Without a path the result is null and no flight is shown; the save still counts.
    const path = getFlightPath();
    setFlight(path && { ...path, text });
    // Adding to the rendered value is enough, because DraftArea lets only one save run at a time.
    setSaves(saves + 1);
    setSaveFailed(false);
  }

  function letGo(text: string) {
    // Measured first, because the spawn point must match where the field is now, for instance
    // after scrolling.
    measureArea();
    afloat.add({ text, ...getSpawnPoint() });
  }

  // Called at the start of editing and on each change, so a pending reaction or the intro does not
  // talk over the user's writing.
  function quieten() {
    feedback.cancel();
    intro.dismiss();
  }

  const openSheet = () => setSheetOpen(true);

  // The companion is unmounted during typing, while the bubbles stay mounted under the keyboard
  // and are only hidden, so they keep their places. The snackbar sits 56 above the footer's bottom
  // padding and moves with it.
  return (
    <ExerciseScreenBackground>
      <ExerciseEntrySurface visible={isRevealed}>
        <View onLayout={measureArea} ref={screen} style={styles.fill}>
          <SafeAreaFrame edges={["top", "left", "right"]} style={styles.fill}>
            <KeyboardAvoidingArea style={[styles.column, { maxWidth: contentMaxWidth }]}>
              <ScreenHeader
                backLabel={texts.back}
                onBack={returnToHub}
                style={styles.header}
                title={texts.items.mindDump.title}
                trailing={
                  <ThoughtVaultCapsule
                    count={isCountKnown || count > 0 ? count : null}
                    glowKey={saves}
                    onPress={openSheet}
                    ref={capsule}
                  />
                }
              />
              <KeyboardAwareScrollView
                contentContainerStyle={styles.content}
                onLayout={measureArea}
                onScroll={(event) => {
                  // Scrolling moves the field, which would leave the measured positions out of
                  // date.
                  measureArea();
                  followScroll(event, count);
                }}
              >
                <VaultStatus />
                <KeyboardRevealGroup onLayout={measureArea}>
                  <View collapsable={false} ref={draft}>
                    <DraftArea
                      feedback={feedback}
                      fieldRef={field}
                      isBusy={isBusy}
                      onBusyChange={setBusy}
                      onDiscard={letGo}
                      onEditing={quieten}
                      onSaved={showSaved}
                      onSaveFailed={() => setSaveFailed(true)}
                    />
                  </View>
                </KeyboardRevealGroup>
                <SavedThoughts onPress={openSheet} rowCount={rowCount} />
              </KeyboardAwareScrollView>
              <MindDumpFooter
                bottom={bottom}
                isBusy={isBusy}
                isLighter={afloat.isLighter}
                onLayout={measureArea}
                ref={footer}
              />
            </KeyboardAvoidingArea>
          </SafeAreaFrame>
          {isTyping ? null : (
            <ReadinessCompanion
              acknowledged={saves}
              active={isRevealed && isOpen}
              cue="introMindDump"
              placement="mindDump"
              voice={intro.figureVoice}
            />
          )}
          <ThoughtVaultSheet onDismiss={() => setSheetOpen(false)} visible={isSheetOpen && isFocused} />
          <ThoughtBubbleField
            area={area}
            bubbles={afloat.bubbles}
            hidden={isCovered}
            onGone={afloat.remove}
            onPop={afloat.pop}
            reduceMotion={reduceMotion}
            teach={afloat.teach}
          />
          {flight ? <ThoughtFlight {...flight} key={saves} /> : null}
          <AppSnackbar
            duration={4000}
            onDismiss={() => setSaveFailed(false)}
            tone="error"
            visible={hasSaveFailed && isFocused}
            wrapperStyle={{ bottom: bottom + 56 }}
          >
            {texts.mindDump.saveFailed}
          </AppSnackbar>
        </View>
      </ExerciseEntrySurface>
    </ExerciseScreenBackground>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: { alignSelf: "center", flex: 1, width: "100%" },
  header: { paddingLeft: space.gutter, paddingRight: space.xs, paddingTop: space.xs },
  content: { gap: space.md, paddingBottom: space.sm, paddingHorizontal: space.gutter, paddingTop: space.md },
});
