import { countOf, nounAfter, type GrammaticalCase } from "./counts";
import { leftToRightIsolate } from "./direction";

/** Joins the parts of a compound phrase: "ساعتان و5 دقائق". */
export function joinWithAnd(parts: readonly string[]): string {
  return parts.filter(Boolean).join(" و");
}

/** Focused time in a sentence, rounded down to minutes: "ساعتين و5 دقائق". */
export function formatTodayFocusDuration(
  seconds: number,
  grammaticalCase: GrammaticalCase = "accusative",
): string {
  if (seconds <= 0) return "0 دقيقة";
  const minutes = Math.floor(seconds / 60);
  if (minutes === 0) return "أقل من دقيقة";
  return joinWithAnd([
    minutes >= 60 ? countOf(Math.floor(minutes / 60), "hour", grammaticalCase) : "",
    minutes % 60 > 0 ? countOf(minutes % 60, "minute", grammaticalCase) : "",
  ]);
}

/** A length that was set for a round or a break, to the second: "دقيقتان و3 ثوانٍ". */
export function formatConfiguredVererazuDuration(
  minutes: number,
  grammaticalCase: GrammaticalCase = "nominative",
): string {
  const total = Math.max(0, Math.round(minutes * 60));
  const seconds = total % 60;
  if (total < 60) return countOf(seconds, "second", grammaticalCase);
  return joinWithAnd([
    countOf(Math.floor(total / 60), "minute", grammaticalCase),
    seconds > 0 ? countOf(seconds, "second", grammaticalCase) : "",
  ]);
}

/** A length of study; one minute is "دقيقة" here, and no time is the empty text. */
export function studyDuration(minutes: number, accusative = false): string {
  const grammaticalCase = accusative ? "accusative" : "nominative";
  const rest = minutes % 60;
  return joinWithAnd([
    minutes >= 60 ? countOf(Math.floor(minutes / 60), "hour", grammaticalCase) : "",
    rest === 1 ? "دقيقة" : rest > 0 ? countOf(rest, "minute", grammaticalCase) : "",
  ]);
}

/** The numeral is always written, because the statistics screens set it in a larger size. */
export function formatStatisticsDisplayDuration(seconds: number): string {
  const whole = Math.max(0, Math.round(seconds));
  const minutes = Math.floor(whole / 60);
  if (minutes === 0) return `${whole > 0 ? leftToRightIsolate("< 1") : 0} دقيقة`;
  const hours = Math.floor(minutes / 60);
  const rest = minutes % 60;
  return joinWithAnd([
    hours > 0 ? `${hours} ${nounAfter(hours, "hour")}` : "",
    rest > 0 ? `${rest} ${nounAfter(rest, "minute")}` : "",
  ]);
}

/** "2 س 5 د", for narrow places. */
export function compactDuration(minutes: number): string {
  const seconds = Math.max(0, Math.round(minutes * 60));
  if (seconds === 0) return "0 د";
  if (seconds < 60) return "أقل من د";
  const whole = Math.round(seconds / 60);
  if (whole < 60) return `${whole} د`;
  const rest = whole % 60;
  return rest === 0 ? `${Math.floor(whole / 60)} س` : `${Math.floor(whole / 60)} س ${rest} د`;
}

/** "قبل لحظات", "قبل دقيقتين", "قبل 3 ساعات". */
export function timeAgo(minutes: number): string {
  if (minutes < 1) return "قبل لحظات";
  if (minutes < 60) return `قبل ${countOf(minutes, "minute", "genitive")}`;
  return `قبل ${countOf(Math.floor(minutes / 60), "hour", "genitive")}`;
}

/** "1:05 م" for 785 minutes since midnight. */
export function twelveHourClock(minutesSinceMidnight: number): string {
  const hour = Math.floor(minutesSinceMidnight / 60);
  const minute = String(minutesSinceMidnight % 60).padStart(2, "0");
  return `${leftToRightIsolate(`${hour % 12 || 12}:${minute}`)} ${hour < 12 ? "ص" : "م"}`;
}
