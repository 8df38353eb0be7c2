/*
 * Shows a card in the little room of a list. A word pair gets both words on one line; any other
 * card gets up to two lines of its question, with gaps filled in, and one muted line of its back
 * if there is one. Because the question is cut to lines, a saved mistake appears here without its
 * boxes.
 */
import { StyleSheet, View } from "react-native";
import type { Card } from "@/cards/content/types";
import { isWordPair } from "@/cards/text/isWordPair";
import { cardTextDirection } from "@/cards/text/textDirection";
import { space } from "@/core/look/theme";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { CardQuestion } from "./CardQuestion";
import { CardText } from "./CardText";

type Summarised = Pick<Card, "kind" | "front" | "back">;

/** A card in a list: both its sides in a few lines. */
export function CardSummary({ card }: { card: Summarised }) {
  if (isWordPair(card)) return <WordPair front={card.front} back={card.back} />;
  // Runs of line breaks become a single one, since a blank line would use up one of the two lines.
  return (
    <>
      <QuestionLine
        card={{ ...card, front: card.front.replace(/\n{2,}/g, "\n") }}
        numberOfLines={2}
        revealed
      />
      {card.back ? <CardText muted variant="bodyMedium" numberOfLines={1} text={card.back} /> : null}
    </>
  );
}

/** A question that is only a picture says so. */
export function QuestionLine({
  card,
  ...rest
}: {
  card: Summarised;
  numberOfLines: number;
  revealed?: boolean;
}) {
  if (!card.front)
    return (
      <StudyText tone="muted" variant="bodyLarge">
        {cardsStrings.images.question}
      </StudyText>
    );
  return <CardQuestion {...rest} card={card} variant="bodyLarge" />;
}

/** Each word at the end of the line at which its script begins. */
export function WordPair({ front, back }: { front: string; back: string }) {
  // Only the front's direction is looked at, and the back takes the opposite end whatever its own
  // script is.
  return (
    <View
      style={[styles.pair, { flexDirection: cardTextDirection(front) === "ltr" ? "row" : "row-reverse" }]}
    >
      <CardText text={front} numberOfLines={1} style={layout.shrink} />
      <CardText text={back} numberOfLines={1} style={layout.shrink} variant="bodyMedium" muted />
    </View>
  );
}

const styles = StyleSheet.create({
  pair: { alignItems: "baseline", gap: space.md, justifyContent: "space-between" },
});
