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

export function questionVariant(question: string): "titleLarge" | "titleMedium" {
  return question.length > PARAGRAPH ? "titleMedium" : "titleLarge";
}

interface Props extends CardTextLook {
  /** Drafts and pasted lines have no id. */
  card: Pick<Card, "kind" | "front"> & { id?: string };
  revealed?: boolean;
}

/** The question side of any card. Cut to some lines, a saved mistake shows as its plain text. */
export function CardQuestion({ card, revealed = false, variant = "titleLarge", ...look }: Props) {
  const extras = useMistakeExtras(look.numberOfLines ? null : card.id);
  if (card.kind === "cloze")
    return <ClozeText {...look} variant={variant} text={card.front} revealed={revealed} />;
  const face = extras && mistakeFace(card.front, extras);
  if (face) return <MistakeQuestion face={face} revealed={revealed} />;
  return <CardText {...look} variant={variant} text={card.front} />;
}

function MistakeQuestion({ face, revealed }: { face: MistakeFace; revealed: boolean }) {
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
          <CardText variant="bodyMedium" text={face.passage} />
        </View>
      ) : null}
      <CardText variant={questionVariant(face.question)} text={face.question} />
      {face.options?.map((option, place) => (
        <MistakeOption
          key={place}
          place={place}
          text={option}
          isRight={revealed && option === face.correct}
          isChosen={revealed && option === face.chosen}
        />
      ))}
    </View>
  );
}

function MistakeOption({
  place,
  text,
  isRight,
  isChosen,
}: {
  place: number;
  text: string;
  isRight: boolean;
  isChosen: boolean;
}) {
  const { colors } = useTheme();
  const look = isRight
    ? { backgroundColor: colors.primaryContainer, borderColor: colors.primary }
    : { borderColor: colors.outlineVariant };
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
        <CardText variant="bodyMedium" text={text} style={[styles.option, ink]} />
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
