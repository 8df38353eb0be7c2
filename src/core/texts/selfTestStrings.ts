/*
 * Holds the Arabic wording for ready tests, quick tests and the deck of mistakes, grouped by
 * screen area and gathered into one exported object at the end. Labels that other sentences quote
 * are constants at the top, so a button and the text that mentions it can't drift apart. Small
 * helpers word counts, remaining time and positions, and the groups either call them or expose
 * them directly under their own keys. Scores and percentages arrive already worked out and are
 * only put into sentences here.
 */
import { common } from "./app/common";
import { wylaControls } from "./app/wylaNames";
import { gregorianMonths } from "./calendar";
import { cardNames } from "./cards/cardNames";
import { countOf, countUpToTen, type GrammaticalCase } from "./counts";

/**
 * This label is on the start button, in the hint for a timed test and quoted in the introduction's
 * first line. Changing it here changes all three.
 */
const startTimed = "ابدأ المحاكاة";
/**
 * Quoted inside the introduction and the progress hint, and exposed as the label itself through
 * the run group.
 */
const overview = "كل الأسئلة";
/**
 * The connection error tells the user to press the button by this name, so both read the same
 * constant.
 */
const explainAgain = "اشرح بطريقة أخرى";
const reviewExplanations = "راجع الشرح";

/**
 * The case matters where the mistakes are the object of a verb, as in saveScope, which asks for
 * the accusative. Callers that use the phrase by itself leave it out.
 */
function mistakes(count: number, grammaticalCase?: GrammaticalCase): string {
  return countUpToTen(count, "mistake", grammaticalCase);
}

/** "بقيت دقيقتان", "بقي 5 دقائق". */
function timeLeft(minutes: number): string {
  // Catches zero and negative values too, so the rounding below yields at least 1.
  if (minutes < 1) return "بقي أقل من دقيقة";
  // Rounds down, so the text doesn't promise more time than is left: 5.7 minutes read as 5.
  const whole = Math.floor(minutes);
  // For one and two minutes the feminine noun itself follows the verb, which takes the feminine;
  // from three on the numeral comes first and the verb stays masculine.
  return `${whole <= 2 ? "بقيت" : "بقي"} ${countOf(whole, "minute")}`;
}

function stoppedAt(question: number, total: number): string {
  return `توقفت عند السؤال ${question} من ${total}`;
}

/**
 * Needs a real number of minutes. A test without a time limit uses stoppedAt alone, as the hub's
 * two status entries show.
 */
function stoppedWithTimeLeft(question: number, total: number, minutesLeft: number): string {
  return `${stoppedAt(question, total)} · ${timeLeft(minutesLeft)}`;
}

function questionOf(question: number, total: number): string {
  return `السؤال ${question} من ${total}`;
}

/** One of three wordings, for a thing, for two and for more. */
function forCount(count: number, one: string, two: string, more: string): string {
  // Zero gets the wording for more, so callers for which zero means something else deal with it
  // first, as flaggedSentence does.
  return count === 1 ? one : count === 2 ? two : more;
}

function unansweredSentence(unanswered: number, minutesLeft: number | null): string {
  // With everything answered the remaining time isn't mentioned, whatever minutesLeft holds.
  if (unanswered === 0) return "أجبت عن كل الأسئلة.";
  // Null means there is no time limit, and 0 is left out in the same way. The minutes aren't
  // rounded here as they are in timeLeft, so they should arrive whole.
  const time = minutesLeft ? `، و${countOf(minutesLeft, "minute")}` : "";
  return `بقي ${countOf(unanswered, "question")} بلا جواب${time}.`;
}

function flaggedSentence(flagged: number): string {
  // The empty string stands for nothing to say; finishBody filters it out.
  if (flagged === 0) return "";
  // The pronoun refers back to the flagged questions and must agree with their number: one, two or
  // more.
  const them = forCount(flagged, "إليه", "إليهما", "إليها");
  return `وعلّمت ${countOf(flagged, "question", "accusative")} لترجع ${them}.`;
}

