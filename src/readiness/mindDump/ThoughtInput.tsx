/*
 * Joins a controlled text field and a microphone that write to the same text. The parent owns
 * `value`; typing and dictation both report through `onChangeText` and are given the same maximum
 * length. The state returned by `useDictation` feeds the button, the status line under the field
 * and the notice. Losing screen focus switches dictation off and takes the notice away.
 */
import { useIsFocused } from "expo-router";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { ImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { AppText } from "@/core/look/AppText";
import { FittedText } from "@/core/look/FittedText";
import { fontFamilies, radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { DictationNotice } from "@/intentions/speech/DictationNotice";
import { useDictation } from "@/intentions/speech/useDictation";
import { growsWithText } from "@/platform/view/viewStyles";
import { MicrophoneButton } from "@/readiness/finish/MicrophoneButton";
import { exerciseColors } from "@/readiness/look/exerciseColors";
import { THOUGHT_MAX_LENGTH } from "@/readiness/vault/thoughtVaultRecord";

const texts = appStrings.mentalExercises.mindDump;

interface Props {
  value: string;
  /**
   * Makes the field read-only, dims it, and turns off both the microphone button and dictation.
   */
  disabled: boolean;
  onChangeText(text: string): void;
  /** The field has got the focus, or dictation begins. */
  onEditingStart?(): void;
  /**
   * Replaces the standard hint. Only a missing value falls back to it; an empty string shows an
   * empty hint.
   */
  placeholder?: string;
}

/** One thought, typed or dictated. */
export function ThoughtInput({ value, disabled, onChangeText, onEditingStart, placeholder }: Props) {
  const { colors, dark } = useTheme();
  const { title, secondary, surface, border, capsule, capsuleText } = exerciseColors(dark);
  const isFocused = useIsFocused();
  // Dictation needs the focused screen as well as an enabled field, so a screen that stays mounted
  // behind another one does not keep it enabled. It gets the current `value` along with the
  // callback, since the text is not held here.
  const dictation = useDictation({
    enabled: isFocused && !disabled,
    value,
    onChangeText,
    onStart: onEditingStart,
    maxLength: THOUGHT_MAX_LENGTH,
  });
  // The hint is a view of its own over the input, shown only while `value` is exactly empty; a
  // single space hides it. It lets touches through, so a tap on the hint still focuses the field,
  // and it is hidden from screen readers because the input has its own label. The status line is
  // left out in the "ready" phase; in other phases the phase name is the key of its text.
  return (
    <View style={styles.column}>
      <View
        style={[
          styles.surface,
          { backgroundColor: surface, borderColor: border },
          disabled && styles.disabled,
        ]}
      >
        <MicrophoneButton
          colors={{ icon: secondary, button: colors.primary, buttonText: colors.onPrimary }}
          dictation={dictation}
          disabled={disabled}
        />
        <View style={styles.area}>
          <ImeSafeInput
            aria-label={texts.inputLabel}
            cursorColor={colors.primary}
            maxLength={THOUGHT_MAX_LENGTH}
            multiline
            onChangeText={onChangeText}
            onFocus={onEditingStart}
            readOnly={disabled}
            selectionColor={colors.primary}
            style={[styles.input, growsWithText, { color: title }]}
            value={value}
          />
          {value === "" ? (
            <View aria-hidden style={styles.placeholder}>
              <FittedText style={[styles.letters, { color: secondary }]}>
                {placeholder ?? texts.inputPlaceholder}
              </FittedText>
            </View>
          ) : null}
        </View>
      </View>
      {dictation.phase === "ready" ? null : (
        <View style={[styles.status, { backgroundColor: capsule }]}>
          <AppText aria-live="polite" style={{ color: capsuleText }} variant="labelMedium">
            {appStrings.intentions.voice.status[dictation.phase]}
          </AppText>
        </View>
      )}
      {isFocused ? <DictationNotice {...dictation} /> : null}
    </View>
  );
}

/**
 * Shared by the input and the hint, so that typed words take the same font, size and line height
 * as the hint they replace.
 */
const letters = { fontFamily: fontFamilies.medium, fontSize: 17, lineHeight: 26 };
/**
 * The input grows with its text from 42 to 96 points. The hint fills `area`, not the whole
 * surface, so it stays clear of the microphone.
 */
const styles = StyleSheet.create({
  column: { gap: space.xs },
  surface: {
    alignItems: "center",
    borderRadius: radius.card,
    borderWidth: 1,
    flexDirection: "row",
    paddingLeft: space.xxs,
    paddingRight: space.lg,
    paddingVertical: space.xs,
  },
  disabled: { opacity: 0.6 },
  area: { flex: 1 },
  letters,
  input: {
    ...letters,
    maxHeight: 96,
    minHeight: 42,
    outlineStyle: "solid",
    outlineWidth: 0,
    paddingHorizontal: 0,
    paddingVertical: space.xs,
    textAlign: "right",
    writingDirection: "rtl",
  },
  placeholder: { inset: 0, justifyContent: "center", pointerEvents: "none", position: "absolute" },
  status: {
    alignSelf: "center",
    borderRadius: radius.pill,
    paddingHorizontal: space.sm,
    paddingVertical: space.xxs,
  },
});
