import { createLatest } from "@/core/async/latest";
import { changeFields, createSignal } from "@/core/state/signal";
import { toLocalDayKey } from "@/core/time/days";
import { DEFAULT_WEEK_START_DAY } from "@/core/time/weeks";
import { buildStatisticsJourney, type FocusJourney } from "./buildStatisticsJourney";
import type { JourneyDay } from "./journeyDays";
import {
  type JourneySeenState,
  journeySeenState,
  type JourneyVisit,
  journeyVisit,
  loadStatisticsJourneySeen,
  saveStatisticsJourneySeen,
} from "./journeyVisit";

interface JourneyState {
  journey: FocusJourney | null;
  visit: JourneyVisit | null;
  hasFailed: boolean;
}

/** The journey for one showing of the page: it is read again and again, but the visit is taken once. */
export function createJourneyStore(getDays: () => Promise<JourneyDay[]>) {
  const state = createSignal<JourneyState>({ journey: null, visit: null, hasFailed: false });
  const beginLoad = createLatest();
  let weekStartDay: number = DEFAULT_WEEK_START_DAY;
  let seenRead: Promise<JourneySeenState | null | "unreadable"> | undefined;

  function takeVisit(journey: FocusJourney, seen: JourneySeenState | null | "unreadable"): JourneyVisit {
    // What could not be read is left alone: its news are told on a later visit.
    if (seen === "unreadable") return journeyVisit(journey, null);
    saveStatisticsJourneySeen(journeySeenState(journey)).catch(() => undefined);
    return journeyVisit(journey, seen);
  }

  return {
    state,
    dropLoad: () => void beginLoad(),
    setWeekStartDay: (day: number) => void (weekStartDay = day),
    async refresh() {
      const isLatest = beginLoad();
      seenRead ??= loadStatisticsJourneySeen().catch(() => "unreadable" as const);
      try {
        const [days, seen] = await Promise.all([getDays(), seenRead]);
        // Before the visit is taken: news that nobody was shown must not count as seen.
        if (!isLatest()) return;
        const journey = buildStatisticsJourney(days, toLocalDayKey(Date.now()), weekStartDay);
        state.set({ journey, visit: state.get().visit ?? takeVisit(journey, seen), hasFailed: false });
      } catch {
        if (isLatest()) changeFields(state, { hasFailed: true });
      }
    },
  };
}
