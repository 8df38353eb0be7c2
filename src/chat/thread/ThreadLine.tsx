/*
 * Draws one row of the conversation, and the row's role decides how. A user's row becomes a bubble
 * with its pictures, and opening one hands the row's whole picture list and the index to the
 * sheet's viewer. Other rows look up a link, a quiz and a choice by the row's id and carry them as
 * a footer under the text.
 */
import { StyleSheet, View } from "react-native";
import type { TranscriptItem } from "@/chat/engine/transcript";
import { useChat } from "@/chat/host/ChatContext";
import { withoutQuizQuestion } from "@/chat/quiz/withoutQuizQuestion";
import { space } from "@/core/look/theme";
import { changeFields, useSignal } from "@/core/state/signal";
import { Bubble } from "./Bubble";
import { LineChoice } from "./LineChoice";
import { LineQuiz } from "./LineQuiz";
import { LinkCards, useLinkAt } from "./LinkCards";
import { readableText } from "./readableText";
import { imagesOf } from "./sentImages";
import { PENDING } from "./threadLines";

/** A line of the conversation with the cards that belong to it. */
export function ThreadLine({ line }: { line: TranscriptItem }) {
  return line.role === "user" ? <Question line={line} /> : <Answer line={line} />;
}

function Question({ line }: { line: TranscriptItem }) {
  const { thread, sheet } = useChat();
  const kept = useSignal(thread.images.shown);
  // Only the pending line reads the pictures on their way; other lines select null here. An empty
  // list is not null, so a pending message without pictures stays at no pictures and does not fall
  // through to the kept ones.
  const pending = useSignal(thread.state, (state) => (line.id === PENDING ? state.pendingImages : null));
  const images = pending ?? imagesOf(kept, line.id);
  return (
    <Bubble
      images={images}
      item={line}
      onOpenPicture={(index) => changeFields(sheet, { viewer: { images, index } })}
    />
  );
}

function Answer({ line }: { line: TranscriptItem }) {
  const { engine, thread, sheet, copy, hold, report } = useChat();
  const { id } = line;
  const link = useLinkAt(id);
  const quiz = useSignal(engine.state, ({ quizzes }) => quizzes.find(({ at }) => at === id));
  const choice = useSignal(engine.state, ({ choices }) => choices.find(({ at }) => at === id));
  const reveal = useSignal(thread.state, (state) => state.revealId === id);
  const copied = useSignal(sheet, (state) => state.copiedId === id);

  // Undefined when there is no card, so the bubble gets no empty footer. A choice is told it
  // stands alone when the line's text is blank.
  const footer =
    link || quiz || choice ? (
      <View style={styles.footer}>
        {link ? <LinkCards link={link} /> : null}
        {quiz ? <LineQuiz quiz={quiz} /> : null}
        {choice ? <LineChoice card={choice} isAlone={!line.text.trim()} /> : null}
      </View>
    ) : undefined;
  // The receipts say all that the text says.
  if (link?.kind === "result" && link.complete) return footer;
  // The reveal callback is passed only while this line is the one being revealed, since calling it
  // clears the reveal for the whole thread. Without a quiz, `shown` is undefined.
  return (
    <Bubble
      copied={copied}
      footer={footer}
      item={line}
      onCopy={() => void copy(line)}
      onHold={() => hold(line)}
      onReport={() => report(line)}
      onRevealed={reveal ? thread.endReveal : undefined}
      reveal={reveal}
      shown={quiz && withoutQuizQuestion(readableText(line.text), quiz.questions)}
    />
  );
}

const styles = StyleSheet.create({ footer: { gap: space.xs } });
