/*
 * Lays out one question: its passage, its image, the text and the options as a radio group, with
 * the help below once it is revealed. It holds no state; the pick, the order and the reveal come
 * from the owner, and a press goes back as the option's own index. An option's index tells which
 * answer it is, and its place in the order only gives the letter. Each option's look is chosen
 * from its mark if it has one, else from whether it is picked.
 */
import type { Ref } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import { optionLetter } from "@/cards/mistakes/mistakeCard";
import type { SheetQuestion } from "@/cards/selftests/selfTestSheet";
import { withTick } from "@/core/kit/withTick";
import { radius, space } from "@/core/look/theme";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { spokenRow } from "@/study/rows/rowBadge";
import { useRowColors } from "@/study/rows/useRowColors";
import { CardText } from "@/study/text/CardText";
import { SelfTestAnswerHelp, useMarkColors } from "./AnswerHelp";
import { SelfTestImage } from "./SelfTestImage";
import { SelfTestPassage } from "./SelfTestPassage";

/**
 * Used as the least width and height, so larger text can stretch the badge; half of it as radius
 * makes a circle at the base size.
 */
const BADGE = 30;

interface Props {
  question: SheetQuestion;
  passage?: string | null;
  passageLabel?: string;
  passageFolded?: boolean;
  /** The options' own indices, in the order in which they are shown. */
  order: readonly number[];
  /**
   * The option's own index, not its place on screen; null while nothing is picked.
   */
  picked: number | null;
  /**
   * Turns on the marks and the help. It doesn't block picking, which depends on onPick alone.
   */
  reveal: boolean;
  /** Without it nothing can be picked. It gets the option's own index. */
  onPick?: (option: number) => void;
  /**
   * Goes to the radio group, whose position QuestionPage measures to scroll to it after marking.
   */
  optionsRef?: Ref<View>;
}

export function QuestionView({
  question,
  passage = null,
  passageLabel,
  passageFolded,
  order,
  picked,
  reveal,
  onPick,
  optionsRef,
}: Props) {
  return (
    <View style={layout.stack}>
      {passage ? <SelfTestPassage text={passage} label={passageLabel} folded={passageFolded} /> : null}
      {question.image ? <SelfTestImage image={question.image} /> : null}
      <CardText variant="titleMedium" text={question.text} style={styles.question} />
      <View ref={optionsRef} role="radiogroup" style={styles.options}>
        {order.map((option, place) => {
          // With order [2, 0, 1], option 0 correct and option 2 picked, the first row shows option
          // 2 under the first letter and is marked wrong, the second shows option 0 and is marked
          // right, and the third gets no mark.
          const isPicked = option === picked;
          // The correct option is tested first, so a right pick is never marked wrong. The mark is
          // withheld below until the reveal, or it would give the answer away.
          const mark = option === question.correct ? "right" : isPicked ? "wrong" : null;
          return (
            <Option
              key={option}
              letter={optionLetter(place)}
              text={question.options[option]!}
              isPicked={isPicked}
              mark={reveal ? mark : null}
              onPress={onPick && withTick(() => onPick(option))}
            />
          );
        })}
      </View>
      {reveal ? <SelfTestAnswerHelp question={question} picked={picked} passage={passage} /> : null}
    </View>
  );
}

interface OptionProps {
  letter: string;
  text: string;
  isPicked: boolean;
  /**
   * Null before the reveal, and after it for options that are neither correct nor picked.
   */
  mark: "right" | "wrong" | null;
  onPress?: () => void;
}

function Option({ letter, text, isPicked, mark, onPress }: OptionProps) {
  const { colors, canvas, tier } = useRowColors();
  const { right, wrong } = useMarkColors();
  // The letter's badge looks the same for picked and open options; only a mark recolours it.
  const neutral = { badge: tier.badgeNeutral, ink: tier.badgeNeutralInk };
  // All four looks are built and one is taken. A mark outranks the pick, so a picked option loses
  // its radio icon for a check or a cross once it is marked. An open option that can't be pressed
  // has no icon at all.
  const look = {
    right: {
      surface: right.surface,
      edge: colors.primary,
      badge: colors.primary,
      ink: colors.onPrimary,
      icon: "check",
      tint: colors.primary,
    },
    wrong: {
      surface: wrong.surface,
      edge: wrong.edge,
      badge: wrong.edge,
      ink: wrong.ink,
      icon: "close",
      tint: wrong.ink,
    },
    picked: {
      ...neutral,
      surface: colors.primaryContainer,
      edge: colors.primary,
      icon: "radiobox-marked",
      tint: colors.primary,
    },
    open: {
      ...neutral,
      surface: canvas.card,
      edge: canvas.cardBorder,
      icon: onPress && "radiobox-blank",
      tint: colors.outline,
    },
  }[mark ?? (isPicked ? "picked" : "open")];
  // Null without a mark, and spokenRow drops it, so the label is only letter and text until the
  // answer is revealed.
  const verdict =
    mark && { right: selfTestStrings.results.rightLabel, wrong: selfTestStrings.results.wrongMark }[mark];
  // Pressing changes just the background; the border keeps the colour of the option's state.
  return (
    <Pressable
      role="radio"
      aria-checked={isPicked}
      aria-label={spokenRow([letter, text, verdict])}
      disabled={!onPress}
      onPress={onPress}
      style={({ pressed }) => [
        layout.row,
        styles.option,
        { backgroundColor: pressed ? colors.surfaceVariant : look.surface, borderColor: look.edge },
      ]}
    >
      <View style={[layout.centred, styles.badge, { backgroundColor: look.badge }]}>
        <StudyText centred variant="labelLarge" style={{ color: look.ink }}>
          {letter}
        </StudyText>
      </View>
      <View style={layout.fill}>
        <CardText text={text} style={styles.optionText} />
      </View>
      {/* Its room stays, so that the words do not move when the answer is marked. */}
      <View style={styles.mark}>
        {look.icon ? <Icon source={look.icon} size={22} color={look.tint} /> : null}
      </View>
    </Pressable>
  );
}

/**
 * The mark's width equals the icon's size of 22, so the room is the same with and without an icon.
 */
const styles = StyleSheet.create({
  question: { fontSize: 18, lineHeight: 30 },
  options: { gap: space.xs },
  option: {
    borderRadius: radius.row,
    borderWidth: 1,
    gap: space.sm,
    minHeight: 56,
    paddingHorizontal: space.sm,
    paddingVertical: space.xs,
  },
  // Beside its letter, also when it reads from the left.
  optionText: { textAlign: "right" },
  badge: { borderRadius: BADGE / 2, minHeight: BADGE, minWidth: BADGE },
  mark: { width: 22 },
});
