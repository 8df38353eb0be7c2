import { Fragment, useEffect } from "react";
import { type StyleProp, StyleSheet, type TextStyle, View } from "react-native";
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { AppText } from "@/core/look/AppText";
import { alwaysEaseOut } from "@/onboarding/look/easeOut";

const RISE = 9;

interface Props {
  words: readonly string[];
  /** How many are shown, from the first. */
  count: number;
  label: string;
  textStyle: StyleProp<TextStyle>;
  gap: number;
  /** The positions of the words after which a new line starts. */
  breaksAfter?: readonly number[];
}

/** Words that rise into places which they hold from the start, so that the line never moves. */
export function RevealWords({ words, count, label, textStyle, gap, breaksAfter = [] }: Props) {
  const reduced = useReduceMotion();
  return (
    <View accessibilityRole="text" accessible aria-label={label} style={[styles.line, { columnGap: gap }]}>
      {words.map((word, index) => (
        <Fragment key={`${index} ${word}`}>
          <Word reduced={reduced} shown={index < count} textStyle={textStyle} word={word} />
          {breaksAfter.includes(index) ? <View style={styles.lineBreak} /> : null}
        </Fragment>
      ))}
    </View>
  );
}

interface WordProps {
  word: string;
  shown: boolean;
  reduced: boolean;
  textStyle: StyleProp<TextStyle>;
}

function Word({ word, shown, reduced, textStyle }: WordProps) {
  const progress = useSharedValue(shown ? 1 : 0);
  const riseMs = reduced ? 160 : 460;
  useEffect(
    () => progress.set(withTiming(shown ? 1 : 0, alwaysEaseOut(shown ? riseMs : 120))),
    [progress, shown, riseMs],
  );
  const look = useAnimatedStyle(() => ({
    opacity: progress.get(),
    transform: [{ translateY: reduced ? 0 : (1 - progress.get()) * RISE }],
  }));
  return (
    <Animated.View aria-hidden style={[styles.word, look]} testID="story-word">
      <AppText style={[textStyle, styles.glowRoom]}>{word}</AppText>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: "row-reverse", flexWrap: "wrap", justifyContent: "center" },
  lineBreak: { height: 0, width: "100%" },
  // A phone cuts a text's shadow off at the edge of its box.
  glowRoom: { paddingHorizontal: 10, paddingVertical: 6 },
  word: { marginHorizontal: -10, marginVertical: -6 },
});
