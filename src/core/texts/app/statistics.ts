/*
 * Builds the Arabic wording of the statistics screens: fixed strings next to small functions that
 * drop numbers into sentences. Times come in as seconds, and the helpers at the top round them
 * before handing them to the shared duration formatters, which differ in grammatical case and in
 * length. Counts go through countOf wherever a noun has to agree with the number, while dates and
 * clock times mostly arrive as finished text. The journey group is built first and then nested in
 * the exported object. Nothing here keeps state, so the functions can be called in any order.
 */
import { weekDays } from "@/core/texts/calendar";
import { countOf } from "@/core/texts/counts";
import { leftToRightIsolate } from "@/core/texts/direction";
import {
  compactDuration,
  formatStatisticsDisplayDuration,
  formatTodayFocusDuration,
} from "@/core/texts/durations";

/** As the object of a verb: "ركّزت دقيقتين". */
function focusInWords(seconds: number): string {
  // Passes no case, so the formatter's default form is used, the one that fits after a verb.
  // Rounding comes first so that fractions of a second never reach the formatter.
  return formatTodayFocusDuration(Math.round(seconds));
}

/** On its own: "دقيقتان". */
function durationInWords(seconds: number): string {
  // The same rounding as focusInWords, but in the nominative, for a duration that is the subject
  // of its sentence or stands after a label. Swapping the two helpers breaks the grammar of forms
  // such as the dual.
  return formatTodayFocusDuration(Math.round(seconds), "nominative");
}

/** Whole minutes, like every other time on these screens: the same time must read the same everywhere. */
function compactSeconds(seconds: number): string {
  // Rounding happens before the one-minute test, so 59.6 seconds becomes 60 and reads as one
  // minute.
  const whole = Math.round(seconds);
  // compactDuration takes minutes. Under a minute it gets a fraction, 45 seconds giving 0.75; from
  // there on the remainder is dropped, so 119 seconds gives 1 and not 2.
  return compactDuration(whole < 60 ? whole / 60 : Math.floor(whole / 60));
}

/** Below a minute "< 1 د", so that a short session never reads as none. */
function tagDuration(seconds: number): string {
  // Used for the size test and the minutes below, while the check for any focus at all looks at
  // the raw value.
  const whole = Math.round(seconds);
  // With 0.3 seconds the rounded value is 0 but the raw one is above zero, so it still shows as
  // less than a minute. Exactly 0 takes the other branch and shows as zero minutes, and a negative
  // value is raised to 0 there. The isolate keeps "< 1" in left-to-right order inside the Arabic
  // line.
  return seconds > 0 && whole < 60
    ? `${leftToRightIsolate("< 1")} د`
    : compactDuration(Math.floor(Math.max(0, whole) / 60));
}

/**
 * The target is counted in the unit of its kind, so an hours milestone of 10 means ten hours, not
 * seconds. A kind other than "hours" or "days" is worded as focus rounds, so a new kind needs its
 * own branch here.
 */
function milestoneTitle(kind: string, target: number): string {
  if (kind === "hours") return `${countOf(target, "hour")} من التركيز`;
  return countOf(target, kind === "days" ? "focusDay" : "focusRound");
}

/** "7/3" for the day key 2025-03-07. */
function dayAndMonth(dayKey: string): string {
  // Number strips the leading zeros, "03" becoming 3. Splitting the text instead of building a
  // Date keeps the time zone from shifting the day.
  const [, month, day] = dayKey.split("-").map(Number);
  return `${day}/${month}`;
}

/**
 * Functions in this group that take a date or a label expect finished text. The exceptions are
 * weekLabel, which takes a day key, and milestoneTitle, which takes a kind and a target.
 */
