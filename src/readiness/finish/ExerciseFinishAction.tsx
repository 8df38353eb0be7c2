/*
 * Renders the button that leaves an exercise for the timer and, when no intention is set yet, a
 * field to name one. Typing, dictation and the planned capsule all write to one piece of state,
 * the text with a mark saying whether it was picked from the plan. On the touch that state is
 * turned into a choice and handed to `finish`, which requests the focus start and navigates. With
 * a session under way there is nothing to choose, and the button only leads back.
 */
import { useIsFocused } from "expo-router";
import { useState } from "react";
import { Keyboard, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { ImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { AppButton } from "@/core/kit/AppButton";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { lightImpactFeedback, selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { DictationNotice } from "@/intentions/speech/DictationNotice";
import { useDictation } from "@/intentions/speech/useDictation";
import { INTENTION_MAX_LENGTH } from "@/intentions/speech/voiceText";
import { nightButtonEdge } from "@/readiness/look/exerciseColors";
import { focusRequestFor } from "@/timer/session/focusStartRequest";
import { finishPalette, type FinishTone } from "./finishPalette";
import { MicrophoneButton } from "./MicrophoneButton";
import { PlannedCapsule } from "./PlannedCapsule";
import { type FocusIntentionChoice, useExerciseFinish } from "./useExerciseFinish";

const texts = appStrings.mentalExercises.finish;

interface Props {
  tone: FinishTone;
  /** Of the button while no session is under way. */
  label?: string;
  /** Without the field for an intention. */
  compact?: boolean;
  disabled?: boolean;
  /**
   * Leaves the colours to the button's tonal mode; the palette and the night edge are then not
   * applied.
   */
  tonal?: boolean;
}

/** The end of every exercise: one button that leads into focus, with the intention named here. */
export function ExerciseFinishAction({ tone, label, compact, disabled = false, tonal }: Props) {
  const palette = finishPalette(tone, useTheme());
  const isFocused = useIsFocused();
  const { currentIntention, hasSession, planned, finish } = useExerciseFinish();
  // Text and mark sit in one state so that they change together; a mark left on an edited text
  // would pass it off as the planned intention.
  const [{ text, isPlanned }, setField] = useState({ text: "", isPlanned: false });
  const [isDoubleTap] = useState(createDoubleTapCheck);
  // An intention already held by the timer's draft is shown as plain text instead of the field, so
  // it cannot be overwritten from here.
  const showsField = !hasSession && !compact && currentIntention === "";

  // Typing and dictation both come through here and drop the mark. Changing a picked "Read" to
  // "Read more" makes it the user's own text.
  const write = (written: string) => setField({ text: written, isPlanned: false });
  // Dictation is enabled only while its field is on show, usable and on the focused screen.
  const dictation = useDictation({
    enabled: showsField && !disabled && isFocused,
    value: text,
    onChangeText: write,
  });

  // `toggle` also starts listening, so the phase has to be checked first. Focusing the input calls
  // this too, which keeps dictation from writing over what is being typed.
  function stopListening() {
    if (dictation.phase === "listening") dictation.toggle();
  }

  // A second touch on the chosen capsule empties the field again, which also brings back the
  // capsule's unchosen look.
  function togglePlanned(title: string) {
    selectionFeedback();
    setField({ text: isPlanned ? "" : title, isPlanned: !isPlanned });
  }

  function resolveChoice(): FocusIntentionChoice {
    if (!showsField) return null;
    // The title is compared with the current plan. If the plan has changed since the pick, the old
    // title is no longer sent as planned but goes on as ordinary text.
    if (isPlanned && planned?.title === text) return { kind: "planned", request: focusRequestFor(planned) };
    // Blank text counts as no choice, so the timer keeps its own intention. Otherwise the text is
    // passed on untrimmed.
    return text.trim() ? { kind: "text", text } : null;
  }

  function start() {
    // The check comes before everything else, so a double tap neither repeats the haptic nor
    // requests a second start.
    if (isDoubleTap()) return;
    stopListening();
    lightImpactFeedback();
    Keyboard.dismiss();
    // The choice is made from the text of the current render; words that dictation delivers after
    // this touch are not part of it.
    finish(resolveChoice());
  }

  return (
    <View style={styles.column}>
      {!hasSession && currentIntention ? (
        <View accessible>
          <AppText style={[styles.centred, { color: palette.secondary }]} variant="labelMedium">
            {texts.intentionLabel}
          </AppText>
          <AppText numberOfLines={2} style={[styles.centred, { color: palette.text }]} variant="titleMedium">
            {currentIntention}
          </AppText>
        </View>
      ) : null}
      {showsField ? (
        <View style={styles.group}>
          <View style={[styles.field, { backgroundColor: palette.field, borderColor: palette.border }]}>
            <MicrophoneButton colors={palette} dictation={dictation} disabled={disabled} />
            <ImeSafeInput
              aria-label={texts.fieldLabel}
              cursorColor={palette.icon}
              maxLength={INTENTION_MAX_LENGTH}
              onChangeText={write}
              onFocus={stopListening}
              placeholder={texts.fieldPlaceholder}
              placeholderTextColor={palette.secondary}
              readOnly={disabled}
              returnKeyType="done"
              selectionColor={palette.button}
              style={[styles.input, { color: palette.text }]}
              value={text}
            />
          </View>
          {dictation.phase === "ready" ? null : (
            <AppText
              aria-live="polite"
              style={[styles.centred, { color: palette.secondary }]}
              variant="bodySmall"
            >
              {appStrings.intentions.voice.status[dictation.phase]}
            </AppText>
          )}
          {planned && (isPlanned || !text.trim()) ? (
            <PlannedCapsule
              chosen={isPlanned}
              disabled={disabled}
              onPress={() => togglePlanned(planned.title)}
              palette={palette}
              title={planned.title}
            />
          ) : null}
        </View>
      ) : null}
      <AppButton
        buttonColor={tonal ? undefined : palette.button}
        contentStyle={styles.button}
        disabled={disabled}
        icon="timer-outline"
        mode={tonal ? "contained-tonal" : "contained"}
        onPress={start}
        style={tone === "night" && !tonal ? nightButtonEdge : undefined}
        textColor={tonal ? undefined : palette.buttonText}
      >
        {hasSession ? texts.returnToSession : (label ?? texts.startFocus)}
      </AppButton>
      {isFocused ? <DictationNotice {...dictation} /> : null}
    </View>
  );
}

/**
 * In the field's row the input has `flex: 1` with `minWidth: 0`, so it takes the room beside the
 * microphone and can shrink instead of pushing past the edge.
 */
const styles = StyleSheet.create({
  column: { alignSelf: "stretch", gap: space.sm },
  group: { gap: space.xs },
  centred: { textAlign: "center" },
  field: {
    alignItems: "center",
    borderRadius: radius.row,
    borderWidth: StyleSheet.hairlineWidth,
    flexDirection: "row",
    minHeight: 52,
    paddingLeft: 2,
  },
  input: {
    flex: 1,
    fontFamily: fontFamilies.regular,
    fontSize: 16,
    minHeight: touchTarget,
    minWidth: 0,
    outlineStyle: "solid",
    outlineWidth: 0,
    paddingRight: space.md,
    textAlign: "right",
    writingDirection: "rtl",
  },
  button: { flexDirection: "row-reverse", minHeight: touchTarget },
});
