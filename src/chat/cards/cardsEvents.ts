/*
 * Keeps the latest finished batches of cards in a stored record, so that the thread can show them
 * again after a restart. Reading and writing pass through the same filter, which rebuilds every
 * event field by field, drops malformed ones and cuts the list to the newest twelve. Reads run
 * under a command deadline, while writes go straight to the record.
 */
import { commandDeadline } from "@/core/async/commandDeadline";
import { asArray, asFields, asInteger, asString } from "@/core/parse";
import { createRecord } from "@/core/storage/record";
import type { CardsMaterial } from "./cardsTask";

export const CARDS_EVENTS_KEY = "@ostrel/smart-wyla/cards-events/v1";
export const CARDS_EVENTS_LIMIT = 12;

/** A finished batch of cards, as the thread shows it. */
export interface CardsEvent {
  id: string;
  after: string | null;
  /** Photos and files are not stored, so a restart takes them away. */
  material?: CardsMaterial;
  requestId: string;
  count: number;
  title: string;
  note?: string;
  undone?: true;
  /** Its drafts have become cards here. */
  saved?: true;
}

const record = createRecord<readonly CardsEvent[]>({
  key: CARDS_EVENTS_KEY,
  empty: () => [],
  parse: (stored) => storable(asArray(asFields(stored)?.events) ?? []),
  serialize: (events) => ({ events: storable(events) }),
  isEmpty: (events) => events.length === 0,
});

export const readCardsEvents = () => commandDeadline(record.read());
export const writeCardsEvents = record.write;

function storable(events: readonly unknown[]): CardsEvent[] {
  // Broken entries are dropped before the cut, so they use up no places: of 14 events with 3
  // broken, 11 stay. The slice counts from the end because the newest events stand last.
  return events.flatMap((event) => parseEvent(event) ?? []).slice(-CARDS_EVENTS_LIMIT);
}

function parseEvent(value: unknown): CardsEvent | null {
  const fields = asFields(value) ?? {};
  const [id, requestId, title, note] = [fields.id, fields.requestId, fields.title, fields.note].map(asString);
  const count = asInteger(fields.count, 0);
  const after = asString(fields.after);
  // An empty title passes, an empty requestId does not. Comparing with the raw value refuses a
  // missing place but accepts a stored null.
  if (id == null || !requestId || title == null || count === null || after !== fields.after) return null;
  const material = parseMaterial(fields.material);
  return {
    id,
    after,
    requestId,
    count,
    title,
    ...(material && { material }),
    ...(note && { note }),
    ...(fields.undone === true && { undone: true }),
    ...(fields.saved === true && { saved: true }),
  };
}

function parseMaterial(value: unknown): CardsMaterial | null {
  const { kind, text, videoId } = asFields(value) ?? {};
  // Any other kind, such as an image, ends as null: the event itself stays and only loses its
  // material.
  if (kind === "text" && typeof text === "string" && text.trim()) return { kind, text };
  const isVideo = kind === "video" && typeof videoId === "string" && /^[\w-]{6,20}$/.test(videoId);
  return isVideo ? { kind, videoId } : null;
}
