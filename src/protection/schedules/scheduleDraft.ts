/*
 * Converts between a stored schedule, which counts minutes, and the editor's draft, which holds
 * text as typed. Saving checks the draft before it calls the store, so a refused draft changes
 * nothing.
 */
import { westernDigits } from "@/core/texts/westernDigits";
import {
  getProtectionScheduleDuration,
  MIN_PROTECTION_SCHEDULE_MINUTES,
  type ProtectionSchedule,
} from "@/protection/model/protectionSchedule";
import { hasApps } from "@/protection/model/protectionSettings";
import { formatProtectionTime, parseProtectionTime } from "@/protection/model/protectionTime";
import type { FocusProtection } from "@/protection/store/protectionStore";

/**
 * Indexes into the short weekday names, used when a new schedule is started.
 */
const SCHOOL_DAYS = [0, 1, 2, 3, 4];

export interface ScheduleDraft {
  start: string;
  end: string;
  weekdays: readonly number[];
  listId: string;
}

export function createScheduleDraft(
  edited: ProtectionSchedule | undefined,
  activeListId: string,
): ScheduleDraft {
  // A new schedule starts at 540 and ends at 720 minutes, which is 9:00 to 12:00.
  return {
    start: formatProtectionTime(edited?.startMinute ?? 9 * 60),
    end: formatProtectionTime(edited?.endMinute ?? 12 * 60),
    weekdays: edited?.weekdays ?? SCHOOL_DAYS,
    listId: edited?.listId ?? activeListId,
  };
}

export type ScheduleRefusal = "invalidSchedule" | "noAppsSelected" | "scheduleLimit";

/** Answers why it was not saved, or null. */
export function saveSchedule(
  { settings, addSchedule, updateSchedule }: FocusProtection,
  draft: ScheduleDraft,
  edited: ProtectionSchedule | undefined,
): ScheduleRefusal | null {
  // Digits are converted first, so times typed in other numerals can be parsed.
  const startMinute = parseProtectionTime(westernDigits(draft.start));
  const endMinute = parseProtectionTime(westernDigits(draft.end));
  if (startMinute === null || endMinute === null || draft.weekdays.length === 0) return "invalidSchedule";
  if (getProtectionScheduleDuration(startMinute, endMinute) < MIN_PROTECTION_SCHEDULE_MINUTES)
    return "invalidSchedule";
  if (!hasApps(settings, draft.listId)) return "noAppsSelected";
  // Copied before sorting, since sort works in place and the draft is readonly. The default sort
  // compares text, which suits single-digit days.
  const fields = { startMinute, endMinute, listId: draft.listId, weekdays: [...draft.weekdays].sort() };
  // Spreading edited first keeps its id and whether it is enabled; a new schedule starts enabled.
  const isSaved = edited
    ? updateSchedule({ ...edited, ...fields })
    : addSchedule({ enabled: true, ...fields });
  return isSaved ? null : "scheduleLimit";
}
