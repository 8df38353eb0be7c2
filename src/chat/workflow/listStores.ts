/*
 * Keeps four capped lists in storage: choice cards, quizzes, quiz progress and links. Reading and
 * updating go through the same check, built from small predicates, which drops items of the wrong
 * shape and then keeps the newest. An item is tied to its line by `at`, and withItem puts a new
 * one at the end, the side that survives the cut.
 */
import { isWylaPlace } from "@/chat/commands/wylaPlaces";
import { isTextUpTo } from "@/chat/plans/parseArguments";
import { parseChoices } from "@/chat/plans/parseChoices";
import { isActionKind } from "@/chat/plans/wylaAction";
import { QUIZ_ROUNDS_KEPT, type QuizProgress } from "@/chat/quiz/quizProgress";
import { commandDeadline } from "@/core/async/commandDeadline";
import { asArray, asFields, asFinite, asInteger, asOneOf, type Fields } from "@/core/parse";
import { createRecord } from "@/core/storage/record";
import type { ChoiceCard, Quiz, WylaLink } from "./chatCards";

export const QUIZZES_KEPT = 10;
export const LINKS_KEPT = 20;
const CHOICES_KEPT = 20;

export interface ListStore<Item> {
  /** How many of the newest items it holds. */
  kept: number;
  read(): Promise<readonly Item[]>;
  update(change: (items: readonly Item[]) => readonly Item[]): Promise<readonly Item[]>;
}

/** Nothing here is worth a failed chat: damaged items are dropped. */
function createListStore<Item extends { at: string }>(
  name: string,
  kept: number,
  isItem: (fields: Fields) => boolean,
  toStored: (item: Item) => Item = (item) => item,
): ListStore<Item> {
  // `at` is checked here for all the stores, so their own checks leave it out.
  const isSound = record((fields) => isTextUpTo(fields.at, 200) && isItem(fields));
  // Damaged items go before the cut, so they take no place from sound ones: of 22 links with 3
  // damaged, 19 remain.
  const sound = (items: readonly unknown[]) => items.filter(isSound).slice(-kept) as Item[];
  const stored = createRecord<readonly Item[]>({
    key: `@ostrel/smart-wyla/${name}/v1`,
    empty: () => [],
    parse: (value) => sound(asArray(value) ?? []),
  });
  return {
    kept,
    read: () => commandDeadline(stored.read()),
    // What a change gives back is checked as well, so an item that breaks a rule below vanishes
    // here without an error.
    update: (change) => commandDeadline(stored.update((items) => sound(change(items).map(toStored)))),
  };
}

type Check = (value: unknown) => boolean;

/**
 * A value without fields fails before `check` can destructure it.
 */
function record(check: (fields: Fields) => boolean): Check {
  return (value) => asFields(value) !== null && check(value as Fields);
}

function isList(value: unknown, least: number, most: number, isItem: Check): value is unknown[] {
  return Array.isArray(value) && value.length >= least && value.length <= most && value.every(isItem);
}

/**
 * Only undefined counts as absent; a stored null must pass the check itself.
 */
const isAbsentOr = (value: unknown, check: Check) => value === undefined || check(value);
const upTo = (most: number) => (value: unknown) => asInteger(value, 0, most) !== null;
const textUpTo = (most: number) => (value: unknown) => isTextUpTo(value, most);
const isFlag = (value: unknown) => typeof value === "boolean";
const isDay = (value: unknown) => typeof value === "string" && /^\d{4}-\d{2}-\d{2}$/.test(value);
const isPlace = (value: unknown) => value === null || isWylaPlace(value);
/**
 * Shared by result cards, the items within them and proposals.
 */
const hasParts = ({ title, when, date }: Fields) =>
  isTextUpTo(title, 500) && isTextUpTo(when, 100) && isAbsentOr(date, isDay);

function isChoiceCard({ question, options, requestId, createdAt, guards, answered }: Fields): boolean {
  // parseChoices may throw, and one bad card must not fail the reading of the whole list.
  try {
    if (!parseChoices({ question, options })) return false;
  } catch {
    return false;
  }
  return (
    isTextUpTo(requestId, 100) &&
    asFinite(createdAt) !== null &&
    record((digests) => Object.values(digests).every((digest) => typeof digest === "string"))(guards) &&
    (answered === "typed" || isAbsentOr(answered, upTo(3)))
  );
}

/**
 * The list is checked first, because the bound of `correct` comes from its length: three choices
 * allow 0 to 2.
 */
const isQuestion = record(
  ({ question, reason, choices, correct }) =>
    isTextUpTo(question, 1000) &&
    isTextUpTo(reason, 2000) &&
    isList(choices, 2, 4, textUpTo(500)) &&
    upTo(choices.length - 1)(correct),
);

/**
 * Each item has a slot in `answers`, null or 0 to 3; with five items there must be five slots, and
 * `index` runs from 0 to 4.
 */
const isRound = record(
  ({ items, answers, index }) =>
    isList(items, 1, 20, upTo(19)) &&
    isList(answers, items.length, items.length, (answer) => answer === null || upTo(3)(answer)) &&
    upTo(items.length - 1)(index),
);

const isResultCard = record(
  (card) =>
    isPlace(card.to) &&
    isActionKind(card.action) &&
    hasParts(card) &&
    isAbsentOr(card.count, (count) => asInteger(count, 1) !== null) &&
    isAbsentOr(card.entries, (entries) => isList(entries, 0, 50, textUpTo(200))) &&
    isAbsentOr(card.undone, isFlag) &&
    isAbsentOr(card.items, (items) => isList(items, 0, 10, record(hasParts))),
);

const isProposal = record((proposal) => isActionKind(proposal.action) && hasParts(proposal));

function isLink(link: Fields): boolean {
  return (
    isPlace(link.to) &&
    asOneOf(link.kind, ["result", "suggestion", "proposal"]) !== null &&
    isAbsentOr(link.plan, textUpTo(200)) &&
    isAbsentOr(link.complete, isFlag) &&
    isAbsentOr(link.date, isDay) &&
    isAbsentOr(link.cards, (cards) => isList(cards, 0, 20, isResultCard)) &&
    isAbsentOr(link.proposal, isProposal)
  );
}

export const choiceStore = createListStore<ChoiceCard>("choices", CHOICES_KEPT, isChoiceCard);

export const quizStore = createListStore<Quiz>("quizzes", QUIZZES_KEPT, ({ questions }) =>
  isList(questions, 1, 20, isQuestion),
);

export const quizProgressStore = createListStore<QuizProgress>(
  "quiz-progress",
  QUIZZES_KEPT,
  ({ rounds, savedCards }) => isList(rounds, 1, QUIZ_ROUNDS_KEPT, isRound) && isAbsentOr(savedCards, isFlag),
);

/**
 * The flag is cleared on each item before the check, older ones included.
 */
export const linkStore = createListStore<WylaLink>("links", LINKS_KEPT, isLink, (link) => ({
  ...link,
  here: undefined,
}));

/** A line has one item of each kind: a newer one takes the older one's place, at the end. */
export function withItem<Item extends { at: string }>(items: readonly Item[], item: Item): Item[] {
  // A replaced item thus counts as the newest again when the list is cut.
  return [...items.filter(({ at }) => at !== item.at), item];
}
