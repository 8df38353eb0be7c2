/*
 * Builds the Arabic texts for a user's first steps in the app and for the screens that greet a
 * returning user, grouped by step. Many entries are fixed strings; those that depend on exams,
 * subjects, times or counts are functions that the caller fills with ready names and numbers.
 * Lists of names go through examList or joinWithAnd and counted nouns through countOf, so the
 * templates settle little more than word order and grammatical case. Nothing here keeps state, so
 * the entries can be read in any order.
 */
import { countOf } from "@/core/texts/counts";
import { joinWithAnd, twelveHourClock } from "@/core/texts/durations";
import { onboardingTranscripts } from "./onboardingTranscripts";

/** "القدرات والتحصيلي وغيرها" */
function examList(names: readonly string[], hasMore: boolean): string {
  // The joined list gets one more item than names has: the word for "others", or an empty string
  // when there are no more. The form without "others" therefore relies on joinWithAnd passing over
  // an empty item. Spreading into a new array leaves the caller's names untouched.
  return joinWithAnd([...names, hasMore ? "غيرها" : ""]);
}

/** "اختبار القدرات" says by itself what it is; "القدرات" does not. */
const NAMES_AN_EXAM = /^(?:ال)?(?:اختبار|امتحان)/;

/**
 * Shared by goals, exam, subject and intention, and by protection as its action, so these steps
 * keep the same word on their button when it changes.
 */
const next = "التالي";

/**
 * No entry reaches another through "this", so a group or a single function can be taken out and
 * handed on by itself.
 */
