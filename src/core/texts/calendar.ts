/** January first. */
export const gregorianMonths = [
  "يناير",
  "فبراير",
  "مارس",
  "أبريل",
  "مايو",
  "يونيو",
  "يوليو",
  "أغسطس",
  "سبتمبر",
  "أكتوبر",
  "نوفمبر",
  "ديسمبر",
] as const;

/** Sunday first, as a date counts its days. */
export const weekDays = ["الأحد", "الاثنين", "الثلاثاء", "الأربعاء", "الخميس", "الجمعة", "السبت"] as const;

/** For lists of days; Sunday first. */
export const shortWeekDays = ["أحد", "اثنين", "ثلاثاء", "أربعاء", "خميس", "جمعة", "سبت"] as const;

/** One letter for each day, for narrow rows; Sunday first. */
export const weekDayLetters = ["ح", "ن", "ث", "ر", "خ", "ج", "س"] as const;
