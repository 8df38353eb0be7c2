/*
 * Turns a link of the conversation into rows of ready text for its cards. A result with cards
 * gives one row for each card; other links give one row for their place, or none without a place.
 * The label for opening is added last, in one spot for both kinds. Day names are renewed
 * separately, on the link itself, so that has to happen before the rows are made.
 */
import type { WylaPlace } from "@/chat/commands/wylaPlaces";
import { saidNow } from "@/chat/receipts/dayLabel";
import type { WylaLink } from "@/chat/workflow/chatCards";
import { appStrings } from "@/core/texts/appStrings";
import { isLatinOnly, leftToRightIsolate } from "@/core/texts/direction";

const texts = appStrings.smartWyla;

export interface LinkRow {
  to: WylaPlace | null;
  date?: string;
  kicker: string;
  title: string;
  meta: string;
  lines?: string[];
  undoable: boolean;
  undone: boolean;
  /** Null where there is nowhere to go. */
  openLabel: string | null;
}

/** The same with its days as they are called now: it may be read the day after it was made. */
export function currentLink(link: WylaLink, now: number): WylaLink {
  // Generic, so that a proposal, a card and an item each come back as their own type.
  const current = <Said extends { when: string; date?: string }>(said: Said) => saidNow(said, now);
  return {
    ...link,
    proposal: link.proposal && current(link.proposal),
    cards: link.cards?.map((card) => ({ ...current(card), items: card.items?.map(current) })),
  };
}

/** The cards of a result or a suggestion, in words. */
export function linkRows(link: WylaLink): LinkRow[] {
  // An empty card list counts as none, so such a result falls back to the row of its place.
  const rows = link.kind === "result" && link.cards?.length ? link.cards.map(cardRow) : placeRows(link);
  // A row that was undone, or a link marked as here, gets no label even when it has a place.
  return rows.map((row) => ({ ...row, openLabel: row.undone || link.here ? null : openLabel(link, row.to) }));
}

function cardRow(card: NonNullable<WylaLink["cards"]>[number]): Omit<LinkRow, "openLabel"> {
  // A card without entries has nothing to take back, so it is not undoable; one already undone
  // cannot be undone again.
  const { to, date, action, count, items, entries = [], undone = false } = card;
  // Actions without a wording for "done" use their plain name.
  const done = texts.control.doneActions[action] ?? texts.control.actions[action];
  return {
    to,
    date,
    kicker: count && !items ? texts.resultCount(done, count) : done,
    title: items ? "" : card.title,
    meta: count ? "" : card.when,
    lines: items?.map(({ title, when }) =>
      // Its question mark must not go over to the day.
      [isLatinOnly(title) ? leftToRightIsolate(title) : title, when]
        .filter(Boolean)
        .join(texts.chat.header.separator),
    ),
    undoable: entries.length > 0 && !undone,
    undone,
  };
}

function placeRows({ kind, to, date }: WylaLink): Omit<LinkRow, "openLabel">[] {
  if (!to) return [];
  const kicker = kind === "suggestion" ? texts.suggested : texts.control.receipt;
  return [
    { to, date, kicker, title: texts.places[to], meta: texts.placeHints[to], undoable: false, undone: false },
  ];
}

function openLabel({ kind }: WylaLink, to: WylaPlace | null): string | null {
  if (!to) return null;
  if (kind === "suggestion") return texts.openPlace(texts.places[to]);
  return to === "cardDrafts" ? texts.viewDrafts : texts.viewIn(texts.places[to]);
}
