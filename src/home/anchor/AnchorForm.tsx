/*
 * Collects a title and a reminder time and hands both to the save function it is given. The title
 * lives in a module-level signal, while the picked time, the saving flag and the failure flag
 * belong to the mounted form and start afresh with it. Submitting locks the inputs, waits for the
 * answer, and then either shows the error with everything still in place or empties the signal.
 * The caller decides what is shown after a success.
 */
import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { TextInput, useTheme } from "react-native-paper";
import { KeyboardRevealGroup } from "@/core/keyboard/KeyboardRevealGroup";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { radius, touchTarget, typeRoles } from "@/core/look/theme";
import { createSignal, useSignal } from "@/core/state/signal";
import { tomorrowAnchorStrings as texts } from "@/core/texts/tomorrowAnchorStrings";
import { notifications } from "@/platform/notifications";
import { AnchorHeader, anchorCardStyle } from "./AnchorSummary";
import { ANCHOR_TITLE_MAX_LENGTH } from "./tomorrowAnchor";
import type { AnchorAnswer } from "./useTomorrowAnchor";

/** A tap beside the sheet closes the form; what was written waits in it. */
export const writtenAnchor = createSignal("");

interface Props {
  /** Minutes of the day; the first one is chosen until the user takes another. */
  suggestions: readonly number[];
  /**
   * Must report a failure by resolving to "error". A rejection would skip the steps after the
   * await in submit and leave the form locked.
   */
  save: (title: string, minutes: number | null) => Promise<AnchorAnswer>;
}

/** Takes tomorrow's first intention and the time of its reminder. */
export function AnchorForm({ suggestions, save }: Props) {
  const { colors } = useTheme();
  const title = useSignal(writtenAnchor);
  // Undefined means that nothing is picked yet, null that the user picked no reminder.
  const [picked, setPicked] = useState<number | null | undefined>(undefined);
  const [isSaving, setSaving] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  // Null comes last, as the choice without a reminder. Where notifications aren't supported the
  // list is empty, which hides the whole group of times. Times must differ from each other, since
  // each one is both the key of its option and the value that marks it as chosen.
  const times = notifications.supported ? [...suggestions, null] : [];
  // Tests for undefined and not with ??, because null is a real choice. With suggestions 540, 480,
  // 780 an untouched form gives 540; after a tap on no reminder it gives null and doesn't fall
  // back to 540. An empty list gives null as well.
  const minutes = picked === undefined ? (times[0] ?? null) : picked;

  async function submit() {
    // One save at a time: a second submit while the first is awaited would plan the intention
    // twice.
    if (isSaving) return;
    setSaving(true);
    const answer = await save(title, minutes);
    setSaving(false);
    // Set on each answer, so a retry that succeeds also clears the earlier error.
    setFailed(answer === "error");
    if (answer === "error") return;
    // Emptied only after the answer is known not to be an error, so that a failed save leaves the
    // text for the next try. The card also reads this signal to decide whether something is being
    // written.
    writtenAnchor.set("");
    successFeedback();
  }

  return (
    <KeyboardRevealGroup style={anchorCardStyle}>
      <AnchorHeader />
      <AppText variant="bodySmall" style={{ color: colors.onSurfaceVariant }}>
        {texts.description}
      </AppText>
      <AppText variant="labelMedium">{texts.inputLabel}</AppText>
      <TextInput
        accessibilityLabel={texts.inputLabel}
        autoFocus
        dense
        disabled={isSaving}
        maxLength={ANCHOR_TITLE_MAX_LENGTH}
        mode="outlined"
        onChangeText={writtenAnchor.set}
        outlineStyle={styles.outline}
        returnKeyType="done"
        style={styles.field}
        value={title}
      />
      {times.length > 0 ? (
        <>
          <AppText variant="labelMedium">{texts.timeLabel}</AppText>
          <View role="radiogroup" aria-label={texts.timeLabel} style={styles.times}>
            {times.map((time) => (
              <ReminderTime
                key={time}
                minutes={time}
                isChosen={time === minutes}
                disabled={isSaving}
                onPress={() => {
                  selectionFeedback();
                  setPicked(time);
                }}
              />
            ))}
          </View>
        </>
      ) : null}
      {hasFailed ? (
        <AppText role="alert" variant="bodySmall" style={{ color: colors.error }}>
          {texts.error}
        </AppText>
      ) : null}
      <AppButton
        mode="contained"
        disabled={isSaving || title.trim() === ""}
        loading={isSaving}
        onPress={submit}
        contentStyle={styles.save}
      >
        {isSaving ? texts.saving : texts.save}
      </AppButton>
    </KeyboardRevealGroup>
  );
}

/**
 * One option of the group. It keeps no state: the form decides which option is chosen.
 */
interface TimeProps {
  /** Null for no reminder. */
  minutes: number | null;
  isChosen: boolean;
  disabled: boolean;
  onPress: () => void;
}

/**
 * Minutes are compared with null and not tested for truth, since 0 is a valid time, midnight.
 * Screen readers get a wording of the time of their own, apart from the text shown.
 */
function ReminderTime({ minutes, isChosen, disabled, onPress }: TimeProps) {
  const { colors } = useTheme();
  return (
    <Pressable
      role="radio"
      aria-label={minutes === null ? texts.noTime : texts.timeAccessibility(minutes)}
      aria-checked={isChosen}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={[
        styles.time,
        isChosen
          ? { backgroundColor: colors.primaryContainer, borderColor: colors.primary }
          : { borderColor: colors.outlineVariant },
        disabled && styles.disabled,
      ]}
    >
      <AppText
        variant="labelLarge"
        style={[styles.timeText, { color: isChosen ? colors.onPrimaryContainer : colors.onSurface }]}
      >
        {minutes === null ? texts.noTime : texts.time(minutes)}
      </AppText>
    </Pressable>
  );
}

/**
 * A basis of 45% with growth puts two times in a row, so three suggestions and the choice without
 * a reminder make two rows of two. An odd one out would stretch over its row.
 */
const styles = StyleSheet.create({
  field: { textAlign: "right", writingDirection: "rtl" },
  outline: { borderRadius: radius.control },
  times: { flexDirection: "row-reverse", flexWrap: "wrap", gap: 8 },
  time: {
    alignItems: "center",
    borderRadius: radius.control,
    borderWidth: 1,
    flexBasis: "45%",
    flexGrow: 1,
    justifyContent: "center",
    minHeight: touchTarget,
    paddingHorizontal: 8,
  },
  disabled: { opacity: 0.55 },
  timeText: { ...typeRoles.label, textAlign: "center" },
  save: { minHeight: touchTarget },
});
