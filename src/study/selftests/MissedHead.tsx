/*
 * Heads a missed question with its number and, where saving is offered, a checkbox. It keeps no
 * state: the owner passes in whether the question is chosen and whether it is already saved, and
 * hears of a press through the callback.
 */
import { Pressable } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import type { SheetQuestion } from "@/cards/selftests/selfTestSheet";
import { withTick } from "@/core/kit/withTick";
import { space } from "@/core/look/theme";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";

const texts = selfTestStrings.results;

interface Props {
  question: SheetQuestion;
  number: number;
  /**
   * Independent of the choice: it adds a check and a text at the end of the row but does not block
   * the checkbox.
   */
  isSaved: boolean;
  isChecked: boolean;
  /** Without it the question cannot be chosen for saving. */
  onToggle?: () => void;
}

/** Over a missed question: its number, and whether it goes among the mistakes or is there already. */
export function MissedHead({ question, number, isSaved, isChecked, onToggle }: Props) {
  const { colors } = useTheme();
  // Without a callback the press is disabled and the box isn't drawn, leaving just the number and
  // the saved mark. The callback is tested before withTick wraps it, so that an absent one isn't
  // wrapped.
  return (
    <Pressable
      role="checkbox"
      aria-label={texts.select(question.text)}
      aria-checked={isChecked}
      disabled={!onToggle}
      hitSlop={space.sm}
      onPress={onToggle && withTick(onToggle)}
      style={layout.row}
    >
      {onToggle ? (
        <Icon
          source={isChecked ? "checkbox-marked" : "checkbox-blank-outline"}
          size={24}
          color={isChecked ? colors.primary : colors.outline}
        />
      ) : null}
      <StudyText tone="muted" variant="labelLarge" style={layout.fill}>
        {texts.questionLabel(number)}
      </StudyText>
      {isSaved ? <Icon source="check-circle" size={16} color={colors.primary} /> : null}
      <StudyText tone="primary" variant="labelMedium">
        {isSaved && texts.inMistakes}
      </StudyText>
    </Pressable>
  );
}
