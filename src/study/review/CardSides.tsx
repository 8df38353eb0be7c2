/*
 * Lays out one card for review: the question side at first, and the answer below it once revealed
 * is set. The caller decides when the card turns; the only state held here is whether the hint has
 * been opened. Length, line count and list marks decide how a side is centred and sized, and the
 * front's centring carries over to the hint and the answer. Once an answer is laid out, its offset
 * goes back through onAnswerAt.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import type { Card } from "@/cards/content/types";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { Rule } from "@/study/kit/Panel";
import { StudyButton } from "@/study/kit/StudyButton";
import { CardImageView } from "@/study/text/CardImageView";
import { CardQuestion, questionVariant, wideQuestion } from "@/study/text/CardQuestion";
import { CardText } from "@/study/text/CardText";
import { SourceLine } from "@/study/text/SourceLine";
import { WylaNote } from "@/study/text/WylaNote";
import { PronunciationButton } from "./PronunciationButton";

/** Up to this length a side of a few lines stands in the middle of its card. A list reads better from its edge. */
const SHORT_SIDE = 90;
const SHORT_LINES = 3;
/**
 * Finds a list mark followed by a space at the start of any line, thanks to the m flag. "1. salt"
 * counts as a list, "3.5 mg" does not, as no space follows the point.
 */
const LISTED = /^\s*([-•*]|\d+[.)-])\s/m;
/**
 * All three conditions must hold: 90 characters on 3 lines still pass, but a 91st character, a
 * fourth line or a single list mark does not.
 */
const isBrief = (side: string) =>
  side.length <= SHORT_SIDE && side.split("\n").length <= SHORT_LINES && !LISTED.test(side);

/** A word alone is set large. */
const WORD = 24;

interface Props {
  card: Card;
  revealed: boolean;
  /** How far below the card's top the answer has come to stand. */
  onAnswerAt: (top: number) => void;
}

/** The question and, once the card is turned, all that belongs to its answer. */
export function CardSides({ card, revealed, onAnswerAt }: Props) {
  // An opened hint stays in sight after the turn; one not opened by then loses its button.
  const [showsHint, setShowsHint] = useState(false);
  const { isTabletLayout } = useResponsiveLayout();
  // False for a longer front, and then even a brief back is not centred, since its style reuses
  // this value.
  const place = isBrief(card.front) && styles.centred;
  const size =
    card.front.length <= WORD
      ? isTabletLayout
        ? styles.wideWord
        : styles.word
      : isTabletLayout && wideQuestion(card.front);
  // A note or a source alone does not count as an answer: no rule is drawn above it and no
  // position is reported.
  const hasAnswer = Boolean(card.back || card.backImage || card.backAudio);
  return (
    <>
      {card.frontImage ? <CardImageView key={card.frontImage.id} image={card.frontImage} /> : null}
      {card.front ? (
        <CardQuestion
          card={card}
          revealed={revealed}
          wide={isTabletLayout}
          variant={questionVariant(card.front)}
          style={[place, size]}
        />
      ) : null}
      {card.frontAudio ? <PronunciationButton audio={card.frontAudio} /> : null}
      {card.hint && showsHint ? <CardText muted variant="bodyMedium" text={card.hint} style={place} /> : null}
      {card.hint && !showsHint && !revealed ? (
        <StudyButton
          compact
          look="text"
          icon="lightbulb-outline"
          label={cardsStrings.review.showHint}
          onPress={() => setShowsHint(true)}
          style={styles.hint}
        />
      ) : null}
      {revealed ? (
        <View
          aria-live="polite"
          onLayout={({ nativeEvent }) => hasAnswer && onAnswerAt(nativeEvent.layout.y)}
          style={styles.answer}
        >
          {hasAnswer ? <Rule /> : null}
          {card.backImage ? <CardImageView key={card.backImage.id} image={card.backImage} /> : null}
          {card.back ? (
            <CardText
              text={card.back}
              style={[isBrief(card.back) && [place, styles.briefAnswer], isTabletLayout && styles.wideAnswer]}
            />
          ) : null}
          {card.backAudio ? <PronunciationButton audio={card.backAudio} /> : null}
          <WylaNote text={card.wylaNote} reportable />
          <SourceLine source={card.source} />
        </View>
      ) : null}
    </>
  );
}

/**
 * Later entries of a style array win, so on a tablet the 24 of wideAnswer replaces the 20 of
 * briefAnswer.
 */
const styles = StyleSheet.create({
  centred: { textAlign: "center" },
  word: { fontSize: 30, lineHeight: 46 },
  wideWord: { fontSize: 40, lineHeight: 60 },
  wideAnswer: { fontSize: 24, lineHeight: 38 },
  hint: { alignSelf: "center" },
  answer: { gap: space.md },
  briefAnswer: { fontSize: 20, lineHeight: 32 },
});
