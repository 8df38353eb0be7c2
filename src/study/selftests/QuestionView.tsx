import { useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import { isMediaId } from "@/cards/content/cardMedia";
import type { CardImage } from "@/cards/content/types";
import { optionLetter } from "@/cards/mistakes/mistakeCard";
import { packImageUrl } from "@/cards/packs/packAddresses";
import { selfTestImageUris } from "@/cards/selftests/selfTestImages";
import type { SheetQuestion } from "@/cards/selftests/selfTestSheet";
import { radius, space, touchTarget } from "@/core/kit/theme";
import { useResponsiveLayout } from "@/core/kit/useResponsiveLayout";
import { useSignal } from "@/core/state/signal";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";
import { withTick } from "@/study/kit/withTick";
import { spokenRow } from "@/study/rows/rowBadge";
import { useRowColors } from "@/study/rows/useRowColors";
import { FittedPicture } from "@/study/text/CardImageView";
import { CardText } from "@/study/text/CardText";
import { answerBox, SelfTestAnswerHelp, useMarkColors } from "./AnswerHelp";

const BADGE = 30;

interface Props {
  question: SheetQuestion;
  passage?: string | null;
  passageLabel?: string;
  passageFolded?: boolean;
  /** The options' own indices, in the order in which they are shown. */
  order: readonly number[];
  picked: number | null;
  reveal: boolean;
  /** Without it nothing can be picked. It gets the option's own index. */
  onPick?: (option: number) => void;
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
}: Props) {
  return (
    <View style={layout.stack}>
      {passage ? <SelfTestPassage text={passage} label={passageLabel} folded={passageFolded} /> : null}
      {question.image ? <SelfTestImage image={question.image} /> : null}
      <CardText variant="titleMedium" text={question.text} style={styles.question} />
      <View role="radiogroup" style={styles.options}>
        {order.map((option, place) => {
          const isPicked = option === picked;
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
  mark: "right" | "wrong" | null;
  onPress?: () => void;
}

function Option({ letter, text, isPicked, mark, onPress }: OptionProps) {
  const { colors, canvas, tier } = useRowColors();
  const { right, wrong } = useMarkColors();
  const neutral = { badge: tier.badgeNeutral, ink: tier.badgeNeutralInk };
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
  const verdict =
    mark && { right: selfTestStrings.results.rightLabel, wrong: selfTestStrings.results.wrongMark }[mark];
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

/** Only a passage that was read before, and so begins folded, can be folded again. */
function SelfTestPassage({
  text,
  label = selfTestStrings.run.passage,
  folded = false,
}: {
  text: string;
  label?: string;
  folded?: boolean;
}) {
  const { colors, canvas } = useRowColors();
  const [isOpen, setOpen] = useState(!folded);
  const title = (
    <StudyText tone="primary" variant="labelLarge" style={folded && layout.fill}>
      {label}
    </StudyText>
  );
  return (
    <View style={[answerBox, { backgroundColor: canvas.card, borderColor: canvas.cardBorder }]}>
      {folded ? (
        <Pressable
          role="button"
          aria-label={label}
          aria-expanded={isOpen}
          hitSlop={space.sm}
          onPress={withTick(() => setOpen(!isOpen))}
          style={layout.row}
        >
          {title}
          <Icon source={isOpen ? "chevron-up" : "chevron-down"} size={22} color={colors.primary} />
        </Pressable>
      ) : (
        title
      )}
      {isOpen ? <CardText text={text} /> : null}
    </View>
  );
}

/** From the device once it is kept there, and until then from the server. */
export function SelfTestImage({ image }: { image: CardImage }) {
  const { width, height, contentMaxWidth } = useResponsiveLayout();
  const kept = useSignal(selfTestImageUris, (uris) => uris.get(image.id));
  const [failedUri, setFailedUri] = useState<string | null>(null);
  const uri = kept ?? (isMediaId(image.id) ? packImageUrl(image.id) : null);
  const shownWidth = Math.min(width, contentMaxWidth) - 2 * space.gutter;
  return (
    <View
      style={[
        layout.centred,
        styles.figure,
        { height: Math.max(touchTarget, Math.min((shownWidth * image.height) / image.width, 0.4 * height)) },
      ]}
    >
      <FittedPicture uri={uri === failedUri ? null : uri} alt={image.alt} onError={() => setFailedUri(uri)} />
    </View>
  );
}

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
  figure: { borderRadius: radius.control, overflow: "hidden" },
});
