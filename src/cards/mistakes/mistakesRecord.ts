import { asMoment, parseMembers } from "@/cards/content/members";
import { SELF_TEST_LIMITS } from "@/cards/selftests/selfTestFormat";
import type { ById } from "@/cards/selftests/selfTestsRecord";
import { isDeckKey } from "@/cards/subjects/subjectIds";
import { forgetLastBackup } from "@/core/account/accountMetadata";
import { createShared } from "@/core/async/shared";
import { asArray, asFields, asString } from "@/core/parse";
import { createSignal } from "@/core/state/signal";
import { createRecord } from "@/core/storage/record";
import { bytesOf, MAX_STORED_BYTES } from "@/core/storage/storedBytes";
import { cutText } from "@/core/texts/cutText";

export const MISTAKES_KEY = "@ostrel/cards/mistakes/v1";
const MAX_MISTAKES = 5000;
export const MAX_TRAP = 80;

/** A question of a ready test, of the companion, of a quiz in the chat, or a photograph. */
const SOURCE_KEY =
  /^(t-[1-9][0-9]{0,14}:q-[1-9][0-9]{0,14}|n:[A-Za-z0-9_-]{1,64}|c:[a-f0-9]{16}|p:[0-9a-f-]{36})$/;

/** What a mistake's card needs to be shown again as the question it was. */
export interface MistakeExtras {
  /** Where the question came from, so that it is never saved twice. */
  k: string;
  at: number;
  correct: string;
  options?: readonly string[];
  chosen?: string;
  passage?: string;
  explain?: string;
  trap?: string;
}

export interface MistakesRecord {
  version: 1;
  cards: ById<MistakeExtras>;
}

export const EMPTY_MISTAKES: MistakesRecord = { version: 1, cards: {} };

export function parseMistakesValue(value: unknown): MistakesRecord | null {
  const fields = asFields(value);
  if (fields?.version !== 1) return null;
  return { version: 1, cards: parseMembers(fields.cards, MAX_MISTAKES, isDeckKey, parseExtras) };
}

function parseExtras(value: unknown): MistakeExtras | null {
  const fields = asFields(value) ?? {};
  const at = asMoment(fields.at);
  const correct = textOf(fields.correct, SELF_TEST_LIMITS.option);
  if (typeof fields.k !== "string" || !SOURCE_KEY.test(fields.k) || !at || !correct) return null;
  const options = (asArray(fields.options) ?? []).map((option) => textOf(option, SELF_TEST_LIMITS.option));
  const hasOptions =
    options.length >= 2 && options.length <= SELF_TEST_LIMITS.options && !options.includes("");
  const chosen = textOf(fields.chosen, SELF_TEST_LIMITS.option);
  const passage = textOf(fields.passage, SELF_TEST_LIMITS.passage);
  const explain = textOf(fields.explain, SELF_TEST_LIMITS.explain);
  const trap = textOf(fields.trap, MAX_TRAP);
  return {
    k: fields.k,
    at,
    correct,
    ...(hasOptions && { options }),
    ...(chosen && { chosen }),
    ...(passage && { passage }),
    ...(explain && { explain }),
    ...(trap && { trap }),
  };
}

function textOf(value: unknown, most: number): string {
  const text = asString(value)?.trim() ?? "";
  return text.length > most ? cutText(text, most) : text;
}

/**
 * No more than can be read back. The oldest mistakes give way: first their texts, which leaves plain
 * cards that still count as saved, and only then their entries.
 */
function withinLimits(record: MistakesRecord): MistakesRecord {
  const all = Object.entries(record.cards);
  if (all.length <= MAX_MISTAKES && bytesOf(record) <= MAX_STORED_BYTES) return record;
  const entries = all.sort(([, a], [, b]) => a.at - b.at).slice(-MAX_MISTAKES);
  let excess = bytesOf(entries) - MAX_STORED_BYTES;
  for (const entry of entries) {
    if (excess <= 0) break;
    const { k, at, correct } = entry[1];
    excess -= bytesOf(entry[1]) - bytesOf({ k, at, correct });
    entry[1] = { k, at, correct };
  }
  while (excess > 0) excess -= bytesOf(entries.shift());
  return { version: 1, cards: Object.fromEntries(entries) };
}

const stored = createRecord({
  key: MISTAKES_KEY,
  empty: () => EMPTY_MISTAKES,
  parse: parseMistakesValue,
  keepsDamaged: true,
  beforePutAside: forgetLastBackup,
});

/** What the screens show; null until it has been read. */
export const heldMistakes = createSignal<MistakesRecord | null>(null);

export function loadMistakes(): Promise<MistakesRecord> {
  return stored.read().catch(() => EMPTY_MISTAKES);
}

/** Publishes the record once it is written; a change that gives it back is a read in turn. */
export async function updateMistakes(
  change: (record: MistakesRecord) => MistakesRecord,
): Promise<MistakesRecord> {
  let isChanged = false;
  const record = await stored.update((current) => {
    const next = change(current);
    isChanged = next !== current;
    return isChanged ? withinLimits(next) : next;
  });
  if (isChanged) heldMistakes.set(record);
  return record;
}

const firstLoad = createShared(async () => {
  const record = await loadMistakes();
  heldMistakes.update((held) => held ?? record);
});

export function preloadMistakes(): void {
  if (heldMistakes.get() === null) void firstLoad();
}
