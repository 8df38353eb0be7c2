/*
 * Holds the Arabic wording of the daily focus goal: fixed labels plus functions that put today's
 * seconds and the goal hours into a sentence. Focus time arrives in seconds and is divided by 60
 * before it reaches compactDuration. Goal hours in the progress lines first pass through
 * atLeastOneHour, so the same goal reads alike in the short and the worded form.
 */
import { weekDays } from "@/core/texts/calendar";
import { countOf, countUpToTen } from "@/core/texts/counts";
import { compactDuration, formatTodayFocusDuration } from "@/core/texts/durations";

/**
 * Drops the unfinished minute, so 119 seconds counts as 1 minute and progress is never shown ahead
 * of the time focused.
 */
function wholeMinutes(seconds: number): string {
  return compactDuration(Math.floor(seconds / 60));
}

/**
 * Rounds to the nearest hour but not below 1: 0.4 gives 1, 1.5 gives 2.
 */
function atLeastOneHour(goalHours: number): number {
  return Math.max(1, Math.round(goalHours));
}

/**
 * Genitive, because the phrase follows "من" in balance and rowValue.
 */
function goalInWords(goalHours: number): string {
  return countUpToTen(atLeastOneHour(goalHours), "hour", "genitive");
}

export const focusGoal = {
  title: "هدف تركيزك اليومي",
  // Under 60 seconds there is no full minute to report, so 59 reads as no focus yet.
  todayBalanceTitle: (seconds: number) =>
    seconds < 60 ? "لم تركّز اليوم بعد" : `ركّزت اليوم ${formatTodayFocusDuration(seconds)}`,
  closeAccessibility: "إغلاق هدف التركيز",
  increaseHours: "زيادة ساعة",
  decreaseHours: "إنقاص ساعة",
  focusHoursUnit: (hours: number) => (hours === 1 ? "ساعة تركيز" : "ساعات التركيز"),
  goalHoursOption: (hours: number) => `هدفك ${countOf(hours, "hour")} في اليوم`,
  measurementHint: "نحسب وقت التركيز وحده، دون الراحات.",
  intensiveHint: "هذا هدف كبير. خذ راحاتك، ولا بأس أن تخففه.",
  daysLabel: "أيام الهدف",
  allDaysOption: "كل الأيام",
  specificDaysOption: "أيام أختارها",
  daysHint: "اختر الأيام التي تريد فيها هدفًا.",
  weekDays,
  weekDaysCompact: weekDays,
  weekdaySeparator: "، ",
  applyTodayHint: "يسري التغيير من اليوم، وتحتفظ الأيام السابقة بهدفها.",
  chooseAtLeastOneDay: "اختر يومًا واحدًا على الأقل.",
  saveNew: "حدّد الهدف",
  saveChanges: "احفظ التغيير",
  resume: "استأنف الهدف",
  saving: "جارٍ حفظ هدفك…",
  disable: "أوقف الهدف",
  disabling: "جارٍ إيقاف الهدف…",
  saveFailed: "تعذّر حفظ هدفك. حاول مجددًا.",

  settingsUnset: "لم تحدّد هدفًا بعد",
  settingsPaused: "متوقف",
  settingsAllDays: "كل يوم",
  settingsSummary: (goalHours: number, days: string) => `${countOf(goalHours, "hour")} · ${days}`,
  settingsChangesTomorrow: (today: string, next: string) => `اليوم: ${today}. من الغد: ${next}`,
  settingsStartsTomorrow: (next: string) => `يبدأ غدًا: ${next}`,
  settingsStopsTomorrow: (today: string) => `اليوم: ${today}. يتوقف غدًا`,

  compactSessionProgress: (todaySeconds: number, goalHours: number) =>
    `اليوم: ${wholeMinutes(todaySeconds)} من ${atLeastOneHour(goalHours)} س`,
  compactCompletedProgress: (todaySeconds: number) => `${wholeMinutes(todaySeconds)} · تحقق هدف اليوم`,
  compactFocusedToday: (todaySeconds: number) => `اليوم: ${wholeMinutes(todaySeconds)} تركيز`,
  // A goal of null, undefined or 0 counts as no goal. Only then does time under a minute give the
  // blank-page line; with a goal, 0 seconds still shows progress.
  balance: (todaySeconds: number, goalHours?: number | null) => {
    if (!goalHours && todaySeconds < 60) return "صفحة اليوم بيضاء";
    const today = `اليوم: ${compactDuration(todaySeconds / 60)}`;
    return goalHours ? `${today} من ${goalInWords(goalHours)}` : `${today} تركيز`;
  },
  // Without a goal the row invites the user to set one, and adds today's time from 60 seconds on.
  rowValue: (todaySeconds: number, goalHours?: number | null) => {
    if (goalHours) return `${wholeMinutes(todaySeconds)} من ${goalInWords(goalHours)}`;
    return todaySeconds < 60 ? "حدّد هدفك" : `حدّد هدفك · ${wholeMinutes(todaySeconds)} اليوم`;
  },
};