const journey = {
  welcomeTitle: "أهلًا بعودتك",
  welcomeBody: "كل ما أنجزته ما زال هنا. جولة قصيرة تكفي لتبدأ من جديد.",
  welcomeAction: "إلى المؤقت",
  lifetime: "تركيزك منذ البداية",
  // Days come first here, while the lifetimeMeta of statisticsStrings takes rounds first. Both
  // arguments are plain numbers, so the compiler won't catch a swap.
  lifetimeMeta: (days: number, rounds: number) =>
    `${countOf(days, "focusDay")} · ${countOf(rounds, "round")}`,
  // The duration is the object of the verb, hence focusInWords and not durationInWords.
  gained: (seconds: number) => `زدت ${focusInWords(seconds)} منذ زيارتك السابقة`,
  newMilestone: "محطة جديدة في رحلتك",
  // The number stands after a colon, so no noun has to agree with it.
  newMilestones: (count: number) => `محطات جديدة: ${count}`,
  shareMilestone: "شاركها",
  nextMilestone: "محطتك القادمة",
  milestoneTitle,
  milestoneLabel: (title: string, date: string) => `${title}، في ${date}`,
  // The unit of amount depends on kind: seconds for "hours", a plain count otherwise. With
  // "hours", 5400 means an hour and a half left, although the target given to milestoneTitle is in
  // hours.
  remaining: (kind: string, amount: number) => {
    if (kind === "hours") return `المتبقي: ${focusInWords(amount)}`;
    return `المتبقي: ${countOf(amount, kind === "days" ? "focusDay" : "round")}`;
  },
  milestones: (count: number) => `محطات وصلت إليها: ${count}`,
  milestonesTitle: "محطات رحلتك",
  milestonesHint: "كل محطة وصلت إليها تبقى لك.",
  reachedOn: (date: string) => `وصلت إليها في ${date}`,
  records: "أفضل ما حققته",
  bestDay: "أفضل يوم",
  bestWeek: "أفضل أسبوع",
  longestRun: "أطول تتابع",
  recordValue: (label: string, value: string, date: string) => `${label}: ${value}، ${date}`,
  // Counts plain days, not focusDay as the neighbouring texts do, since a run is a length in days.
  runValue: (days: number) => countOf(days, "day"),
  todayBest: "اليوم أفضل أيامك حتى الآن",
  weekBest: "هذا أفضل أسابيعك حتى الآن",
  recordsHint: "أرقامك أنت، لا تقارنها إلا بنفسك.",
  weeks: "أسابيعك الأخيرة",
  weekLabel: dayAndMonth,
  // The label is the finished text for the week, such as "7/3" from weekLabel, and not a day key.
  weekValue: (label: string, seconds: number, focusDays: number) =>
    `أسبوع ${label}: ${focusInWords(seconds)}، ${countOf(focusDays, "focusDay")}`,
  // Zero gets a sentence of its own, so the count is only worded from one focus day upwards.
  thisWeek: (focusDays: number) =>
    focusDays === 0 ? "لم تركّز هذا الأسبوع بعد." : `هذا الأسبوع: ${countOf(focusDays, "focusDay")}.`,
  periodSection: "تفاصيل فترة",
  shareMilestoneTitle: "شارك محطتك",
  shareMilestoneHint: "تظهر المحطة وتاريخها فقط، دون نواياك.",
};

