/*
 * Answers a lookup request with a plain object, choosing the source by its domain. Planning,
 * habits, vault and content pass through `search`, which reports the full `total` beside a
 * shortened list; cities are loaded and searched on their own. Statistics are gathered from
 * several stores and handed to `summarizeStatistics`, and a read that fails there becomes a value,
 * so the rest of the answer still comes.
 */
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import type { WylaLookupRequest } from "@/chat/plans/wylaPlan";
import { toLocalDayKey } from "@/core/time/days";
import { isLiveHabit } from "@/habits/records/habit";
import { habitStats } from "@/habits/rules/habitStats";
import { ensurePrayerCities, findPrayerCity, searchPrayerCities } from "@/prayer/cities/prayerCities";
import { buildStatisticsJourney } from "@/statistics/journey/buildStatisticsJourney";
import { describeHabit } from "./habitHandlers";
import { topFoldedMatches } from "./matching";
import { playableContent } from "./mediaHandlers";
import { statisticsLookupPeriod, summarizeStatistics, type Unread } from "./summarizeStatistics";

const MOST_ITEMS = 12;

/** Answers what the companion wants to know before he decides, from the device's own data. */
export async function lookUp(stores: BridgeStores, lookup: WylaLookupRequest): Promise<object> {
  switch (lookup.domain) {
    case "stats":
      return lookUpStatistics(stores, lookup);
    case "cities":
      return lookUpCities(lookup);
    case "planning": {
      // Archived intentions drop out before the search, so even their id finds nothing.
      const live = stores.planning.get().data.intentions.filter(({ archivedAt }) => archivedAt === null);
      const { total, items } = search(live, lookup, ({ title }) => title);
      // A date in the request takes the place of each item's own scheduled day. The categories are
      // looked up with the same query.
      return {
        total,
        items: items.map((one) => ({
          ...one,
          text: one.title,
          occurrenceDate: lookup.date ?? one.scheduledDate,
        })),
        categories: await stores.intentions.get().getCategoryPage(lookup.query, null),
      };
    }
    case "habits":
      // Described before the search, since `textOf` needs the `text` field that `describeHabit`
      // makes from the title.
      return search(stores.habits.get().data.habits.filter(isLiveHabit).map(describeHabit), lookup, textOf);
    case "vault":
      return search(stores.vault.get().thoughts, lookup, textOf);
    case "content": {
      // Only id and title go into the answer; the rest of a content item stays behind.
      const items = playableContent(stores.content.get().catalog).map(({ id, title }) => ({
        id,
        text: title,
      }));
      return search(items, lookup, textOf);
    }
  }
}

const textOf = ({ text }: { text: string }) => text;

function search<Item extends { id: string }>(
  candidates: readonly Item[],
  { id, query }: WylaLookupRequest,
  titleOf: (item: Item) => string,
) {
  // An id wins over the query, and with neither the whole list is meant. Of 15 candidates this
  // gives a total of 15 and the first 12 items.
  if (id || !query) {
    const kept = id ? candidates.filter((item) => item.id === id) : candidates;
    return { total: kept.length, items: kept.slice(0, MOST_ITEMS) };
  }
  const { best, found } = topFoldedMatches(candidates, query, titleOf, MOST_ITEMS);
  // `best` is filled up with items that match nothing, and they come last, so cutting at `found`
  // removes them. With 1 match among 15, `best` holds 12 and one is kept; with 14 matches all 12
  // stay.
  return { total: found, items: best.slice(0, found) };
}

/** Without their coordinates. */
async function lookUpCities({ id, query }: WylaLookupRequest) {
  await ensurePrayerCities();
  // An unknown id turns into an empty list and a known one into a list of one, so both branches go
  // on as arrays.
  const cities = id ? [findPrayerCity(id) ?? []].flat() : searchPrayerCities(query);
  const items = cities.slice(0, MOST_ITEMS).map((city) => ({
    id: city.id,
    text: city.label,
    countryCode: city.countryCode,
    timeZone: city.timeZone,
  }));
  return { total: cities.length, items };
}

async function lookUpStatistics(stores: BridgeStores, { query, date }: WylaLookupRequest) {
  const today = toLocalDayKey(Date.now());
  const period = statisticsLookupPeriod(query, date);
  // These are called without their store object, so they must not rely on `this`.
  const { getStatistics, getStatisticsJourneyDays } = stores.intentions.get();
  // Each read catches its own error; otherwise one failure would reject the pair and lose the
  // other result.
  const [snapshot, journeyDays] = await Promise.all([
    getStatistics(period).catch(unread),
    getStatisticsJourneyDays().catch(unread),
  ]);
  const { weekStartDay } = stores.preferences.get();
  const habits = stores.habits.get();
  // `in` tells the two outcomes apart: a list of days has no `unavailable` key. The journey is
  // built only from days that were really read.
  return summarizeStatistics({
    period,
    today,
    snapshot,
    lifetime:
      "unavailable" in journeyDays
        ? journeyDays
        : { days: journeyDays, journey: buildStatisticsJourney(journeyDays, today, weekStartDay) },
    goal: stores.goal.get().latestRevision,
    habits: habits.data.habits
      .filter(isLiveHabit)
      .slice(0, MOST_ITEMS)
      .map((habit) => ({ habit, stats: habitStats(habit, habits.today, weekStartDay) })),
  });
}

/**
 * Goes by the message alone: an error that mentions "access", in capitals or not, counts as a
 * missing permission. "disk", or something thrown that is no Error, gives "error".
 */
function unread(error: unknown): Unread {
  return { unavailable: error instanceof Error && /access/i.test(error.message) ? "permission" : "error" };
}
