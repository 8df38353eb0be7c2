/*
 * Builds the screen of the guided minute around one room state, which scene, footer and dialogs
 * all read. Until the minute has begun it shows the mood picker; then a caption with a control
 * that pauses or resumes; at the end a button that leads on and a companion. The controls can fade
 * out while the minute runs, and a tap on the screen brings them back. Local state is limited to
 * the removal being asked about and the height of the footer.
 */
import { useState } from "react";
import { Pressable, ScrollView, StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { ReadinessCompanion } from "@/companion/floating/ReadinessCompanion";
import { nextCompanionVariant } from "@/companion/voice/companionClips";
import { useCompanionVoice } from "@/companion/voice/useCompanionVoice";
import { KeyboardAvoidingArea } from "@/core/keyboard/KeyboardAvoidingArea";
import { useKeyboardVisible } from "@/core/keyboard/useKeyboardVisible";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { useSingleTap } from "@/core/kit/useSingleTap";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { ExerciseFinishAction } from "@/readiness/finish/ExerciseFinishAction";
import { nightRoomColors as night } from "@/readiness/look/exerciseColors";
import { ExerciseScreenBackground } from "@/readiness/look/exerciseSurfaces";
import {
  ExerciseEntrySurface,
  useExerciseAudioEntryReady,
  useExerciseEntryReady,
} from "@/readiness/room/ExerciseEntrySurface";
import { GuidanceNotices, GuidanceSaveFailure } from "@/readiness/room/GuidanceNotices";
import { NightRoom } from "@/readiness/room/NightRoom";
import { RoomHeader } from "@/readiness/room/RoomHeader";
import { ChromeFade } from "./ChromeFade";
import { overPicture } from "./quickLook";
import { QuickMoodPicker } from "./QuickMoodPicker";
import { QuickRoomControl } from "./QuickRoomControl";
import { type Removal, RemovalDialog, RunningRoundDialog } from "./QuickRoomDialogs";
import { QuickScene } from "./QuickScene";
import { type QuickRoomState, useQuickRoom } from "./useQuickRoom";
import { useQuickRoomChrome } from "./useQuickRoomChrome";

const shared = appStrings.mentalExercises;
const texts = shared.quick;

/** One guided minute for how the user feels now, and then into focus. */
export function QuickReadinessScreen() {
  // `QuickRoom` is a component of its own so that its hooks run below `NightRoom` in the tree and
  // not beside it.
  return (
    <NightRoom>
      <QuickRoom />
    </NightRoom>
  );
}

function QuickRoom() {
  const room = useQuickRoom();
  const { minute, guidance, focused, moods } = room;
  const chrome = useQuickRoomChrome(room.running);
  // What is pressed makes way at once for something else that can be pressed.
  const once = useSingleTap();
  // The chrome, the minute's control and the mood cards all go through the same `once`. With one
  // for each, the second half of a double tap on a card could land on the control that takes its
  // place.
  const toggleChrome = once(chrome.toggle);
  const [removal, setRemoval] = useState<Removal | null>(null);
  // Measured from the footer, its bottom padding included, and passed to the scene as the part
  // that is covered. It is 0 until the footer is first laid out.
  const [footerHeight, setFooterHeight] = useState(0);
  // The order around `&&` matters: the inner hook has to come first, because with `room.isChecked`
  // in front it would be skipped while that is false, and React needs the same hooks at every
  // render.
  const isPresented = useExerciseEntryReady(
    useExerciseAudioEntryReady(guidance.preparationState) && room.isChecked,
  );
  const inset = useTabContentInset();
  // The session's card is away until the end; its room would push the captions into the intention.
  const { bottom } = useSafeAreaInsets();
  const belowFooter = room.complete ? inset : bottom + space.md;
  // An open keyboard takes the place of what lies below the footer, so only the gap is left. The
  // hook stands in the condition and not in a branch, so it runs at every render.
  const paddingBottom = (useKeyboardVisible() ? 0 : belowFooter) + space.md;

  function toggleMinute() {
    lightImpactFeedback();
    if (room.running) minute.pause();
    else minute.start();
  }

  // Later children lie on top. While the controls are shown, the space above the footer takes the
  // tap that hides them, kept from screen readers as it has no label. Once they are hidden, a
  // labelled button covers the whole screen, so a first tap anywhere brings them back and cannot
  // hit the faded control. Both dialogs also need focus: behind another screen they close, but
  // `removal` is kept, so its question returns with the screen.
  return (
    <ExerciseScreenBackground>
      <QuickScene covered={footerHeight} room={room} showsChrome={chrome.shown} />
      <ExerciseEntrySurface visible={isPresented}>
        <SafeAreaFrame edges={["top", "left", "right"]} style={styles.fill}>
          <ChromeFade shown={chrome.shown}>
            <RoomHeader guidance={guidance} size="inline" title={texts.cardTitle} />
          </ChromeFade>
          <GuidanceNotices lowVolume={guidance.lowVolume} playbackFailed={room.hasSoundFailed} />
          {room.begun ? (
            <KeyboardAvoidingArea style={styles.fill}>
              <Pressable
                aria-hidden
                focusable={false}
                onPress={toggleChrome}
                style={styles.fill}
                tabIndex={-1}
              />
              <View
                onLayout={({ nativeEvent }) => setFooterHeight(nativeEvent.layout.height)}
                style={[styles.column, { paddingBottom }]}
              >
                <Footer onToggle={once(toggleMinute)} room={room} showsChrome={chrome.shown} />
              </View>
            </KeyboardAvoidingArea>
          ) : (
            <ScrollView
              contentContainerStyle={[styles.column, styles.picker, { paddingBottom: inset }]}
              showsVerticalScrollIndicator={false}
            >
              <QuickMoodPicker
                last={room.lastMood}
                media={moods}
                onChoose={(mood) => once(() => room.choose(mood))()}
                onRemove={(mood) => {
                  // Nothing is deleted yet; this only opens the question. The size is copied at
                  // the tap, with 0 for an unknown one, so the dialog's figure does not change
                  // under the reader.
                  lightImpactFeedback();
                  setRemoval({ mood, bytes: moods[mood].storedBytes ?? 0 });
                }}
                pending={room.pendingStart ? room.mood : null}
              />
              <GuidanceSaveFailure guidance={guidance} />
            </ScrollView>
          )}
        </SafeAreaFrame>
      </ExerciseEntrySurface>
      {chrome.shown ? null : (
        <Pressable
          aria-label={texts.showControls}
          onPress={toggleChrome}
          role="button"
          style={StyleSheet.absoluteFill}
        />
      )}
      {room.complete ? <DoneCompanion active={focused && !room.isAsking} /> : null}
      <RemovalDialog onClose={() => setRemoval(null)} removal={focused ? removal : null} />
      <RunningRoundDialog
        onCancel={minute.keepRound}
        onConfirm={minute.confirmRoundPause}
        visible={room.isAsking && focused}
      />
    </ExerciseScreenBackground>
  );
}

interface FooterProps {
  room: QuickRoomState;
  showsChrome: boolean;
  /** Pauses the minute, or goes on with it. */
  onToggle(): void;
}

/**
 * At the end the control is taken out, not faded, and the finish action stands in its place. The
 * live region has changing captions read out without interrupting speech. A failure to save is
 * shown here as well as under the picker, since only one of the two is on screen at a time.
 */
function Footer({ room, showsChrome, onToggle }: FooterProps) {
  const { complete, running } = room;
  return (
    <>
      <View aria-live="polite" style={styles.slot}>
        <AppText style={styles.message}>{complete ? texts.complete : room.caption}</AppText>
      </View>
      {complete ? (
        <ExerciseFinishAction label={shared.disconnect.startFocus} tone="night" />
      ) : (
        <ChromeFade shown={showsChrome} style={styles.control}>
          <QuickRoomControl
            busy={room.isAudioBusy}
            elapsedMs={room.elapsedMs}
            onPress={onToggle}
            running={running}
          />
        </ChromeFade>
      )}
      <GuidanceSaveFailure guidance={room.guidance} />
    </>
  );
}

/** Wyla looks in when the minute has passed. A tap makes him say how to go on, in one of two wordings. */
function DoneCompanion({ active }: { active: boolean }) {
  // `active` is false behind another screen and while the running round is being asked about, so
  // the companion does not act over the dialog.
  const voice = useCompanionVoice(active);
  // The initialiser runs once per mount, so the wording stays the same through later renders.
  const [cue] = useState(() => nextCompanionVariant("done"));
  return <ReadinessCompanion active={active} cue={cue} placement="completion" voice={voice} />;
}

/**
 * `slot` is 56 high, two message lines of 28, and fills from below: a caption that goes from one
 * line to two does not move the control. With `flexGrow`, a short picker is centred, while a tall
 * one grows past the screen and scrolls.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: {
    alignSelf: "center",
    gap: space.sm,
    maxWidth: 520,
    paddingHorizontal: space.gutter,
    width: "100%",
  },
  picker: { flexGrow: 1, justifyContent: "center" },
  slot: { justifyContent: "flex-end", minHeight: 56 },
  message: { ...overPicture, color: night.text, fontSize: 18, lineHeight: 28, textAlign: "center" },
  control: { alignSelf: "center" },
});
