/*
 * Stacks a quotation or a place, a goal with its bar, a greeting, and up to three buttons, each
 * drawn only when its prop is given. The parent owns the data and the progress of the greeting: a
 * press goes out through `greet.onPress`, and the new `greet.status` comes back as a prop that
 * changes the button's label, icon and disabled state. The sole state kept here is whether the
 * share dialog is wanted. The dialog stays mounted throughout and gets a null card while there is
 * nothing to share.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { touchTarget, typeRoles } from "@/core/look/theme";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { GoalBar } from "@/rooms/people/GoalBar";
import type { GreetStatus } from "@/rooms/presence/lakePresence";
import { RoomShareCardDialog } from "@/rooms/share/RoomShareCardDialog";
import type { StoryCard } from "@/rooms/share/storyCard";

const texts = focusRoomsStrings.lakeHome;

export interface LakeSessionEndingProps {
  /**
   * Takes precedence over `place`: when both are given, the line is shown and the place is not.
   */
  closingLine?: { line: string; roomName: string } | null;
  /** Shown where there is no closing line. */
  place?: string | null;
  /**
   * `reached` only turns the text to the primary colour; the bar is drawn from `share` alone, so
   * the two have to be kept in agreement by the caller.
   */
  goal?: { text: string; reached: boolean; share: number } | null;
  story?: StoryCard | null;
  /**
   * Announced politely to screen readers when it appears or changes, because it can arrive while
   * the summary is already open.
   */
  greeted?: string | null;
  /**
   * `sending` and `sent` both disable the button, so a greeting can't be sent twice. `failed`
   * leaves it enabled for another try and adds an alert under the buttons.
   */
  greet?: { status: GreetStatus; count: number; onPress(): void } | null;
  /**
   * Serves as a switch as well as a handler: its presence also brings up the line `focusedAlone`
   * above the buttons.
   */
  invite?: (() => void) | null;
  shareBaseUrl: string | null;
}

/** Closes a session on the lake, at the foot of its summary. */
export function LakeSessionEnding({
  closingLine,
  place,
  goal,
  story,
  greeted,
  greet,
  invite,
  shareBaseUrl,
}: LakeSessionEndingProps) {
  const { colors } = useTheme();
  // Combined with `story` below, so that the dialog loses its card at once if the story goes away
  // while it is open.
  const [isSharing, setSharing] = useState(false);
  const quiet = [styles.centred, { color: colors.onSurfaceVariant }];
  const isSent = greet?.status === "sent";
  return (
    <View style={styles.card}>
      {closingLine ? (
        <View accessible>
          <AppText
            style={[styles.centred, styles.closing]}
            variant="bodyLarge"
          >{`«${closingLine.line}»`}</AppText>
          <AppText style={quiet} variant="bodySmall">
            {texts.closingFrom(closingLine.roomName)}
          </AppText>
        </View>
      ) : place ? (
        <AppText style={quiet} variant="bodyMedium">
          {place}
        </AppText>
      ) : null}
      {goal ? (
        <View accessible aria-label={goal.text} style={styles.goal}>
          <AppText style={[quiet, goal.reached && { color: colors.primary }]} variant="bodyMedium">
            {goal.text}
          </AppText>
          <GoalBar share={goal.share} />
        </View>
      ) : null}
      {greeted ? (
        <AppText aria-live="polite" style={quiet} variant="bodyMedium">
          {greeted}
        </AppText>
      ) : null}
      {invite ? (
        <AppText style={quiet} variant="bodyMedium">
          {texts.focusedAlone}
        </AppText>
      ) : null}
      <View style={styles.buttons}>
        {greet ? (
          <AppButton
            accessibilityHint={isSent ? undefined : texts.greetHint}
            compact
            contentStyle={styles.button}
            disabled={isSent || greet.status === "sending"}
            icon={isSent ? "check" : "hand-wave-outline"}
            loading={greet.status === "sending"}
            onPress={() => {
              // The tap is felt at once, before the handler runs, and doesn't wait for the
              // greeting to succeed.
              lightImpactFeedback();
              greet.onPress();
            }}
          >
            {isSent ? texts.greetSent : texts.greetCompanions(greet.count)}
          </AppButton>
        ) : null}
        {invite ? (
          <AppButton compact contentStyle={styles.button} icon="account-plus-outline" onPress={invite}>
            {texts.invite}
          </AppButton>
        ) : null}
        {story ? (
          <AppButton
            compact
            contentStyle={styles.button}
            icon="share-variant-outline"
            onPress={() => setSharing(true)}
          >
            {texts.shareGoal}
          </AppButton>
        ) : null}
      </View>
      {greet?.status === "failed" ? (
        <AppText role="alert" style={[styles.centred, { color: colors.error }]} variant="bodySmall">
          {texts.greetFailed}
        </AppText>
      ) : null}
      <RoomShareCardDialog
        card={isSharing && story ? story : null}
        onDismiss={() => setSharing(false)}
        shareBaseUrl={shareBaseUrl}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12, width: "100%" },
  centred: { textAlign: "center" },
  closing: { ...typeRoles.body, lineHeight: 26 },
  goal: { gap: 8 },
  buttons: { columnGap: 8, flexDirection: "row-reverse", flexWrap: "wrap", justifyContent: "center" },
  button: { flexDirection: "row-reverse", minHeight: touchTarget },
});