const row = {
  tests: "نماذج جاهزة بتصحيح وشرح · واختبار مع وايلا",
  quick: "اختبار سريع من بطاقاتك مع وايلا",
  progress: (done: number, total: number, average: number) =>
    `أنهيت ${done} من ${total} · متوسطك ${average}%`,
  lastResult: (percent: number) => `آخر نتيجة ${percent}%`,
  pausedQuick: (question: number, total: number) => `لم تُكمل اختبارك · ${questionOf(question, total)}`,
  pausedTimed: stoppedWithTimeLeft,
  /** `needed` is always 10. */
  needCards: (studied: number, needed: number) => `يجهّزه وايلا بعد ${needed} بطاقات\nدرست ${studied} حتى الآن`,
  hintChapter: (chapter: string) => `أنهيت «${chapter}»، جرّب نموذجه الآن`,
  hintWeek: "أسبوع من الدراسة بلا اختبار، جرّب نفسك الآن",
  hintTimed: "اقترب امتحانك، جرّب محاكاة بوقت",
  dismiss: "إخفاء الاقتراح",
  // The kind decides first, and hasTests counts only for kinds other than "chapter" and "timed".
  // An unknown kind therefore still gets a usable label: choosing a ready test if there are any,
  // otherwise a quick test.
  hintAction: (kind: string, hasTests: boolean) => {
    if (kind === "chapter") return "جرّب نموذج الفصل";
    if (kind === "timed") return startTimed;
    return hasTests ? "اختر نموذجًا" : "ابدأ اختبارًا سريعًا";
  },
  resumeTitle: "اختبار غير مكتمل",
  // Only null leaves out the time, so 0 minutes still read as less than a minute. The no-break
  // space holds the dot to the question counter, so a wrapped line can't begin with the dot.
  resumeLine: (question: number, total: number, minutesLeft: number | null) =>
    `سؤال ${question}/${total}${minutesLeft === null ? "" : `\u00A0· ${timeLeft(minutesLeft)}`}`,
  resume: "أكمل",
};

const hub = {
  readyTests: "نماذج جاهزة",
  quick: "اختبار سريع مع وايلا",
  quickCaption: "وايلا يكتب أسئلة جديدة بفكرة البطاقات التي درستها، لا بنصّها.",
  drill: (questions: number) => `تدريب قصير · ${countOf(questions, "question")}`,
  timed: (questions: number, minutes: number) =>
    `محاكاة بوقت · ${countOf(questions, "question")} · ${countOf(minutes, "minute")}`,
  statusNew: "لم تبدأه بعد",
  statusStopped: stoppedAt,
  statusStoppedTimed: stoppedWithTimeLeft,
  statusDone: (percent: number) => `نتيجتك ${percent}% · ${reviewExplanations}`,
  // The arguments run in order of time but the sentence starts with the latest score: 60 and 80
  // give "نتيجتك 80% · كانت 60%".
  statusDoneTwice: (first: number, last: number) =>
    `نتيجتك ${last}% · كانت ${first}% · ${reviewExplanations}`,
  statusResume: (question: number) => `تعيده الآن · السؤال ${question}`,
  studiedOf: (studied: number, total: number) => `درست ${studied} من ${total}`,
  needMore: (cards: number) => `بقي لك ${countOf(cards, "card")}، ثم يجهّز لك وايلا اختبارًا منها.`,
  studySubject: (subject: string) => `ادرس بطاقات ${subject}`,
  studyFree: "ادرس بطاقاتك",
  length: "عدد الأسئلة",
  start: "ابدأ الاختبار السريع",
  resumeQuick: (question: number, total: number) => `أكمل اختبارك · ${questionOf(question, total)}`,
  newQuick: "ابدأ اختبارًا جديدًا",
  working: "وايلا يجهّز أسئلتك…",
  issues: {
    dailyCap: "استفدت كثيرًا من وايلا اليوم، يتجدد غدًا، وتستطيع متابعة المراجعة والنماذج الجاهزة.",
    usageOut: `لم يبقَ لك استخدام من وايلا الآن. راجع «${wylaControls.usage}» لتكمل.`,
    busy: "وايلا مشغول قليلًا الآن. حاول بعد لحظات، ولن يُحسب الاختبار مرتين.",
    connection: "انقطع الاتصال قبل أن تصل أسئلتك. حاول مجددًا، ولن يُحسب الاختبار مرتين.",
    failed: "لم يتمكن وايلا من تجهيز أسئلتك هذه المرة، ولم يُحسب عليك شيء. حاول مجددًا.",
    expired: "انتهت مهلة اختبارك السابق. ابدأ اختبارًا جديدًا.",
    unavailable: "الاختبار السريع غير متاح الآن. حاول لاحقًا.",
    update: "حدّث التطبيق لتستعمل الاختبار السريع.",
    /** Whoever cancels needs no message. */
    cancelled: "",
  },
  retry: "حاول مجددًا",
  recentQuick: "آخر اختباراتك السريعة",
  quickTitle: (questions: number) => `اختبار سريع · ${countOf(questions, "question")}`,
  /** `month` counts from 1. */
  historyDay: (daysAgo: number, day: number, month: number, year?: number | null) => {
    // Includes negative values, so a date that lies ahead of the device's day reads as today.
    if (daysAgo <= 0) return "اليوم";
    if (daysAgo === 1) return "أمس";
    // Months count from 1 and the array from 0, so month 3 reads index 2. The year is added only
    // when one is given, and the caller decides when a date needs it.
    return `${day} ${gregorianMonths[month - 1]}${year ? ` ${year}` : ""}`;
  },
  historyScore: (right: number, total: number, percent: number) => `${right} من ${total} (${percent}%)`,
  historyLine: (day: string, state: string) => `${day} · ${state}`,
  reviewSuffix: reviewExplanations,
  loadFailed: "تعذّر تحميل النماذج الآن، وتعمل النماذج المحفوظة على هاتفك دون اتصال.",
};

