/*
 * Gathers the Arabic texts of the timer: its modes, settings, home screen, cycle descriptions,
 * dialogs and alert setup. Most entries are fixed strings; the functions choose a sentence by
 * round count, break length or progress and leave numbers and nouns to the shared formatters.
 * Lengths come in as minutes, except where a parameter is named seconds, and are multiplied by 60
 * where a formatter wants seconds. Two small helpers word the breaks, so that the cycle texts
 * agree with each other. There is no state, and the notification texts are attached at the end.
 */
import { countOf, nounAfter, wholeCount } from "@/core/texts/counts";
import {
  formatConfiguredVererazuDuration,
  formatTodayFocusDuration,
  studyDuration,
  timeAgo,
  twelveHourClock,
} from "@/core/texts/durations";
import { timerNotifications } from "./timerNotifications";

const modeTitles = {
  balanced: "متوازن",
  breakTheIce: "كسر الجليد",
  calm: "هادئ",
  flow: "انسجام",
  quickWin: "إنجازات سريعة",
};

/** The length after "راحة": "راحة دقيقتين". */
function breakOf(minutes: number): string {
  // The genitive is required because the length completes the word for break. Zero isn't handled
  // here, so callers with an optional break test for it first.
  return `راحة ${countOf(minutes, "minute", "genitive")}`;
}

/**
 * Arabic has a separate dual, so exactly two rounds take a different word for "between them" than
 * three or more. One round has nothing in between and must be handled before the call, as
 * readyRhythm does.
 */
function breakBetween(rounds: number, minutes: number): string {
  return `${rounds === 2 ? "بينهما" : "بينها"} ${breakOf(minutes)}`;
}

