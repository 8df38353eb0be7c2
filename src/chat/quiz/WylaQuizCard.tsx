/*
 * Plays a quiz as one card: it shows the current question, takes an answer, turns to the next, and
 * ends with the score and a review of the mistakes. All of this is derived on each render from one
 * QuizProgress. A press computes the next progress with the functions of quizProgress, and turnTo
 * keeps it here and reports it to the parent, which may store it and pass it back. A quiz of a
 * single question ends with requests to the companion instead of a score. The state of a save is
 * held at this level, so it outlasts the review.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { ActionPill } from "@/chat/look/ActionPill";
import { Chip } from "@/chat/look/Chip";
import { OptionRow } from "@/chat/look/OptionRow";
import { isolateLatin } from "@/chat/text/isolateLatin";
import { DoubleTapGuard, useDoubleTapGuard } from "@/core/kit/DoubleTapGuard";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import {
  answerQuiz,
  choiceText,
  currentRound,
  mistakesMessage,
  nextQuizQuestion,
  progressFits,
  quizMistakes,
  type QuizProgress,
  retryMistakes,
  roundFinished,
  roundScore,
  startQuiz,
} from "./quizProgress";
import { bareReason, type QuizQuestion } from "./quizQuestions";
import { QuizReview } from "./QuizReview";
import { quizStyles } from "./quizStyles";
import { type QuizPlace, type SavingProps, useMistakeSaving } from "./useMistakeSaving";

const texts = appStrings.smartWyla.control.quiz;

interface Props<Place extends QuizPlace> extends SavingProps<Place> {
  /**
   * Goes only into a progress that the card starts itself; a stored one keeps its own.
   */
  at?: string;
  /**
   * A progress points to these by position, so their order has to stay the same for as long as it
   * is kept.
   */
  questions: readonly QuizQuestion[];
  /** As it was stored; without one that fits, the card keeps its own. */
  progress?: QuizProgress;
  /**
   * Gets the whole new progress after an answer, a turn to the next question, a retry and a
   * finished save.
   */
  onProgress?: (progress: QuizProgress) => void;
  /** At the end of the first round. */
  onDone?: (score: number, total: number) => void;
  /** Sends a message to the companion. */
  onAsk?: (text: string) => void;
  askDisabled?: boolean;
}

