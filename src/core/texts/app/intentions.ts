import { gregorianMonths, weekDayLetters, weekDays } from "@/core/texts/calendar";
import { countOf, type GrammaticalCase, wholeCount } from "@/core/texts/counts";
import {
  compactDuration,
  formatConfiguredVererazuDuration,
  formatTodayFocusDuration,
} from "@/core/texts/durations";
import { statisticsStrings } from "./statistics";

/** "يومين", "3 أسابيع", "شهرين": the longer the journey, the coarser the measure. */
function journeySpan(daysSpanned: number): string {
  // Two days is the least this can say, because work finished within one day has its own text,
  // sameDay. An input of 1.4 rounds to 1 and is raised to 2.
  const days = Math.max(2, Math.round(daysSpanned));
  // Genitive here and below, since the span follows "على مدى". 13 is the last value told in days.
  if (days < 14) return countOf(days, "day", "genitive");
  // Counts full weeks only: 14 to 20 days give 2, and 62 gives 8.
  if (days < 63) return countOf(Math.floor(days / 7), "week", "genitive");
  // Rounds to the nearest 30-day month. The range starts at 63 days, which is 2.1 and gives 2, so
  // a single month never appears; 75 days is 2.5 and gives 3.
  return countOf(Math.round(days / 30), "month", "genitive");
}

/**
 * Joins time spent and session count, for example 5400 seconds as 90 minutes followed by the
 * sessions. It serves both the tag list and the deletion warning, so the user sees the same
 * figures in each. The session count passes through wholeCount before the noun is chosen.
 */
function usage(totalSeconds: number, sessions: number): string {
  return `${compactDuration(totalSeconds / 60)} · ${countOf(wholeCount(sessions), "session")}`;
}

/**
 * The formatter wants whole seconds while the statistics come in minutes, possibly fractional:
 * 25.5 minutes becomes 1530 seconds. Leaving out the case passes undefined on to the formatter.
 */
function minutesInWords(minutes: number, grammaticalCase?: GrammaticalCase): string {
  return formatTodayFocusDuration(Math.round(minutes * 60), grammaticalCase);
}

/**
 * Several limits are written out inside the sentences: 36 characters for a tag name, 10 personal
 * tags, 90 days of evidence. Nothing here enforces them, so a changed limit has to be changed in
 * the wording too.
 */
