/*
 * Offers two buttons for answering the question about an intention, in a fold that opens while a
 * review is given and closes when it is gone. The outer component measures the content and
 * animates the fold to that height. The inner one remembers which button was pressed and when to
 * show waiting. Saving itself belongs to the owner, who gets the presses through callbacks and
 * reports back through isSaving and hasError.
 */
import { useEffect, useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { ActivityIndicator, Icon, useTheme } from "react-native-paper";
import Animated, { useAnimatedStyle, withTiming } from "react-native-reanimated";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.intentions.closure;
const OPEN_MS = 220;
/** A short save shows no sign of waiting. */
const BUSY_AFTER_MS = 600;
/** When nothing came of a press, it can be repeated. */
const FORGET_MS = 1500;

/**
 * The owner must set isSaving back to false when a save ends, because both buttons stay locked
 * while it is true.
 */
export interface IntentionReview {
  onComplete: () => void;
  onContinueLater: () => void;
  isSaving: boolean;
  hasError: boolean;
}

/** The two answers under a reviewed intention; they fold away with the question. */
export function IntentionReviewActions({
  review,
  reduceMotion = false,
}: {
  review?: IntentionReview;
  reduceMotion?: boolean;
}) {
  // Stays 0 until the first layout is measured, and the fold cannot open before that.
  const [height, setHeight] = useState(0);
  const isOpen = review !== undefined;
  // The target follows the measured height, so the fold also grows when the error line appears
  // under the buttons. With reduced motion the duration is 0 and the height jumps.
  const fold = useAnimatedStyle(() => ({
    height: withTiming(isOpen ? height : 0, { duration: reduceMotion ? 0 : OPEN_MS }),
  }));
  return (
    <Animated.View
      aria-hidden={!isOpen}
      style={[styles.fold, { pointerEvents: isOpen ? "auto" : "none" }, fold]}
    >
      <View style={styles.measured} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
        {review ? <Answers {...review} /> : null}
      </View>
    </Animated.View>
  );
}

/**
 * Mounted only while there is a review, so a question that comes back after the fold was closed
 * starts without an old choice.
 */
function Answers({ onComplete, onContinueLater, isSaving, hasError }: IntentionReview) {
  const { colors } = useTheme();
  const [choice, setChoice] = useState<"complete" | "later" | null>(null);
  const [isBusy, setBusy] = useState(false);
  const [hadError, setHadError] = useState(hasError);
  // Setting state while rendering makes React render again at once, before the old choice can be
  // seen. Only the change of hasError from false to true frees the buttons: if the error is still
  // shown when the user presses again, the new choice holds.
  if (hadError !== hasError) {
    setHadError(hasError);
    if (hasError) setChoice(null);
  }

  // A save of 400 ms ends before the timer fires and shows no spinner; one of 2 seconds shows it
  // from 600 ms on. The cleanup also takes the spinner away when saving ends.
  useEffect(() => {
    if (!isSaving) return;
    const timer = setTimeout(() => setBusy(true), BUSY_AFTER_MS);
    return () => {
      clearTimeout(timer);
      setBusy(false);
    };
  }, [isSaving]);
  // Waits only while no save is running. A save that starts within the 1.5 seconds cancels the
  // timer, and the full time begins anew once it ends with the choice still set.
  useEffect(() => {
    if (!choice || isSaving) return;
    const timer = setTimeout(() => setChoice(null), FORGET_MS);
    return () => clearTimeout(timer);
  }, [choice, isSaving]);

  // Locks both buttons together, so that one answer cannot be followed by the other while the
  // first is under way.
  const isLocked = choice !== null || isSaving;
  return (
    <>
      <View style={styles.buttons}>
        <Pressable
          role="button"
          aria-busy={isSaving}
          aria-selected={choice === "complete"}
          disabled={isLocked}
          onPress={() => {
            // Set at the press and not when isSaving arrives, which closes the gap in which a
            // second press could get through.
            setChoice("complete");
            onComplete();
          }}
          style={({ pressed }) => [
            styles.button,
            {
              backgroundColor: colors.primaryContainer,
              opacity: choice === "later" ? 0.4 : pressed ? 0.65 : 1,
            },
          ]}
        >
          {isBusy ? (
            <ActivityIndicator size={18} color={colors.onPrimaryContainer} />
          ) : (
            <Icon source="check" size={18} color={colors.onPrimaryContainer} />
          )}
          <AppText variant="labelLarge" style={{ color: colors.onPrimaryContainer }}>
            {texts.completed}
          </AppText>
        </Pressable>
        <Pressable
          role="button"
          aria-selected={choice === "later"}
          disabled={isLocked}
          onPress={() => {
            setChoice("later");
            selectionFeedback();
            onContinueLater();
          }}
          style={({ pressed }) => [
            styles.button,
            {
              backgroundColor: `${colors.primary}14`,
              opacity: choice === "complete" ? 0.4 : pressed ? 0.65 : 1,
            },
          ]}
        >
          <AppText variant="labelLarge" style={{ color: colors.primary }}>
            {texts.continueLater}
          </AppText>
        </Pressable>
      </View>
      {hasError ? (
        <AppText role="alert" aria-live="polite" style={[styles.error, { color: colors.error }]}>
          {texts.completionSaveFailed}
        </AppText>
      ) : null}
    </>
  );
}

/**
 * The fold clips what lies beyond its animated height. As the measured view is positioned
 * absolutely, that height does not squeeze it, and its layout gives the full size.
 */
const styles = StyleSheet.create({
  fold: { overflow: "hidden" },
  /** Keeps its own height while the fold is closed. */
  measured: { left: 0, position: "absolute", right: 0, top: 0 },
  buttons: {
    flexDirection: "row-reverse",
    flexWrap: "wrap",
    gap: space.xs,
    justifyContent: "center",
    paddingTop: space.xs,
  },
  button: {
    alignItems: "center",
    borderRadius: radius.pill,
    flexDirection: "row-reverse",
    gap: 6,
    minHeight: touchTarget,
    paddingHorizontal: space.lg,
  },
  error: { ...typeRoles.secondary, paddingTop: space.xs, textAlign: "center" },
});
