import { useChat } from "@/chat/host/ChatContext";
import { spokenText } from "@/chat/text/spokenText";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { Announcement } from "@/platform/view/Announcement";
import { useLinkAt } from "./LinkCards";
import { readableText } from "./readableText";

/** A screen reader says each new answer once it is whole. Receipts tell of themselves. */
export function NewAnswer() {
  const { engine, thread } = useChat();
  const line = useSignal(thread.state, ({ lines, newAnswerId }) =>
    lines.find(({ id }) => id === newAnswerId),
  );
  const question = useSignal(
    engine.state,
    ({ choices }) => line && choices.find(({ at }) => at === line.id)?.question,
  );
  const link = useLinkAt(line?.id ?? "");
  const isToldByCards = link?.kind === "result" && link.complete;
  const said = line && !isToldByCards ? spokenText(`${readableText(line.text)}\n${question ?? ""}`) : "";
  return <Announcement text={said && appStrings.smartWyla.chat.his(said)} />;
}
