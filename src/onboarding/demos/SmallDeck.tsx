/*
 * Shows a small stack of cards whose top card turns from question to answer on the first tap and
 * then stays there. The tap passes through `flip`, which reports to the parent at once and then
 * either swaps the faces directly or hands the shared value `turn` to `turnCard`. That value
 * drives the rotation on the animation thread, while the React state `isFlipped` picks the face,
 * the colours and the spoken label. The two cards behind are plain decoration and take no part in
 * the turn.
 */
import { useRef, useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import Animated, { useAnimatedStyle, useSharedValue } from "react-native-reanimated";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, motion, radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { Entrance } from "@/onboarding/look/Entrance";
import { turnCard } from "./turnCard";

const texts = appStrings.onboarding.cards;

interface Props {
  question: string;
  answer: string;
  reduced: boolean;
  /**
   * Runs at the tap, before the answer is visible, and at most once for each mounted deck.
   */
  onFlip(): void;
}

/** What the page has become: the top card turns once. */
export function SmallDeck({ question, answer, reduced, onFlip }: Props) {
  const { colors } = useTheme();
  const [isFlipped, setFlipped] = useState(false);
  // A ref, because `isFlipped` turns true only at the middle of the turn; until then the button is
  // still enabled, and a second tap would restart the animation and report again.
  const wasTapped = useRef(false);
  const turn = useSharedValue(0);
  // The angle rises to 90 degrees and falls back instead of going on to 180, so the answer is not
  // mirrored: `turn` at 0.25 gives 45 degrees, 0.5 gives 90, 0.75 gives 45 again.
  const look = useAnimatedStyle(() => ({
    transform: [{ perspective: 800 }, { rotateY: `${Math.min(turn.get(), 1 - turn.get()) * 180}deg` }],
  }));

  function flip() {
    if (wasTapped.current) return;
    wasTapped.current = true;
    lightImpactFeedback();
    onFlip();
    // With reduced motion `turn` stays at 0 and the answer comes in through its own `Entrance`.
    // Otherwise the face is swapped at 0.5, when the card is edge-on and the change can't be seen.
    if (reduced) setFlipped(true);
    else turnCard(turn, motion.quick, () => setFlipped(true));
  }

  const plain = { backgroundColor: colors.surface, borderColor: colors.outline };
  const answered = { backgroundColor: colors.primaryContainer, borderColor: colors.primary };
  const back = (
    <>
      <AppText numberOfLines={2} style={[styles.answer, { color: colors.onPrimaryContainer }]}>
        {answer}
      </AppText>
      <Note icon="calendar-check-outline" text={texts.reminder} />
    </>
  );
  return (
    <Entrance always duration={reduced ? motion.quick : motion.standard} style={styles.deck}>
      <View style={[styles.behind, styles.farther, plain]} />
      <View style={[styles.behind, styles.nearer, plain]} />
      <Animated.View style={[styles.fill, look]}>
        <Pressable
          aria-label={
            isFlipped ? `${answer} ${texts.reminder}` : `${texts.counter}. ${question}. ${texts.flipHint}`
          }
          disabled={isFlipped}
          onPress={flip}
          role="button"
          style={[styles.card, isFlipped ? answered : plain]}
        >
          {!isFlipped ? (
            <View style={styles.face}>
              <AppText style={{ color: colors.onSurfaceVariant }} variant="labelSmall">
                {texts.counter}
              </AppText>
              <AppText numberOfLines={2} style={[styles.question, { color: colors.onSurface }]}>
                {question}
              </AppText>
              <Note icon="rotate-3d-variant" text={texts.flipHint} />
            </View>
          ) : reduced ? (
            <Entrance always duration={motion.quick} style={styles.face}>
              {back}
            </Entrance>
          ) : (
            <View style={styles.face}>{back}</View>
          )}
        </Pressable>
      </Animated.View>
    </Entrance>
  );
}

function Note({ icon, text }: { icon: string; text: string }) {
  const { primary } = useTheme().colors;
  return (
    <View style={styles.note}>
      <Icon color={primary} size={16} source={icon} />
      <AppText style={{ color: primary }} variant="labelMedium">
        {text}
      </AppText>
    </View>
  );
}

/**
 * The cards behind scale from their top edge, so that edge moves only by `translateY` and they
 * peek out exactly 10 and 5 points above the top card.
 */
const styles = StyleSheet.create({
  deck: { alignSelf: "stretch", flex: 1, marginTop: space.sm },
  fill: { flex: 1 },
  behind: { ...StyleSheet.absoluteFill, borderRadius: radius.row, borderWidth: 1, transformOrigin: "top" },
  farther: { opacity: 0.45, transform: [{ translateY: -10 }, { scale: 0.9 }] },
  nearer: { transform: [{ translateY: -5 }, { scale: 0.95 }] },
  card: {
    borderRadius: radius.row,
    borderWidth: 1,
    flex: 1,
    paddingHorizontal: space.md,
    paddingVertical: space.xs,
  },
  face: { flex: 1, gap: space.xxs, justifyContent: "center" },
  question: { fontFamily: fontFamilies.bold, fontSize: 15, lineHeight: 22 },
  answer: { fontFamily: fontFamilies.medium, fontSize: 15, lineHeight: 22 },
  note: { alignItems: "center", flexDirection: "row-reverse", gap: 6 },
});
