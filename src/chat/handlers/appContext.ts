/*
 * Puts together one picture of the app for the companion, read from the stores at the moment of
 * the call. Long lists go through a matcher with the user's words and a limit, and the small
 * mappers then cut each record down to an id, a text and a few fields. Nothing is awaited or
 * written, so what has not been read yet appears as null or is left undefined.
 */
import { WYLA_ROUTES } from "@/chat/commands/wylaPlaces";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import { validDay } from "@/chat/plans/validDay";
import { FOCUS_ATMOSPHERE_IDS } from "@/core/background/atmosphereId";
import { appStrings } from "@/core/texts/appStrings";
import { addDays, type LocalDayKey, toLocalDayKey } from "@/core/time/days";
import { isLiveHabit } from "@/habits/records/habit";
import { listPlanningOccurrences, listUnscheduledPlanningOccurrences } from "@/planning/model/occurrences";
import type { AppSettings } from "./appSettings";
import { describeHabit } from "./habitHandlers";
import type { HeldValues } from "./heldValues";
import { topFoldedMatches, topPlainMatches } from "./matching";
import { offeredStations, playableContent } from "./mediaHandlers";
import { describeFocusReminder } from "./settingsHandlers";

interface Sources {
  stores: BridgeStores;
  held: HeldValues;
  settings: AppSettings;
  capabilities: readonly string[];
}

const titleOf = ({ title }: { title: string }) => title;
/**
 * Picks two fields by hand, so that whatever else a record holds stays out of the context.
 */
const named = ({ id, title }: { id: string; title: string }) => ({ id, text: title });

/** What the companion is told of the app. The lists are short, so what the user's words name comes first. */
export function appContext({ stores, held, settings, capabilities }: Sources, text = "") {
  // Taken once, so that the day told and the first day of the week agree even when the call falls
  // on midnight.
  const today = toLocalDayKey(Date.now());
  const radio = stores.radio.get();
  // Filtered before the matching: otherwise habits that are no longer live could take some of the
  // sixteen places.
  const habits = stores.habits.get().data.habits.filter(isLiveHabit);
  const content = playableContent(stores.content.get().catalog);
  return {
    today,
    timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    capabilities,
    destinations: Object.keys(WYLA_ROUTES),
    settings: Object.fromEntries(Object.entries(settings).map(([key, { read }]) => [key, read()])),
    prayer: describePrayer(stores),
    reminder: describeFocusReminder(stores),
    planning: describeWeek(stores, text, today),
    habits: topFoldedMatches(habits, text, titleOf, 16).best.map(describeHabit),
    vault: stores.vault
      .get()
      .thoughts.slice(0, 10)
      .map((thought) => ({ id: thought.id, text: thought.text })),
    parked: held.parked()?.slice(-4),
    audio: stores.audio.get().commandSnapshot(),
    stations: radio ? offeredStations(radio).slice(0, 12).map(named) : undefined,
    atmospheres: FOCUS_ATMOSPHERE_IDS.map((id) => ({
      id,
      text: appStrings.focusAtmospheres.options[id].title,
    })),
    content: topPlainMatches(content, text, titleOf, 12).best.map(named),
    goal: stores.goal.get().latestRevision,
    recall: stores.recall.get().isActive,
  };
}

/** Seven days from today, or from the day that the words name, and what has no day. */
function describeWeek({ planning }: BridgeStores, text: string, today: LocalDayKey) {
  // One reading of the store serves both lists below, so they describe the same state.
  const { data } = planning.get();
  // Finds the first date written like 2026-03-08, in the years 2000 to 2099. The pattern would
  // also take 2026-13-45, so validDay has the last word, and today stands in for what it refuses.
  const namedDay = /20\d{2}-\d{2}-\d{2}/.exec(text)?.[0];
  const first = validDay(namedDay) ? namedDay : today;
  // The last day belongs to the range, so six days are added for seven: from 2026-03-02 to
  // 2026-03-08. Occurrences with a day and those without share the sixteen places below.
  const occurrences = [
    ...listPlanningOccurrences(data, first, addDays(first, 6)),
    ...listUnscheduledPlanningOccurrences(data),
  ];
  // A recurring intention can stand in the list on several days under one id, so each entry
  // carries its date too.
  return topPlainMatches(occurrences, text, titleOf, 16).best.map((one) => ({
    id: one.intentionId,
    text: one.title,
    occurrenceDate: one.occurrenceDate,
    recurring: one.recurrence.kind,
    status: one.status,
  }));
}

/** The place goes by its name: its coordinates never leave the device. */
function describePrayer({ prayer }: BridgeStores) {
  const { ready, preferences } = prayer.get();
  const {
    enabled,
    notificationsEnabled,
    location: place,
    prayers,
    method,
    madhab,
    adjustments,
  } = preferences;
  // A place that is not set passes through as it is; otherwise these three fields are copied one
  // by one, and a field added to the place later stays out until it is named here.
  const location = place && { id: place.id, text: place.label, timeZone: place.timeZone };
  return { ready, enabled, notificationsEnabled, location, prayers, method, madhab, adjustments };
}
