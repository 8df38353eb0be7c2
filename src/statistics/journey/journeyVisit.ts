/*
 * Compares the current journey with the stored state of an earlier visit to find the focus gained
 * and the milestones that are new. The stored state holds a total and milestone ids, and it is
 * checked on reading. A null state means there is nothing to compare with.
 */
import { asArray, asFields, asFinite } from "@/core/parse";
import { createRecord } from "@/core/storage/record";
import type { FocusJourney } from "./buildStatisticsJourney";
import type { JourneyMilestone } from "./journeyMilestones";

export const JOURNEY_GAIN_MIN_SECONDS = 60;

export interface JourneySeenState {
  seenFocusSeconds: number;
  seenMilestones: readonly string[];
}

/** What is new since the journey was last seen. */
export interface JourneyVisit {
  gainedSeconds: number;
  /** The total to count up from. */
  previousSeconds: number;
  newMilestones: JourneyMilestone[];
}

/** A first visit has nothing to compare with, so nothing is new in it. */
export function journeyVisit(journey: FocusJourney, seen: JourneySeenState | null): JourneyVisit {
  // The gain is negative if the total has shrunk since; the next line turns that into 0.
  const gain = seen ? journey.totalSeconds - seen.seenFocusSeconds : 0;
  // A gain of 59 seconds becomes 0 and one of 60 stays 60. Without a gain, previousSeconds equals
  // the total.
  const gainedSeconds = gain >= JOURNEY_GAIN_MIN_SECONDS ? gain : 0;
  return {
    gainedSeconds,
    previousSeconds: journey.totalSeconds - gainedSeconds,
    newMilestones: seen ? journey.reached.filter(({ id }) => !seen.seenMilestones.includes(id)) : [],
  };
}

export function journeySeenState({ totalSeconds, reached }: FocusJourney): JourneySeenState {
  return { seenFocusSeconds: totalSeconds, seenMilestones: reached.map(({ id }) => id) };
}

function parseJourneySeenState(value: unknown): JourneySeenState | null {
  const fields = asFields(value);
  const seenFocusSeconds = asFinite(fields?.seenFocusSeconds);
  const ids = asArray(fields?.seenMilestones);
  // A wrong version, a missing total or a single id that is not text rejects the whole state.
  return fields?.version === 1 && seenFocusSeconds !== null && ids?.every((id) => typeof id === "string")
    ? { seenFocusSeconds, seenMilestones: ids }
    : null;
}

const record = createRecord<JourneySeenState | null>({
  key: "@vererazu/statistics-journey-v1",
  empty: () => null,
  parse: parseJourneySeenState,
  // The version must be written here, because the parser accepts nothing but version 1.
  serialize: (seen) => ({ version: 1, ...seen }),
});

export const loadStatisticsJourneySeen = record.read;

export function saveStatisticsJourneySeen({
  seenFocusSeconds,
  seenMilestones,
}: JourneySeenState): Promise<void> {
  return record.write({ seenFocusSeconds: Math.max(0, Math.round(seenFocusSeconds)), seenMilestones });
}