/** A quiz under the companion's message: one question at a time, then the score and the mistakes. */
export function WylaQuizCard<Place extends QuizPlace>({
  at = "",
  questions,
  progress: stored,
  onProgress,
  onDone,
  onAsk,
  askDisabled = false,
  ...savingProps
}: Props<Place>) {
  const { colors } = useTheme();
  // Called above the early return below, because hooks must run in the same order on each render.
  const saving = useMistakeSaving(savingProps);
  // Stays undefined until the first step; up to then each render starts an equal fresh round.
  const [own, setOwn] = useState<QuizProgress>();
  // The next question's answers come to lie where the button was.
  const [side, setSide] = useState(false);
  // The value of side has no meaning of its own: it flips at each step, and the hook is told of
  // the step by the change.
  const isGuarded = useDoubleTapGuard(side);

  // A stored progress that fits wins over the card's own. A parent that passes one must therefore
  // also store what onProgress reports, or the card stays at the old step.
  const progress =
    [stored, own].find((kept) => kept && progressFits(kept, questions)) ?? startQuiz(at, questions.length);
  const round = currentRound(progress);
  // A missing item becomes -1, a position that holds no question, so the check below catches it.
  const question = round && questions[round.items[round.index] ?? -1];
  // Reached with an empty list of questions: the started round has no items, and nothing is drawn.
  if (!round || !question) return null;
  const answer = round.answers[round.index] ?? null;
  // Stays true however many retries follow, since dropping old rounds still leaves more than one.
  const isRetry = progress.rounds.length > 1;
  const isFinished = roundFinished(round);
  // Counts the questions of the quiz, not of the round: retrying one mistake out of three still
  // ends with a score.
  const isLone = questions.length === 1 && !isRetry;
  // False as well while there is no answer, so places that mean a wrong answer also have to check
  // for null.
  const isRight = answer === question.correct;
  const right = choiceText(question, question.correct);
  const mistakes = isFinished && !isLone ? quizMistakes(questions, round) : [];

  // The steps of the card all pass through here, so that the guard, the card's own state and the
  // parent learn of each one together. The own copy lets the card move on when no parent stores
  // anything.
  function turnTo(next: QuizProgress) {
    setSide(!side);
    setOwn(next);
    onProgress?.(next);
  }
  function choose(choice: number) {
    selectionFeedback();
    const next = answerQuiz(progress, choice);
    turnTo(next);
    const played = currentRound(next);
    // Looks at the computed progress, because the variable from this render still holds the state
    // before the press. Only the first round is reported: with two questions, the second answer
    // ends it and gives, say, 1 of 2.
    if (!isRetry && played && roundFinished(played))
      onDone?.(roundScore(played, questions), questions.length);
  }
  function ask(text: string) {
    selectionFeedback();
    onAsk?.(text);
  }

  const muted = { color: colors.onSurfaceVariant };
  return (
    <View style={styles.card}>
      <View>
        {round.items.length > 1 && (
          <AppText style={[quizStyles.caption, muted]}>
            {(isRetry ? texts.retryProgress : texts.progress)(round.index + 1, round.items.length)}
          </AppText>
        )}
        <AppText role="heading" style={quizStyles.heading}>
          {isolateLatin(question.question)}
        </AppText>
      </View>
      {question.choices.map((choice, position) => {
        // Covers a wrong pick only; a right one is marked by the next line. If choice 0 is right
        // and 1 was pressed, 0 is marked as selected, 1 as wrong, and the others fade.
        const isPicked = position === answer && !isRight;
        const isShownRight = answer !== null && position === question.correct;
        return (
          <OptionRow
            accessibilityLabel={isPicked ? texts.picked(choice) : choice}
            disabled={answer !== null}
            key={position}
            label={choice}
            mark={isShownRight ? "selected" : isPicked ? "wrong" : undefined}
            onPress={() => choose(position)}
            opacity={answer === null || isShownRight || isPicked ? 1 : 0.5}
            position={position}
          />
        );
      })}
      {answer !== null && (
        <View aria-live="polite" style={styles.feedback}>
          <AppText style={[quizStyles.label, isRight && { color: colors.primary }]}>
            {isolateLatin(isRight ? texts.right : texts.wrong(right))}
          </AppText>
          {question.reason ? (
            <AppText style={[quizStyles.body, muted]}>{isolateLatin(bareReason(question.reason))}</AppText>
          ) : null}
        </View>
      )}
      {answer !== null && !isFinished && (
        <ActionPill
          disabled={false}
          label={texts.next}
          onPress={() => turnTo(nextQuizQuestion(progress))}
          wide
        />
      )}
      {isFinished && isLone && onAsk && (
        <View style={quizStyles.chips}>
          <Chip
            disabled={askDisabled}
            icon="plus"
            label={texts.another}
            onPress={() => ask(texts.anotherMessage)}
          />
          <Chip
            disabled={askDisabled}
            icon="lightbulb-outline"
            label={texts.explain}
            onPress={() =>
              ask(
                isRight
                  ? texts.explainRight(question.question, right)
                  : texts.explainWrong(question.question, choiceText(question, answer), right),
              )
            }
          />
        </View>
      )}
      {isFinished && !isLone && (
        <View aria-live="polite" style={[styles.score, { borderColor: colors.outlineVariant }]}>
          <AppText style={quizStyles.heading}>
            {(isRetry ? texts.retryScore : texts.score)(roundScore(round, questions), round.items.length)}
          </AppText>
        </View>
      )}
      {mistakes.length > 0 && (
        <QuizReview
          askDisabled={askDisabled}
          isSaved={progress.savedCards === true}
          mistakes={mistakes}
          onExplain={
            onAsk &&
            (() =>
              ask(mistakesMessage(questions, round, { intro: texts.mistakesIntro, item: texts.mistakeItem })))
          }
          onRetry={() => {
            selectionFeedback();
            // The new round is unfinished, so the score and this review give way to the first
            // missed question.
            turnTo(retryMistakes(progress, questions));
          }}
          onSaved={() => turnTo({ ...progress, savedCards: true })}
          saving={saving}
        />
      )}
      {isGuarded && <DoubleTapGuard />}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.xs },
  feedback: { gap: 2, paddingVertical: space.xxs },
  score: { borderTopWidth: StyleSheet.hairlineWidth, paddingTop: space.sm },
});