export const vererazu = {
  phases: {
    focus: "تركيز",
    shortBreak: "راحة قصيرة",
    longBreak: "راحة طويلة",
    quietTime: "تركيز مفتوح",
    openBreak: "راحة",
    focusSession: "جولة التركيز",
    shortBreakDefinite: "الراحة القصيرة",
    longBreakDefinite: "الراحة الطويلة",
  },

  modes: {
    balanced: { title: modeTitles.balanced },
    breakTheIce: { title: modeTitles.breakTheIce },
    calm: { title: modeTitles.calm },
    flow: { title: modeTitles.flow },
    quickWin: { title: modeTitles.quickWin },
    selectorSummary: (focusMinutes: number, rounds: number) =>
      `${countOf(rounds, "round")} · ${countOf(focusMinutes, "minute")}`,
  },

  settings: {
    customModeTitle: "إيقاعك الخاص",
    openTimerSummary: "المؤقت المفتوح",
    presetDescriptions: {
      icebreaker: "جولات قصيرة تخفف ثقل البداية.",
      balanced: "إيقاع ثابت يناسب معظم أيامك.",
      flow: "جولات طويلة للعمل العميق.",
      quickWins: "جولات خفيفة لمهام صغيرة.",
      calm: "ركّز بلا جولات، واسترح متى شئت.",
    },
    noLongBreak: "بدون راحة",
    noLongBreakHint: "تنتهي الجلسة مع آخر جولة.",
    units: { minute: "د" },
    timerEditor: {
      title: "إعدادات المؤقت",
      loading: "جارٍ تحميل إعدادات المؤقت…",
      backToSettings: "العودة إلى إعدادات المؤقت",
      autoStartTitle: "العودة إلى التركيز تلقائيًا بعد الراحة",
      silentLongBreakTitle: "تنتهي الراحة الأخيرة بلا صوت",
      customModeHint: "المدد التي اخترتها بنفسك.",
      focusLabel: "مدة الجولة",
      roundsLabel: "عدد الجولات",
      moreRounds: "زيادة جولة",
      fewerRounds: "إنقاص جولة",
      shortBreakLabel: "الراحة بين الجولات",
      longBreakLabel: "الراحة الأخيرة",
      openBreakLabel: "مدة الراحة",
      planLength: (minutes: number) => studyDuration(minutes),
      // The time is minutes since midnight, and the day is not worked out from it. A session that
      // ends at half past midnight tomorrow needs 30 together with isTomorrow set to true.
      planEnd: (minutesSinceMidnight: number, isTomorrow: boolean) =>
        `تنتهي ${isTomorrow ? "غدًا " : ""}عند ${twelveHourClock(minutesSinceMidnight)}`,
      noFinalBreak: "بدون راحة",
      minuteUnitFor: (minutes: number) => nounAfter(minutes, "minute"),
    },
  },

  // Joins two parts, the rounds and what follows the last one. For 25, 4, 5 and 15 it says four
  // rounds of 25 minutes each with breaks of 5 between them, then a 15-minute break after the
  // last.
  planSummary: (focusMinutes: number, rounds: number, breakMinutes: number, finalBreakMinutes: number) => {
    // A single round has no break between rounds, so breakMinutes is ignored. Its length is in the
    // genitive because it follows a preposition.
    const plan =
      rounds === 1
        ? `جولة تركيز واحدة لمدة ${formatConfiguredVererazuDuration(focusMinutes, "genitive")}`
        : `${countOf(wholeCount(rounds), "focusRound")}، كل جولة ${formatConfiguredVererazuDuration(focusMinutes)}، بينها راحة ${formatConfiguredVererazuDuration(breakMinutes)}`;
    // Zero means no final break and gets its own wording. Both versions begin with their own
    // comma, so they can be joined straight onto the plan.
    const end =
      finalBreakMinutes > 0
        ? `، وبعد آخر جولة راحة ${formatConfiguredVererazuDuration(finalBreakMinutes)}`
        : "، بدون راحة بعد آخر جولة";
    return `${plan}${end}.`;
  },
  compactSessionPlan: (focusMinutes: number, rounds: number) => {
    // Under a minute the length is shown in seconds: 0.5 becomes 30. Rounding hides floating-point
    // remainders from the multiplication. From one minute up the number is printed as it came, so
    // 1.5 stays 1.5.
    const length = focusMinutes < 1 ? `${Math.round(focusMinutes * 60)} ث` : `${focusMinutes} د`;
    // One round is written out without the multiplication sign; more rounds read as count ×
    // length.
    return rounds === 1 ? `جولة واحدة · ${length}` : `${countOf(wholeCount(rounds), "round")} × ${length}`;
  },
  // A full sentence in place of the symbols and short units of compactSessionPlan. The name comes
  // first, as finished text.
  sessionPlanAccessibility: (name: string, focusMinutes: number, rounds: number, breakMinutes: number) => {
    const plan = `${name}، ${countOf(wholeCount(rounds), "focusRound")}، ${formatConfiguredVererazuDuration(focusMinutes)} لكل جولة`;
    // The break is mentioned only when there is a second round for it to come before.
    return rounds > 1
      ? `${plan}، استراحة ${formatConfiguredVererazuDuration(breakMinutes)} بين الجولات`
      : plan;
  },

  home: {
    startFailed: "تعذّر بدء الجولة. حاول مجددًا.",
    newCycleReady: "جلسة جديدة جاهزة، ابدأ متى شئت.",
    skipPhase: (phase: string) => `تخطي ${phase}`,
    finishExtension: "إنهاء الوقت الإضافي",
    extendFocusRound: "إضافة وقت إلى الجولة",
    returnToFocus: "العودة إلى التركيز",
    // The Arabic "and" is written onto the following word, so there must be no space before the
    // inserted break text.
    openSessionPlan: (mode: string, breakMinutes: number) =>
      `${mode} · تركيز مفتوح و${breakOf(breakMinutes)}`,
    controls: {
      start: "ابدأ التركيز",
      pause: "إيقاف مؤقت",
      resume: "متابعة",
    },
    focusMode: {
      chooseSound: "اختيار صوت للتركيز",
      manageSound: "التحكم في الصوت",
      endSession: "إنهاء الجلسة",
      introHint: "المس الشاشة لتظهر أدوات الجلسة",
      showControls: "إظهار أدوات الجلسة",
      hideControls: "إخفاء أدوات الجلسة",
      breakEnded: "انتهت الراحة",
      nextRoundReady: (round: number, total: number) => `الجولة ${round} من ${total} جاهزة`,
      paused: "إيقاف مؤقت",
      // Here the round is the one already finished, whereas nextRoundReady above takes the one
      // still to come.
      breakRound: (round: number, total: number) => `بعد الجولة ${round} من ${total}`,
      roundCompact: (round: number, total: number) => `الجولة ${round} من ${total}`,
      restoreMode: "افتح شاشة التركيز.",
      restoreReadyRound: (round: number) => `افتح شاشة التركيز، الجولة ${round} جاهزة.`,
      restoreBreak: (time: string) => `راحة، ${time}. افتح شاشة التركيز.`,
      restoreSession: (time: string) => `جلسة تركيز، ${time}. افتح شاشة التركيز.`,
      hideSessionCard: "إخفاء بطاقة الجلسة",
      startNextRound: (round: number) => `ابدأ الجولة ${round}`,
    },
    sessionActions: {
      finishForNow: "الاكتفاء بهذا القدر",
      skipFocus: "تخطي جولة التركيز",
      skipBreak: "تخطي الراحة",
      returnToFocus: "العودة إلى التركيز الآن",
      takeBreak: "أخذ راحة",
      takeBreakHint: "تختار مدة الراحة قبل أن تبدأ.",
      endAndSave: "إنهاء الجلسة وحفظ وقتها",
      endAndSaveHint: "نسألك أولًا قبل إنهاء الجلسة.",
    },
    /** Under the icons of the session's toolbar, where a word or two have room. */
    sessionToolbar: {
      skipFocus: "إلى الراحة",
      skipBreak: "إلى التركيز",
      takeBreak: "راحة",
      end: "إنهاء",
      finish: "أكتفي الآن",
      restore: "شاشة التركيز",
      tools: "الأدوات",
    },
    controlSheet: {
      open: "جلستك",
      openAccessibility: "فتح لوحة الجلسة",
      openHint: "الأجواء والصوت والحماية، وتقدّم يومك.",
      title: "جلستك ويومك",
      close: "إغلاق لوحة الجلسة",
      session: "هذه الجلسة",
      today: "اليوم",
      extensionHint: "دقائق أخرى قبل الراحة",
      thoughtsHint: "أفكار تركتها لما بعد التركيز",
    },
    openBreakSheet: {
      title: "وقت الراحة",
      // Takes seconds and passes them on without rounding, unlike the helpers of the statistics
      // texts.
      focused: (seconds: number) => `ركّزت ${formatTodayFocusDuration(seconds)}.`,
      close: "إغلاق نافذة الراحة",
      durationLabel: "مدة الراحة",
      minutes: (minutes: number) => `${minutes} د`,
      // Spells out the minutes that the visible label shortens to a single letter, and says in
      // words that a length is the suggested one.
      minutesAccessibility: (minutes: number, isSuggested: boolean) =>
        isSuggested ? `${countOf(minutes, "minute")}، المدة المقترحة` : countOf(minutes, "minute"),
      suggested: "مقترحة",
      start: "ابدأ الراحة",
    },
  },

  timerDial: {
    label: "مدة جولة التركيز",
    increment: "زيادة المدة",
    decrement: "تقليل المدة",
    value: (minutes: number, maximum: number) =>
      `${countOf(minutes, "minute")}، والحد الأقصى ${countOf(maximum, "minute")}`,
  },

  cycle: {
    // Describes the cycle before it starts. The test for a single round comes first because
    // breakBetween has no wording for it. Two rounds with a 5-minute break take the dual form,
    // four rounds the plural.
    readyRhythm: (totalRounds: number, shortBreakMinutes: number) =>
      totalRounds === 1
        ? "جولة واحدة"
        : `${countOf(totalRounds, "round")}، ${breakBetween(totalRounds, shortBreakMinutes)}`,
    breakBetween,
    // For rounds with a short break after them. The last round belongs to finalRoundRhythm, since
    // what follows it may be a long break or the end.
    focusRhythm: (round: number, totalRounds: number, shortBreakMinutes: number) =>
      `الجولة ${round} من ${totalRounds}، ثم ${breakOf(shortBreakMinutes)}`,
    finalRoundRhythm: (round: number, totalRounds: number, longBreakMinutes: number) => {
      // In a cycle of one round, numbering it "1 of 1" would say nothing, so it is just called one
      // round.
      const name = totalRounds === 1 ? "جولة واحدة" : `الجولة ${round} من ${totalRounds}`;
      // Without a long break the session ends after this round, and the text says so instead of
      // naming a break of zero minutes.
      return longBreakMinutes > 0 ? `${name}، ثم ${breakOf(longBreakMinutes)}` : `${name}، ثم تنتهي الجلسة`;
    },
    shortBreakRhythm: (round: number, totalRounds: number) =>
      `راحة قصيرة بعد الجولة ${round} من ${totalRounds}`,
    // Has no branch for zero, so it fits only cycles that do have a long break.
    longBreakRhythm: (minutes: number) => `اكتملت الجولات، ولك ${breakOf(minutes)}`,
    dotsCaption: {
      focus: (shortBreakMinutes: number) => `ثم ${breakOf(shortBreakMinutes)}`,
      // Makes the same choice as finalRoundRhythm, without the round's name. A change to when a
      // long break counts as present has to be made in both.
      finalRound: (longBreakMinutes: number) =>
        longBreakMinutes > 0 ? `ثم ${breakOf(longBreakMinutes)}` : "ثم تنتهي الجلسة",
      // Expects the number of the coming round. Nothing is added here, so passing the round just
      // finished would announce the wrong one.
      shortBreak: (nextRound: number) => `ثم الجولة ${nextRound}`,
    },
    rhythmAccessibility: (rhythm: string, time: string) => `${rhythm}، ${time}`,
    // For one minute or more; the string below covers the rest, and the caller chooses between
    // them.
    minutes: (minutes: number) => `متبقٍ ${countOf(minutes, "minute")}`,
    lessThanMinute: "متبقٍ أقل من دقيقة",
  },

  cycleCelebration: {
    focusTimeLabel: "وقت التركيز",
    breakStarted: "بدأت راحتك الطويلة",
    remainingBreak: (time: string) => `متبقٍ من راحتك ${time}`,
    continueBreak: "إلى الراحة",
    continueWithoutBreak: "متابعة",
    extendFocus: "تابع التركيز",
    startNewCycle: "ابدأ جلسة جديدة",
    skipBreak: "تخطَّ الراحة",
    // The formatter wants seconds, so 25 minutes are passed as 1500. With no focus time the
    // sentence closes without a duration instead of reporting zero.
    completedNotice: (focusMinutes: number) =>
      focusMinutes > 0
        ? `اكتملت جلستك، وركّزت فيها ${formatTodayFocusDuration(focusMinutes * 60)}.`
        : "اكتملت جلستك.",
  },

  focusExtension: {
    title: "وقت إضافي",
    description: "اكتملت جولتك. كم تضيف إليها؟",
    runningDescription: "جولتك جارية. كم تضيف إليها؟",
    option: (minutes: number) => `+${minutes} د`,
    // Genitive because the length completes the noun before it, while the toast below puts the
    // length after a colon and uses the default form.
    optionAccessibility: (minutes: number) => `إضافة ${countOf(minutes, "minute", "genitive")}`,
  },
  focusExtensionToast: {
    added: (minutes: number) => `أُضيف إلى جولتك: ${countOf(minutes, "minute")}.`,
  },
  /** In a break, where no intention is named. */
  restMessage: {
    shortBreak: "ارتح قليلًا، فجولتك التالية تنتظرك.",
    longBreak: "أتممت جولاتك، فخذ راحتك.",
  },

  skipToast: {
    toFocus: "تخطيت الراحة، وعدت إلى التركيز.",
    toReadyRound: "تخطيت الراحة، وجولتك التالية جاهزة.",
    toBreak: "تخطيت الجولة، وبدأت راحتك.",
    undo: "تراجع",
  },

  stopDialog: {
    title: "إنهاء الجلسة الآن؟",
    // Completed is a count and current is a round number. With 2, 3 and 4 the text says two of
    // four rounds are done and the third is running.
    roundsDone: (completed: number, current: number, total: number) => {
      // With nothing completed there is no count to word, so only the position in the cycle is
      // given.
      if (completed === 0) return `أنت في الجولة ${current} من ${total}.`;
      // In a break the current round is the one just completed.
      const underway = current > completed ? `، وأنت في الجولة ${current}` : "";
      // The count is the object of the verb, hence the accusative. In the break after round 2 both
      // numbers are 2, underway is empty and only the completed part remains.
      return `أكملت ${countOf(completed, "round", "accusative")} من ${total}${underway}.`;
    },
    // Converts minutes to the seconds the formatter takes, and asks for the nominative because the
    // duration stands after a colon and not after a verb.
    savedMinutes: (minutes: number) =>
      `محفوظ لك من وقت التركيز: ${formatTodayFocusDuration(minutes * 60, "nominative")}.`,
    consequenceFocus: "إن أنهيتها الآن فلن تكتمل هذه الجولة.",
    consequenceOpen: "إن أنهيتها الآن نحفظ وقت تركيزك حتى هذه اللحظة.",
    consequenceBreak: "إن أنهيتها الآن تتوقف الجلسة قبل جولتها القادمة.",
    consequenceCycleDone: "أكملت جولاتك كلها، ولم يبقَ إلا الراحة.",
    continue: "أكمل الجلسة",
    continueBreak: "أكمل الراحة",
    withdraw: "أنهِ الجلسة",
  },

  missedEnd: {
    // Takes how many minutes ago the session ended, not the time of day it ended at.
    title: (minutes: number) => `انتهت جلستك ${timeAgo(minutes)}`,
    body: "تنبيهات المؤقت متوقفة، فلم يصلك شيء عند النهاية. هل تفعّلها للمرات القادمة؟",
    accept: "فعّل التنبيهات",
    decline: "ليس الآن",
  },

  alertSetup: {
    title: "أنبّهك حين تنتهي الجولة؟",
    assuredAction: "نعم، نبّهني",
    assuredDescription: "يرنّ بصوت المنبّه حتى والتطبيق مغلق.",
    standardAction: "إشعار عادي",
    standardDescription: "يتبع صوت هاتفك، وقد يتأخر قليلًا.",
    offAction: "ابدأ بلا تنبيه",
    keepOffAction: "أبقِ التنبيهات متوقفة",
    status: {
      off: "التنبيهات متوقفة",
      notifications: "الإشعارات ممنوعة",
      alarmPermission: "المنبّه يحتاج إلى إذنك",
      alarmVolume: "صوت المنبّه مكتوم",
      hint: "يفتح إعداد تنبيهات المؤقت.",
    },
    repair: {
      notifications: {
        title: "الإشعارات ممنوعة",
        body: "اسمح بإشعارات أوستريل لتعرف متى تنتهي جولتك.",
        fix: "اسمح بالإشعارات",
        fallback: "ابدأ بلا تنبيه",
        started: "بدأت جولتك بلا تنبيه.",
      },
      alarmPermission: {
        title: "المنبّه يحتاج إلى إذنك",
        body: "اسمح لأوستريل بضبط المنبّهات لتصلك نهاية الجولة في موعدها.",
        fix: "اسمح بالمنبّهات",
        fallback: "ابدأ بإشعار عادي",
        started: "بدأت جولتك، وتنبيهها إشعار عادي.",
      },
      alarmVolume: {
        title: "صوت المنبّه مكتوم",
        body: "ارفع صوت المنبّه في هاتفك لتسمع نهاية الجولة.",
        fix: "افتح إعدادات الصوت",
        fallback: "ابدأ بإشعار عادي",
        started: "بدأت جولتك بإشعار عادي، فصوت المنبّه مكتوم.",
      },
      notNow: "ليس الآن",
      undo: "تراجع",
    },
  },

  notifications: timerNotifications,
};
