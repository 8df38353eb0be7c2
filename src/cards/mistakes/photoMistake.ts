/*
 * Turns what was read from a photographed question into checked values. `parsePhotoMistake` gives
 * either a whole card, perhaps with a trap and a figure, or only an explanation. The saver takes
 * the card and uses `answerLine` for its entry, while the figure's box goes through `figureCrop`
 * to become a crop in pixels.
 */
import { CARD_LIMITS, cleanText } from "@/cards/content/cardContent";
import { asFields, asInteger, asString } from "@/core/parse";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { cutText } from "@/core/texts/cutText";
import { MAX_TRAP } from "./mistakesRecord";

const MAX_EXPLANATION = 1500;
const MAX_ANSWER_LINE = 200;
const MIN_FIGURE_SIDE = 20;

/** In thousandths of the photo's width and height. */
export interface FigureBox {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** What the companion read from a photograph of a question that the user got wrong. */
export interface PhotoMistake {
  /**
   * Exactly one of `card` and `explanation` is set, and a figure comes only with a card.
   */
  card: { front: string; back: string; hint: string; wylaNote: string } | null;
  /** Why there is no card. */
  explanation: string | null;
  trap: string | null;
  figure: FigureBox | null;
}

/** Empty for anything but a text. */
export const cleanValue = (value: unknown, most: number) => cleanText(asString(value) ?? "", most);

export function parsePhotoMistake(value: unknown): PhotoMistake | null {
  const fields = asFields(value) ?? {};
  const given = asFields(fields.card) ?? {};
  const front = cleanValue(given.front, CARD_LIMITS.front);
  const back = cleanValue(given.back, CARD_LIMITS.back);
  const trap = cleanValue(fields.trap, MAX_TRAP) || null;
  // A card needs both sides. With one missing, the explanation is the result, and without that
  // either there is none.
  if (!front || !back) {
    const explanation = cleanValue(fields.explanation, MAX_EXPLANATION);
    return explanation ? { card: null, explanation, trap, figure: null } : null;
  }
  const hint = cleanValue(given.hint, CARD_LIMITS.hint);
  const wylaNote = cleanValue(given.wylaNote, CARD_LIMITS.wylaNote);
  return {
    card: { front, back, hint, wylaNote },
    explanation: null,
    trap,
    figure: parseFigure(fields.figure),
  };
}

function parseFigure(value: unknown): FigureBox | null {
  // A refused edge becomes NaN, and comparisons with NaN are false, so one bad edge drops the box.
  // Edges in the wrong order give a negative side and fail the same test.
  const edge = (name: keyof FigureBox) => asInteger(asFields(value)?.[name], 0, 1000) ?? NaN;
  const box = { left: edge("left"), top: edge("top"), right: edge("right"), bottom: edge("bottom") };
  return box.right - box.left >= MIN_FIGURE_SIDE && box.bottom - box.top >= MIN_FIGURE_SIDE ? box : null;
}

const LEAD_WORDS = cardsStrings.generate.mistake.answerLead.replace(/[.*+?^${}()|[\]\\]/g, "\\$&");
/**
 * The lead words were escaped above to match literally; here any run of spaces between them will
 * do, and either form of colon.
 */
const ANSWER_LEAD = new RegExp(`^${LEAD_WORDS.replace(/\s+/g, "\\s+")}\\s*[:：]\\s*`);

/** The answer alone, from the back of such a card. */
export function answerLine(back: string): string {
  const line = back.trim().split("\n", 1)[0]!.trim();
  // A line that holds nothing but the lead is kept whole, since `parseExtras` refuses an entry
  // with an empty `correct`.
  return cutText(line.replace(ANSWER_LEAD, "") || line, MAX_ANSWER_LINE);
}

/** In pixels, with a margin round the figure. */
export function figureCrop(box: FigureBox, width: number, height: number, margin = 0.025) {
  // Rounds outwards and stays within the photo. At a width of 1010, edges 100 and 300 give 75.75
  // and 328.25, so the crop starts at 75 and is 254 wide; a left edge of 10 would start at 0.
  const originX = Math.max(0, Math.floor((box.left / 1000 - margin) * width));
  const originY = Math.max(0, Math.floor((box.top / 1000 - margin) * height));
  return {
    originX,
    originY,
    width: Math.min(width, Math.ceil((box.right / 1000 + margin) * width)) - originX,
    height: Math.min(height, Math.ceil((box.bottom / 1000 + margin) * height)) - originY,
  };
}