export const intentions = {
  /** Names are limited to 36 characters. */
  categories: {
    freeFocus: "تركيز عام",
    unclassified: "بدون وسم",
    meditation: "تأمل",
    learningAndStudy: "دراسة",
    work: "عمل",
    reading: "قراءة",
    creativeWork: "إبداع",
    personalAndHome: "شؤون شخصية",
    healthAndFitness: "صحة",
    worshipAndRemembrance: "عبادة",
    openSpace: "مساحة مفتوحة",
    programming: "برمجة",
    writing: "كتابة",
    planningAndReview: "تخطيط ومراجعة",
    legacyWork: "العمل",
    legacyCreativeWork: "العمل الإبداعي",
  },
  /** Longer names of earlier versions; each must differ from the present name. */
  legacyTagNames: {
    freeFocus: "تركيز حر",
    learningAndStudy: "التعلم والدراسة",
    work: "العمل والمهام",
    reading: "القراءة والاطلاع",
    creativeWork: "الأعمال الإبداعية",
    personalAndHome: "الشؤون الشخصية والمنزل",
    healthAndFitness: "الصحة والرياضة",
    worshipAndRemembrance: "العبادة والذكر",
  },

  input: {
    label: "نية التركيز",
    placeholder: "على ماذا تنوي التركيز؟",
    edit: "تعديل النية",
    freeFocus: "تركيز عام، دون نية مكتوبة",
    continuation: "نية احتفظت بها",
    // Quotes the user's own words, so that a long intention stays distinct from the action before
    // it.
    resume: (intention: string) => `متابعة نية «${intention}»`,
    dismissContinuation: "ليس الآن",
    continuing: "تكمل نية سابقة",
    clearContinuation: "البدء بنية أخرى",
    suggestion: (intention: string) => `اختيار نية «${intention}»`,
    suggestionHint: "اضغط مطولًا لإخفاء الاقتراح.",
    dismissSuggestion: "إخفاء الاقتراح",
  },

  closure: {
    question: "كيف انتهت نيتك؟",
    completed: "أنجزتها",
    continueLater: "أكملها لاحقًا",
    completionSaveFailed: "تعذّر حفظ إنجازك. حاول مجددًا.",
    planningSaveFailed: "تعذّر حفظ نيتك في التخطيط. حاول مجددًا.",
    savedTitle: "حفظنا نيتك لتكملها لاحقًا",
    undo: "تراجع",
    reward: {
      singleTitle: "أنجزت نيتك",
      journeyTitle: "أنجزتها جلسة بعد جلسة",
      singleNotes: ["نويت، ثم فعلت.", "خطوة واضحة أتممتها بتركيزك.", "شيء أقل في بالك الآن."],
      // Nominative, because the duration stands on its own at the head of the phrase; the other
      // two reward lines treat it the same way.
      singleDuration: (seconds: number) => `${formatTodayFocusDuration(seconds, "nominative")} من التركيز`,
      // For sessions that all fall on one day. isToday only switches between "اليوم" and "في يوم
      // واحد", for an intention finished on a later look at the same day's work.
      sameDay: (sessions: number, seconds: number, isToday: boolean) =>
        `${countOf(wholeCount(sessions), "session")} ${isToday ? "اليوم" : "في يوم واحد"} · ${formatTodayFocusDuration(seconds, "nominative")} من التركيز`,
      // For work spread over several days. Sessions and time are given in full, but the span gets
      // coarser through journeySpan: 20 days is told as 2 weeks.
      acrossDays: (sessions: number, daysSpanned: number, seconds: number) =>
        `${countOf(wholeCount(sessions), "session")} على مدى ${journeySpan(daysSpanned)} · ${formatTodayFocusDuration(seconds, "nominative")} من التركيز`,
    },
  },

  journey: {
    nextStep: (step: string) => `خطوتك التالية: ${step}`,
    categoryUpdateFailed: "تعذّر تغيير الوسم. حاول مجددًا.",
  },

  voice: {
    open: "أملِ بصوتك",
    stop: "إنهاء الإملاء",
    status: {
      preparing: "جارٍ تجهيز الميكروفون…",
      listening: "تكلّم، نسمعك الآن",
      finishing: "نكتب ما قلته…",
    },
    errors: {
      unavailable: "الإملاء غير متاح على هذا الجهاز. اكتب بدلًا منه.",
      permission: "نحتاج إلى إذن الميكروفون لنكتب ما تقوله.",
      interrupted: "انقطع الإملاء قبل أن يكتمل. حاول مجددًا.",
      failed: "تعذّر الإملاء الآن. حاول مجددًا.",
      noSpeech: "لم نسمع كلامًا. اقترب من الميكروفون وحاول مجددًا.",
      language: "الإملاء بالعربية غير متاح على هذا الجهاز.",
      network: "يحتاج الإملاء إلى الإنترنت. تحقّق من اتصالك.",
    },
    settings: "الإعدادات",
    settingsFailed: "تعذّر فتح الإعدادات. افتحها من جهازك واسمح بالميكروفون.",
  },

  storageRecovery: {
    title: "تعذّر فتح نواياك",
    description: "لم نستطع قراءة نواياك وجلساتك المحفوظة. حاول مجددًا.",
    openElsewhere: "التطبيق مفتوح في نافذة أخرى. أغلقها ثم حاول مجددًا.",
    keepsNothing: {
      title: "هذه النافذة لا تحفظ شيئًا",
      description: "هكذا التصفح الخاص في بعض المتصفحات. افتح أوستريل في نافذة عادية أو متصفح أحدث.",
    },
    retry: "إعادة المحاولة",
    retrying: "جارٍ فتح نواياك…",
  },

  tagPicker: {
    add: "وسم جديد",
    edit: "تعديل الوسم",
    more: "المزيد",
    less: "أقل",
    loading: "جارٍ تحميل وسومك…",
    loadFailed: "تعذّر تحميل وسومك. حاول مجددًا.",
    holdHint: "اضغط مطولًا على وسم لتعديله.",
    duplicate: "هذا الوسم موجود بالفعل، وسنختاره لك.",
    savedSeparately: "يُحفظ الوسم فورًا، وتستخدمه في أي نية.",
    // Promises that sessions survive without the tag, so deletion must detach the tag and leave
    // the sessions in place.
    deleteDescription: (name: string) => `نحذف وسم «${name}»، وتبقى جلساتك محفوظة بدونه.`,
    keep: "احتفظ به",
    /** In the order of the palette. */
    colorNames: [
      "وردي",
      "برتقالي",
      "أصفر",
      "أخضر فاتح",
      "أخضر",
      "فيروزي",
      "أزرق",
      "بنفسجي",
      "أرجواني",
      "رمادي",
    ],
    currentColor: "اللون الحالي",
  },

  categoryRename: {
    title: "تعديل الوسم",
    description: "يتغير الاسم واللون في كل جلساتك.",
    createTitle: "وسم جديد",
    createDescription: "اختر له اسمًا قصيرًا ولونًا تعرفه به.",
    deleteTitle: "حذف الوسم",
    deleteDescription: "تبقى جلساتك ووقتها، ويُزال عنها هذا الوسم.",
    deleteImpactTitle: "ما يحمل هذا الوسم",
    // Shows what would lose the tag: time and sessions through usage, then the number of
    // intentions. The parameter called paths is counted with the noun for intentions.
    deleteImpact: (totalSeconds: number, sessions: number, paths: number) =>
      `${usage(totalSeconds, sessions)} · ${countOf(wholeCount(paths), "intention")}`,
    name: "اسم الوسم",
    color: "اللون",
    chooseColor: "اختيار هذا اللون",
    create: "أضف الوسم",
    save: "احفظ",
    delete: "احذف الوسم",
    confirmDelete: "نعم، احذفه",
    keep: "احتفظ بالوسم",
    close: "إغلاق تعديل الوسم",
    duplicateName: "لديك وسم بهذا الاسم.",
    invalidName: "اكتب اسمًا لا يزيد على 36 حرفًا.",
    limitReached: "بلغت 10 وسوم خاصة. احذف وسمًا لتضيف غيره.",
    unavailable: "لم يعد هذا الوسم متاحًا.",
    saveFailed: "تعذّر حفظ الوسم. حاول مجددًا.",
    deleteFailed: "تعذّر حذف الوسم. حاول مجددًا.",
  },

  reflection: {
    months: gregorianMonths,
    weekDays: weekDayLetters,
    // The percentage is printed as given, so round it beforehand. The period has to be a phrase
    // that follows "بدأت", such as the ones in focusPeriods.
    bestFocusPeriod: (period: string, percentage: number) => `${percentage}% من جلساتك بدأت ${period}`,
    focusPeriods: {
      afternoon: "بعد الظهر",
      evening: "مساءً",
      morning: "صباحًا",
      night: "ليلًا",
    },
    intentionNamingInsightTitle: "كانت جلساتك ذات النية المكتوبة أطول عادةً",
    // Compares sessions of the same planned length, with and without a written intention; all
    // three values are minutes. The planned length is nominative because it completes "مدتها",
    // while the other two leave the case to the formatter. The sentence claims nothing about which
    // is larger, but the title above says named sessions were longer, so show the pair only when
    // that holds.
    intentionNamingInsight: (planned: number, named: number, free: number) =>
      `عندما كتبت نيتك قبل جلسات تركيز مدتها ${minutesInWords(planned, "nominative")}، استمر تركيزك عادةً ${minutesInWords(named)}، مقابل ${minutesInWords(free)} في التركيز العام.`,
    // The 90 days are fixed text, so the sessions counted must come from that same window.
    intentionNamingEvidence: (sessions: number) =>
      `استنادًا إلى ${countOf(sessions, "session", "genitive")} محفوظة على هذا الجهاز خلال آخر 90 يومًا`,
  },

  timeline: {
    dayDateSeparator: "، ",
    months: gregorianMonths,
    weekDays: weekDays,
    // Converts to minutes for the same formatter that the next entry calls directly, so 90 seconds
    // here and 1.5 minutes there give the same text.
    seconds: (seconds: number) => formatConfiguredVererazuDuration(seconds / 60),
    minutes: (minutes: number) => formatConfiguredVererazuDuration(minutes),
    // Expects the time already split: 125 seconds is passed as 2 and 5. A total in the second
    // argument would be printed unchanged.
    minutesSeconds: (minutes: number, seconds: number) => `${minutes} د ${seconds} ث`,
    // This and the next two use one-letter units, which stay the same for any number and so need
    // no agreement.
    hoursShort: (hours: number) => `${hours} س`,
    minutesShort: (minutes: number) => `${minutes} د`,
    secondsShort: (seconds: number) => `${seconds} ث`,
    sessionCompleted: "مكتملة",
    sessionAbandoned: "غير مكتملة",
    sessionActive: "جارية",
    quietFocusSession: "جلسة تركيز هادئة",
    editCategoryHint: "اضغط لتغيير وسم الجلسة",
    manageUserCategoryHint: "اضغط لتعديل الوسم أو حذفه",
    protectedCategoryHint: "وسم أساسي محمي من التعديل والحذف",
    editCategory: (tag: string) => `تعديل وسم ${tag}`,
    emptyTitle: "رحلتك مستعدة لأول خطوة",
    emptyDescription: "ستستقر جلساتك هنا، واحدة تلو الأخرى.",
    chooseCategory: "اختر الوسم",
    chooseCategoryHint: "اضغط على الوسم الذي يناسب هذه النية",
    manageCategories: "إدارة الوسوم",
    manageCategoriesHint: "راجع استخدام وسومك وعدّل أسماءها وألوانها",
    addCategory: "إضافة وسم",
    addCategoryHint: "يمكنك إضافة حتى 10 وسوم خاصة",
    closePicker: "إغلاق اختيار الوسم",
    searchAccessibility: "البحث في الوسوم",
    clearSearch: "مسح البحث",
    searchPlaceholder: "ابحث باسم الوسم",
    searching: "نرتّب وسومك…",
    loadFailed: "تعذر تحميل الوسوم الآن",
    noResults: "لم نجد وسماً يطابق بحثك",
    myCategories: "وسومي",
    mainCategories: "الوسوم الرئيسية",
    categoryUnused: "لم يُستخدم بعد",
    categoryUsage: usage,
    // Takes a date already written out for the reader.
    categoryLastUsed: (date: string) => `آخر استخدام: ${date}`,
    protectedCategoryBadge: "أساسي",
    resetFreeFocusCategory: "إعادة إلى تركيز عام",
    resetPathCategory: "إزالة الوسم",
    chooseNamedCategory: (tag: string) => `اختيار وسم ${tag}`,
    manageNamedCategory: (tag: string) => `إدارة وسم ${tag}`,
    editNamedCategory: (tag: string) => `تعديل وسم ${tag}`,
  },

  statistics: statisticsStrings,
};
