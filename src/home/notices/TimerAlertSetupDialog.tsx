/*
 * Offers the ways a timer can announce its end and passes the chosen mode to the owner. The dialog
 * remembers which answer was pressed, and the owner's isConfiguring decides whether that answer
 * shows as busy. While it is true, all answers are disabled. The content can scroll, and its
 * position decides whether a drag may move the dialog.
 */
import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import { Icon, useTheme } from "react-native-paper";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { radius, touchTarget } from "@/core/look/theme";
import type { TimerAlertMode } from "@/core/preferences/experiencePreferences";
import { appStrings } from "@/core/texts/appStrings";
import { AlertChoice } from "./AlertChoice";

const texts = appStrings.vererazu.alertSetup;

interface Props {
  visible: boolean;
  /** A choice is being applied. */
  isConfiguring: boolean;
  /** The dialog came up from the start button: a round starts after the answer. */
  startsTimer?: boolean;
  /** The device can sound an alarm at the end. */
  offersAlarm?: boolean;
  /**
   * Called on each press of an enabled answer. The dialog does not close itself afterwards, so the
   * owner must do so once the mode is applied.
   */
  onChoose: (mode: TimerAlertMode) => void;
  onDismiss: () => void;
}

/** Asks how the timer tells of an end; its owner applies the answer and closes it. */
export function TimerAlertSetupDialog({
  visible,
  isConfiguring,
  startsTimer = true,
  offersAlarm = true,
  onChoose,
  onDismiss,
}: Props) {
  const { colors } = useTheme();
  // Never cleared, which does no harm: it counts only together with isConfiguring. If configuring
  // begins without a press here, it is null and the answers are disabled with no spinner.
  const [chosen, setChosen] = useState<TimerAlertMode | null>(null);
  // A ref, because the offset is needed only when a drag begins; state would render the dialog
  // again on every scroll event.
  const scrolled = useRef(0);

  // Remembers the mode before telling the owner, so the right button carries the spinner as soon
  // as isConfiguring turns true.
  function chooseMode(mode: TimerAlertMode) {
    setChosen(mode);
    onChoose(mode);
  }

  // Gives every answer the same rules. With "standard" pressed and configuring under way, all are
  // disabled but only "standard" is loading.
  const control = (mode: TimerAlertMode) => ({
    disabled: isConfiguring,
    loading: isConfiguring && chosen === mode,
    onPress: () => chooseMode(mode),
  });

  // A drag on the content may move the dialog only at the top of the scroll; further down, the
  // same gesture has to scroll back. Without an alarm, the primary answer keeps its label but
  // stands for "standard" and drops its description, and the second answer is left out, since it
  // would offer the same mode twice.
  return (
    <SwipeDismissableDialog
      visible={visible}
      onDismiss={onDismiss}
      canStartContentDrag={() => scrolled.current <= 0}
      style={[styles.dialog, { borderColor: colors.outlineVariant }]}
    >
      {({ androidScrollGesture, contentPanHandlers }) => (
        <GestureDetector gesture={androidScrollGesture}>
          <KeyboardAwareScrollView
            bounces={false}
            contentContainerStyle={styles.content}
            onScroll={(event) => {
              // An overscroll can report a negative offset, which counts as the top.
              scrolled.current = Math.max(0, event.nativeEvent.contentOffset.y);
            }}
            style={styles.scroll}
          >
            <View {...contentPanHandlers}>
              <View style={styles.header}>
                <View style={[styles.well, { backgroundColor: `${colors.primary}14` }]}>
                  <Icon source="bell-ring-outline" size={26} color={colors.primary} />
                </View>
                <AppText accessibilityRole="header" variant="titleLarge" style={styles.title}>
                  {texts.title}
                </AppText>
              </View>
              <View style={styles.choices}>
                <AlertChoice
                  {...control(offersAlarm ? "assured" : "standard")}
                  emphasis="primary"
                  label={texts.assuredAction}
                  description={offersAlarm ? texts.assuredDescription : undefined}
                />
                {offersAlarm ? (
                  <AlertChoice
                    {...control("standard")}
                    emphasis="quiet"
                    label={texts.standardAction}
                    description={texts.standardDescription}
                  />
                ) : null}
              </View>
              <View style={[styles.divider, { backgroundColor: colors.outlineVariant }]} />
              <AppButton
                {...control("off")}
                compact
                textColor={isConfiguring ? undefined : colors.onSurfaceVariant}
                contentStyle={styles.offContent}
                style={styles.off}
              >
                {startsTimer ? texts.offAction : texts.keepOffAction}
              </AppButton>
            </View>
          </KeyboardAwareScrollView>
        </GestureDetector>
      )}
    </SwipeDismissableDialog>
  );
}

/**
 * The scroll view takes the height of its content and no more, but may shrink, so on a low screen
 * the answers scroll instead of running out of the dialog. The width is 92% up to 410: a screen of
 * 400 gives 368, and one of 500 is held at 410.
 */
const styles = StyleSheet.create({
  dialog: { borderRadius: radius.sheet, borderWidth: 1, maxWidth: 410, width: "92%" },
  scroll: { flexGrow: 0, flexShrink: 1 },
  content: { paddingBottom: 12, paddingHorizontal: 20 },
  header: { alignItems: "center", gap: 14 },
  well: { alignItems: "center", borderRadius: 18, height: 48, justifyContent: "center", width: 48 },
  title: { textAlign: "center" },
  choices: { gap: 8, marginTop: 24 },
  divider: { alignSelf: "center", height: StyleSheet.hairlineWidth, marginVertical: 8, width: "40%" },
  off: { alignSelf: "center" },
  offContent: { minHeight: touchTarget },
});
