import { useChat, useChatRule } from "@/chat/host/ChatContext";
import { isRestricted } from "@/chat/host/chatRules";
import { ChoiceCard } from "@/chat/messages/ChoiceCard";
import { planIsFresh } from "@/chat/plans/planIsFresh";
import type { ChoiceCard as Choice } from "@/chat/workflow/chatCards";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { appStrings } from "@/core/texts/appStrings";
import { activeChoiceOf } from "./offerRules";

/** His question under a line: open, answered, or too old to answer. */
export function LineChoice({ card }: { card: Choice }) {
  const chat = useChat();
  const hasPrices = useSmartWyla((wyla) => wyla.pricing === "points");
  const isBusy = useChatRule(({ engine, thread }) => engine.state.get().busy || thread.state.get().isSending);
  const form = useChatRule((parts) => {
    if (isRestricted(parts) || card.answered === "typed") return null;
    if (card.answered !== undefined) return String(card.answered);
    if (!planIsFresh(card)) return "expired";
    return activeChoiceOf(parts)?.at === card.at && !parts.composer.get().writing ? "open" : null;
  });
  if (form === null) return null;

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
