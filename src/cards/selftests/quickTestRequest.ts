/*
 * Picks cards for a quick test, turns them into a request of plain text and reads the reply. The
 * reply is checked against the request it answers, so the caller has to hold on to that request.
 * Sampling and building both go through `cardSides`, so a card judged to have two filled sides is
 * sent with those same sides.
 */
import { clozeParts } from "@/cards/content/cloze";
import { ownEntry } from "@/cards/content/ownEntry";
import type { Card, CardSchedule } from "@/cards/content/types";
import { uniqueBy } from "@/cards/packs/uniqueBy";
import { compareText } from "@/cards/scheduling/planCards";
import { asArray, asFields, asString } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";
import { QUICK_TEST_CARD_CHARS, QUICK_TEST_RETEST_MS, quickTestSampleSize } from "./selfTestFormat";
import { type ById, parseQuickQuestion, type QuickTestQuestion } from "./selfTestsRecord";

export const QUICK_TEST_MIN_CARDS = 3;
/**
 * Equals the sample size of the longest quick test: 15 questions and 4 spare cards.
 */
const QUICK_TEST_MAX_CARDS = 19;
const MAX_CARD_ID = 64;
const MAX_SUBJECT_TITLE = 60;

/** In the companion's short names: questions wanted, subject, cards. */
export interface QuickTestRequest {
  v: 1;
  id: string;
  n: number;
  s?: string;
  c: readonly { k: string; q: string; a: string }[];
  useExtra?: true;
}

/** The companion sees no pictures, only their descriptions. */
export function cardSides(card: Card): { q: string; a: string } {
  if (card.kind !== "cloze") {
    return { q: side(card.front || card.frontImage?.alt), a: side(card.back || card.backImage?.alt) };
  }
  // Gaps become "…" in the question, and their words, joined by commas, open the answer. A filled
  // back follows after a dash.
  const parts = clozeParts(card.front);
  const hidden = parts.filter((part) => part.hidden).map((part) => part.text);
  return {
    q: side(parts.map((part) => (part.hidden ? "…" : part.text)).join("")),
    a: side([hidden.join(", "), card.back].filter((text) => text.trim()).join(" — ")),
  };
}

function side(text = ""): string {
  const line = text.replace(/\s+/g, " ").trim();
  // Cutting one short of the limit leaves room for the "…".
  return line.length > QUICK_TEST_CARD_CHARS
    ? `${cutText(line, QUICK_TEST_CARD_CHARS - 1).trimEnd()}…`
    : line;
}

/** The weakest and the most recently studied by turns; cards that were just tested only fill up. */
export function sampleQuickTestCards(input: {
  cards: readonly Card[];
  schedules: ReadonlyMap<string, CardSchedule>;
  tested: ById<number>;
  length: number;
  now: number;
}): Card[] {
  const { cards, schedules, tested, length, now } = input;
  const target = Math.min(QUICK_TEST_MAX_CARDS, quickTestSampleSize(length));
  const eligible = cards.flatMap((card) => {
    const schedule = schedules.get(card.id);
    // Left out are cards without a review, with an id beyond the limit, or with a side that comes
    // out empty.
    if (!schedule?.lastReview || card.id.length > MAX_CARD_ID || Object.values(cardSides(card)).includes(""))
      return [];
    return {
      ...schedule,
      card,
      reviewedAt: schedule.lastReview,
      testedAt: ownEntry(tested, card.id) ?? -Infinity,
    };
  });
  // A card without a test time has -Infinity here, so its distance to now is infinite and it
  // counts as rested.
  const isRested = ({ testedAt }: { testedAt: number }) => now - testedAt >= QUICK_TEST_RETEST_MS;
  // Sorting by id first settles ties: later sorts are stable, so equal cards keep this order
  // whatever order they came in.
  const rested = eligible.filter(isRested).sort((a, b) => compareText(a.card.id, b.card.id));
  const weak = [...rested].sort(
    (a, b) => b.lapses - a.lapses || b.difficulty - a.difficulty || a.stability - b.stability,
  );
  const recent = [...rested].sort((a, b) => b.reviewedAt - a.reviewedAt);
  // Both lists hold the same cards, so `recent` has an entry at each place of `weak`. The Set
  // drops a card met a second time: ranks 1 to 5 give 1, 5, 2, 4, 3.
  const chosen = [
    ...new Set(weak.slice(0, target).flatMap((entry, place) => [entry.card, recent[place]!.card])),
  ];
  const others = eligible.filter((entry) => !isRested(entry)).sort((a, b) => a.testedAt - b.testedAt);
  // Enough means one card a question, not the full target: with length 5 and target 9, five rested
  // cards keep the others out.
  const isEnough = chosen.length >= Math.min(target, length);
  return [...chosen, ...(isEnough ? [] : others.map(({ card }) => card))].slice(0, target);
}

export function quickTestRequest(
  id: string,
  n: number,
  cards: readonly Card[],
  title: string,
): QuickTestRequest {
  const s = cutText(title.trim(), MAX_SUBJECT_TITLE);
  const c = cards.slice(0, QUICK_TEST_MAX_CARDS).map((card) => ({ k: card.id, ...cardSides(card) }));
  return { v: 1, id, n, ...(s && { s }), c };
}

/** The questions that can be used; null when there is none. */
export function parseQuickTestResponse(
  reply: unknown,
  request: QuickTestRequest,
): QuickTestQuestion[] | null {
  const fields = asFields(reply);
  if (fields?.v !== 1 || fields.id !== request.id) return null;
  // The cut to `n` comes before the checks, so an unusable question is not replaced by a later
  // one.
  const questions = (asArray(fields.q) ?? []).slice(0, request.n).flatMap((item) => {
    const given = asFields(item) ?? {};
    // Trimmed before they are compared, so "أ" and " أ" count as equal options and the question is
    // dropped.
    const o = asArray(given.o)?.map((option) => asString(option)?.trim());
    const question = parseQuickQuestion({ ...given, t: asString(given.t)?.trim(), o });
    const isUsable =
      question && request.c.some(({ k }) => k === question.k) && new Set(o).size === question.o.length;
    return isUsable ? [question] : [];
  });
  return questions.length > 0 ? uniqueBy(questions, ({ k, t }) => `${k}:${t}`) : null;
}