const run = {
  progress: questionOf,
  passage: "نص القراءة",
  // The flag changes only the name of the shared material, data or reading text; the range of
  // questions is the same in both.
  passageFor: (first: number, last: number, isData: boolean) =>
    isData ? `معطيات الأسئلة من ${first} إلى ${last}` : `نص القراءة للأسئلة من ${first} إلى ${last}`,
  intro: {
    kind: (questions: number, minutes: number) =>
      `${countOf(questions, "question")} · ${countOf(minutes, "minute")} · مثل الامتحان`,
    lines: [
      `الوقت يبدأ حين تضغط «${startTimed}».`,
      `علّم أي سؤال وارجع إليه من «${overview}».`,
      "حين ينتهي الوقت يُسلَّم الاختبار وحده.",
    ],
    start: startTimed,
    later: "لاحقًا",
  },
  progressHint: `يعرض ${overview} لتنتقل بينها.`,
  overviewKey: "الملوّن: أجبت عنه · النقطة: علّمته لترجع إليه",
  skip: "تخطَّ",
  next: "التالي",
  previous: "السابق",
  flag: "علّمه لأرجع إليه",
  unflag: "معلَّم ✓",
  unflagLabel: "إزالة العلامة",
  flagged: "معلَّم",
  finish: "سلّم الاختبار",
  finishTitle: "تسليم الاختبار؟",
  // Filtering before the join means that without flagged questions there is no trailing space.
  // With nothing unanswered and nothing flagged, the body is the single sentence that all
  // questions are answered.
  finishBody: (unanswered: number, flagged: number, minutesLeft: number | null) =>
    [unansweredSentence(unanswered, minutesLeft), flaggedSentence(flagged)].filter(Boolean).join(" "),
  keepGoing: "ليس بعد",
  keepAnswering: "أكمل الإجابة",
  finishNow: "سلّمه الآن",
  timeLeft: (clock: string) => `الوقت المتبقي ${clock}`,
  timeUp: "انتهى الوقت، وسُلّم الاختبار.",
  overview,
  // Puts into words what the grid shows by colour and dot. Whether the question is answered is
  // said either way, while the flag is mentioned only when it is set.
  questionNumber: (number: number, isAnswered: boolean, isFlagged: boolean) =>
    `السؤال ${number}${isAnswered ? "، مجاب" : "، بلا جواب"}${isFlagged ? "، معلَّم" : ""}`,
  reportMore: "خيارات السؤال",
  reportMenu: "أبلغ عن خطأ في السؤال",
  reportTitle: "ما الخطأ في هذا السؤال؟",
  reasons: {
    answer: "الإجابة المعتمدة خاطئة",
    unclear: "السؤال غير واضح",
    typo: "خطأ في الكتابة",
    other: "شيء آخر",
  },
  reportNote: "أضف توضيحًا (اختياري)",
  reportSend: "أرسل البلاغ",
  reportSent: "وصلنا بلاغك، شكرًا لك.",
  reportFailed: "تعذّر إرسال البلاغ. حاول مجددًا.",
  failed: {
    connection: "لا اتصال، ولم يُحفظ هذا النموذج على هاتفك بعد. افتحه مرة واحدة مع اتصال، ثم يعمل دونه.",
    region: "هذا النموذج غير متاح لك حاليًا.",
    missing: "لم يعد هذا النموذج متاحًا.",
    server: "تعذّر فتح النموذج. حاول مجددًا بعد قليل.",
  },
  retry: common.retry,
  exit: "الخروج من الاختبار",
  backToResult: "العودة إلى النتيجة",
  saved: "يُحفظ تقدّمك تلقائيًا",
};

