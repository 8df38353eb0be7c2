/*
 * Describes the lookups the service can request, with a text for each request field it may fill.
 * Like the command tables it is plain data, and each domain is tied to a group.
 */
import type { LookupDomain } from "@/chat/plans/wylaPlan";
import type { WylaGroupId } from "./wylaGroups";

/** What a lookup returns, and what the service is to put into its request. */
export interface LookupDeclaration {
  /**
   * The group can differ from the domain's name: cities belongs to settings, vault to ideas and
   * content to audio.
   */
  group: WylaGroupId;
  meaning: string;
  query: string;
  /**
   * Left out where a domain offers no lookup by id, as in stats.
   */
  id?: string;
  /**
   * For planning it picks an occurrence of an intention; for stats it replaces the period.
   */
  date?: string;
}

/**
 * Keyed by LookupDomain, so a new domain does not compile until it is described here.
 */
export const LOOKUP_DECLARATIONS: Record<LookupDomain, LookupDeclaration> = {
  cities: {
    group: "settings",
    meaning: "Offline prayer city candidates; ids, labels and time zones only, never coordinates.",
    query: "City and country keywords, Arabic or English. Ask which city when ambiguous.",
    id: "A city id for its label.",
  },
  planning: {
    group: "planning",
    meaning: "All intentions with full details and the category index.",
    query: "Title keywords, or a category name; empty lists candidates.",
    id: "An intention id for its full details.",
    date: "The exact day of a recurring occurrence.",
  },
  habits: {
    group: "habits",
    meaning: "All habits with their settings.",
    query: "Title keywords; empty lists candidates.",
    id: "A habit id.",
  },
  vault: {
    group: "ideas",
    meaning: "All thoughts in the Readiness vault.",
    query: "Keywords; empty lists candidates.",
    id: "A thought id.",
  },
  content: {
    group: "audio",
    meaning: "The meditation and library catalog.",
    query: "Title keywords.",
    id: "A content id.",
  },
  stats: {
    group: "stats",
    meaning:
      "The user's recorded focus: minutes, sessions and rounds per day for a period with the previous period for comparison, top categories, lifetime totals, the current and longest run of focus days, the daily goal, and each habit's progress and streak. Answer \"how did I focus\" from this, never from memory or guesses; say plainly when there is little or nothing recorded.",
    query: "The period: today, week (since app.settings.weekStart), last-seven, month, or all.",
    date: "One exact day YYYY-MM-DD instead of a period",
  },
};
