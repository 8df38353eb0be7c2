/*
 * Lets the user pick a break length and whether focus resumes by itself, then hands both to the
 * owner. The outer component draws the sheet, and an inner one holds the choice as a draft.
 * Nothing reaches the owner before the start button is pressed, so dismissing the sheet loses the
 * draft and leaves the stored setting untouched.
 */
import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { AppButton } from "@/core/kit/AppButton";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { SettingsGroup, SettingsRow } from "@/core/kit/SettingsRow";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.vererazu.home.openBreakSheet;
const { autoStartTitle } = appStrings.vererazu.settings.timerEditor;

interface Props {
  visible: boolean;
  /** Focused in the current stretch. */
  focusedSeconds: number;
  /** The lengths that are offered, in minutes. */
  choices: readonly number[];
  /**
   * Should be one of the choices. With choices 5, 10 and 15 and a suggestion of 12, no length
   * would look chosen, yet the start button would hand over 12.
   */
  suggestedMinutes: number;
  /** The stored setting: focus starts again by itself after the break. */
  returnsAutomatically: boolean;
  /**
   * Receives the setting as the switch stands at that moment, which may differ from the stored
   * one. Whether it is also stored is up to the owner.
   */
  onStart: (minutes: number, returnsAutomatically: boolean) => void;
  onDismiss: () => void;
}

/** Asks for the length of a break from the open timer; its owner starts the break and closes the sheet. */
export function OpenBreakSheet({ visible, onDismiss, ...rest }: Props) {
  const { colors } = useTheme();
  // Read here only to build the key below; both also travel on to the choice inside rest.
  const { suggestedMinutes, returnsAutomatically } = rest;
  return (
    <SwipeDismissableDialog
      visible={visible}
      onDismiss={onDismiss}
      presentation="bottom-sheet"
      enterFromBottom
      opaque
      surfaceColor={colors.surface}
      style={styles.sheet}
    >
      {/* Another suggestion or setting starts the choice afresh, as every opening does. */}
      <BreakChoice key={`${suggestedMinutes} ${returnsAutomatically}`} {...rest} onClose={onDismiss} />
    </SwipeDismissableDialog>
  );
}

/**
 * The rest of the props pass through unchanged. Visibility stays with the sheet, and dismissing
 * arrives under the name onClose for the close button.
 */
interface ChoiceProps extends Omit<Props, "visible" | "onDismiss"> {
  onClose: () => void;
}

/**
 * Holds the draft. Its states take the props only as first values, so a later change of a prop
 * alone would not show; the key set by the parent remounts it instead. For example, a suggestion
 * going from 10 to 15 turns the key from "10 false" into "15 false", and the draft starts at 15.
 */
function BreakChoice(props: ChoiceProps) {
  const { focusedSeconds, choices, suggestedMinutes, onStart, onClose } = props;
  const { colors } = useTheme();
  const [minutes, setMinutes] = useState(suggestedMinutes);
  // Read from props directly, because the local state takes the same name and is what the switch
  // and the start button use.
  const [returnsAutomatically, setReturnsAutomatically] = useState(props.returnsAutomatically);

  // Pressing the length that is already chosen does nothing, so the haptic answer is felt only
  // when the choice really changes.
  function chooseMinutes(length: number) {
    if (length === minutes) return;
    selectionFeedback();
    setMinutes(length);
  }

  // The lengths form a radio group: each compares itself with the one chosen number, so no two
  // different lengths can be checked together. The length is also the React key, so the choices
  // must not repeat. Starting does not call onClose, which leaves the closing to the owner.
  return (
    <View style={styles.content}>
      <View style={styles.header}>
        <View style={styles.headerTexts}>
          <AppText accessibilityRole="header" variant="titleLarge">
            {texts.title}
          </AppText>
          <AppText variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {texts.focused(focusedSeconds)}
          </AppText>
        </View>
        <IconButton
          icon="close"
          size={20}
          iconColor={colors.onSurfaceVariant}
          accessibilityLabel={texts.close}
          onPress={onClose}
          style={styles.close}
        />
      </View>
      <SectionLabel style={styles.label}>{texts.durationLabel}</SectionLabel>
      <View role="radiogroup" aria-label={texts.durationLabel} style={styles.lengths}>
        {choices.map((length) => (
          <BreakLength
            key={length}
            minutes={length}
            isSuggested={length === suggestedMinutes}
            isChosen={length === minutes}
            onPress={() => chooseMinutes(length)}
          />
        ))}
      </View>
      <SettingsGroup style={styles.setting}>
        <SettingsRow
          accessory="switch"
          checked={returnsAutomatically}
          title={autoStartTitle}
          accessibilityLabel={autoStartTitle}
          onPress={() => setReturnsAutomatically(!returnsAutomatically)}
        />
      </SettingsGroup>
      <AppButton
        mode="contained"
        icon="coffee-outline"
        onPress={() => onStart(minutes, returnsAutomatically)}
        contentStyle={styles.start}
      >
        {texts.start}
      </AppButton>
    </View>
  );
}