const answer = {
  whyNot: "لماذا ليس هذا الجواب؟",
  ask: explainAgain,
  asking: "وايلا يشرحه بطريقة أخرى…",
  issues: {
    unavailable: "شرح وايلا غير متاح الآن. حاول لاحقًا.",
    update: "حدّث التطبيق لتطلب شرح وايلا.",
    connection: `انقطع الاتصال قبل أن يصل الشرح. اضغط «${explainAgain}» مجددًا، ولن يُحسب مرتين.`,
    failed: "لم يكتمل الشرح، ولم يُخصم شيء. حاول مجددًا.",
  },
};

const results = {
  title: "نتيجتك",
  scoreWords: (right: number, total: number) => `أصبت في ${right} من ${total}`,
  percent: (value: number) => `${value}%`,
  firstLast: (percent: number) => `أول محاولة ${percent}%`,
  sameDay: "أعدته اليوم نفسه، فقد تتذكر الأجوبة لا الفكرة. أعده بعد أيام لقياس أصدق.",
  partial: (answered: number, total: number) => `أجبت عن ${answered} من ${total}`,
  band: {
    low: "بداية جيدة. أخطاؤك هنا هي أسرع طريق لرفع علامتك.",
    middle: "قريب. ثبّت هذه الأخطاء وتقفز علامتك.",
    high: "ممتاز. أنت جاهز لهذا الجزء.",
  },
  // The number stands in brackets after a fixed plural, which spares the label any agreement with
  // it.
  showAllMistakes: (count: number) => `اعرض كل أخطائك (${count})`,
  inMistakes: `في «${cardNames.mistakes}»`,
  retryMistakes: "أعد ما أخطأت فيه",
  retryAll: "أعد الاختبار كله",
  reviewAll: (count: number) => `عرض كل الأسئلة (${count})`,
  mistakesLabel: "أسئلة أخطأت فيها",
  // The part about wrong answers drops out at zero and takes the separator with it: 0 wrong and 2
  // unanswered give just "سؤالان بلا جواب". From three on, the unanswered are a bare number.
  missedSplit: (wrong: number, unanswered: number) =>
    [
      wrong > 0 ? mistakes(wrong) : "",
      forCount(unanswered, "سؤال بلا جواب", "سؤالان بلا جواب", `${unanswered} بلا جواب`),
    ]
      .filter(Boolean)
      .join(" · "),
  saveScope: (wrong: number, unanswered: number, hasMoreInList: boolean) => {
    // The count is of unanswered questions that the save takes in, not of those in the test: at
    // zero the sentence still points to unanswered ones in the list. hasMoreInList plays no part
    // in this branch.
    if (unanswered === 0) {
      return `يشمل ${mistakes(wrong, "accusative")} فقط. وتختار ما تريد من الأسئلة بلا جواب في القائمة.`;
    }
    // The "و" at the end attaches to the count that follows, so it has to vanish together with the
    // wrong answers. Both counts are objects of the same verb and take the accusative.
    const wrongPart = wrong > 0 ? `${mistakes(wrong, "accusative")} و` : "";
    const rest = hasMoreInList ? "، وتختار الباقي في القائمة" : "";
    return `يشمل ${wrongPart}${countOf(unanswered, "question", "accusative")} بلا جواب${rest}.`;
  },
  chooseLabel: `اختر ما تحفظه في «${cardNames.mistakes}»`,
  saveMistakes: (count: number) => `احفظ في ${cardNames.mistakes} (${count})`,
  // The count isn't shown. It only selects the pronoun and verb forms for one, two or more
  // questions, and the two choices below must stay in step or the halves of the sentence would
  // disagree. A missing or empty place is simply left out.
  saved: (count: number, place?: string | null) => {
    const kept = forCount(count, "حفظناه", "حفظناهما", "حفظناها");
    const returns = forCount(count, "ويعود إليك حتى يثبت", "ويعودان إليك حتى يثبتا", "وتعود إليك حتى تثبت");
    return `${kept} في «${cardNames.mistakes}»${place ? ` في ${place}` : ""}، ${returns}.`;
  },
  reviewSaved: "راجعها الآن",
  savedNone: `هذه الأسئلة في «${cardNames.mistakes}» من قبل.`,
  saveFailed: "تعذّر الحفظ. حاول مجددًا.",
  skipped: "بلا جواب",
  wrongMark: "أخطأت فيه",
  questionLabel: (number: number) => `السؤال ${number}`,
  rightMark: "✓ أصبت",
  missedMark: "✗ أخطأت",
  pickedLabel: "جوابك",
  rightLabel: "الجواب الصحيح",
  reportLink: "أبلغ عن خطأ",
  noMistakes: "لا أخطاء هذه المرة. أحسنت!",
  done: common.done,
  // Carries the question's own text, so that each checkbox in the list has a distinct label rather
  // than the same deck name.
  select: (question: string) => `احفظ في ${cardNames.mistakes}: ${question}`,
};

