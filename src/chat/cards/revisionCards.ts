import type { Transcript } from "@/chat/engine/transcript";
import { replyKind } from "@/chat/offers/quickReplies";

export interface RevisionCard {
  front: string;
  back: string;
}

/** "سؤال للمراجعة: " before the question itself, or alone on the line above it. */
const LABEL = /^[^:؟?]{1,30}:(\s+|$)/;

/** The questions of a saved talk with their answers. A summary asks its question itself, at its end. */
export function revisionCards(rows: Transcript): RevisionCard[] {
  return rows.flatMap(({ role, text }, place) => {
    if (role !== "assistant") return [];
    const asked = rows[place - 1];
    if (asked?.role !== "user") return place === 0 ? summaryCard(text) : [];
    return replyKind(asked.text) === "study" ? { front: asked.text, back: text } : [];
  });
}

function summaryCard(text: string): RevisionCard[] {
  const lines = text.split("\n").filter((line) => line.trim());
  const last = lines.findLastIndex((line) => /[؟?]/.test(line));
  const front = lines[last]?.trim().replace(LABEL, "") ?? "";
  const isLabelled = lines[last - 1]?.trim().replace(LABEL, "") === "";
  const back = lines.toSpliced(isLabelled ? last - 1 : last, isLabelled ? 2 : 1).join("\n");
  return last >= 0 && back ? [{ front, back }] : [];
}
