import { cardCollection } from "@/cards/content/cardCollection";
import { CARD_LIMITS, type CardContent, cleanText } from "@/cards/content/cardContent";
import type { Card, CardImage } from "@/cards/content/types";
import { fnv1a32 } from "@/core/hash";
import { selfTestStrings } from "@/core/texts/selfTestStrings";
import type { MistakeExtras, MistakesRecord } from "./mistakesRecord";

/** Less room than this holds no explanation worth reading. */
const MIN_EXPLAIN_ROOM = 20;

/** A wrong answer that is handed in for saving. */
export interface MistakeItem {
  key: string;
  question: string;
  options: readonly string[];
  correct: number;
  /** Null when the question was left unanswered. */
  chosen: number | null;
  explain: string;
  passage?: string | null;
  image?: CardImage | null;
  /** Why the chosen option is wrong. */
  note?: string | null;
}

export interface MistakeFace {
  question: string;
  options: readonly string[] | null;
  passage: string | null;
  correct: string | null;
  chosen: string | null;
}

export function optionLetter(place: number): string {
  return selfTestStrings.optionLetters[place] ?? String(place + 1);
}

export function optionsBlock(options: readonly string[]): string {
  return options.map((option, place) => `${optionLetter(place)}) ${option}`).join("\n");
}

/** The same for a question however it is spaced, vowelled or cased. */
export function chatQuizKey(question: string): string {
  const text = question
    .replace(/[\u064B-\u0652\u0640\u200E\u200F\u2066-\u2069]/g, "")
    .replace(/\s+/g, " ")
    .trim()
    .toLowerCase();
  let second = 0x01000193 ^ text.length;
  for (let index = 0; index < text.length; index += 1)
    second = Math.imul(second ^ text.charCodeAt(index), 0x5bd1e995);
  return `c:${[fnv1a32(text), second >>> 0].map((hash) => hash.toString(16).padStart(8, "0")).join("")}`;
}

/** The card reads well by itself too: in a shared file, or once its extras are gone. */
export function mistakeCardContent(item: MistakeItem): CardContent {
  const texts = selfTestStrings.mistakes;
  const question = cleanText(item.question, CARD_LIMITS.front);
  const withOptions = `${question}\n\n${optionsBlock(item.options)}`;
  const right = texts.rightAnswer(item.options[item.correct] ?? "");
  const chosen = item.options[item.chosen ?? -1];
  const note = item.note?.trim();
  const picked = chosen ? `\n\n${texts.youChose(chosen)}${note ? `\n${note}` : ""}` : "";
  const room = CARD_LIMITS.back - right.length - picked.length - 2;
  const explain =
    item.explain.trim() && room > MIN_EXPLAIN_ROOM ? `\n\n${cleanText(item.explain, room)}` : "";
  return {
    kind: "basic",
    front: item.options.length > 0 && withOptions.length <= CARD_LIMITS.front ? withOptions : question,
    back: cleanText(right + explain + picked, CARD_LIMITS.back),
    hint: "",
    ...(item.image && { frontImage: ownImage(item.image) }),
  };
}

/** No longer a pack's picture: it travels in the user's backup. */
function ownImage({ id, width, height, alt }: CardImage): CardImage {
  return { id, width, height, ...(alt && { alt }) };
}

export function mistakeExtras(item: MistakeItem, at: number): MistakeExtras {
  const chosen = item.options[item.chosen ?? -1];
  const explain = item.explain.trim();
  return {
    k: item.key,
    at,
    options: [...item.options],
    correct: item.options[item.correct] ?? "",
    ...(chosen && { chosen }),
    ...(item.passage && { passage: item.passage }),
    ...(explain && { explain }),
  };
}

/** The card that holds each saved question; a deleted card no longer counts. */
export function savedMistakes(record: MistakesRecord, cards: readonly Card[]): Map<string, Card> {
  const { byId } = cardCollection(cards);
  const saved = new Map<string, Card>();
  for (const [cardId, { k }] of Object.entries(record.cards)) {
    const card = byId.get(cardId);
    if (card) saved.set(k, card);
  }
  return saved;
}

/** Null for a card that shows plainly, such as one whose options the user has rewritten. */
export function mistakeFace(front: string, extras: MistakeExtras): MistakeFace | null {
  const passage = extras.passage ?? null;
  const { options = [] } = extras;
  const ending = `\n\n${optionsBlock(options)}`;
  if (options.length > 0 && (front.endsWith(ending) || !front.includes(`${optionLetter(0)}) `))) {
    const question = front.endsWith(ending) ? front.slice(0, -ending.length) : front;
    return { question, options, passage, correct: extras.correct || null, chosen: extras.chosen ?? null };
  }
  return passage ? { question: front, options: null, passage, correct: null, chosen: null } : null;
}
