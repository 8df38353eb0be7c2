/*
 * Draws the question that belongs to a chat line in the form its state calls for. One rule reduces
 * restrictions, the stored answer, freshness and the composer to a single value, which then
 * decides between nothing, plain words and a card with options. A choice goes back to the chat as
 * an option's index, and dismissing the card records it as typed.
 */
import { StyleSheet } from "react-native";
import { useChat, useChatRule } from "@/chat/host/ChatContext";
import { isRestricted } from "@/chat/host/chatRules";
import { ChoiceCard } from "@/chat/messages/ChoiceCard";
import { WylaMessage } from "@/chat/messages/WylaMessage";
import { planIsFresh } from "@/chat/plans/planIsFresh";
import { isolateLatin } from "@/chat/text/isolateLatin";
import type { ChoiceCard as Choice } from "@/chat/workflow/chatCards";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { AppText } from "@/core/look/AppText";
import { typeRoles } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { activeChoiceOf } from "./offerRules";

interface Props {
  card: Choice;
  /** The line has no words of its own, and so no bubble to stand in. */
  isAlone: boolean;
}

/** His question under a line: open, answered, or too old to answer. Answered in the user's own words, it is a plain line. */
export function LineChoice({ card, isAlone }: Props) {
  const chat = useChat();
  const hasPrices = useSmartWyla((wyla) => wyla.pricing === "points");
  const isBusy = useChatRule(({ engine, thread }) => engine.state.get().busy || thread.state.get().isSending);
  // The order matters: a restriction hides even answered questions, and a stored answer wins over
  // expiry. The result is null, a word, or the chosen index as text, so an answer of 1 gives "1",
  // the key of the second option.
  const form = useChatRule((parts) => {
    if (isRestricted(parts)) return null;
    if (card.answered === "typed") return "plain";
    // Compared with undefined because 0, the first option, is a valid answer.
    if (card.answered !== undefined) return String(card.answered);
    if (!planIsFresh(card)) return "expired";
    return activeChoiceOf(parts)?.at === card.at && !parts.composer.get().writing ? "open" : "plain";
  });
  if (form === null) return null;
  if (form === "plain" && isAlone) return <WylaMessage text={card.question} />;
  if (form === "plain") return <AppText style={styles.plain}>{isolateLatin(card.question)}</AppText>;

  // Keys are positions in card.options, which lets onChoose turn them back with Number.
  const options = card.options.map(({ label, action }, index) => ({
    key: String(index),
    label,
    price: action && hasPrices ? appStrings.smartWyla.free : undefined,
  }));
  return (
    <ChoiceCard
      answeredKey={form === "open" ? null : form}
      disabled={isBusy}
      onChoose={(key) => chat.choose(card, Number(key))}
      onDismiss={() => chat.engine.onChoiceAnswered(card.at, "typed")}
      onWriteOwn={chat.turnToWriting}
      options={options}
      question={card.question}
    />
  );
}

const styles = StyleSheet.create({ plain: { ...typeRoles.body, fontSize: 15, lineHeight: 25 } });
