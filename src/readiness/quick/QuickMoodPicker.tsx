/*
 * Lists the moods as cards under a question and lets them rise into place one after another.
 * Media, last choice and pending choice come from the owner; each card gets its own share of them,
 * and its taps go back up with the mood attached. Nothing is remembered here but the progress of
 * each card's entrance.
 */
import { type PropsWithChildren, useEffect } from "react";
import { StyleSheet, View } from "react-native";
import Animated, { useAnimatedStyle, useSharedValue, withDelay, withTiming } from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, motion, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { nightRoomColors as night } from "@/readiness/look/exerciseColors";
import { MoodCard } from "./MoodCard";
import { QUICK_MOODS, type QuickMood } from "./quickMoodPlans";
import type { QuickMoodMedia } from "./useQuickMoodMedia";

const texts = appStrings.mentalExercises.quick;

/**
 * `media` needs an entry for each mood, as it is read without a check. `last` and `pending` are
 * null when there is none, and then no card matches.
 */
interface Props {
  media: Record<QuickMood, QuickMoodMedia>;
  last: QuickMood | null;
  /** Chosen, and waiting to start. */
  pending: QuickMood | null;
  onChoose(mood: QuickMood): void;
  onRemove(mood: QuickMood): void;
}

export function QuickMoodPicker({ media, last, pending, onChoose, onRemove }: Props) {
  // The card at index 2 starts 140 ms after the first. Keys are moods, so a card keeps its state
  // while its media changes.
  return (
    <View style={styles.picker}>
      <View>
        <AppText accessibilityRole="header" style={styles.question} variant="headlineSmall">
          {texts.question}
        </AppText>
        <AppText style={styles.hint} variant="bodyMedium">
          {texts.questionHint}
        </AppText>
      </View>
      {QUICK_MOODS.map((mood, index) => (
        <Entrance delay={70 * index} key={mood}>
          <MoodCard
            last={mood === last}
            media={media[mood]}
            mood={mood}
            onPress={() => onChoose(mood)}
            onRemove={() => onRemove(mood)}
            pending={mood === pending}
          />
        </Entrance>
      ))}
    </View>
  );
}

/**
 * Plays when the card mounts. The delay depends only on the card's place in a fixed list, so later
 * renders, such as those for progress, do not start it again.
 */
function Entrance({ delay, children }: PropsWithChildren<{ delay: number }>) {
  // Starts at 0, so the card is first drawn invisible and 16 lower. At 0.25 it has a quarter of
  // its opacity and 12 still to rise.
  const shown = useSharedValue(0);
  // `set` returns nothing, so React is given no cleanup to run.
  useEffect(() => shown.set(withDelay(delay, withTiming(1, { duration: motion.gentle }))), [delay, shown]);
  const rising = useAnimatedStyle(() => ({
    opacity: shown.get(),
    transform: [{ translateY: 16 * (1 - shown.get()) }],
  }));
  return <Animated.View style={rising}>{children}</Animated.View>;
}

const styles = StyleSheet.create({
  picker: { gap: space.sm },
  question: { color: night.text, fontFamily: fontFamilies.bold, textAlign: "center" },
  hint: { color: night.secondary, textAlign: "center" },
});
