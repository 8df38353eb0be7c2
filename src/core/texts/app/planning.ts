/*
 * Builds the Arabic wording of the planning pages: day headings, the intention editor, the scope
 * of a change to a repeated intention, the timer plan and the feedback after a change. Callers
 * pass counts, titles and day names that are already worded, and the functions pick a sentence
 * from them. Counted nouns come from countOf, or from nounAfter where the noun is wanted without
 * its number, with the case set by the word before them. Durations go to formatTodayFocusDuration
 * in seconds. Nothing here reads the clock or keeps state.
 */
import { gregorianMonths, weekDayLetters, weekDays } from "@/core/texts/calendar";
import { countOf, nounAfter } from "@/core/texts/counts";
import { formatTodayFocusDuration } from "@/core/texts/durations";

export const planning = {
  today: "اليوم",
  months: gregorianMonths,
  weekDaysLong: weekDays,
  weekDaysShort: weekDayLetters,
  // The template writes the year as plain digits with no thousands separator, so 2030 stays
  // "2030".
  monthTitle: (month: string, year: number) => `${month} ${year}`,
  // The last part is a month and year already joined, the form monthTitle gives, so the month is
  // not passed separately.
  selectedDate: (weekDay: string, day: number, monthAndYear: string) => `${weekDay} ${day} ${monthAndYear}`,
  // Remaining is expected to lie between 0 and total; the function does not check it. The order of
  // the tests decides which of the four sentences a day gets.
  dayAccessibility: (day: string, remaining: number, total: number) => {
    // Has to come before the next test: an empty day also has 0 remaining and would otherwise be
    // announced as fully completed.
    if (total === 0) return `${day}، لا نوايا`;
    if (remaining === 0) return `${day}، اكتملت نواياك كلها (${total})`;
    // With nothing done yet the total says it all, so 5 of 5 speaks of five intentions left. With
    // 2 of 5 both numbers are told, and the total turns genitive because it follows "من".
    return remaining === total
      ? `${day}، بقيت ${countOf(total, "intention")}`
      : `${day}، بقي ${remaining} من ${countOf(total, "intention", "genitive")}`;
  },

  calendar: {
    previousWeek: "الأسبوع السابق",
    nextWeek: "الأسبوع التالي",
    showMonth: "عرض الشهر",
    showWeek: "عرض الأسبوع",
    backToToday: "العودة إلى اليوم",
  },
  tomorrow: "غدًا",
  yesterday: "أمس",
  // The progress shows once something is done: 0 of 4 gives the day alone, 1 of 4 adds "أنجزت 1 من
  // 4" after it. An empty day, 0 of 0, also keeps its bare name.
  daySection: (day: string, completed: number, total: number) =>
    completed > 0 ? `${day} · أنجزت ${completed} من ${total}` : day,
  unscheduledSection: "نوايا بدون يوم",
  scheduleAccessibility: (title: string, day: string) => `نقل «${title}» إلى ${day}`,
  emptyDay: {
    today: "يومك صفحة بيضاء",
    coming: "لا نوايا لهذا اليوم بعد",
    past: "لا نوايا في هذا اليوم",
    description: "اكتب ما تنوي إنجازه، ثم ركّز عليه بلمسة.",
    add: "أضف نية",
  },
  past: {
    section: "بقيت من الأيام السابقة",
    // Opens with "and", so it belongs at the end of a list whose first entries are already shown;
    // count is what remains beyond them.
    more: (count: number) => `و${count} غيرها`,
    // The counted intentions are the object of "move", hence the accusative.
    move: (count: number) => `انقل ${countOf(count, "intention", "accusative")} إلى اليوم`,
  },
  status: {
    storageFailed: "تعذّر فتح خطتك. مؤقتك يعمل كالمعتاد.",
    remindersFailed: "تعذّر ضبط تذكيراتك. تأكد من السماح بالإشعارات.",
    remindersTrimmed: "ضبطنا أقرب تذكيراتك، ونضبط ما بعدها كلما فتحت التطبيق.",
  },

  addIntention: "أضف النية",
  // The title goes in unchanged, and the guillemets keep its words apart from those of the label.
  // The two labels below do the same.
  openDetails: (title: string) => `تفاصيل «${title}»`,
  completeIntention: (title: string) => `أنجزت «${title}»`,
  reopenIntention: (title: string) => `إعادة فتح «${title}»`,
  focusOnIt: "ركّز عليها الآن",
  focusBusy: "لديك جلسة جارية",
  scheduleCompact: "انقلها إلى هذا اليوم",
  loadMoreIntentions: (count: number) => `عرض المزيد (${count})`,
  reorderHandleHint: "اضغط مطولًا ثم اسحب لتغيير الترتيب.",
  // The position is printed as given, so a list index needs 1 added before it comes here.
  reorderPosition: (position: number, total: number) => `${position} من ${total}`,
  reorderActionUp: "نقل إلى أعلى",
  reorderActionDown: "نقل إلى أسفل",

  editor: {
    newTitle: "نية جديدة",
    editTitle: "تعديل النية",
    intentionLabel: "نيتك",
    intentionPlaceholder: "ماذا تنوي أن تنجز؟",
    titleRequired: "اكتب نيتك أولًا.",
    notesLabel: "ملاحظات",
    notesPlaceholder: "ما قد تحتاج إليه عندما تبدأ",
    options: {
      date: "اليوم",
      recurrence: "التكرار",
      end: "نهاية التكرار",
      reminder: "التذكير",
      tag: "الوسم",
      focus: "المؤقت",
    },
    backToIntention: "العودة إلى النية",
    save: "احفظ",
    continueToScope: "متابعة",
    archive: "احذف النية",

    withoutDate: "بدون يوم",
    recurringDateRequired: "النية المتكررة تحتاج إلى يوم تبدأ منه.",
    previousMonth: "الشهر السابق",
    nextMonth: "الشهر التالي",

    recurrenceKinds: { none: "مرة واحدة", daily: "كل يوم", weekly: "كل أسبوع", monthly: "كل شهر" },
    // Every month has days 1 to 28, so the sentence has something to say for 29, 30 and 31. The
    // function does not test the day, which leaves the choice of when to show it to the caller.
    summaryMonthly: (day: number) => `في الأشهر التي لا يوم ${day} فيها، تظهر في آخر يوم.`,
    weekdaysLabel: "في أي الأيام؟",
    weekdaysRequired: "اختر يومًا واحدًا على الأقل.",
    recurrenceEndModes: { never: "بلا نهاية", date: "في يوم محدد", count: "بعد عدد من المرات" },
    // The count follows "بعد", which governs the genitive.
    endsAfter: (count: number) => `بعد ${countOf(count, "time", "genitive")}`,
    recurrenceEndDateLabel: "آخر يوم",
    recurrenceEndDateAccessibility: "آخر يوم في التكرار",
    recurrenceCountLabel: "عدد المرات",
    recurrenceCountAccessibility: "عدد مرات التكرار",
    // Returns the noun without the number, so the number can sit in a control of its own. The noun
    // has to be asked for again when the count changes, as its form depends on it.
    recurrenceCountUnit: (count: number) => nounAfter(count, "time"),
    recurrenceNeverEndsHint: "تعود النية حتى توقفها.",
    recurrenceEndDateHint: "لا تظهر النية بعد هذا اليوم.",
    recurrenceCountHint: "تتوقف النية بعد هذا العدد، أنجزتها أم لا.",
    stopAfterThisOccurrence: "اجعل هذه آخر مرة",
    endDateInvalid: "اختر يومًا بعد بداية التكرار.",

    reminderLabel: "ذكّرني بها",
    reminderTimeLabel: "وقت التذكير",
    reminderTimeAccessibility: "وقت التذكير بالنية",
    noReminder: "بدون تذكير",
    timeAm: "ص",
    timePm: "م",
    // Whether the time has passed is decided by the caller, and the mark does not update by
    // itself. The time stays first in both forms.
    reminderAt: (time: string, hasPassed: boolean) => (hasPassed ? `${time} · مضى وقته` : time),
    reminderPassed: "مضى هذا الوقت، فلن يصلك تذكير.",
    reminderPermissionDenied: "لم تسمح بالإشعارات، فلن يصلك تذكير.",
    reminderSettingsRequired: "الإشعارات ممنوعة. اسمح بها من إعدادات جهازك.",
    saveWithoutReminder: "احفظ بدون تذكير",
    saveFailed: "تعذّر حفظ النية. حاول مجددًا.",

    tagChooseExisting: "اختر هذا الوسم",
    tagRemove: "بدون وسم",
    // The rounds need a noun that agrees with them, while the minutes take the fixed short unit
    // "د", which does not change: 4 rounds of 25 end in "25 د".
    focusPlanSummary: (rounds: number, focusMinutes: number) =>
      `${countOf(rounds, "round")} · ${focusMinutes} د`,
    focusPlanCurrent: "إعدادات مؤقتك",

    activity: {
      title: "تركيزك عليها",
      none: "لا جلسات بعد",
      // Takes seconds, unlike the minutes in focusPlanSummary. The nominative is fixed here
      // because the result opens the line that summary builds.
      duration: (seconds: number) => formatTodayFocusDuration(seconds, "nominative"),
      // The duration is finished text, as the entry above returns it, and the sessions are
      // genitive after "في".
      summary: (duration: string, sessions: number) =>
        `${duration} في ${countOf(sessions, "session", "genitive")}`,
      session: (date: string, duration: string) => `${date} · ${duration}`,
    },
  },

  /** Which occurrences of a repeated intention a change applies to. */
  scope: {
    editTitle: "ما الذي يتغير؟",
    deleteTitle: "ما الذي يُحذف؟",
    single: "هذه المرة فقط",
    future: "هذه المرة وما بعدها",
    all: "كل المرات",
  },

  focusPlan: {
    title: "مؤقت هذه النية",
    focusMinutes: "جولة التركيز",
    focusAccessibility: "مدة جولة التركيز",
    rounds: "الجولات",
    roundsAccessibility: "عدد الجولات",
    roundsSuffix: (rounds: number) => nounAfter(rounds, "round"),
    shortBreak: "الراحة القصيرة",
    shortBreakAccessibility: "مدة الراحة القصيرة",
    longBreak: "الراحة الأخيرة",
    longBreakAccessibility: "مدة الراحة بعد آخر جولة",
    minutesSuffix: "د",
    // The argument is in minutes and the formatter wants seconds, hence the factor 60: four rounds
    // of 25 make 100 minutes, passed on as 6000.
    totalFocus: (minutes: number) =>
      `مجموع التركيز: ${formatTodayFocusDuration(minutes * 60, "nominative")}.`,
    save: "احفظ المؤقت",
    useCurrent: "استخدم إعدادات مؤقتي",
    editHint: "يفتح مؤقت هذه النية لتعديله.",
  },
  focusReplacement: {
    title: "تبديل نيتك الحالية؟",
    description: "كتبت نية أخرى للجولة القادمة. سنضع هذه مكانها.",
    confirm: "بدّلها",
    cancel: "أبقِ الحالية",
  },

  feedback: {
    completed: "أنجزت نيتك.",
    reopened: "عادت النية إلى قائمتك.",
    archived: "حُذفت النية.",
    savedUnscheduled: "حُفظت النية بدون يوم.",
    scheduledFor: (day: string) => `انتقلت النية إلى ${day}.`,
    // A single intention gets a sentence without a number; 3 would give the count after the verb.
    // A count of 0 would also take the second wording, so this belongs after a move that changed
    // something.
    movedToToday: (count: number) =>
      count === 1 ? "انتقلت النية إلى اليوم." : `انتقلت إلى اليوم ${countOf(count, "intention")}.`,
    failed: "تعذّر حفظ التغيير. حاول مجددًا.",
    undo: "تراجع",
    undone: "تراجعنا عن التغيير.",
    nothingToUndo: "لم يعد التراجع ممكنًا.",
  },

  notifications: {
    title: "نيتك تنتظرك",
    channelName: "تذكيرات النوايا",
    channelDescription: "تذكّرك بالنوايا التي خططت لها في وقتها.",
  },
};
