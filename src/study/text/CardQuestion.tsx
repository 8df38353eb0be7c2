/*
 * Draws the question side of a card in one of three ways: a cloze sentence, a saved mistake with
 * its passage, question and options, or plain card text. CardQuestion chooses between them, and
 * revealed either fills the gaps or marks the options. The mistake form needs extras for the
 * card's id and a face made from them; without either, the front is drawn as plain text.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import type { Card } from "@/cards/content/types";
import { mistakeFace, type MistakeFace, optionLetter } from "@/cards/mistakes/mistakeCard";
import { radius, space } from "@/core/look/theme";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { useMistakeExtras } from "@/study/mistakes/useMistakesRecord";
import { useRowColors } from "@/study/rows/useRowColors";
import { CardText, type CardTextLook, ClozeText } from "./CardText";

/** Longer than this, a question is set small enough to be read without scrolling. */
const PARAGRAPH = 160;

/**
 * Exactly 160 characters are still set large, and 161 are set medium. The length counts UTF-16
 * units, line breaks included.
 */
export function questionVariant(question: string): "titleLarge" | "titleMedium" {
  return question.length > PARAGRAPH ? "titleMedium" : "titleLarge";
}

/** A tablet lies further from the eyes, and its card has the room. */
export function wideQuestion(question: string) {
  // Asks questionVariant instead of measuring again, so both sizes change at the same length: 26
  // on a line of 42 for a short question, 20 on 34 for a longer one.
  return questionVariant(question) === "titleLarge" ? styles.wideQuestion : styles.wideParagraph;
}

interface Props extends CardTextLook {
  /** Drafts and pasted lines have no id. */
  card: Pick<Card, "kind" | "front"> & { id?: string };
  revealed?: boolean;
  /** Sets a saved mistake, whose parts have sizes of their own, larger too. */
  wide?: boolean;
}

/** The question side of any card. Cut to some lines, a saved mistake shows as its plain text. */
export function CardQuestion({
  card,
  revealed = false,
  wide = false,
  variant = "titleLarge",
  ...look
}: Props) {
  // A hook can't be skipped, so it runs before the cloze return, and a line limit is turned into a
  // null id instead.
  const extras = useMistakeExtras(look.numberOfLines ? null : card.id);
  if (card.kind === "cloze")
    return <ClozeText {...look} variant={variant} text={card.front} revealed={revealed} />;
  const face = extras && mistakeFace(card.front, extras);
  // The caller's variant and style are not handed on, so they have no effect on a mistake; only
  // wide changes its sizes.
  if (face) return <MistakeQuestion face={face} revealed={revealed} wide={wide} />;
  return <CardText {...look} variant={variant} text={card.front} />;
}

interface MistakeProps {
  face: MistakeFace;
  revealed: boolean;
  wide: boolean;
}

/**
 * Options are matched with the correct and the chosen answer by their text, not their place. Until
 * revealed is true both marks are false, so neither the colours nor the test ids give the answer
 * away.
 */
function MistakeQuestion({ face, revealed, wide }: MistakeProps) {
  const { canvas } = useRowColors();
  const { passage } = selfTestStrings.run;
  return (
    <View style={layout.stack}>
      {face.passage ? (
        <View
          aria-label={passage}
          style={[
            styles.box,
            layout.tight,
            { backgroundColor: canvas.inset, borderColor: canvas.insetBorder },
          ]}
        >
          <StudyText tone="muted" variant="labelMedium">
            {passage}
          </StudyText>
          <CardText variant="bodyMedium" text={face.passage} style={wide && styles.wideParagraph} />
        </View>
      ) : null}
      <CardText
        variant={questionVariant(face.question)}
        text={face.question}
        style={wide && wideQuestion(face.question)}
      />
      {face.options?.map((option, place) => (
        <MistakeOption
          key={place}
          place={place}
          text={option}
          wide={wide}
          isRight={revealed && option === face.correct}
          isChosen={revealed && option === face.chosen}
        />
      ))}
    </View>
  );
}

/**
 * Being right goes before being chosen: a correct choice gets the filled box and the check, not
 * the cross. With B correct and C chosen, B is filled and checked, C keeps the plain border and
 * gets a cross, and the others get no icon.
 */
function MistakeOption({
  place,
  text,
  wide,
  isRight,
  isChosen,
}: {
  place: number;
  text: string;
  wide: boolean;
  isRight: boolean;
  isChosen: boolean;
}) {
  const { colors } = useTheme();
  const look = isRight
    ? { backgroundColor: colors.primaryContainer, borderColor: colors.primary }
    : { borderColor: colors.outlineVariant };
  // Is false for the other options, which a style array passes over, so their text keeps its usual
  // colours.
  const ink = isRight && { color: colors.onPrimaryContainer };
  return (
    <View
      style={[styles.box, layout.row, look]}
      testID={isRight ? "right-option" : isChosen ? "chosen-option" : undefined}
    >
      <StudyText centred tone="muted" variant="labelLarge" style={[styles.letter, ink]}>
        {optionLetter(place)}
      </StudyText>
      <View style={layout.fill}>
        <CardText
          variant="bodyMedium"
          text={text}
          style={[styles.option, wide && styles.wideParagraph, ink]}
        />
      </View>
      {isRight || isChosen ? (
        <Icon
          source={isRight ? "check" : "close"}
          size={18}
          color={isRight ? colors.primary : colors.error}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  wideQuestion: { fontSize: 26, lineHeight: 42 },
  wideParagraph: { fontSize: 20, lineHeight: 34 },
  box: {
    borderRadius: radius.control,
    borderWidth: 1,
    minHeight: 44,
    paddingHorizontal: space.sm,
    paddingVertical: space.xs,
  },
  letter: { width: 22 },
  option: { textAlign: "right" },
});
