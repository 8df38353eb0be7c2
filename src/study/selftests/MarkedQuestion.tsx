/*
 * Shows one question of a finished test with coloured blocks for the pick and the right answer,
 * followed by the explanation. The report supplies the verdict and the stored pick, and from these
 * it is decided which blocks appear. The block of a wrong pick carries its own note, so
 * SelfTestAnswerHelp is used inset and leaves that note out. The verdict colours combine the
 * shared right and wrong marks with a neutral set for skipped questions.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import { type Verdict, verdictOf } from "@/cards/selftests/runOutcome";
import type { SelfTestReport } from "@/cards/selftests/selfTestRun";
import { passageOf, pickedNote, type SheetQuestion } from "@/cards/selftests/selfTestSheet";
import { space, typeRoles } from "@/core/look/theme";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { layout } from "@/study/kit/layout";
import { Panel } from "@/study/kit/Panel";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { useRowColors } from "@/study/rows/useRowColors";
import { CardText } from "@/study/text/CardText";
import { answerBox, SelfTestAnswerHelp, useMarkColors, WhyWrongNote } from "./AnswerHelp";
import { SelfTestImage } from "./SelfTestImage";

const texts = selfTestStrings.results;

interface Props {
  report: SelfTestReport;
  question: SheetQuestion;
  head: ReactNode;
  /** A block stands where the pick is missing or unknown; the list of all answers says that in its head. */
  showsGap: boolean;
  /**
   * Without it the report link isn't drawn.
   */
  onReport?: (questionId: string) => void;
}

/** A question with what the user picked, what is right, and why. */
export function MarkedQuestion({
  report: { sheet, outcome, answers },
  question,
  head,
  showsGap,
  onReport,
}: Props) {
  const { id, options, correct } = question;
  // A verdict of wrong doesn't promise a known pick, so the two are looked up separately.
  const verdict = verdictOf(outcome, id);
  // A right verdict gives the pick away without the stored answers. Otherwise a missing record or
  // entry becomes null, while option 0 survives because ?? replaces only null and undefined.
  const picked = verdict === "right" ? correct : (answers?.[id] ?? null);
  const note = pickedNote(question, picked);
  // At most one of the first two blocks appears. With option 2 correct and option 0 picked, option
  // 0 is shown as wrong and then option 2 as right. With a null pick there is at most the gap
  // block, labelled as skipped or as wrong, before the right answer.
  return (
    <Panel>
      {head}
      {question.image ? <SelfTestImage image={question.image} /> : null}
      <CardText text={question.text} style={typeRoles.label} />
      {picked !== null && picked !== correct ? (
        <AnswerBlock mark="wrong" label={texts.pickedLabel} text={options[picked]} note={note} />
      ) : null}
      {picked === null && showsGap ? (
        <AnswerBlock mark={verdict} label={verdict === "skipped" ? texts.skipped : texts.wrongMark} />
      ) : null}
      <AnswerBlock mark="right" label={texts.rightLabel} text={options[correct]} />
      <SelfTestAnswerHelp inset question={question} picked={picked} passage={passageOf(sheet, question)} />
      {onReport ? (
        <StudyButton
          compact
          look="quiet"
          label={texts.reportLink}
          onPress={() => onReport(id)}
          style={styles.report}
        />
      ) : null}
    </Panel>
  );
}

/**
 * Has an icon for each verdict, so the mark doesn't rest on colour alone.
 */
const ICONS = {
  right: "check-circle-outline",
  wrong: "close-circle-outline",
  skipped: "minus-circle-outline",
};

/**
 * All three sets are built before one is chosen, so the hooks run in the same order whatever the
 * verdict is. Every set needs a surface, an edge and an ink, as AnswerBlock reads all three.
 */
export function useVerdictColors(verdict: Verdict) {
  const { colors, canvas } = useRowColors();
  return {
    ...useMarkColors(),
    skipped: { surface: canvas.inset, edge: canvas.insetBorder, ink: colors.onSurfaceVariant },
  }[verdict];
}

/**
 * Label and icon are always there, while text and note are optional: the gap block passes neither
 * and is a single coloured line.
 */
function AnswerBlock({
  mark,
  label,
  text,
  note,
}: {
  mark: Verdict;
  label: string;
  text?: string;
  note?: string | null;
}) {
  const { surface, edge, ink } = useVerdictColors(mark);
  return (
    <View style={[answerBox, { backgroundColor: surface, borderColor: edge }]}>
      <View style={[layout.row, layout.tight]}>
        <Icon source={ICONS[mark]} size={16} color={ink} />
        <StudyText variant="labelLarge" style={{ color: ink }}>
          {label}
        </StudyText>
      </View>
      {text ? <CardText text={text} style={styles.answer} /> : null}
      {note ? (
        <View style={[styles.note, { borderColor: edge }]}>
          <WhyWrongNote note={note} />
        </View>
      ) : null}
    </View>
  );
}

/**
 * The note's hairline takes its colour from the block's edge, which is set where the note is
 * drawn.
 */
const styles = StyleSheet.create({
  report: { alignSelf: "flex-start", marginBottom: -space.xs },
  answer: { textAlign: "right" },
  note: {
    borderTopWidth: StyleSheet.hairlineWidth,
    gap: space.xxs,
    marginTop: space.xxs,
    paddingTop: space.xs,
  },
});
