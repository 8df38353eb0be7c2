import { readableTranscript } from "@/chat/engine/transcript";

/** Rows that the app itself wrote into the conversation hold nothing to learn. */
const APP_ROW = /^(?:pending$|(?:receipt|undo|declined|quiz|quiz-result|opening):)/;

/** The texts of exactly the named rows, in the conversation's order; null when one of them is of no use. */
export function dialogueCardMaterial(
  rows: readonly { id: string; text: string }[],
  ids: readonly string[],
): string | null {
  const picked = rows.filter(({ id }) => ids.includes(id));
  const texts = picked.map(({ text }) => readableTranscript(text).trim());
  const isWhole =
    ids.length > 0 && picked.length === ids.length && new Set(picked.map(({ id }) => id)).size === ids.length;
  return isWhole && !picked.some(({ id }) => APP_ROW.test(id)) && !texts.includes("")
    ? texts.join("\n\n")
    : null;
}
