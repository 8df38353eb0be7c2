import type { TranscriptItem } from "@/chat/engine/transcript";
import { appStrings } from "@/core/texts/appStrings";

/** What a record keeps of a long message, with a word at its end that there was more. */
export function cutMessage(message: TranscriptItem): TranscriptItem {
  if (message.role === "user") return { ...message, text: `${message.text}…` };
  const words = message.text.replace(/\s\S*$/, "").trimEnd();
  const openFence = ["```", "$$"].find((fence) => words.split(fence).length % 2 === 0);
  const ending = [openFence, "", appStrings.smartWyla.control.answerCut];
  return { ...message, text: [words, ...ending.filter((line) => line !== undefined)].join("\n") };
}
