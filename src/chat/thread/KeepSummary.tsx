/*
 * Turns summary rows and missed lone quiz questions into study cards and saves those the deck does
 * not hold yet. The number left to save drives the view: nothing when the cards are unusable or
 * none can be made, a saved text at zero, otherwise a link with its failure text. The same filter
 * runs again at the tap, on the store as it is then.
 */
import { useRef, useState } from "react";
import { useCards, useCardsStore } from "@/cards/CardsProvider";
import { areCardsUsable, createCardsShelf, notYetKept } from "@/chat/cards/cardsShelf";
import { revisionCards } from "@/chat/cards/revisionCards";
import type { Transcript } from "@/chat/engine/transcript";
import { useChat } from "@/chat/host/ChatContext";
import { QuietLink } from "@/chat/look/QuietLink";
import { currentRound, mistakeCards } from "@/chat/quiz/quizProgress";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { StudyText } from "@/study/kit/StudyText";

const { chat: texts, control, talkDeck } = appStrings.smartWyla;

/** Makes study cards of the card for revision, and of the lone questions that were missed in the talk. */
export function KeepSummary({ rows }: { rows: Transcript }) {
  const { cards } = useCardsStore();
  const missed = useMissedQuestions();
  const made = [...revisionCards(rows), ...missed];
  const left = useCards((all) => (areCardsUsable(all) ? notYetKept(all, talkDeck, made).length : null));
  const [status, setStatus] = useState<"idle" | "saving" | "failed">("idle");
  // A ref changes at once, while the status waits for the next render, so two quick taps cannot
  // both start a save.
  const isSaving = useRef(false);
  if (left === null || made.length === 0) return null;
  // The count may reach zero while the save is still running, so the link keeps its place until
  // the promise settles.
  if (left === 0 && status !== "saving") return <StudyText tone="primary">{texts.cards.saved}</StudyText>;

  async function keep() {
    if (isSaving.current) return;
    isSaving.current = true;
    selectionFeedback();
    setStatus("saving");
    // Success and rejection both become a boolean, so the lock below is released either way.
    const isKept = await createCardsShelf(cards.get)
      .keep(talkDeck, notYetKept(cards.get(), talkDeck, made))
      .then(
        () => true,
        () => false,
      );
    isSaving.current = false;
    setStatus(isKept ? "idle" : "failed");
  }

  return (
    <>
      <QuietLink
        icon="cards-outline"
        label={control.quiz.saveCards}
        loading={status === "saving"}
        onPress={() => void keep()}
      />
      <StudyText live tone="error">
        {status === "failed" && control.quiz.saveFailed}
      </StudyText>
    </>
  );
}

/** A quiz of several questions offers its mistakes itself. */
function useMissedQuestions() {
  const { engine, thread } = useChat();
  const quizzes = useSignal(engine.state, (chat) => chat.quizzes);
  const progress = useSignal(engine.state, (chat) => chat.quizProgress);
  const lines = useSignal(thread.state, (state) => state.lines);
  return quizzes.flatMap(({ at, questions }) => {
    const played = progress.get(at);
    const round = played && currentRound(played);
    // Takes just quizzes of one question whose line is still among the current lines; for the
    // others the result is an empty list.
    const isLone = questions.length === 1 && lines.some(({ id }) => id === at);
    return round && isLone ? mistakeCards(questions, round) : [];
  });
}
