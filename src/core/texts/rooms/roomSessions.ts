/*
 * Words a room's timetable, its session plan and what goes on in it, and separately the regular
 * hour as an invitation tells it. Both objects use the same clock function and week day names, so
 * an invitation and the room screen show a time alike. peopleWho is exported because other room
 * texts need the same agreement between verb and number.
 */
import { shortWeekDays, weekDays } from "../calendar";
import { countOf, countUpToTen } from "../counts";
import { formatTodayFocusDuration, timeAgo } from "../durations";

/**
 * Pads both parts to two digits, so 9 and 5 give "09:05". It doesn't check the range or carry
 * minutes over into hours.
 */
function clock(hours: number, minutes: number): string {
  return `${String(hours).padStart(2, "0")}:${String(minutes).padStart(2, "0")}`;
}

/** "شخصان يركّزان", "5 أشخاص يركّزون": the verb follows the number of people. */
export function peopleWho(count: number, one: string, two: string, more: string): string {
  // The verb is chosen from the raw count, apart from how the number itself is worded. Zero falls
  // to the plural with everything above two.
  return `${countUpToTen(count, "person")} ${count === 1 ? one : count === 2 ? two : more}`;
}

/** When a room meets, what it plans, and what goes on in it. */
export const roomSessions = {
  days: weekDays,
  daysShort: shortWeekDays,
  everyDay: "كل يوم",
  studyWeek: "من الأحد إلى الخميس",
  today: "اليوم",
  tonight: "الليلة",
  tomorrow: "غدًا",
  /** For a day that its name alone would leave in doubt. */
  dateOf: (weekDay: string, day: number, month: string) => `${weekDay} ${day} ${month}`,
  time: clock,
  dayAndTime: (day: string, time: string) => `${day} ${time}`,
  scheduleOnce: (when: string) => `مرة واحدة، ${when}`,
  scheduleWeekly: (days: string, time: string) => `${days} · ${time}`,
  scheduleRepeating: (base: string, detail: string) => `${base}، ${detail}`,
  repeating: {
    // Even hours are told in hours, so 120 reads as every two hours and 90 as every ninety
    // minutes. The genitive comes from "كل".
    every: (minutes: number) =>
      minutes % 60 === 0
        ? `كل ${countOf(minutes / 60, "hour", "genitive")}`
        : `كل ${countOf(minutes, "minute", "genitive")}`,
    atMinute: (minute: number) => `عند الدقيقة ${minute}`,
    from: (time: string) => `ابتداءً من ${time}`,
  },
  plan: (focusMinutes: number, breakMinutes: number, rounds: number) => {
    // A single round has no break after it, so the rest is left out and breakMinutes is ignored.
    // With 25, 5 and 4 the line holds the four rounds, 25 minutes of focus and 5 of rest.
    const rest = rounds === 1 ? "" : ` و${breakMinutes} د راحة`;
    return `${countOf(rounds, "round")} · ${focusMinutes} د تركيز${rest}`;
  },
  planSentence: (focusMinutes: number, breakMinutes: number, rounds: number) => {
    if (rounds === 1) return `جولة تركيز واحدة مدتها ${countOf(focusMinutes, "minute")}.`;
    // The pronoun for "between them" is dual for two rounds and takes another form for the rest;
    // one round has returned already.
    const between = rounds === 2 ? "بينهما" : "بينها";
    const rest = countOf(breakMinutes, "minute", "genitive");
    return `${countOf(rounds, "focusRound")}، كل جولة ${countOf(focusMinutes, "minute")}، و${between} راحة ${rest}.`;
  },

  phase: { none: "لا جلسة الآن", break: "راحة" },
  roundOf: (round: number, rounds: number) => `الجولة ${round} من ${rounds}`,
  startsIn: (countdown: string) => `تبدأ خلال ${countdown}`,
  rsvpCount: (count: number) => `سيحضر ${countUpToTen(count, "person")}`,
  waitingCount: (count: number) => peopleWho(count, "ينتظر", "ينتظران", "ينتظرون"),
  presentCount: (count: number) => `${countUpToTen(count, "person")} هنا`,
  firstLightShort: "كن أول ضوء",

  coming: {
    title: "موعد الغرفة",
    come: "سأحضر",
    comeTo: (room: string) => `سأحضر جلسة «${room}»`,
    stayAway: (room: string) => `لن أحضر جلسة «${room}»`,
    told: "سجّلنا حضورك.",
    reminded: "نذكّرك قبلها بعشر دقائق.",
    withoutNotifications: "سجّلنا حضورك، ولن يصلك تذكير لأن الإشعارات مغلقة.",
    withoutReminder: "سجّلنا حضورك، وتعذّر ضبط التذكير.",
  },

  found: {
    title: "غرف معلنة للجميع",
    more: "غرف أخرى",
    none: "لا غرف معلنة للجميع الآن.",
  },

  plant: {
    growsAfter: (seconds: number) => `تكبر نبتة الغرفة بعد ${formatTodayFocusDuration(seconds)} من التركيز`,
    grown: "أزهرت نبتة الغرفة بتركيزكم معًا",
  },

  traces: {
    today: (count: number) => `${countOf(count, "session")} هنا اليوم`,
    followers: (count: number) => `تابع الجلسة السابقة ${countUpToTen(count, "person")}`,
    previous: (count: number) => `حضر الجلسة السابقة ${countUpToTen(count, "person")}`,
    recently: (minutes: number) => `كان هنا أحد ${timeAgo(minutes)}`,
  },
};

/** A room's regular hour, as an invitation tells it. */
export const roomMeetings = {
  now: "الآن",
  everyDay: "كل يوم",
  dayNames: weekDays,
  // The "و" attaches to the following day, and a single day stands alone.
  joinDays: (days: readonly string[]) => days.join(" و"),
  clock,
  when: (days: string, time: string) => `${days}، ${time}`,
};
