/*
 * Words the rows of subjects and exams and the sheet that sets either a date or a daily number of
 * cards. The sheet treats these as alternatives: paceDropsDate warns that saving a number removes
 * the date.
 */
import { countOf } from "@/core/texts/counts";
import { examHorizon } from "./examHorizon";

/** The rows of subjects and exams on the cards page, and the sheet for an exam's date or pace. */
export const scopes = {
  // Before the first card is learned only the total shows, so (0, 2) gives «بطاقتان». After that
  // it follows «من» and changes form: (1, 2) gives «درست 1 من بطاقتين».
  progress: (learned: number, total: number) =>
    learned > 0 ? `درست ${learned} من ${countOf(total, "card", "accusative")}` : countOf(total, "card"),
  othersTitle: "امتحانات أخرى",
  otherSubjects: (exam: string) => `المزيد من ${exam}`,
  addOtherExam: "امتحان آخر",
  startFailed: "تعذّر تحميل المجموعة. تحقّق من الإنترنت وحاول مجددًا.",
  startOther: "تعذّر بدء المجموعة. حاول مجددًا.",
  sheet: {
    title: (pack: string) => `بداية موفقة! متى امتحان «${pack}»؟`,
    titleLater: (subject: string) => `متى امتحان «${subject}»؟`,
    body: "نوزّع بطاقاتك على الأيام الباقية، فلا تتراكم عليك.",
    bodyLater: "حدّد يومه، أو اختر كم بطاقة جديدة تدرس كل يوم.",
    modes: "كيف نرتّب دراستك؟",
    modeDate: "بالموعد",
    modePace: "بعدد البطاقات",
    // examHorizon tells apart "soon" and "weeks"; whatever else it is given reads as more than two
    // months.
    horizonLine: (subject: string, horizon: string) =>
      `قلت إن امتحان «${subject}» ${examHorizon(horizon)} تقريبًا. في أي يوم هو؟`,
    pickDay: "اختر يوم الامتحان.",
    orDate: "أعرف الموعد",
    paceDropsDate: "هذا العدد بدل موعد امتحانك: حين تحفظه يُزال الموعد.",
    saveDate: "احفظ الموعد",
    savePace: "احفظ العدد",
    resultToday: "امتحانك اليوم، بالتوفيق!",
    // Zero days is not caught here; resultToday is the wording for the exam day.
    resultLearned: (days: number) => `بدأت كل بطاقاتك، ولديك ${countOf(days, "day")} لمراجعتها.`,
    failed: "تعذّر حفظ الموعد. حاول مجددًا.",
    paceFailed: "تعذّر حفظ العدد. حاول مجددًا.",
  },
};
