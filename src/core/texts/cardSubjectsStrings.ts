/*
 * Words the study of cards by subject and exam: switching between subjects, today's workload, exam
 * dates, daily pace, adding and moving cards, archiving and restoring. Helpers above the exported
 * object handle number agreement, rough times and finish dates, and its members call them. Counted
 * nouns come from `countOf` or `nounAfter`, while adjectives are matched to the number here. Names
 * shown in several places are constants, so a sentence quoting a label follows it when it changes.
 * Nothing is stored, and callers supply counts, days and names.
 */
import { gregorianMonths } from "./calendar";
import { cardNames } from "./cards/cardNames";
import { examHorizon } from "./cards/examHorizon";
import { newCards } from "./cards/phrases";
import { countOf, nounAfter } from "./counts";
import { studyDuration } from "./durations";

/**
 * This name and the constants after it are used both as labels of their own and inside longer
 * texts. This one also appears in `spread`, `deleteBody` and the guide, so rewording it must leave
 * those sentences readable.
 */
const free = "دراسة حرة";
const all = "كل المواد";
const studyingNow = "تدرسها الآن";
/**
 * Also forms the heading in `finishedShow` and is quoted in `archiveBody`, which sends the user to
 * this list by name.
 */
const finishedLabel = "مواد وامتحانات أنهيتها";
const notStarted = "لم تبدأ بعد";
const addCards = "أضف بطاقات";

/** The noun beside a figure that is drawn apart: "بطاقتان", "بطاقات", "بطاقة". */
function cardsNoun(count: number): string {
  // For two, `countOf` gives the dual, a word that already contains the number. Other counts need
  // the bare noun, because the figure is drawn by someone else.
  return count === 2 ? countOf(2, "card") : nounAfter(count, "card");
}

/**
 * Shared by `dateLine` and `rowDays`, which treat the nearest days themselves before they come
 * here.
 */
function daysLeft(days: number): string {
  return `باقي ${countOf(days, "day")}`;
}

/** A rough time reads better in steps of five minutes, and of a quarter once it passes an hour. */
function roundedStudyMinutes(minutes: number): number {
  // Below an hour, 8 becomes 10 and 58 becomes 60, and the floor of 5 keeps 0 to 2 minutes from
  // showing as nothing. From an hour on, 62 becomes 60 and 68 becomes 75.
  return minutes >= 60
    ? Math.max(60, Math.round(minutes / 15) * 15)
    : Math.max(5, Math.round(minutes / 5) * 5);
}

/**
 * The wording grows vaguer with distance, and `month` and `year` matter only from 14 days on.
 * `month` counts from 0, so 20 days with month 2 gives "في مارس".
 */
function finishTime(days: number, month: number, year?: number | null): string {
  // Zero and negative values also land here, so a plan that ends today still reads as tomorrow.
  if (days <= 1) return "غدًا";
  if (days < 14) return `خلال ${countOf(days, "day", "genitive")}`;
  // The year is added only when one is given. Null, undefined and 0 leave the month alone.
  return `في ${gregorianMonths[month]}${year ? ` ${year}` : ""}`;
}

/**
 * The short form stands by itself and also opens the longer `coverage` sentence, so its ending
 * must allow more text after it.
 */
function coverageShort(added: number, total: number): string {
  return `أضفت ${countOf(added, "deck", "accusative")} من ${total} جاهزة لامتحانك`;
}

