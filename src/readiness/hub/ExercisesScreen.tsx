/*
 * Lays out the tab as one scrolling column: header, companion, quick start, banner and the list of
 * exercises, whose routes go to `openExercise` on a press. Coming into focus ends a chromeless
 * entry and prefetches the quick film. The companion header is a component of its own, so that
 * changes in the thought vault and the focus session redraw it and not the whole list.
 */
import { useIsFocused } from "expo-router";
import { Fragment, useEffect } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { ImageBannerSlot } from "@/campaigns/banners/ImageBannerSlot";
import { WylaHelp } from "@/companion/help/WylaHelp";
import { companionContext } from "@/companion/voice/companionContext";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { TabFade } from "@/core/kit/TabFade";
import { TabHeader } from "@/core/kit/TabHeader";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { space } from "@/core/look/theme";
import { useHasLargeText } from "@/core/look/useHasLargeText";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { HUB_EXERCISES } from "@/readiness/exercises";
import { ExerciseGlassSurface, ExerciseScreenBackground } from "@/readiness/look/exerciseSurfaces";
import { prefetchQuickReadinessFilm } from "@/readiness/quick/quickMoodMedia";
import { useThoughtVault } from "@/readiness/vault/ThoughtVaultProvider";
import { AmbientSoundButton } from "@/sound/views/AmbientSoundButton";
import { endChromelessEntry } from "@/timer/session/chromelessEntry";
import { useVererazuFocusDisplay, useVererazuSessionSummary } from "@/timer/session/focusDisplay";
import { EXERCISE_ROW_INSET, ExerciseCard } from "./ExerciseCard";
import { openExercise } from "./openExercise";
import { QuickStartEntry } from "./QuickStartEntry";

/** The readiness tab: the quick minute and the five exercises. */
export function ExercisesScreen() {
  const { colors } = useTheme();
  const { contentMaxWidth } = useResponsiveLayout();
  // Space below the last row, so that it can be scrolled clear of the tab area.
  const bottom = useTabContentInset() + 18;
  const largeText = useHasLargeText();

  const isFocused = useIsFocused();
  // Tied to focus rather than to mounting, because a tab can stay mounted while another screen is
  // in front. It therefore runs again on every return. The prefetch is not waited for.
  useEffect(() => {
    if (!isFocused) return;
    endChromelessEntry();
    void prefetchQuickReadinessFilm();
  }, [isFocused]);

  // The frame leaves out the bottom edge, since the padding of the scrolled content covers it.
  // `TabFade` follows the frame and so is drawn over the list.
  return (
    <ExerciseScreenBackground backdrop="canvas">
      <SafeAreaFrame edges={["top", "left", "right"]} style={styles.fill}>
        <ScrollView
          contentContainerStyle={[styles.column, { maxWidth: contentMaxWidth, paddingBottom: bottom }]}
        >
          <TabHeader title={appStrings.mentalExercises.title}>
            <AmbientSoundButton />
          </TabHeader>
          <ReadinessCompanionHeader />
          <QuickStartEntry largeText={largeText} onPress={() => openExercise("/readiness/quick-start")} />
          <ImageBannerSlot placement="readiness" style={styles.banner} />
          <ExerciseGlassSurface>
            {HUB_EXERCISES.map((exercise, index) => (
              <Fragment key={exercise.id}>
                {index > 0 ? (
                  <View style={[styles.divider, { backgroundColor: colors.outlineVariant }]} />
                ) : null}
                <ExerciseCard
                  exercise={exercise}
                  largeText={largeText}
                  onPress={() => {
                    // The row itself just reports the press, so the feedback is given here, ahead
                    // of the navigation.
                    lightImpactFeedback();
                    openExercise(exercise.route);
                  }}
                />
              </Fragment>
            ))}
          </ExerciseGlassSurface>
        </ScrollView>
      </SafeAreaFrame>
      <TabFade />
    </ExerciseScreenBackground>
  );
}

/**
 * Condenses the thought vault and the focus session into one context, and from it picks the word
 * for the companion's help.
 */
function ReadinessCompanionHeader() {
  const isReviewPresented = useThoughtVault((vault) => vault.isReviewPresented);
  // A boolean is enough here: `thoughtCount` below becomes 0 or 1, so seven thoughts are passed on
  // as 1.
  const hasThoughts = useThoughtVault((vault) => vault.allThoughts.length > 0);
  // A failed load counts as ready too, so that an error does not leave the companion waiting for
  // suggestions.
  const isReady = useThoughtVault((vault) => vault.suggestionsReady || vault.hasLoadError);
  const { isVererazuFocusRunning, isFocusChromeHidden, hasSessionSummary } = useVererazuFocusDisplay();
  const phase = useVererazuSessionSummary((session) => session?.phase);
  // Undefined without a session. The call below turns that, and any status other than running or
  // paused, into null.
  const status = useVererazuSessionSummary((session) => session?.status);
  // One of the three is enough to make the help inactive: an open review, a running focus or
  // hidden chrome.
  const isWelcome = !isReviewPresented && !isVererazuFocusRunning && !isFocusChromeHidden;
  const context = companionContext({
    focusRunning: isVererazuFocusRunning,
    phase,
    // Between two rounds the user is about to start.
    status: status === "running" || status === "paused" ? status : null,
    ready: isReady,
    // Thoughts were put off until after the session.
    reviewRequested: !hasSessionSummary,
    thoughtCount: Number(hasThoughts),
  });
  // While a session runs or the thoughts load there is no word. Any other context is itself the
  // word.
  const word = context === "running" || context === "loading" ? null : context;
  return <WylaHelp active={isWelcome} topic="readiness_overview" word={word} />;
}

/**
 * The divider's right margin skips the icon, so the line begins where the words do. It is drawn
 * before each row but the first, so three rows would have two lines.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: {
    alignSelf: "center",
    gap: space.md,
    paddingHorizontal: space.gutter,
    width: "100%",
  },
  banner: { marginVertical: 0 },
  divider: { height: StyleSheet.hairlineWidth, marginRight: EXERCISE_ROW_INSET },
});
