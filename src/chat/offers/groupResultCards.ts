/*
 * Merges the cards of done actions that share a place and an action into one card, and leaves
 * single ones as they are. The merged card names the first few titles, counts the rest, and
 * gathers the journal entries of all its cards so that they can be undone together.
 */
import type { WylaPlace } from "@/chat/commands/wylaPlaces";
import type { ActionKind } from "@/chat/plans/wylaAction";
import { groupBy } from "@/core/groupBy";
import { appStrings } from "@/core/texts/appStrings";

/** One done action, or several of a kind. */
export interface ResultCard {
  to: WylaPlace | null;
  action: ActionKind;
  title: string;
  when: string;
  /** Only of a group. */
  count?: number;
  /** The journal's entries that an undo takes back. */
  entries?: string[];
  undone?: boolean;
  date?: string;
  items?: { title: string; when: string; date?: string }[];
}

/** The most that a group lists one by one. */
export const GROUP_ITEMS = 5;
const NAMED_TITLES = 3;

export function groupResultCards(cards: readonly ResultCard[]): ResultCard[] {
  // Both parts have to match. A missing place becomes the word "null" in the key, so such cards
  // still group by their action.
  const groups = groupBy(cards, ({ to, action }) => `${to} ${action}`);
  return [...groups.values()].flatMap((group) => {
    const [first] = group;
    return first && group.length > 1 ? joined(first, group) : group;
  });
}

function joined({ to, action }: ResultCard, group: readonly ResultCard[]): ResultCard {
  const { andMore, control } = appStrings.smartWyla;
  // Empty titles are dropped, so the number of titles can be smaller than the count of the group.
  const titles = group.map((card) => card.title).filter(Boolean);
  const named = titles.slice(0, NAMED_TITLES).join(control.listSeparator);
  const entries = group.flatMap((card) => card.entries ?? []);
  // Cards without a date add nothing. The sort compares text, which finds the earliest day for
  // dates written year first, such as 2026-03-01 before 2026-03-02.
  const [date] = group.flatMap((card) => card.date ?? []).sort();
  // One untitled card is enough to leave the list out, since its line would be blank.
  const listsItems = group.length <= GROUP_ITEMS && titles.length === group.length;
  return {
    to,
    action,
    count: group.length,
    title: titles.length > NAMED_TITLES ? andMore(named, titles.length - NAMED_TITLES) : named,
    when: "",
    ...(entries.length > 0 && { entries }),
    ...(date && { date }),
    ...(listsItems && {
      items: group.map(({ title, when, date: day }) => ({ title, when, ...(day && { date: day }) })),
    }),
  };
}
