/*
 * Builds the cards' backup from what the device holds, and reads one back from an unknown value.
 * Reading goes from decks to cards to schedules, since each later list is checked against the ids
 * gathered from the one before; the further parts follow once all three have passed. Writing ends
 * by reading its own result, so the same rules decide what may be written and what can be
 * restored.
 */
import type { Card, CardSchedule, Deck } from "@/cards/content/types";
import { asArray, asFields } from "@/core/parse";
import { UnreadableBackupError } from "@/core/storage/unreadableBackupError";
import {
  type BackupReport,
  type BackupSources,
  CARDS_BACKUP_VERSION,
  type CardsBackup,
  createCardsBackupParts,
  parseCardsBackupParts,
} from "./backupParts";
import { parseCardRecord, parseDeckRecord, parseScheduleRecord } from "./backupRecords";

const MAX_DECKS = 1000;
/**
 * Bounds the schedules as well as the cards.
 */
const MAX_CARDS = 50_000;

interface DeviceCards {
  decks: readonly Deck[];
  cards: readonly Card[];
  schedules: ReadonlyMap<string, CardSchedule>;
}

/** The part of a backup from a device without cards. */
export function emptyCardsBackup(): CardsBackup {
  return { version: CARDS_BACKUP_VERSION, decks: [], cards: [], schedules: [] };
}

/** Fails with "cards_backup_refused" rather than give a backup that could not be restored. */
export function createCardsBackup(
  { decks, cards, schedules }: DeviceCards,
  sources: BackupSources = {},
): CardsBackup {
  const cardIds = new Set(cards.map((card) => card.id));
  const backup: CardsBackup = {
    version: CARDS_BACKUP_VERSION,
    decks: [...decks],
    cards: [...cards],
    schedules: [...schedules.values()].filter((schedule) => cardIds.has(schedule.cardId)),
    ...createCardsBackupParts(sources, decks, cards),
  };
  const refused: string[] = [];
  // A faulty further part does not make the result null and shows only in the reports, so both are
  // looked at. A null result comes with a report as well, which is why refused[0] is there
  // whenever this throws.
  if (!parseCardsBackup(backup, (path) => refused.push(path)) || refused.length > 0) {
    throw new UnreadableBackupError(`cards_backup_refused: ${refused.join(", ")}`, refused[0]!);
  }
  return backup;
}

/** Null when a deck, a card or a schedule is refused; a faulty further part is only left out. */
export function parseCardsBackup(value: unknown, report: BackupReport = () => undefined): CardsBackup | null {
  const fields = asFields(value);
  const lists = [fields?.decks, fields?.cards, fields?.schedules].map(asArray);
  const [decks, cards, schedules] = lists;
  if (
    !fields ||
    fields.version !== CARDS_BACKUP_VERSION ||
    !(decks && cards && schedules) ||
    decks.length > MAX_DECKS ||
    cards.length > MAX_CARDS ||
    schedules.length > MAX_CARDS
  ) {
    report("envelope");
    return null;
  }

  // The callbacks below fill these sets as entries pass, so the order of the three steps matters.
  const deckIds = new Set<string>();
  const cardIds = new Set<string>();
  const checkedDecks = parseAll(decks, "decks", report, (entry) => {
    const deck = parseDeckRecord(entry);
    if (deck) deckIds.add(deck.id);
    return deck;
  });
  // A null from the step before skips this one, so one fault gives one report: a refused deck is
  // not followed by complaints about its cards.
  const checkedCards =
    checkedDecks &&
    parseAll(cards, "cards", report, (entry) => {
      const card = parseCardRecord(entry);
      // A card whose deck is not in the backup is refused like a malformed one.
      if (!card || !deckIds.has(card.deckId)) return null;
      cardIds.add(card.id);
      return card;
    });
  const checkedSchedules =
    checkedCards &&
    parseAll(schedules, "schedules", report, (entry) => {
      const schedule = parseScheduleRecord(entry);
      return schedule && cardIds.has(schedule.cardId) ? schedule : null;
    });
  if (!checkedDecks || !checkedCards || !checkedSchedules) return null;
  return {
    version: CARDS_BACKUP_VERSION,
    decks: checkedDecks,
    cards: checkedCards,
    schedules: checkedSchedules,
    ...parseCardsBackupParts(fields, checkedDecks, checkedCards, report),
  };
}

/** Ends at the first refused entry, and names it. */
function parseAll<T>(
  list: readonly unknown[],
  name: string,
  report: BackupReport,
  parse: (value: unknown) => T | null,
): T[] | null {
  const parsed: T[] = [];
  for (const [index, value] of list.entries()) {
    const entry = parse(value);
    if (entry === null) {
      report(`${name}.${index}`);
      return null;
    }
    parsed.push(entry);
  }
  return parsed;
}
