/*
 * Shows one multiple-choice question and, once a choice is picked, the verdict with its reason and
 * the next steps. It keeps no state of its own: a tap goes out through onPick and comes back as
 * `picked`, which switches the view from asking to revealing. Saving and asking for another
 * question are likewise left to the owner, which reports back through `saved` and `busy`.
 */
import { View } from "react-native";
import type { SimilarQuestionData } from "@/cards/mistakes/similarQuestion";
import { usePricedLabel } from "@/companion/usage/usePricedLabel";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { layout } from "@/study/kit/layout";
import { StudyButton } from "@/study/kit/StudyButton";
import { StudyText } from "@/study/kit/StudyText";
import { QuestionView } from "@/study/selftests/QuestionView";
import { CardText } from "@/study/text/CardText";

const texts = cardsStrings.assist;

interface Props {
  question: SimilarQuestionData;
  /**
   * Index into the question's choices, or null while it is still open. Any number, 0 included,
   * counts as a pick, so the tests below compare with null.
   */
  picked: number | null;
  saved: boolean;
  busy: boolean;
  onPick: (choice: number) => void;
  onSave: () => void;
  onAnother: () => void;
  /** How far below this view's top the verdict has come to stand. */
  onVerdictAt: (top: number) => void;
}

/** A question round the same trap as a mistake. Its owner holds the pick. */
export function SimilarQuestion({
  question: { question, choices, answer, why },
  picked,
  saved,
  busy,
  onPick,
  onSave,
  onAnother,
  onVerdictAt,
}: Props) {
  const againLabel = usePricedLabel(texts.similarAgain);
  // Puts the question into the shape QuestionView takes. `explain` stays empty because the reason
  // is drawn below, under the verdict. The order passed along is the plain one, [0, 1, 2] for
  // three choices, so positions and choice indexes agree.
  const asked = {
    id: "similar",
    key: "similar",
    text: question,
    options: choices,
    correct: answer,
    explain: "",
    lock: false,
  };
  // Also true while nothing is picked, so it is read only inside the verdict block, which needs a
  // pick. With answer 2, a pick of 0 is wrong and offers saving until `saved` is set; a pick of 2
  // never offers it.
  const isWrong = picked !== answer;
  // After the first pick QuestionView gets no onPick, so the choice stands. The verdict is a
  // direct child of the outer view, which makes the y of its layout the distance that onVerdictAt
  // promises.
  return (
    <View style={layout.stack}>
      <StudyText role="heading" tone="primary" variant="labelLarge">
        {texts.similarLabel}
      </StudyText>
      <QuestionView
        question={asked}
        order={choices.map((_choice, index) => index)}
        picked={picked}
        reveal={picked !== null}
        onPick={picked === null ? onPick : undefined}
      />
      {picked === null ? null : (
        <View style={layout.stack} onLayout={({ nativeEvent }) => onVerdictAt(nativeEvent.layout.y)}>
          <StudyText live variant="titleSmall">
            {isWrong ? texts.similarWrong : texts.similarRight}
          </StudyText>
          {why ? <CardText muted variant="bodyMedium" text={why} /> : null}
          <View style={layout.wrap}>
            {isWrong && !saved ? (
              <StudyButton compact look="text" label={texts.similarSave} onPress={onSave} />
            ) : null}
            <StudyText tone="muted" variant="bodySmall">
              {isWrong && saved && texts.similarSaved}
            </StudyText>
            <StudyButton
              compact
              look="text"
              label={busy ? texts.similarWorking : againLabel}
              busy={busy}
              onPress={onAnother}
            />
          </View>
        </View>
      )}
    </View>
  );
}
