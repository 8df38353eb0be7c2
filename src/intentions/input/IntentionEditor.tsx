/*
 * Edits an intention by keyboard or by dictation. The parent owns the text and the focus: typing
 * passes through a hook to the parent's callback, and the new value comes back as a prop. An
 * invisible copy of the text sets the height, with the real input lying on top of it. The
 * dictation's phase decides whether a status line appears below.
 */
import { useEffect, useEffectEvent, useRef } from "react";
import { StyleSheet, TextInput, View } from "react-native";
import { useJustChanged } from "@/core/kit/DoubleTapGuard";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space, touchTarget, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { DictationButton } from "@/intentions/speech/DictationButton";
import type { Dictation } from "@/intentions/speech/useDictation";
import { INTENTION_MAX_LENGTH } from "@/intentions/speech/voiceText";
import type { IntentionInputColors } from "./intentionInputColors";
import {
  INTENTION_EDITOR_VISIBLE_LINES,
  intentionEditorScale,
  showsIntentionCounter,
} from "./intentionTextScale";
import { useSignsInPlace } from "./useSignsInPlace";

/**
 * The least height of the surface, exported so that other layouts can reckon with it.
 */
export const INTENTION_EDITOR_MIN_HEIGHT = touchTarget + 8;

const texts = appStrings.intentions;

interface Props {
  value: string;
  onChangeText: (text: string) => void;
  disabled: boolean;
  /**
   * Read at mount for the automatic focus and the cursor, later for the border and the guard of
   * the microphone. The parent has to keep it up to date from the two callbacks below.
   */
  isFocused: boolean;
  onFocus: () => void;
  onBlur: () => void;
  dictation: Dictation;
  colors: IntentionInputColors;
}

export function IntentionEditor(props: Props) {
  const { value, onChangeText, disabled, isFocused, onFocus, onBlur, dictation, colors } = props;
  // Any phase but "ready" shows a status and looks up its text by the phase's name, so a new phase
  // needs a text there too.
  const { phase } = dictation;
  // The copy and the input must get the same scale, or their lines would break at different places
  // and the height would no longer fit.
  const scale = intentionEditorScale(value);
  // The input shows the hook's value, while the copy, the scale and the counter go by the
  // parent's.
  const field = useSignsInPlace(value, onChangeText);
  const input = useRef<TextInput>(null);
  // Opened by the pencil, it has the microphone where that was.
  const isNew = useJustChanged(true, !isFocused);
  const goOnWriting = useEffectEvent(() => {
    if (isFocused) moveCursorToEnd(input.current);
  });
  // Runs once after mounting, when the ref is already set. Running it at each change of focus
  // would throw the cursor to the end when the user touches the middle of the text.
  useEffect(() => goOnWriting(), []);
  // The copy doubles as the placeholder: it is visible while the value is empty and transparent
  // otherwise. While the editor counts as new, a press on the microphone does nothing, so a double
  // tap on the pencil does not start dictation. The status background appends 1F to the primary
  // color, about 12% opacity, which needs a six-digit hex color.
  return (
    <>
      <View
        style={[
          styles.surface,
          { backgroundColor: colors.surface, borderColor: isFocused ? colors.primary : colors.border },
        ]}
      >
        <View style={styles.text}>
          {/* Gives the field its height, which a browser does not do by itself. */}
          <AppText
            aria-hidden
            numberOfLines={INTENTION_EDITOR_VISIBLE_LINES}
            style={[styles.written, scale, { color: colors.mutedInk, opacity: value ? 0 : 1 }]}
          >
            {value || texts.input.placeholder}
          </AppText>
          <TextInput
            accessibilityLabel={texts.input.label}
            accessibilityHint={texts.input.placeholder}
            autoFocus={isFocused}
            // The return key ends the writing: an intention has no paragraphs.
            blurOnSubmit
            editable={!disabled}
            maxLength={INTENTION_MAX_LENGTH}
            multiline
            onBlur={onBlur}
            onChangeText={field.onChangeText}
            onFocus={onFocus}
            // Without it, the return key also adds a line in a browser.
            onSubmitEditing={() => undefined}
            ref={input}
            returnKeyType="done"
            selectionColor={colors.primary}
            style={[StyleSheet.absoluteFill, styles.written, styles.input, scale, { color: colors.ink }]}
            value={field.value}
          />
        </View>
        <View {...keepsFieldFocused}>
          <DictationButton
            {...dictation}
            toggle={() => isNew || dictation.toggle()}
            disabled={disabled}
            color={colors.primary}
          />
        </View>
        {showsIntentionCounter(value) ? (
          <AppText style={[styles.counter, { color: colors.mutedInk }]}>
            {`${value.length}/${INTENTION_MAX_LENGTH}`}
          </AppText>
        ) : null}
      </View>
      {phase === "ready" ? null : (
        <View style={[styles.status, { backgroundColor: `${colors.primary}1F` }]}>
          <AppText
            aria-live="polite"
            style={[typeRoles.secondary, styles.statusText, { color: colors.mutedInk }]}
          >
            {texts.voice.status[phase]}
          </AppText>
        </View>
      )}
    </>
  );
}

/** A browser opens a written field with the cursor before its first letter. */
function moveCursorToEnd(field: unknown) {
  // A null ref, or a field without these DOM members, leaves the cursor where it is.
  const { value, setSelectionRange } = (field ?? {}) as Partial<HTMLTextAreaElement>;
  // Taken off its object, the method needs the field passed as its receiver. A text of 12
  // characters gets the range 12 to 12, a bare cursor with nothing selected.
  if (value !== undefined) setSelectionRange?.call(field, value.length, value.length);
}

/** In a browser the press would first end the writing and take the button away. */
const keepsFieldFocused = { onMouseDown: (event: { preventDefault(): void }) => event.preventDefault() };

/**
 * The copy and the input share the "written" style, so padding and font belong there and not in
 * one of them. The counter is positioned absolutely, so its appearance does not move the text.
 */
const styles = StyleSheet.create({
  surface: {
    alignItems: "center",
    borderRadius: 18,
    borderWidth: StyleSheet.hairlineWidth,
    flexDirection: "row-reverse",
    minHeight: INTENTION_EDITOR_MIN_HEIGHT,
    paddingLeft: space.xxs,
  },
  text: { flex: 1 },
  written: {
    fontFamily: fontFamilies.medium,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    textAlign: "right",
    writingDirection: "rtl",
  },
  /** The border of the surface shows the focus. */
  input: { outlineStyle: "solid", outlineWidth: 0, textAlignVertical: "top" },
  counter: { bottom: 2, fontSize: 11, left: space.sm, lineHeight: 14, position: "absolute" },
  status: {
    alignSelf: "center",
    borderRadius: 16,
    maxWidth: 310,
    paddingHorizontal: space.md,
    paddingVertical: 6,
  },
  statusText: { textAlign: "center" },
});
