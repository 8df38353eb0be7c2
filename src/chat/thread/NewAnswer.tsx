import { useEffect, useState } from "react";
import { useChat } from "@/chat/host/ChatContext";
import { spokenText } from "@/chat/text/spokenText";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { Announcement } from "@/platform/view/Announcement";
import { useLinkAt } from "./LinkCards";
import { readableText } from "./readableText";

/** What stands under a line comes a moment after it, and may say the same. */
const SETTLES_MS = 500;

/** A screen reader says each new answer once it is whole. Receipts tell of themselves, and of their undoing. */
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
  // What could not be undone has no receipt that tells of it.
  const isUndone = line?.id.startsWith("undo:") && line.text === appStrings.smartWyla.control.undone;
  const isToldByCards = (link?.kind === "result" && link.complete) || isUndone;
  const said = line && !isToldByCards ? spokenText(`${readableText(line.text)}\n${question ?? ""}`) : "";
  const [settled, setSettled] = useState("");
  useEffect(() => {
    const timer = setTimeout(() => setSettled(said), SETTLES_MS);
    return () => clearTimeout(timer);
  }, [said]);
  return <Announcement text={said && settled === said ? appStrings.smartWyla.chat.his(said) : ""} />;
}
