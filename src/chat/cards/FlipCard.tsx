/*
 * Draws one card as a pressable face that turns at each touch. A cloze sentence keeps its place
 * and uncovers its words, while other cards get their back added below the front. The spoken label
 * is built apart from the visible text, and both follow the same `isTurned`, so the answer is not
 * read out before it can be seen.
 */
import { useEffect, useState } from "react";
import { Animated, Pressable, StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { chatTones } from "@/chat/look/chatTones";
import { isolateLatin } from "@/chat/text/isolateLatin";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { AppText } from "@/core/look/AppText";
import { motion, radius, space } from "@/core/look/theme";
import { wylaChat } from "@/core/texts/app/wylaChat";
import { useNativeDriver } from "@/platform/view/animation";
import { ClozeText } from "@/study/text/CardText";
import type { PreviewCard } from "./cardsFlowState";
import { clozeWords } from "./clozeWords";

const texts = wylaChat.cards;

/** A card that shows its answer at a touch. `index` counts from 1. */
export function FlipCard({ card: { kind, front, back }, index }: { card: PreviewCard; index: number }) {
  const tones = chatTones(useTheme());
  const reduceMotion = useReduceMotion();
  const [isTurned, setTurned] = useState(false);
  // Null for other kinds of card, and the checks below use that to tell the two ways of drawing
  // apart.
  const cloze = kind === "cloze" ? clozeWords(front) : null;
  // What is read out once the card is turned. The hidden words "Nile" with the back " river " give
  // "Nile · river", and a blank back leaves just "Nile", without a loose dot.
  const answer = cloze ? [cloze.answer, back.trim()].filter(Boolean).join(" · ") : back;
  // The label stands for all that is inside. For an unturned cloze card it must be the question
  // and not `front`, whose braces still hold the hidden words.
  return (
    <Pressable
      role="button"
      aria-label={isTurned ? texts.back(index, answer) : texts.front(index, cloze?.question ?? front)}
      aria-expanded={isTurned}
      onPress={() => {
        selectionFeedback();
        setTurned(!isTurned);
      }}
      style={({ pressed }) => [styles.face, { backgroundColor: pressed ? tones.pressed : tones.fill }]}
    >
      {cloze ? (
        <ClozeText text={front} revealed={isTurned} variant="bodyLarge" />
      ) : (
        <AppText variant="bodyLarge" style={styles.words}>
          {isolateLatin(front)}
        </AppText>
      )}
      {isTurned && (!cloze || back.trim()) ? <Answer text={back} fades={!reduceMotion} /> : null}
    </Pressable>
  );
}

/**
 * Mounted anew each time the card is turned to its answer, so the fade runs each time. It is
 * hidden from screen readers because the label of the card already holds this text.
 */
function Answer({ text, fades }: { text: string; fades: boolean }) {
  const { colors } = useTheme();
  // The function form creates the value once and keeps it over later renders. With reduced motion
  // it starts at 1, and the animation to 1 then changes nothing that can be seen.
  const [opacity] = useState(() => new Animated.Value(fades ? 0 : 1));
  useEffect(() => {
    const fade = Animated.timing(opacity, { toValue: 1, duration: motion.quick, useNativeDriver });
    fade.start();
    // Ends the fade if the card is turned back before it is done.
    return () => fade.stop();
  }, [opacity]);
  return (
    <Animated.View aria-hidden style={[styles.answer, { borderColor: colors.outlineVariant, opacity }]}>
      <AppText variant="bodyLarge" style={[styles.words, { color: colors.primary }]}>
        {isolateLatin(text)}
      </AppText>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  face: {
    borderRadius: radius.row,
    gap: space.xs,
    justifyContent: "center",
    minHeight: 56,
    padding: space.sm,
  },
  words: { letterSpacing: 0, lineHeight: 25 },
  answer: { borderTopWidth: StyleSheet.hairlineWidth, paddingTop: space.xs },
});