export const onboarding = {
  back: "رجوع",
  continue: "متابعة",
  // Both numbers are bare digits with no counted noun, so nothing has to agree with them:
  // progress(2, 5) gives "2 من 5". The step is printed as it comes, so it has to be counted from
  // 1.
  progress: (step: number, count: number) => `${step} من ${count}`,
  voiceOn: "كتم صوت وايلا",
  voiceOff: "تشغيل صوت وايلا",
  transcripts: onboardingTranscripts,

  /** A row on screen for each line break. */
  story: {
    lines: ["كل يوم\nتشدّك أشياء كثيرة.", "ويبقى شيء واحد\nيهمّك حقًا.", "ازرعه هنا،\nونكبر معه."],
    hint: "المس الشاشة للمتابعة.",
    // The total comes from the caller and is not read from lines, so adding a scene to the three
    // above does not change what is announced here.
    moment: (current: number, total: number) => `المشهد ${current} من ${total}`,
    start: "لنبدأ",
  },
  opening: {
    titleExams: "امتحانك قادم. لنستعد له معًا.",
    // The names stand in the middle of the sentence, right after the word for cards. With no names
    // and hasMore false no exam would be named there; titleNone and subtitleNone are the wording
    // that needs none.
    subtitleExams: (names: readonly string[], hasMore: boolean) =>
      `بطاقات ${examList(names, hasMore)} جاهزة، ومعها جولات بلا مشتتات.`,
    examList,
    titleNone: "مكان هادئ لتركّز وتدرس.",
    subtitleNone: "نية واضحة، وجولات بلا مشتتات، وبطاقات تثبّت ما درسته.",
    start: "لنبدأ",
  },

  goals: {
    options: { focus: "أركّز بلا مشتتات", cards: "أدرس وأحفظ", planning: "أرتّب يومي" },
    // Opens with "and with it", so it reads as the continuation of a text before it and not as a
    // sentence of its own.
    examPacks: (names: readonly string[], hasMore: boolean) => `ومعها بطاقات ${examList(names, hasMore)}`,
    next,
    restore: "استعادة بياناتي من حسابي",
  },
  exam: {
    ask: "لأي امتحان تستعد؟",
    hint: "اختر واحدًا أو أكثر.",
    none: "لا امتحان عندي الآن",
    next,
    // Needs a real title, because the sentence ends on it and there is no branch for an empty one
    // as in subject.ask. bridgeMany says the same without naming an exam.
    bridgeOne: (title: string) => `ملف أو صور من دروسك في ${title}`,
    bridgeMany: "ملف أو صور من أي مادة عندك",
    dragHint: "اسحب الملف إلى أعلى",
    demoAsk: (name: string) => `هذه بطاقة من ${name}. هل تعرف جوابها؟`,
    cardSource: (source: string) => `من ${source}`,
  },
  subject: {
    // An empty title drops the words "in ..." so that the question does not end on a bare
    // preposition.
    ask: (title: string) => (title ? `أي المواد تدرس في ${title}؟` : "أي المواد تدرس؟"),
    hint: "اختر موادك كلها.",
    label: "المواد",
    next,
  },
  start: {
    ask: "بأي امتحان نبدأ؟",
    hint: "والباقي ينتظرك في صفحة البطاقات.",
    askSubject: "بأي مادة نبدأ؟",
    hintSubject: "وبقية موادك تنتظرك في صفحة البطاقات.",
  },
  horizon: {
    // Chooses among three questions: one without a name, one that uses the title as it is, and one
    // that puts the word for exam before it.
    ask: (title: string) => {
      // Tested first, because an empty title fails the pattern below and would get the last
      // wording, with nothing after the word for exam.
      if (!title) return "متى امتحانك؟";
      // Keeps the word for exam from being said twice: "اختبار القدرات" gives "متى اختبار
      // القدرات؟", while "القدرات" gives "متى امتحان القدرات؟". The pattern looks at the start of
      // the title, after an optional article, so the word further inside a title does not count.
      // It has no global flag, so repeated tests keep no position between calls.
      return NAMES_AN_EXAM.test(title) ? `متى ${title}؟` : `متى امتحان ${title}؟`;
    },
    hint: "نرتّب بطاقاتك على الوقت الذي لديك.",
    options: { soon: "قريب جدًا", weeks: "بعد أسابيع", months: "بعد أشهر", unsure: "لا أعرف بعد" },
  },

  intention: {
    /** Spoken too, in some four seconds. */
    ask: "ما أول شيء تريد أن تنجزه معي اليوم؟",
    label: "نيتك",
    placeholder: "اكتب نيتك هنا",
    plant: "ازرع نيتك",
    own: "أكتب نيتي بنفسي",
    next,
    ready: {
      study: ["مراجعة درس اليوم", "حل 10 مسائل", "تلخيص فصل من الكتاب"],
      focus: ["إنهاء مهمة أجّلتها", "ساعة في مشروعي", "قراءة 10 صفحات"],
    },
  },
  protection: {
    /** Spoken too, in some four seconds. */
    title: "اسحب القفل، وأبعد عنك ما يشتتك.",
    slide: "اسحب لتقفلها",
    lockAction: "إقفال التطبيقات التي تشتتك",
    locked: "مقفلة حتى تنتهي",
    ticketLabel: "نيتك",
    honest: "هذه تجربة فقط. تختار تطبيقاتك بنفسك فيما بعد.",
    honestUnavailable: "هذه تجربة فقط. إقفال التطبيقات غير متاح على هذا الجهاز.",
    action: next,
  },

  cards: {
    /** The two titles are spoken too, in four to five seconds. */
    memorize: {
      title: "أعطني درسك، وأصنع منه بطاقات.",
      question: "ما العضو الذي يضخ الدم في الجسم؟",
      answer: "القلب",
    },
    general: {
      title: "كل ما تريد أن تتذكره يصير بطاقة. جرّب.",
      question: "كم دقيقة في ثلاث جولات من 25 دقيقة؟",
      answer: "75 دقيقة",
    },
    honest: "هذا ملف للتجربة. تضيف دروسك بنفسك فيما بعد.",
    honestUnavailable: "هذه تجربة فقط. هنا تكتب بطاقاتك بنفسك، أو تلصقها.",
    drop: { title: "ضع درسك هنا", sources: "ملف أو صور أو نص" },
    file: { name: "ملخص الدرس", details: "ملف للتجربة" },
    readingLabel: "وايلا يقرأ الملف.",
    reading: ["يقرأ الدرس…", "يكتب البطاقات…"],
    ready: "بطاقاتك جاهزة",
    made: "سؤال وجواب من كل فكرة",
    trial: {
      question: "ما أقرب كوكب إلى الشمس؟",
      answer: "عطارد",
      source: "ملخص الدرس",
      counter: "1 من 3",
    },
    flip: "المس البطاقة لترى جوابها",
    ask: "هل عرفت الجواب؟",
    slots: { again: "بعد قليل", hard: "غدًا", good: "بعد أيام" },
    later: "ثم بعد أسابيع",
    verdict: "تعود إليك حين تحتاج إليها",
    returns: {
      again: "تعود إليك هذه البطاقة بعد قليل.",
      hard: "تعود إليك هذه البطاقة غدًا.",
      good: "تعود إليك هذه البطاقة بعد أيام.",
    },
    pageLabel: "صفحة من درس، فيها سطور مميزة",
    convert: "حوّلها إلى بطاقات",
    counter: "البطاقة 1 من 3",
    flipHint: "اقلبها لترى الجواب",
    reminder: "نذكّرك بها في وقتها",
    // Names a single exam, so "and others" is written out here instead of going through examList.
    // Like goals.examPacks it opens with "and" and continues an earlier text.
    examPacks: (name: string, hasMore: boolean) =>
      hasMore ? `وبطاقات ${name} وغيرها جاهزة لك` : `وبطاقات ${name} جاهزة لك`,
    pledge: "أبدأ اليوم، ولو بجولة واحدة",
    cardsPledge: "أراجع كل يوم، ولو بطاقات قليلة",
    action: "أعد نفسي بذلك",
  },
  impact: {
    /** The two titles are spoken too, in some seven seconds. */
    title: "خطوة صغيرة كل يوم تصنع فرقًا. انظر إلى نيتك بعد أسبوع واحد معي.",
    cardsTitle: "مراجعة قصيرة كل يوم تصنع فرقًا. انظر إلى بطاقاتك بعد أسبوع واحد.",
    step1Title: "نية واضحة",
    step1Badge: "اليوم",
    step1Fallback: "أول شيء تريد إنجازه",
    step2Title: "خطوة صغيرة",
    step2Badge: "كل يوم",
    step2Cards: "بطاقات تعود إليك في وقتها",
    step2Focus: "جولة بلا تطبيقات مشتتة",
    step3Title: "سبعة أيام متصلة",
    step3Badge: "بعد أسبوع",
    days: ["1", "2", "3", "4", "5", "6", "7"],
    chainCaptionRight: "من هنا تبدأ",
    chainCaptionLeft: "نيتك تكبر",
  },

  plan: {
    titleOne: (title: string) => `خطتك في ${title} جاهزة`,
    // Names every title it is given and has no "and others" form; a list too long for the screen
    // has to be shortened by the caller.
    titleUnits: (titles: readonly string[]) => `خطتك جاهزة في ${joinWithAnd(titles)}`,
    titleMany: "خطتك لامتحاناتك جاهزة",
    titleNone: "خطتك للدراسة جاهزة",
    // The first name is apart from the rest because "then" stands between them. The others need at
    // least one entry, or nothing would follow that word.
    readyStartMany: (first: string, others: readonly string[]) =>
      `البداية مع ${first}، ثم ${joinWithAnd(others)}`,
    readySoon: (pack: string) => `وقتك قصير، فنبدأ بـ«${pack}»`,
    // The count covers the waiting decks and pack names the one to begin with, so the two
    // arguments are independent and nothing checks them against each other.
    readyAhead: (packs: number, pack: string) => `تنتظرك ${countOf(packs, "deck")}، والبداية «${pack}»`,
    // The count comes last here but first in readyAhead. Since one argument is a string and the
    // other a number, the type checker catches a swap.
    readyOne: (title: string, packs: number) => `تنتظرك ${countOf(packs, "deck")} من ${title}`,
    // The number of decks is not derived from the titles: two titles, hasMore true and 7 packs
    // speak of seven decks from those two exams and others.
    readyMany: (titles: readonly string[], hasMore: boolean, packs: number) =>
      `تنتظرك ${countOf(packs, "deck")} من ${examList(titles, hasMore)}`,
    readyNone: "تصنع بطاقاتك من أي درس عندك",
    time: "دقائق قليلة كل يوم",
    focus: "وجولة تركيز كلما جلست للدراسة",
    action: "ابدأ خطتي",
  },
  reminder: {
    titleCards: "متى أذكّرك ببطاقاتك؟",
    titleFocus: "متى أذكّرك بالتركيز؟",
    note: "تذكير واحد في اليوم، وتغيّره متى شئت.",
    timesLabel: "وقت التذكير",
    time: twelveHourClock,
    // The time arrives as finished text, not as hours and minutes; the formatter twelveHourClock
    // is held as the time entry of this same group.
    action: (time: string) => `ذكّرني في ${time}`,
    later: "ليس الآن",
  },
  finale: {
    ready: "بطاقاتك الأولى جاهزة. لنجرّبها معًا.",
    choose: (unit: string) => `بأي جزء من ${unit} نبدأ؟`,
    chooseLabel: "مجموعات البطاقات",
    action: (unit: string) => `ابدأ بطاقات ${unit}`,
    actionShort: "ابدأ البطاقات",
    pack: (title: string) => `نبدأ من «${title}»`,
    offline: "تعذّر الاتصال. تحقّق من الإنترنت وحاول مجددًا.",
    failed: "تعذّر تجهيز بطاقاتك. حاول مجددًا.",
    tryTest: "أختبر نفسي أولًا",
    browse: "تصفّح كل المجموعات",
  },

  welcomeBack: {
    title: { active: "سعيد برؤيتك", returner: "أهلًا بعودتك" },
    // This and minutes give a number with its noun, which can serve as the amount that totals
    // expects. Choosing the unit is left to the caller.
    hours: (hours: number) => countOf(hours, "hour"),
    minutes: (minutes: number) => countOf(minutes, "minute"),
    // The rounds follow the preposition "في", so countOf is asked for the genitive; an Arabic
    // dual, for one, has another ending there. The amount is put in as it comes.
    totals: (amount: string, rounds: number) =>
      `مجموع تركيزك ${amount}، في ${countOf(rounds, "round", "genitive")}`,
    // Starts with "of focus", so it reads as a caption to an amount shown before it, where totals
    // holds both in one sentence.
    totalsCaption: (rounds: number) => `من التركيز، في ${countOf(rounds, "round", "genitive")}`,
    kept: "محفوظ كما تركته",
    keptAll: "كل ما أضفته محفوظ كما تركته.",
    goalsLabel: "ماذا تريد الآن؟",
    goals: { focus: "التركيز", cards: "الدراسة والحفظ", planning: "ترتيب اليوم" },
    showNew: "أرني الجديد",
    startNow: "ابدأ جلسة الآن",
    startShort: "ابدأ بجلسة قصيرة",
    toApp: "إلى التطبيق",
    demos: {
      cards: { title: "درسك يصير بطاقات", body: "تراجعها في دقائق، وتعود إليك قبل أن تبتعد عن ذاكرتك." },
      protection: { title: "أقفل ما يشتتك", body: "تختار تطبيقاتك، فتبقى مقفلة حتى تنتهي جولتك." },
    },
    tryNow: "جرّبها الآن",
    toSession: "إلى جلسة تركيز",
    showCardsTab: "أظهر صفحة البطاقات",
    cardsTabShown: "صفحة البطاقات ظاهرة الآن في الأسفل.",
  },
};
