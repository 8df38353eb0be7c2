/*
 * Arabic wording for noting tomorrow's first intention: the form, its reminder time and what is
 * said after saving. Fixed texts are plain strings, while those that carry the user's words or a
 * time are functions. Each time goes through `twelveHourClock`, so the shown time, its spoken
 * label and the confirmation agree.
 */
import { twelveHourClock } from "./durations";

/** The first intention of tomorrow, written the evening before. */
export const tomorrowAnchorStrings = {
  title: "أول نية لغدٍ",
  description: "اكتبها الآن، وتنتظرك صباحًا بكلماتك.",
  rowTitle: "نية الغد",
  rowEmpty: "اكتب بمَ ستبدأ غدًا",
  rowSaved: (text: string) => `«${text}»`,
  inputLabel: "بمَ ستبدأ غدًا؟",
  timeLabel: "ذكّرني",
  noTime: "دون تذكير",
  time: twelveHourClock,
  timeAccessibility: (minutesSinceMidnight: number) => `التذكير غدًا ${twelveHourClock(minutesSinceMidnight)}`,
  save: "ثبّت",
  saving: "جارٍ التثبيت…",
  // Takes minutes since midnight, not a timestamp: 390 means 06:30.
  savedWithReminder: (text: string, minutesSinceMidnight: number) =>
    `تنتظرك غدًا: «${text}» · ${twelveHourClock(minutesSinceMidnight)}`,
  savedPlanned: (text: string) => `تنتظرك في خطة الغد: «${text}»`,
  /** Midnight has passed since it was begun. */
  savedToday: (text: string) => `تنتظرك اليوم: «${text}»`,
  reminderUnavailable: "لم يُفعّل إذن الإشعارات، فستجدها في الخطة دون تذكير.",
  error: "تعذّر تثبيت النية. حاول مجددًا.",
};
