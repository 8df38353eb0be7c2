/*
 * Switches between the list of breathing exercises and one open exercise, with opened as the state
 * that decides: null shows the list. A start is refused while a focus round runs, and otherwise
 * pauses guided playback first. A finished exercise goes to the recorder, whose failure comes back
 * as a notice with a retry. Exercises can be opened from the list, from the dialog or by a start
 * request from elsewhere; the last two begin at once.
 */
import { useIsFocused } from "expo-router";
import { useState } from "react";
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { ImageBannerSlot } from "@/campaigns/banners/ImageBannerSlot";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { KeyboardRevealGroup } from "@/core/keyboard/KeyboardRevealGroup";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { ScreenHeader } from "@/core/kit/ScreenHeader";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { useSingleTap } from "@/core/kit/useSingleTap";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { useGuidedContentPlayback } from "@/guided/GuidedContentProvider";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { ExerciseFinishAction } from "@/readiness/finish/ExerciseFinishAction";
import { GuidanceMuteButton } from "@/readiness/guidance/GuidanceMuteButton";
import { useGuidanceMute } from "@/readiness/guidance/useGuidanceMute";
import { ExerciseScreenBackground } from "@/readiness/look/exerciseSurfaces";
import { useExerciseStartRequest } from "@/readiness/requests/useExerciseStartRequest";
import { ExerciseIntroCompanion } from "@/readiness/room/ExerciseIntroCompanion";
import { GuidanceSaveFailure } from "@/readiness/room/GuidanceNotices";
import { returnToHub } from "@/readiness/room/returnToHub";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";
import { BreathingExerciseInfoDialog } from "./BreathingExerciseInfoDialog";
import { type BreathingExercise, findBreathingExercise } from "./breathingExercises";
import { BreathingList } from "./BreathingList";
import { createBreathingRecorder } from "./breathingRecorder";
import { BreathingSessionRunner } from "./BreathingSessionRunner";

const texts = appStrings.breathing.screen;
const REFUSAL_MS = 2800;

/**
 * The open exercise together with how it was opened.
 */
interface Opened {
  exercise: BreathingExercise;
  startImmediately: boolean;
  /** Tells one start from the next, also of the same exercise. */
  key: number;
  /**
   * Set when the session ends. It is read once the screen loses focus, so that only a finished
   * exercise is put away and one still under way stays open.
   */
  isComplete?: boolean;
}