/**
 * Suggested and chosen are independent. After 20 is pressed with 10 suggested, 10 keeps its
 * caption while 20 takes the highlight.
 */
interface LengthProps {
  minutes: number;
  isSuggested: boolean;
  isChosen: boolean;
  onPress: () => void;
}

/**
 * The label for screen readers is built from the minutes and the suggestion, so it does not depend
 * on the caption, which is present but transparent on the other lengths. Both texts limit how far
 * the system font size enlarges them, as each has a single line in a narrow cell.
 */
function BreakLength({ minutes, isSuggested, isChosen, onPress }: LengthProps) {
  const { colors } = useTheme();
  return (
    <Pressable
      role="radio"
      aria-label={texts.minutesAccessibility(minutes, isSuggested)}
      aria-checked={isChosen}
      onPress={onPress}
      style={[
        styles.length,
        isChosen
          ? { backgroundColor: colors.primaryContainer, borderColor: colors.primary }
          : { backgroundColor: colors.surface, borderColor: colors.outlineVariant },
      ]}
    >
      <AppText
        variant="titleSmall"
        numberOfLines={1}
        maxFontSizeMultiplier={1.4}
        style={[styles.minutes, { color: isChosen ? colors.onPrimaryContainer : colors.onSurface }]}
      >
        {texts.minutes(minutes)}
      </AppText>
      <AppText
        variant="labelSmall"
        numberOfLines={1}
        maxFontSizeMultiplier={1.3}
        style={[
          { color: isChosen ? colors.onPrimaryContainer : colors.primary },
          // Kept in its place, so that all lengths have one height.
          !isSuggested && styles.invisible,
        ]}
      >
        {texts.suggested}
      </AppText>
    </Pressable>
  );
}

/**
 * The lengths share their row evenly: in a row 320 wide, four of them with three gaps of 8 get 74
 * each. The minimum width keeps each one large enough to touch when there are many.
 */
const styles = StyleSheet.create({
  sheet: { maxWidth: 560, width: "100%" },
  content: { gap: 12, paddingBottom: 8, paddingHorizontal: 20 },
  header: { alignItems: "flex-start", flexDirection: "row-reverse", gap: 8 },
  headerTexts: { flex: 1, gap: 2 },
  close: { margin: 0 },
  label: { paddingHorizontal: 0 },
  lengths: { flexDirection: "row-reverse", gap: 8 },
  length: {
    alignItems: "center",
    borderRadius: radius.row,
    borderWidth: 1,
    flex: 1,
    justifyContent: "center",
    minHeight: 58,
    minWidth: touchTarget,
    paddingVertical: 6,
  },
  minutes: { fontFamily: fontFamilies.bold },
  invisible: { opacity: 0 },
  setting: { marginTop: 4 },
  start: { flexDirection: "row-reverse", minHeight: 52 },
});
