/*
 * Offers help below a turned card: an explanation that can be kept, and a recorded mistake asked
 * again as a new question. Requests and their results live in the assist object, while the picked
 * choice and the saved state belong to the question shown. Layout callbacks add up the positions
 * of nested views, so that the parent learns where a new question or its verdict stands. Each of
 * these is reported once per question.
 */
import { useRef, useState } from "react";
import { View } from "react-native";
import type { Card } from "@/cards/content/types";
import { similarMistakeItem, type SimilarQuestionData } from "@/cards/mistakes/similarQuestion";
import { findSubject, placeOfDeck } from "@/cards/subjects/subjects";
import { useSubjects } from "@/cards/useSubjects";
import { usePricedLabel } from "@/companion/usage/usePricedLabel";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import type { CardAssist } from "@/study/assist/useCardAssist";
import { layout } from "@/study/kit/layout";
import { failure, type Notice } from "@/study/kit/NoticeBar";
import { StudyButton } from "@/study/kit/StudyButton";
import { SimilarQuestion } from "@/study/mistakes/SimilarQuestion";
import { useMistakeSaver } from "@/study/mistakes/useMistakeSaver";
import { useMistakeExtras } from "@/study/mistakes/useMistakesRecord";
import { WylaNote } from "@/study/text/WylaNote";

const texts = cardsStrings.assist;

interface Props {
  card: Card;
  assist: CardAssist;
  /** The user fell for the same trap again. */
  onMiss: () => void;
  onNotice: (notice: Notice) => void;
  /** How far below the card's top a new question, or the verdict on its answer, has come to stand. */
  onQuestionAt: (top: number) => void;
  onVerdictAt: (top: number) => void;
}

/** What the companion can do for a turned card: explain it, and ask a mistake again in other words. */
export function CardHelp({ card, assist, onMiss, onNotice, onQuestionAt, onVerdictAt }: Props) {
  // Positions are kept in refs because only callbacks read them, and a change in layout needs no
  // new render. Each is measured from the view around it.
  const top = useRef(0);
  const questionTop = useRef(0);
  const seen = useRef<string | null>(null);
  const extras = useMistakeExtras(card.id);
  // The assist object may still hold a result for another card, so an explanation or question
  // counts only if its card id matches.
  const explanation = assist.explanation?.cardId === card.id ? assist.explanation : null;
  const similar = assist.similar?.cardId === card.id ? assist.similar : null;
  const explainLabel = usePricedLabel(texts.explain);
  const similarLabel = usePricedLabel(texts.similar);
  // Used for the first question and for each further one, with the recorded trap passed along when
  // there is one.
  const askSimilar = () => assist.askSimilar(card, extras?.trap);
  const shared = {
    compact: true,
    look: "text",
    disabled: assist.busy !== null,
    style: layout.start,
  } as const;

  /** Once for each question: its view also grows with the answer. */
  function showQuestion(requestId: string, below: number) {
    // Updated on each layout, even for a question already reported, because the verdict's position
    // is added to it later.
    questionTop.current = below;
    if (seen.current === requestId) return;
    seen.current = requestId;
    // The help itself may have moved up in the same layout.
    requestAnimationFrame(() => onQuestionAt(top.current + below));
  }

  // An explanation that equals the card's own note is not repeated here, so it disappears once it
  // has been kept. A similar question is offered only for a card with a recorded mistake. For the
  // verdict the offsets are summed: with the help at 240, the question 96 below and the verdict
  // 180 below that, 516 is reported.
  return (
    <View style={layout.stack} onLayout={({ nativeEvent }) => void (top.current = nativeEvent.layout.y)}>
      {explanation && explanation.text !== card.wylaNote ? (
        <>
          <WylaNote text={explanation.text} reportable />
          <StudyButton
            {...shared}
            icon="content-save-outline"
            label={texts.saveExplanation}
            onPress={assist.keepExplanation}
          />
        </>
      ) : null}
      {explanation ? null : (
        <StudyButton
          {...shared}
          icon="star-four-points-outline"
          busy={assist.busy === "explain"}
          label={assist.busy === "explain" ? texts.explaining : explainLabel}
          onPress={() => assist.explain(card)}
        />
      )}
      {extras && !similar ? (
        <StudyButton
          {...shared}
          icon="help-circle-outline"
          busy={assist.busy === "similar"}
          label={assist.busy === "similar" ? texts.similarWorking : similarLabel}
          onPress={askSimilar}
        />
      ) : null}
      {similar ? (
        <View onLayout={({ nativeEvent }) => showQuestion(similar.requestId, nativeEvent.layout.y)}>
          <AskedAgain
            key={similar.requestId}
            {...similar}
            deckId={card.deckId}
            busy={assist.busy !== null}
            onAnother={askSimilar}
            onMiss={onMiss}
            onNotice={onNotice}
            onVerdictAt={(below) => onVerdictAt(top.current + questionTop.current + below)}
          />
        </View>
      ) : null}
    </View>
  );
}

/**
 * What SimilarQuestion needs beyond this, such as busy and onAnother, is passed through unchanged.
 */
interface AskedProps extends Pick<Props, "onMiss" | "onNotice" | "onVerdictAt"> {
  requestId: string;
  question: SimilarQuestionData;
  deckId: string;
  busy: boolean;
  onAnother: () => void;
}

/**
 * Holds the user's choice for one question. The parent uses the request id as its key, so another
 * question starts with nothing picked, nothing saved and its verdict not yet reported.
 */
function AskedAgain({ requestId, question, deckId, onMiss, onNotice, onVerdictAt, ...rest }: AskedProps) {
  const { view } = useSubjects();
  const saver = useMistakeSaver();
  const [picked, setPicked] = useState<number | null>(null);
  const [isSaved, setSaved] = useState(false);
  const wasShown = useRef(false);

  // A wrong choice is reported at once, whether or not the question is saved afterwards.
  function pick(choice: number) {
    setPicked(choice);
    if (choice !== question.answer) onMiss();
  }

  /** Once: saving the question changes its room, too. */
  function showVerdict(below: number) {
    // The flag is a ref, so it changes at once and later layouts are ignored without another
    // render.
    if (!wasShown.current) onVerdictAt(below);
    wasShown.current = true;
  }

  // Files the question as a mistake under the subject of the card's deck, with an empty title if
  // no subject is found. It needs a picked choice, because that is part of the saved item. The
  // question is marked as saved only when the save succeeds; a failure shows a notice and leaves
  // it unsaved.
  function save() {
    if (picked === null) return;
    const place = placeOfDeck(view, deckId);
    saver
      .save(place, findSubject(view, place)?.title ?? "", [similarMistakeItem(requestId, question, picked)])
      .then(
        () => setSaved(true),
        () => onNotice(failure(selfTestStrings.results.saveFailed)),
      );
  }

  return (
    <SimilarQuestion
      {...rest}
      question={question}
      picked={picked}
      saved={isSaved}
      onPick={pick}
      onSave={save}
      onVerdictAt={showVerdict}
    />
  );
}