/** The four breathing exercises, and the one that is open. */
export function ReadinessBreathingScreen() {
  const { colors } = useTheme();
  const focused = useIsFocused();
  const {
    isVererazuFocusRunning: isRoundRunning,
    isFocusChromeHidden,
    hasSessionSummary,
  } = useVererazuFocusDisplay();
  const pausePlayback = useGuidedContentPlayback((playback) => playback.pausePlayback);
  const save = useIntentions((intentions) => intentions.recordBreathingActivity);
  // The initializer runs once, so one recorder lasts as long as the screen does. It has to,
  // because it holds the exercise that a retry saves again.
  const [recorder] = useState(() => createBreathingRecorder(save));
  const mute = useGuidanceMute(focused);
  const [opened, setOpened] = useState<Opened | null>(null);
  const [explained, setExplained] = useState<BreathingExercise | null>(null);
  // One value for both snackbars, so they never show together. The refusal's onDismiss clears only
  // its own notice and leaves a "saveFailed" that has come in meanwhile.
  const [notice, setNotice] = useState<"focusRunning" | "saveFailed" | null>(null);
  // Serves as the key of the refusal snackbar. Another refusal mounts it anew, so its time starts
  // over.
  const [refusals, setRefusals] = useState(0);
  const { contentMaxWidth } = useResponsiveLayout();
  const inset = useTabContentInset();
  // The way out of the list stands where the way out of an exercise has stood.
  const once = useSingleTap();
  // The session's card leads home without closing this screen, and the next visit must find the list.
  if (!focused && opened?.isComplete) setOpened(null);

  // More than a question: a refusal shows the notice, and a permission clears it and pauses guided
  // playback. Both startAtOnce and the session runner ask here, so the rule about focus rounds
  // holds for a start from the dialog or a request as well as for one inside the session.
  function mayStart(): boolean {
    setNotice(isRoundRunning ? "focusRunning" : null);
    if (isRoundRunning) setRefusals(refusals + 1);
    else pausePlayback();
    return !isRoundRunning;
  }

  // Going from one open exercise to the next raises the key, say from 3 to 4, and React then drops
  // the old session. From the list the key starts at 1 again, which cannot clash because no runner
  // is mounted there.
  function open(exercise: BreathingExercise, startImmediately: boolean) {
    setNotice(null);
    setExplained(null);
    setOpened({ exercise, startImmediately, key: (opened?.key ?? 0) + 1 });
  }

  // The order matters: a request with an unknown exercise ends before mayStart and so causes no
  // notice and no pause of the playback. The haptic feedback comes only with a permitted start.
  function startAtOnce(exercise: BreathingExercise | null) {
    if (!exercise || !mayStart()) return;
    lightImpactFeedback();
    open(exercise, true);
  }

  // Closing unmounts the runner, so an unfinished session is not kept.
  const close = () => setOpened(null);
  // The recorder answers false for a failed save instead of rejecting, so a plain then is enough
  // at both places of use.
  const tellFailure = (isSaved: boolean) => isSaved || setNotice("saveFailed");
  // A screen that waits behind another tab would pause the session as it begins.
  useExerciseStartRequest("breathing", focused, (id) => startAtOnce(findBreathingExercise(id)));
  // With the list showing, or with the screen out of focus, this handler is switched off.
  useBackAction(focused && opened !== null, close);

  // Both branches are fragments in the same place, so without the key "scene" React would carry
  // one header over into the other. The session is muted until the mute setting is settled. The
  // dialog gets null while the screen is out of focus, but explained is kept, so it returns with
  // the focus. The refusal notice also depends on isRoundRunning and goes away when the round
  // ends.
  return (
    <ExerciseScreenBackground>
      <SafeAreaFrame edges={["top", "left", "right"]} style={styles.fill}>
        <KeyboardAwareScrollView
          bounces={false}
          contentContainerStyle={[styles.column, { maxWidth: contentMaxWidth, paddingBottom: inset + 18 }]}
          showsVerticalScrollIndicator={false}
        >
          {opened ? (
            <>
              <ScreenHeader
                backLabel={texts.back}
                key="scene"
                onBack={once(close)}
                size="inline"
                style={styles.header}
                title={opened.exercise.title}
                trailing={<GuidanceMuteButton muted={mute.muted} onPress={mute.toggleMuted} />}
              />
              <BreathingSessionRunner
                completionAction={
                  <KeyboardRevealGroup style={styles.finish}>
                    <ExerciseFinishAction tone="scene" />
                  </KeyboardRevealGroup>
                }
                exercise={opened.exercise}
                key={opened.key}
                muted={mute.muted || !mute.settled}
                onComplete={(seconds) => {
                  // The key stays the same, so the runner remains mounted and can show its
                  // completed state.
                  setOpened({ ...opened, isComplete: true });
                  void recorder.record(opened.exercise.title, seconds).then(tellFailure);
                }}
                onStart={mayStart}
                startImmediately={opened.startImmediately}
                suspend={isRoundRunning}
              />
              <GuidanceSaveFailure color={colors.error} guidance={mute} />
            </>
          ) : (
            <>
              <ScreenHeader
                backLabel={appStrings.mentalExercises.back}
                onBack={once(returnToHub)}
                style={styles.header}
                title={texts.title}
              />
              <BreathingList onExplain={setExplained} onOpen={(exercise) => open(exercise, false)} />
              <ImageBannerSlot
                allowed={!explained}
                placement="breathing"
                present={!hasSessionSummary && !isFocusChromeHidden}
              />
            </>
          )}
        </KeyboardAwareScrollView>
      </SafeAreaFrame>
      <ExerciseIntroCompanion
        available={!opened && !explained && !isRoundRunning}
        cue="introBreathing"
        placement="list"
      />
      <BreathingExerciseInfoDialog
        exercise={focused ? explained : null}
        onDismiss={() => setExplained(null)}
        onStart={(exercise) => {
          // The dialog is closed here because a refused start never reaches open, which would
          // otherwise do it. It would then stay up along with the notice.
          setExplained(null);
          startAtOnce(exercise);
        }}
      />
      <AppSnackbar
        duration={REFUSAL_MS}
        key={refusals}
        onDismiss={() => setNotice((current) => (current === "focusRunning" ? null : current))}
        style={styles.refusal}
        visible={notice === "focusRunning" && isRoundRunning}
        wrapperStyle={styles.refusalPlace}
      >
        {texts.pauseFocusFirst}
      </AppSnackbar>
      <AppSnackbar
        action={{ label: appStrings.common.retry, onPress: () => void recorder.retry().then(tellFailure) }}
        onDismiss={() => setNotice(null)}
        tone="error"
        visible={notice === "saveFailed"}
        wrapperStyle={{ bottom: inset }}
      >
        {texts.saveFailed}
      </AppSnackbar>
    </ExerciseScreenBackground>
  );
}

/**
 * The negative margins let the header reach into the padding of the column. For the refusal,
 * bottom "auto" with a top of 28% moves the snackbar from the lower edge to the upper part of the
 * screen.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { marginHorizontal: -space.sm, marginTop: -space.xs },
  column: {
    alignSelf: "center",
    flexGrow: 1,
    gap: space.sm,
    paddingHorizontal: space.gutter,
    paddingTop: space.sm,
    width: "100%",
  },
  finish: { alignSelf: "stretch" },
  refusalPlace: { alignItems: "center", bottom: "auto", top: "28%" },
  refusal: { maxWidth: 400 },
});