const mistakesDeck = {
  rightAnswer: (text: string) => `الصحيح: ${text}`,
  youChose: (text: string) => `اخترتَ: ${text}`,
  needsWork: (count: number) => `${count} تحتاج تثبيتًا`,
  mastered: (count: number) => `${count} أتقنتها ✓`,
  needsWorkLabel: "تحتاج تثبيتًا",
  masteredLabel: "أتقنتها",
  photograph: "صوّر خطأً جديدًا",
  photographFirst: "صوّر خطأً",
  nextTest: "النموذج التالي",
  resumeTest: "أكمل اختبارك",
  inviteLine: `احفظ أخطاء «${cardNames.selfTest}» هنا مجانًا، أو صوّر خطأً من امتحان تجريبي أو واجب مع وايلا`,
  emptyLine: `هنا تُجمع الأسئلة التي أخطأت فيها لتراجعها حتى تتقنها. احفظها من نتيجة «${cardNames.selfTest}» مجانًا، أو صوّر خطأً من امتحان أو واجب مع وايلا.`,
  review: (count: number) => `راجع أخطاءك (${count})`,
  // The total is worded with its noun, while today's share refers back to it and needs just a
  // number: 1 and 2 as words, anything else as digits.
  todayPart: (total: number, today: number) =>
    `${mistakes(total)}، نراجع ${forCount(today, "واحدًا", "اثنين", `${today}`)} منها اليوم`,
  // Counts what is left as cards of the subject, not as mistakes, since today's mistakes are
  // finished by then.
  doneSubjectLeft: (subject: string, count: number) =>
    `أنهيت أخطاء اليوم. باقي ${countOf(count, "card")} في ${subject}`,
  continueSubject: (subject: string, count: number) => `أكمل ${subject} (${count})`,
};

/** Ready tests, quick tests from the user's own cards, and the deck of mistakes. */
export const selfTestStrings = {
  title: cardNames.selfTest,
  titleWithTests: "نماذج واختبارات",
  back: common.back,
  /** The letters of the first to the sixth option. */
  optionLetters: ["أ", "ب", "ج", "د", "هـ", "و"],
  row,
  hub,
  run,
  answer,
  results,
  mistakes: mistakesDeck,
  first: {
    // The test's title is quoted as given, so the caller needs one at hand; quickLine beside it
    // names no test.
    line: (test: string) => `جاهز لأول اختبار؟ جرّب «${test}».`,
    quickLine: "جاهز لأول اختبار؟ يجهّز لك وايلا اختبارًا سريعًا من بطاقاتك.",
    action: "جرّبه الآن",
  },
};
