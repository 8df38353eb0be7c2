/*
 * Supplies the wording for a deck's daily plan, its exam outlook, its study options and the state
 * of its download. Fixed texts are plain strings, while the functions hand raw numbers to countOf,
 * newCards, inDays and studyDuration, so noun agreement is settled there.
 */
import { common } from "@/core/texts/app/common";
import { countOf } from "@/core/texts/counts";
import { joinWithAnd, studyDuration } from "@/core/texts/durations";
import { inDays, newCards } from "./phrases";

/** What a deck asks for today, and the options that shape it. */
export const study = {
  // A part with nothing to tell is the empty text, and filter(Boolean) drops it before the " · "
  // is set between the others. With target 0 and 61 minutes, the new cards vanish and the second
  // part reads "نحو ساعة ودقيقة".
  today: (target: number, reviews: number, minutes: number, hasChosenChapters: boolean) =>
    [
      `خطة اليوم: ${joinWithAnd([target > 0 ? newCards(target) : "", reviews > 0 ? countOf(reviews, "review") : ""])}`,
      minutes > 0 ? `نحو ${studyDuration(minutes, true)}` : "",
      hasChosenChapters ? "من الفصول المختارة" : "",
    ]
      .filter(Boolean)
      .join(" · "),
  start: "ابدأ خطة اليوم",
  continueBeyond: "تابع المراجعات الباقية",
  extraNotice: "أنهيت خطة اليوم، وهذه زيادة منك.",
  freeHint: "لا يغيّر هذا التدريب مواعيد بطاقاتك.",
  noSelectedCards: "لا بطاقات في الفصول التي اخترتها.",

  examToday: "امتحانك اليوم. راجع ما درسته، وبالتوفيق!",
  examPassed: "انتهى موعد امتحانك.",
  onTrack: "تسير حسب خطتك.",
  // Passing true asks for the object form, so 120 minutes read "ساعتين". The sentence needs
  // minutes above 0, since studyDuration returns the empty text for 0.
  shortfall: (minutes: number, days: number) =>
    `امتحانك ${inDays(days)}، وتحتاج اليوم نحو ${studyDuration(minutes, true)} لتنهي بطاقاتك قبله.`,
  reviewsOverBudget: (minutes: number) =>
    `تحتاج اليوم نحو ${studyDuration(minutes, true)}، وهو أكثر من الوقت الذي حدّدته.`,

  customize: "خيارات الدراسة",
  optionsHint: "اختر وقتك كل يوم، وما تدرسه فيه.",
  close: common.close,
  backToOptions: "العودة إلى الخيارات",
  apply: "احفظ الخيارات",
  saveFailed: "تعذّر حفظ خياراتك. حاول مجددًا.",

  time: "وقتك كل يوم",
  timeHint: "نختار لك من البطاقات ما يتسع له وقتك.",
  openTime: "وقت مفتوح",
  // Stands alone on its option, hence the subject form: 120 reads "ساعتان".
  minutes: (count: number) => studyDuration(count),
  customTime: "وقت آخر",
  hours: "ساعات",
  minutePart: "دقائق",
  timeInvalid: "اكتب وقتًا من دقيقة إلى 24 ساعة.",

  chapters: "الفصول",
  allChapters: "كل الفصول",
  // Gives "فصل واحد" for 1, "فصلان" for 2 and "3 فصول" for 3.
  selectedChapters: (count: number) => countOf(count, "chapter"),
  chooseChapter: "اختر فصلًا واحدًا على الأقل.",
  openChapter: "افتح الفصل",

  order: "ترتيب البطاقات الجديدة",
  sequence: "بالتسلسل",
  sequenceHint: "تبدأ بأول بطاقة، وتكمل بترتيبها.",
  spread: "من كل الفصول",
  spreadHint: "تتقدم في الفصول كلها معًا.",
  reviewOrder: "ترتيب المراجعة",
  reviewMixed: "مخلوطة",
  reviewMixedHint: "تتذكر كل بطاقة وحدها، لا بما قبلها.",
  reviewSequence: "بترتيبها",
  reviewSequenceHint: "تراجع البطاقات كما رُتبت في المجموعة.",

  downloadScope: "لم يكتمل تنزيل هذه المجموعة على جهازك.",
  retryDownload: "نزّل بقية البطاقات",
  syncing: "جارٍ تحديث المجموعة…",
  contentReady: "اكتمل تنزيل المجموعة.",
  downloadFailed: "تعذّر تنزيل بقية البطاقات. حاول مجددًا.",
};
