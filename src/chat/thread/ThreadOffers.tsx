/*
 * Puts the chips and opening offers below the last line of the thread. Each kind has its own rule,
 * read through a hook, and the last answer's readable text decides whether there is something to
 * copy or make cards from. Pressing a quick reply asks its label as a question, while the other
 * chips call actions from the chat context. Opening offers also give way to the keyboard.
 */
import { StyleSheet, View } from "react-native";
import { AnotherLessonChip, CardsFromReplyChip } from "@/chat/cards/cardsChips";
import type { Transcript } from "@/chat/engine/transcript";
import { useChat, useChatRule } from "@/chat/host/ChatContext";
import { isRestricted } from "@/chat/host/chatRules";
import { Chip } from "@/chat/look/Chip";
import { quickReplies, replyKind } from "@/chat/offers/quickReplies";
import { useKeyboardVisible } from "@/core/keyboard/useKeyboardVisible";
import { space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { offersAnotherLesson, offersCardsFromReply, offersOpening, offersQuickReplies } from "./offerRules";
import { type DueCards, OpeningOffers } from "./OpeningOffers";
import { readableText } from "./readableText";
import { imagesOf } from "./sentImages";
import { questionBefore } from "./threadLines";

const texts = appStrings.smartWyla;
const LEAST_LESSON = 300;

/** The ways on, at the thread's end. */
export function ThreadOffers({ dueCards }: { dueCards: DueCards }) {
  const { thread, sheet, ask, cardsFromReply, copyAsWritten, openAttachRows } = useChat();
  const lines = useSignal(thread.state, (state) => state.lines);
  const images = useSignal(thread.images.shown);
  const hasPicture = (id: string) => imagesOf(images, id).length > 0;
  const last = lines.at(-1);
  // Empty when the thread is empty or ends with the user's line. That alone rules out the copy
  // chip and, being shorter than the minimum, the cards chip.
  const answer = last?.role === "assistant" ? readableText(last.text) : "";

  // The replies are worked out only when the rule allows them.
  const replies = useChatRule(offersQuickReplies) ? quickReplies(lines, hasPicture) : [];
  // The hook has to stay left of `&&`: on the right it would be skipped whenever the answer is no
  // lesson, and React needs the same hooks on every render.
  const offersCards = useChatRule(offersCardsFromReply) && isLesson(answer, lines, hasPicture);
  const offersLesson = useChatRule(offersAnotherLesson);
  const offersCopy = useChatRule(isRestricted) && answer !== "";
  const isCopied = useSignal(sheet, (state) => state.copiedId) === last?.id;
  const isOpening = useChatRule(offersOpening);
  const isKeyboardUp = useKeyboardVisible();
  // Only quick replies and the cards chip make the opening offers drop their own chips; the lesson
  // and copy chips do not count.
  const hasReplyChips = replies.length > 0 || offersCards;

  return (
    <>
      {isOpening && !isKeyboardUp ? <OpeningOffers dueCards={dueCards} withoutChips={hasReplyChips} /> : null}
      {hasReplyChips || offersLesson || offersCopy ? (
        <View style={styles.chips}>
          {offersLesson ? <AnotherLessonChip onPress={openAttachRows} /> : null}
          {replies.map((key) => (
            <Chip key={key} label={texts.quickReplies[key]} onPress={() => ask(texts.quickReplies[key])} />
          ))}
          {offersCards ? <CardsFromReplyChip onPress={() => cardsFromReply(answer)} /> : null}
          {offersCopy && last ? (
            <Chip
              icon={isCopied ? "check" : "content-copy"}
              label={isCopied ? texts.copied : texts.copy}
              onPress={() => void copyAsWritten(last)}
            />
          ) : null}
        </View>
      ) : null}
    </>
  );
}

/** A long answer to a question about a lesson, which does not end by asking back. */
function isLesson(answer: string, lines: Transcript, hasPicture: (id: string) => boolean): boolean {
  // Null asks for the question before the end of the thread, not before a certain answer.
  const question = questionBefore(lines, null);
  // The length is taken before trimming and counts characters of the readable text: 299 are too
  // few, 300 are enough. Trimming matters for the question mark, Arabic or Latin, which may be
  // followed by a line break.
  if (!question || answer.length < LEAST_LESSON || /[؟?]$/.test(answer.trim())) return false;
  return replyKind(question.text, hasPicture(question.id)) === "study";
}

const styles = StyleSheet.create({
  chips: { columnGap: space.xs, flexDirection: "row-reverse", flexWrap: "wrap" },
});
