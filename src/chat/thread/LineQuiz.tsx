/*
 * Connects one quiz of the conversation to the engine, the mistake cards and the scroll position.
 * Progress lives in the engine's state under the quiz's line id, so the card gets it back from
 * there after each step. Asking and saving are offered only when the chat supports commands.
 */
import { useCards } from "@/cards/CardsProvider";
import { areCardsUsable } from "@/chat/cards/cardsShelf";
import { useChat, useChatRule } from "@/chat/host/ChatContext";
import { currentRound, type QuizProgress, roundFinished } from "@/chat/quiz/quizProgress";
import { WylaQuizCard } from "@/chat/quiz/WylaQuizCard";
import type { Quiz } from "@/chat/workflow/chatCards";
import { useSignal } from "@/core/state/signal";
import { useQuizMistakes } from "@/study/mistakes/useMistakeSaver";

export function LineQuiz({ quiz: { at, questions } }: { quiz: Quiz }) {
  const { engine, thread, scroll, ask } = useChat();
  const progress = useSignal(engine.state, (chat) => chat.quizProgress.get(at));
  const mayAct = useSignal(engine.state, (chat) => chat.supportsCommands);
  const isBusy = useChatRule(() => engine.state.get().active || thread.state.get().isSending);
  const mistakes = useQuizMistakes();
  const maySave = useCards(areCardsUsable) && mistakes.ready && mayAct;
  function keepProgress(next: QuizProgress) {
    engine.onQuizProgress(next);
    // An older quiz still stores its progress, but does not move the page, because newer lines
    // stand below it.
    if (thread.lastLine() !== at) return;
    const round = currentRound(next);
    // True when the current question is answered and the round goes on: with answers [2, null] and
    // index 0, the entry 2 is not null, so the page goes to its end.
    const waitsForNext = round && round.answers[round.index] !== null && !roundFinished(round);
    // The way on appears under the choices. A question, and a last verdict with its review, are read from the top.
    if (waitsForNext || next.savedCards !== progress?.savedCards) scroll.toEnd();
    else scroll.followAnswer(() => at);
  }
  return (
    <WylaQuizCard
      askDisabled={isBusy}
      at={at}
      onAsk={mayAct ? (text) => ask(text) : undefined}
      onDone={(score, total) => engine.onQuizDone(at, score, total)}
      onProgress={keepProgress}
      onSaveCards={maySave ? mistakes.save : undefined}
      places={mistakes.places}
      preferred={mistakes.preferred}
      progress={progress}
      questions={questions}
    />
  );
}