/** The statistics screens read this group by itself. */
export const statisticsStrings = {
  loading: "جارٍ تحميل إحصائياتك…",
  loadError: "تعذّر تحميل إحصائياتك. حاول مجددًا.",
  loadMore: "عرض المزيد",
  share: "مشاركة",
  journey,

  focus: "التركيز",
  calm: "الهدوء",
  roundsLabel: "الجولات",
  other: "وسوم أخرى",
  freeFocus: "تركيز بدون نية",
  todayLabel: "اليوم",
  activeDays: "أيام التركيز",
  roundCount: (rounds: number) => countOf(rounds, "round"),

  duration: durationInWords,
  displayDuration: formatStatisticsDisplayDuration,
  compactDuration: compactSeconds,
  tagDuration,

  periodTitle: "اختر الفترة",
  periods: {
    "last-seven": "آخر 7 أيام",
    today: "اليوم",
    week: "هذا الأسبوع",
    month: "هذا الشهر",
    all: "منذ البداية",
    custom: "فترة أختارها",
  },
  from: "من",
  to: "إلى",
  // Compares the finished texts, not the dates. A one-day period therefore shows a single date
  // instead of the same one on both sides of the dash.
  dateRange: (from: string, to: string) => (from === to ? from : `${from} – ${to}`),
  throughTime: (time: string) => `حتى ${time}`,
  chooseDate: (date: string) => `اختيار ${date}`,
  previousMonth: "الشهر السابق",
  nextMonth: "الشهر التالي",
  invalidDates: "اختر فترة تنتهي اليوم أو قبله.",
  extendedPeriodHint: "الفترة طويلة، فجمعنا أيامها معًا.",

  chartOptions: "خيارات الرسم",
  chartGrouping: "كل عمود يمثّل",
  chartModes: { auto: "تلقائي", day: "يومًا", week: "أسبوعًا", month: "شهرًا" },
  /** Without the article: seven of them stand side by side on a small phone. */
  chartWeekDays: weekDays.map((name) => name.slice("ال".length)),
  chartMinutes: "بالدقائق",
  chartOtherTags: "وسوم أخرى",
  chartTagValue: (tag: string, seconds: number) => `${tag}: ${durationInWords(seconds)}`,
  // Divides by 60 because compactDuration takes minutes: a goal of 1500 seconds passes 25. There
  // is no rounding here, unlike compactSeconds, so a goal that isn't whole minutes passes a
  // fraction.
  chartGoalValue: (goalSeconds: number) => `الهدف: ${compactDuration(goalSeconds / 60)}`,
  chartVaryingGoals: "يختلف الهدف من يوم إلى يوم",
  showGoals: "إظهار الهدف اليومي",
  showGoalsOnChart: "أظهر هدفي على الرسم",
  goalsDailyOnly: "يظهر الهدف عندما يمثّل كل عمود يومًا.",
  // Takes the same seconds as chartGoalValue, but spells the duration out in words.
  goalValue: (goalSeconds: number) => `الهدف ${durationInWords(goalSeconds)}`,
  partialBucket: "جزء من الفترة فقط",
  selectColumn: "يعرض تفاصيل هذا العمود.",
  bucketDetails: (range: string, seconds: number) => `${range}: ${durationInWords(seconds)}`,

  chartViews: { total: "المجموع", tags: "حسب الوسوم" },
  firstFocus: {
    title: "هنا يكبر تركيزك",
    body: "كل دقيقة تركّزها تظهر هنا، ومعها أيامك ومحطاتك.",
    action: "ابدأ أول جولة",
  },
  emptyPeriod: "لا تركيز في هذه الفترة. كل دقيقة تركّزها تظهر هنا.",
  selectColumnHint: "اضغط عمودًا لترى تفاصيله.",
  goalReached: "حققت هدفك",
  // Takes the seconds beyond the goal, not the day's total. The time is the object of the verb
  // here, while the two texts below make it the subject and so use durationInWords.
  goalExtra: (seconds: number) => `حققت هدفك وزدت ${focusInWords(seconds)}`,
  goalRemaining: (seconds: number) => `بقي لهدفك ${durationInWords(seconds)}`,
  goalShortOf: (seconds: number) => `كان بينك وبين هدفك ${durationInWords(seconds)}`,
  restDay: "يوم راحة، بلا هدف",
  tagsTitle: "أين ذهب تركيزك",
  noTags: "حين تركّز ترى هنا نصيب كل وسم من وقتك.",
  showAllTags: (count: number) => `كل الوسوم (${count})`,
  showFewerTags: "عرض أقل",
  reviewUnclassified: "أضف وسومًا لجلساتك التي بلا وسم",
  shareImage: "شارك الفترة في صورة",
  refreshFailed: "تعذّر تحديث الأرقام، وهذه آخر ما وصلنا إليه.",
  preferencesFailed: "تعذّر حفظ اختيارك للمرة القادمة.",

  categoryLabel: "الوسم",
  // Share is already a percentage: 25 prints as 25%, while 0.25 would print as 0.25%. Any rounding
  // has to be done before the call.
  categoryValue: (duration: string, share: number) => `${duration}، ${share}% من تركيزك`,
  showSessions: "عرض الجلسات",
  automaticTaggingAction: "دع أوستريل يختار وسوم نواياك",
  automaticTaggingHint: "يفتح إعدادات وسوم النوايا.",

  sessionLog: "سجل الجلسات",
  backToStatistics: "العودة إلى الإحصائيات",
  backToSessions: "العودة إلى الجلسات",
  sessionDetails: "تفاصيل الجلسة",
  intentionDetails: "رحلة هذه النية",
  daySessionMeta: (time: string, tag: string) => `${time} · ${tag}`,
  durationLabel: "مدة التركيز",
  startedAtLabel: "وقت البداية",
  statusLabel: "الحالة",
  statuses: { completed: "مكتملة", abandoned: "غير مكتملة", active: "جارية" } as Record<string, string>,
  emptySessions: "لا جلسات هنا",
  adjustSessionFilters: "جرّب فترة أطول أو وسومًا أخرى.",
  pathTotal: "وقت التركيز",
  pathSessionCount: "الجلسات",
  pathSessions: "جلسات هذه النية",
  pathMissing: "لم تعد هذه النية في سجلك.",

  allTags: "كل الوسوم",
  chooseTags: "اختر الوسوم",
  tagsSelectionHint: "نعرض الجلسات التي تحمل أي وسم منها.",
  searchTags: "ابحث باسم الوسم",
  selectedTags: (count: number) => countOf(count, "tag"),
  clearTags: "مسح الاختيار",
  noMatchingTags: "لا وسم بهذا الاسم.",
  addTags: "إضافة وسم",
  changeTag: "تغيير الوسم",
  chooseTagForIntention: "يفتح اختيار الوسم.",
  assignPathTagHint: "ينطبق الوسم على كل جلسات هذه النية.",
  assignSessionTagHint: "ينطبق الوسم على هذه الجلسة وحدها.",
  classificationSaved: "حُفظ الوسم.",
  reviewSessionMeta: (duration: string, time: string) => `${duration} · ${time}`,
  reviewMoreTitle: "أحسنت، بقي القليل",
  reviewMoreHint: "اعرض المزيد لتكمل وسم جلساتك.",
  reviewCompleteTitle: "كل جلساتك تحمل وسمًا",
  reviewCompleteHint: "أصبحت إحصائياتك أوضح.",

  analysisTitle: "قراءة أعمق",
  analysisRhythm: "إيقاع تركيزك",
  // Takes this period minus the previous one. The sign only picks the word for more or less, and
  // Math.abs removes it from the amount: -120 reads as less by two minutes.
  analysisDifference: (seconds: number) =>
    seconds === 0
      ? "وقت التركيز مساوٍ للفترة السابقة"
      : `وقت التركيز ${seconds > 0 ? "أكثر" : "أقل"} بمقدار ${focusInWords(Math.abs(seconds))}`,
  comparison: "مقارنة بالفترة السابقة",
  compareCurrent: "هذه الفترة",
  comparePrevious: "الفترة السابقة",
  // For a previous period without focus. The seconds belong to the current period, and zero means
  // that both are empty.
  comparisonNoHistory: (seconds: number) =>
    seconds > 0
      ? `ركّزت ${focusInWords(seconds)}، ولا تركيز في الفترة السابقة لنقارن به.`
      : "لا تركيز في الفترتين لنقارن بينهما.",
  comparisonElapsed: "حتى الوقت نفسه من كل فترة",
  comparisonCompleted: "بين فترتين مكتملتين",
  comparisonDetails: "الفترتان في المقارنة",
  comparisonOngoingHint: "فترتك لم تنتهِ بعد، فنقارنها بالجزء نفسه من الفترة السابقة.",
  comparisonCompletedHint: "نقارن الفترتين كاملتين، بعدد الأيام نفسه.",
  completedDaysOnly: "الأيام المكتملة فقط، دون اليوم",
  activeDaysValue: (active: number, all: number) => `${active} من ${all}`,
  averageActiveDayShort: "متوسط يوم التركيز",
  rhythmNoActivity: (days: number) => `مضى من هذه الفترة ${countOf(days, "day")} بلا تركيز.`,
  rhythmUnavailable: "يظهر إيقاعك بعد أن يكتمل أول يوم.",
  goalAchievement: "أيام حققت فيها هدفك",
  // Only the eligible days carry the noun, in the genitive because it follows the preposition: 3
  // and 7 read as three out of seven days.
  consistency: (achieved: number, eligible: number) =>
    `حققت هدفك في ${achieved} من ${countOf(eligible, "day", "genitive")}`,
  periodDetails: "مجموع الفترة",
  lifetimeAnalysis: "منذ البداية",
  // Rounds first, then days, the reverse of journey.lifetimeMeta in both the arguments and the
  // printed order.
  lifetimeMeta: (rounds: number, days: number) =>
    `${countOf(rounds, "round")} · ${countOf(days, "focusDay")}`,
  storedInsights: "ما لاحظناه في جلساتك",
  newInsight: "ملاحظة جديدة",
  readingNumbers: "كيف تقرأ هذه الأرقام؟",
  rhythmCalculation: "إيقاع التركيز",
  rhythmCalculationHint: "نقسم وقت تركيزك على الأيام التي ركّزت فيها فقط، ولا نحسب اليوم حتى ينتهي.",
  goalCalculation: "الهدف اليومي",
  consistencyHint: "نحسب الأيام المكتملة التي كان لك فيها هدف، بقيمته في ذلك اليوم.",
  calculationSummary: "نحسب وقت التركيز الفعلي، دون الراحات.",
  calculationDetails: "تفاصيل الحساب",
  hideCalculationDetails: "إخفاء التفاصيل",
  calculationBody:
    "نجمع وقت التركيز الفعلي في كل جلسة، سواء اكتملت أم توقفت قبل نهايتها، دون الراحات والإيقاف المؤقت.",

  exportCsv: "تصدير الجلسات",
  exportPreview: "تصدير جلساتك",
  exportLoading: "جارٍ جمع الجلسات…",
  exportError: "تعذّرت المشاركة. حاول مجددًا.",
  exportHeaders: ["اليوم", "وقت البداية", "ثواني التركيز", "الجولات", "الوسم", "الحالة", "النية"],
  filterLabel: (tags: string) => `الوسوم: ${tags}`,
  includeIntentions: "تضمين نص نواياك",
  privacyHint: "يخرج الملف من التطبيق إلى من تختاره أنت.",
  // When everything is shown, the total alone is enough. Otherwise 10 and 25 read as the first 10
  // out of 25 sessions, with the noun in the genitive after the preposition.
  previewSessions: (shown: number, total: number) =>
    shown === total ? `الجلسات: ${total}` : `أول ${shown} من ${countOf(total, "session", "genitive")}`,
  imagePreview: "صورة من إحصائياتك",
  imageHint: "تظهر في الصورة أسماء وسومك، ولا تظهر نواياك.",
  imageBrand: "تركيزي في أوستريل",
};
