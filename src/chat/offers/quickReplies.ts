/*
 * Picks short replies to offer after the assistant's last message. A closing question is looked at
 * first and may give yes and no; otherwise a long answer gets replies by what the user had asked
 * for, judged by word lists or a picture. When the last message isn't the assistant's, there are
 * none.
 */
import { appStrings } from "@/core/texts/appStrings";

export type QuickReply = keyof typeof appStrings.smartWyla.quickReplies;
export type ReplyKind = "study" | "writing" | "other";

interface Line {
  id: string;
  role: string;
  text: string;
}

/** A shorter answer needs no "more" or "shorter". */
const LONG_ANSWER = 300;

/**
 * Some words carry a space, and one is tied to the end of the text, so that they don't match the
 * beginning of a longer word.
 */
const STUDY_WORDS =
  /اشرح|شرح|فهم|فاهم|كيف|ليش|ليه|لماذا|لمَ|شو يعني|ماذا يعني|ما معنى|ما هو|ما هي|ما الفرق|الفرق بين|احسب|حل |حلّ|حل$|مسأل|معادل|قاعد|قانون|عرّف|عرف |درس|تمرين|سؤال|explain|how|why|solve|what is/i;
const WRITING_WORDS =
  /اكتب|أكتب|اكتبلي|ألّف|ألف |صغ |موضوع|تعبير|مقال|قصيد|شعر|خاطرة|رسالة|إنشاء|انشاء|فقرة|برقراف|براجراف|كلمة عن|write|essay|poem/i;

/** What the user asked for, as far as the words tell. */
export function replyKind(text: string, hasPicture = false): ReplyKind {
  const request = text.trim();
  // Study is tested first, so a request with words from both lists counts as study.
  if (hasPicture || STUDY_WORDS.test(request)) return "study";
  return WRITING_WORDS.test(request) ? "writing" : "other";
}

export function quickReplies(
  messages: readonly Line[],
  hasPicture: (id: string) => boolean = () => false,
): QuickReply[] {
  const last = messages.at(-1);
  if (last?.role !== "assistant") return [];
  const answer = last.text.trim();
  // Question marks don't split, so a closing question keeps its mark: "أهلًا. هل نبدأ الآن؟" ends
  // with "هل نبدأ الآن؟". The empty piece after a final full stop is skipped below.
  const sentences = answer.split(/[.!\n]/).map((sentence) => sentence.trim());
  const ending = sentences.findLast(Boolean) ?? "";
  if (/[؟?]$/.test(ending)) {
    const isYesOrNo = appStrings.smartWyla.yesNoOpenings.some((opening) => ending.startsWith(opening));
    return isYesOrNo ? ["yes", "no"] : [];
  }
  // Comes after the question test, so a short answer can still offer yes and no.
  if (answer.length < LONG_ANSWER || last.id.startsWith("guide:")) return [];
  const request = messages.findLast(({ role }) => role === "user");
  const kind = request ? replyKind(request.text, hasPicture(request.id)) : "other";
  if (kind === "study") return ["more", "quiz"];
  return kind === "writing" ? ["shorter", "simpler"] : [];
}