/** Subjects and exams, the day's study of each, and the dialogs that add and move cards. */
export const cardSubjectsStrings = {
  free,
  mistakes: cardNames.mistakes,
  // Puts the subject's name after the common name for mistakes, so that such decks of different
  // subjects can be told apart.
  mistakesDeckTitle: (subject: string) => `${cardNames.mistakes} — ${subject}`,
  all,
  switcher: "موادك وامتحاناتك",
  chooseScope: "اختر ما تراجعه",
  addScope: "أضف امتحانًا أو مادة",
  // Null, undefined, an empty text and the number 0 leave the name alone. The text "0" counts as a
  // value and would be read out.
  scopeLabel: (name: string, today?: number | string | null) => (today ? `${name}، ${today} اليوم` : name),
  headerLabel: (name: string) => `بطاقات، ${name}`,
  ownSubject: (name: string) => `${name} (خاصة)`,

  // Only tomorrow has its own wording here. The exam day itself has the separate text `examToday`,
  // so choose that for 0 before calling this.
  dateLine: (days: number) => (days === 1 ? "امتحانك غدًا" : daysLeft(days)),
  examToday: "اليوم يوم امتحانك، بالتوفيق!",
  setDate: "حدّد موعد امتحانك",
  setDateHorizon: (horizon: string) => `امتحانك ${examHorizon(horizon)} تقريبًا · حدّد اليوم`,
  editDate: "تعديل الموعد",

  todayWords: (count: number) => `${cardsNoun(count)} لليوم`,
  // The adjective follows the count: dual for exactly 2, feminine singular for the rest. The
  // figure is left out, as in `todayWords`.
  freshWords: (count: number) => `${count === 2 ? "جديدتان" : "جديدة"} لليوم`,
  lastReviewWords: "للمراجعة الأخيرة قبل الامتحان",
  leftWords: (count: number) => `${count === 2 ? "متبقّيتان" : "متبقّية"} لليوم`,
  backSoonWords: "تعود بعد قليل",
  // Joins a figure with words such as those from `todayWords` or `leftWords`. Pass the same count
  // to both, since the words are inflected for it.
  metric: (value: number | string, words: string) => `${value} ${words}`,
  doneToday: (done: number | string) => `أنجزت ${done} اليوم`,
  spread: (subjects: number, withFree: boolean): string | null => {
    // A spread is worth naming only with at least two places. One subject plus free study
    // qualifies, one subject alone does not, and no subjects gives null even when free study has
    // cards. Callers must handle the null.
    if (subjects === 0 || (subjects === 1 && !withFree)) return null;
    return `موزعة على ${countOf(subjects, "subject", "genitive")}${withFree ? ` و${free}` : ""}`;
  },
  examReady: "لا بطاقات متأخرة، أنت جاهز ✓",
  // One and two are spelled out, and from 3 up the missing entry lets `??` fall back to the digit.
  // Zero finds the empty filler, which `??` keeps, so the sentence would end without a number.
  examDayMore: (count: number) => `تريد بطاقات جديدة اليوم؟ أضف ${["", "واحدة", "اثنتين"][count] ?? count}`,
  examDayStudy: (count: number) => `ادرس ${newCards(count, "accusative")}`,
  // Parts with a zero count become empty and are filtered out, so the dot appears only between two
  // real parts. With 5 due and 2 fresh the result is "5 للتثبيت · جديدتان", and with both at zero
  // it is an empty string. The no-break space ties the dot to the first part when the line wraps.
  todaySplit: (due: number, fresh: number) =>
    [
      due > 0 ? `${due} للتثبيت` : "",
      fresh > 0 ? (["", "واحدة جديدة", "جديدتان"][fresh] ?? `${fresh} جديدة`) : "",
    ]
      .filter(Boolean)
      .join("\u00A0· "),
  /** How long the cards that are left today will take. */
  dayMinutes: (minutes: number) => `نحو ${studyDuration(minutes, true)}`,
  startReview: "ابدأ المراجعة",
  startToday: "ابدأ بطاقات اليوم",
  continueToday: "واصل المراجعة",
  onTrack: "حسب الخطة",
  paceBusy: "يوم مزدحم",
  paceAdjust: "اضبط خطتك",
  busyNote: "لديك بطاقات متراكمة اليوم. ابدأ بما تستطيع، وكل جلسة تخفّف الحمل.",
  planNote: "الوقت حتى الامتحان لا يكفي لكل البطاقات. اختر أهم الفصول ووقتك لنوزّعها لك.",
  planAction: "اختر الفصول ووقتك",
  ringTitle: "مراجعة اليوم",
  doneTitle: "أحسنت!\nأنهيت مراجعة\u00A0اليوم",
  // The noun is spelled out for one and two, and from 3 up the digit stands with the adjective
  // alone. Call it with at least 1, since 0 picks the empty filler.
  studyMore: (count: number) =>
    `ادرس ${["", "بطاقة إضافية", "بطاقتين إضافيتين"][count] ?? `${count} إضافية`}`,
  startNewPack: "ابدأ المجموعة الجديدة",
  // A single card is addressed as "your new card", without a number. Other counts take their
  // wording from `newCards`, in the accusative as object of the verb.
  learnNew: (count: number) =>
    count === 1 ? "ابدأ بطاقتك الجديدة" : `ابدأ ${newCards(count, "accusative")}`,
  testNow: "اختبر نفسك الآن",
  nothingYet: "لا شيء مستحق اليوم.",
  newWaiting: "بطاقاتك الجديدة تنتظرك.",

  noCardsYet: "لا بطاقات في هذه المادة بعد.",
  noCardsFree: "لا بطاقات هنا بعد.",
  freeInvite: "هنا ما تدرسه خارج موادك وامتحاناتك: اكتب بطاقاتك، أو صوّر درسًا ووايلا يجهّزها",
  studyingNow,
  studyingFree: "مجموعاتك",
  madeByYou: "صنعتها أنت",
  invite: "اكتب بطاقاتك، أو صوّر صفحة أو أرفق PDF ووايلا يحوّلها لبطاقات",
  inviteAction: addCards,
  otherPacks: (subject: string, count: number) => `مجموعات أخرى في ${subject} (${count})`,
  packLinePro: (chapters: number, cards: number) =>
    `${countOf(chapters, "chapter")} · ${countOf(cards, "card")}`,
  firstFive: "ابدأ أول 5 بطاقات",
  browseChapters: "تصفّح الفصول",
  firstSessionTitle: "أول جلسة",
  firstSessionCaption: cardsNoun,
  firstFrom: (pack: string) => `من مجموعة «${pack}»`,
  emptyCustom: "أضف أول مجموعة لهذه المادة",
  moveExisting: "انقل مجموعة موجودة",
  addCards,
  startAll: "ابدأ مراجعة الكل",
  startOne: (name: string) => `ابدأ مراجعة ${name}`,
  /** Always with the numeral: "1 من 1 مجموعة". */
  studyCount: (started: number, total: number) =>
    `${Math.min(started, total)} من ${total === 2 ? countOf(2, "deck", "genitive") : `${total} ${nounAfter(total, "deck")}`}`,
  notStarted,
  deckLine: (learned: number, total: number) => {
    // An empty deck is answered first, since "0 من 0" with a note that it was not started would
    // tell the user nothing.
    if (total === 0) return "لا بطاقات بعد";
    // The note is added only while nothing is learned: 0 of 20 shows it, 3 of 20 reads "درست 3 من
    // 20".
    return learned > 0 ? `درست ${learned} من ${total}` : `0 من ${total}\u00A0· ${notStarted}`;
  },
  badgeNew: "جديدة",
  dueBadge: (count: number) => `${countOf(count, "card")} لليوم`,
  doneBadge: "لا شيء متبقٍّ اليوم",
  freeSection: "خارج موادك",
  packTotal: (count: number) => countOf(count, "deck"),
  rowToday: (count: number) => `اليوم ${countOf(count, "card")}`,
  // Unlike `dateLine`, this handles the exam day too: 0 is today, 1 is tomorrow, and other values
  // go to `daysLeft`.
  rowDays: (days: number) => {
    if (days === 0) return "الامتحان اليوم";
    return days === 1 ? "الامتحان غدًا" : daysLeft(days);
  },
  afterPending: "انتهى موعده · اختر خطوتك",
  finishedLabel,
  finishedShow: (count: number) => `${finishedLabel} (${count})`,
  restore: "استعادة",

  emptyIntro: "بطاقات تعود إليك قبل أن تنساها، في دقائق قليلة كل يوم.",
  emptyLibrary: "ابدأ بمجموعات جاهزة",
  emptyCreate: "أنشئ بطاقاتك بنفسك أو مع وايلا",
  add: "إضافة",
  create: "أنشئ بطاقات",
  createIn: (name: string) => `أنشئ بطاقات في ${name}`,
  createCaption: "بنفسك أو من دروسك مع وايلا",
  addSubject: "أضف مادة أو امتحانًا",
  addSubjectCaption: "مراجعتها وموعدها في مكان واحد",
  fromLibrary: "من المجموعات الجاهزة",
  fromLibraryCaption: "امتحانات ومواد أعدّتها أوستريل",
  whichExam: "أي امتحان أو مادة؟",
  examPacks: (count: number) => countOf(count, "deck"),
  examFollowed: (count: number) => `في موادك · ${countOf(count, "deck")}`,
  allExams: `كل ${cardNames.library}`,
  // A name that already starts with "مواد" must not get the word twice, so it is added only to
  // other names. The test looks at the beginning of the text, not at whole words.
  whichSubjects: (exam: string) => `أي ${exam.startsWith("مواد") ? "" : "مواد "}${exam} تدرس؟`,
  continue: "تابع",
  // One addition is confirmed by name and several by their count, so the list's length decides the
  // sentence. An empty list would be counted as zero, so call this after something was added.
  examAdded: (names: readonly string[]) => {
    if (names.length === 1) return `أُضيف ${names[0]} إلى موادك`;
    return `أُضيفت ${countOf(names.length, "subject")} إلى موادك`;
  },
  undo: "تراجع",
  packAdded: (pack: string) => `أُضيفت «${pack}» إلى «${studyingNow}»`,
  createCustom: "أنشئ مادة خاصة",
  createCustomCaption: "باسمها وموعد امتحانها",
  subjectName: "اسم المادة",
  subjectPlaceholder: "مثل: أحياء، فيزياء 1",
  subjectDate: "موعد الامتحان (اختياري)",
  addDate: "أضف موعد الامتحان (اختياري)",
  removeDate: "إزالة الموعد",
  createSubject: "أنشئ المادة",

  howTitle: "كيف تريد إنشاء بطاقاتك؟",
  savedIn: (place: string) => `تُحفظ في: ${place}`,
  chooseSavePlace: "أين تُحفظ؟",
  newSubject: "+ مادة جديدة",
  withWyla: "مع وايلا",
  yourself: "بنفسك (مجاني)",
  ways: {
    photo: { title: "صورة درس", caption: "من صفحة كتاب أو دفتر" },
    mistake: { title: "سؤال أخطأت فيه", caption: `من امتحان تجريبي إلى «${cardNames.mistakes}»` },
    pdf: { title: "ملف PDF", caption: "اختر صفحات الدرس" },
    youtube: { title: "فيديو YouTube", caption: "الصق رابط الدرس" },
    text: { title: "نص", caption: "الصق درسك أو ملخصك" },
    write: { title: "اكتب بطاقاتك", caption: "سؤال وجواب بكلماتك" },
    paste: { title: "الصق قائمة", caption: "سطر لكل بطاقة" },
    file: { title: "ملف مجموعة", caption: "شاركه معك زميل" },
  },

  saveTitle: "أين تضيف بطاقاتك؟",
  newDeck: "مجموعة جديدة",
  // The subject is named only when there is one: null, undefined or an empty text ends the label
  // after the deck's name.
  toMistakes: (place?: string | null) => `أضف إلى «${cardNames.mistakes}»${place ? ` في ${place}` : ""}`,
  toExisting: "أضفها لمجموعة موجودة",
  chooseDeck: "اختر المجموعة",
  saveTo: (place: string) => `احفظها في: ${place}`,
  move: "انقلها إلى مادة",
  moveTitle: "انقلها إلى…",
  moveDecksTitle: "أي مجموعات تنقل؟",
  moveNext: (count: number) => `التالي (${count})`,
  moveDecksInto: (subject: string) => `أي مجموعات تنقل إلى «${subject}»؟`,
  // With nothing selected the label drops the brackets, while `moveNext` prints its count even at
  // 0.
  moveInto: (count: number) => (count === 0 ? "انقلها" : `انقلها (${count})`),
  moveDone: (subject: string) => `نُقلت إلى ${subject}.`,
  moveFailed: "تعذّر النقل. حاول مجددًا.",

  libraryExams: "امتحانات لها مجموعات جاهزة",
  yourSubjects: "موادك",
  menu: (name: string) => `خيارات ${name}`,
  removeFromList: "إزالة من قائمتي",
  removeTitle: (name: string) => `إزالة ${name} من قائمتك؟`,
  removeBody: "تُزال مجموعاتها التي لم تبدأها، وتجدها دائمًا في المجموعات الجاهزة.",
  removeConfirm: "أزلها",
  finishArchive: "أنهِ وأرشف",
  archive: "أرشفة",
  archiveTitle: (name: string) => `أرشفة ${name}؟`,
  archiveBody: `تتوقف مراجعاتها، ويبقى تقدمك محفوظًا. تستعيدها متى شئت من «${finishedLabel}».`,
  archiveConfirm: "أرشفها",
  rename: "تعديل الاسم",
  deleteSubject: "حذف المادة",
  deleteTitle: (name: string) => `حذف ${name}؟`,
  deleteBody: `لا تُحذف بطاقاتها: تنتقل مجموعاتها إلى «${free}»، ومعها «${cardNames.mistakes}» باسم المادة.`,
  deleteConfirm: "احذف المادة",
  cancel: "إلغاء",
  save: "احفظ",
  failed: "تعذّر الحفظ. حاول مجددًا.",
  restoreTitle: "لديك تقدم سابق، استعادته؟",
  restoreBody: (name: string) => `أنهيت ${name} من قبل، وتقدمك فيه محفوظ.`,
  restoreConfirm: "استعده",
  restored: (name: string) => `عاد ${name} إلى موادك.`,

  afterTitle: (name: string) => `انتهى موعد ${name}. بالتوفيق!`,
  retake: "سأقدّمه مرة أخرى",
  doneExam: "أنهيته",
  continueNoDate: "أكمل بلا موعد",
  nextTitle: "بالتوفيق! هل تستعد لامتحان آخر؟",
  /** For somebody who has put all subjects away. */
  betweenExams: "هل تستعد لامتحان آخر؟",
  addNew: "أضف مادة جديدة",
  notNow: "ليس الآن",

  linkHint: "جديد: اربط مجموعتك بامتحانها",
  linkHintBody: "انقل مجموعاتك إلى مادتها أو امتحانها، فتجتمع مراجعتها وموعدها في مكان واحد.",
  linkAction: "انقلها",
  later: "لاحقًا",

  // Leaves out the figure, like the other word functions. Noun and adjective both switch to the
  // dual at 2, so they have to receive the same count.
  sheetPaceWords: (count: number) => `${cardsNoun(count)} ${count === 2 ? "جديدتان" : "جديدة"} يوميًا`,
  sheetAuto: "تتحدث الوتيرة تلقائيًا مع كل مجموعة تضيفها",
  wheelLabel: "بطاقات جديدة يوميًا",
  wheelSuffix: "بطاقة",
  // The estimate is rounded before it is worded, so 68 minutes is announced as 75. Pass the raw
  // minutes, since rounding in advance could shift the result.
  paceDay: (minutes: number) => `نحو ${studyDuration(roundedStudyMinutes(minutes), true)} يوميًا مع المراجعات`,
  /** `month` counts from 0. */
  finishAll: (days: number, month: number, year?: number | null) =>
    `تنهي كل الفصول ${finishTime(days, month, year)}`,
  paceSpeedNote: "الوقت تقدير من سرعتك، ويشمل مراجعة ما تدرسه.",
  coverageShort,
  // Builds on `coverageShort`, so the short and the long form cannot state the numbers
  // differently.
  coverage: (added: number, total: number) =>
    `${coverageShort(added, total)}، وكل مجموعة تضيفها تُحسب تلقائيًا.`,

  guideTip: "تحتاج شرحًا سريعًا للصفحة؟ اضغط هنا",
  explain: "اشرح لي الصفحة",
  guideStructure: [
    `كل مادة أو امتحان يجمع مجموعاته الجاهزة وبطاقاتك و«${cardNames.mistakes}» في مراجعة يومية واحدة.`,
    `«${all}» يجمع مراجعة اليوم من كل موادك، ولكل مادة موعدها ووتيرتها.`,
    `ما لا يتبع مادة ينتظرك في «${free}»، وتنقله إلى مادته متى شئت.`,
  ],
  guideReview: "كيف تعمل المراجعة؟",
};
