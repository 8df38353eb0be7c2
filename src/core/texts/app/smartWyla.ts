/*
 * Gathers the texts of the companion Wyla in one object: the chat, command, tool, failure and
 * reporting texts of neighbouring modules, joined with its own wording for consent, prices, voice,
 * images and study cards. Several page names, such as those of the timer and the cards, are read
 * from navigation instead of being written again, so both stay alike. The functions turn numbers
 * into sentences through countOf and expect durations, amounts and reasons as finished text.
 * Prices, balances and limits are worked out by the caller; what is decided here is the wording.
 */
import { cardNames } from "@/core/texts/cards/cardNames";
import { countOf } from "@/core/texts/counts";
import { account } from "./account";
import { breathing } from "./breathing";
import { common } from "./common";
import { focusAtmospheres } from "./focusAtmospheres";
import { mentalExercises } from "./mentalExercises";
import { navigation } from "./navigation";
import { prayerReminders } from "./prayerReminders";
import { preferences } from "./preferences";
import { wylaChat } from "./wylaChat";
import { wylaCommands } from "./wylaCommands";
import { wylaDiagnostics, wylaIssues } from "./wylaFailures";
import { wylaControls } from "./wylaNames";
import { parkPrefixes, parkQuestions, yesNoOpenings } from "./wylaPhrases";
import { wylaReporting } from "./wylaReporting";
import { wylaTools } from "./wylaTools";

/**
 * Shortens the path to four titles in places. One of them goes by another key there: vault takes
 * the title of mindDump, so both names lead to the same exercise.
 */
const exercises = mentalExercises.items;

/** The pages that the companion opens or names, as their own titles call them. */
const places = {
  timer: navigation.home,
  planning: navigation.planning,
  habits: navigation.habits,
  cards: navigation.cards,
  library: navigation.library,
  meditations: navigation.meditations,
  readiness: navigation.readiness,
  stats: common.achievementsTitle,
  settings: preferences.customizeExperience,
  account: account.title,
  protection: common.protectionTitle,
  atmosphere: focusAtmospheres.title,
  prayerReminders: prayerReminders.title,
  breathing: breathing.screen.title,
  recall: exercises.recall.title,
  vault: exercises.mindDump.title,
  visual: exercises.visualFocus.title,
  disconnect: exercises.disconnect.title,
  quick: mentalExercises.quick.title,
  cardPacks: cardNames.library,
  cardDrafts: cardNames.drafts,
};

/** "3 جولات من 25 دقيقة، بينها راحة 5 دقائق" */
function proposalRecipe(minutes: number, breakMinutes: number | null, rounds: number | null): string {
  // Worked out once because both the single round and the longer plan place it after "من", which
  // calls for the genitive.
  const length = countOf(minutes, "minute", "genitive");
  // Null and 0 count as a single round. The break is left out even when one was given, since there
  // is no second round for it to separate: 25 minutes, a break of 5 and null rounds give just one
  // round of 25 minutes.
  if (!rounds || rounds === 1) return `جولة من ${length}`;
  // Here the rounds open the phrase, so they keep the default form of countOf, while the length
  // after "من" is genitive.
  const plan = `${countOf(rounds, "round")} من ${length}`;
  // A break of null or 0 ends the phrase here, so that no rest of zero minutes is offered.
  if (!breakMinutes) return plan;
  // Arabic has a separate dual pronoun: two rounds take "بينهما", three or more take "بينها". With
  // 25, 5 and 3 the result is the phrase quoted above the function; with 2 rounds the pronoun
  // changes along with the count. The break is genitive because it completes the noun "راحة".
  return `${plan}، ${rounds === 2 ? "بينهما" : "بينها"} راحة ${countOf(breakMinutes, "minute", "genitive")}`;
}

/**
 * The first six entries are the imported objects themselves under shorter names, so their wording
 * is changed in their own modules and not here.
 */
export const smartWyla = {
  chat: wylaChat,
  control: wylaCommands,
  tools: wylaTools,
  issues: wylaIssues,
  diagnostics: wylaDiagnostics,
  reporting: wylaReporting,

  retry: "إعادة المحاولة",
  summary: "بطاقة المراجعة",
  summarize: "لخّص للمراجعة",
  summaryPrompt:
    "اكتب ملخصًا قصيرًا لما راجعناه: الفكرة الأساسية، الأخطاء التي صححناها، وسؤال أراجعه لاحقًا. لا تضف معلومات لم نناقشها.",
  showSummary: "بطاقة مراجعتك المحفوظة",
  saveSummary: "حفظ بطاقة الحوار",
  clearSummary: "حذف البطاقة",
  clearQuestion: {
    title: "ماذا أحذف؟",
    description: "تشمل المحادثة حديثنا السابق أيضًا، ولا يمكن استعادتها. تبقى بطاقات الدراسة ومسوداتها.",
    card: "البطاقة وحدها",
    all: "البطاقة والمحادثة",
  },
  saved: "حُفظ الحوار على جهازك.",
  /** The deck of the cards that come from a talk. */
  talkDeck: "من حديثي مع وايلا",
  summaryDescription: "محفوظة على هذا الجهاز فقط، ولا تُرسل في محادثة جديدة.",
  you: "أنت",
  wyla: "وايلا",
  // The number follows its noun as digits, like a label, so no agreement is needed and countOf is
  // not used.
  round: (n: number) => `الجولة ${n}`,
  elapsed: (duration: string) => `مضى ${duration}`,
  remaining: (duration: string) => `متبقٍ ${duration}`,
  phases: {
    focus: "تركيز",
    shortBreak: "راحة قصيرة",
    longBreak: "راحة طويلة",
    other: "الجلسة",
  },
  paused: "متوقف",
  running: "جارٍ",
  idle: "لم تبدأ الجولة",
  completed: "اكتملت الجولة",

  open: "تحدث مع وايلا",
  tileHint: "اسأله أو اطلب منه",
  pageTouchHint: "يفتح الحديث مع وايلا عن هذه الصفحة.",
  close: "إغلاق وايلا",
  notNow: "ليس الآن",
  undo: "تراجع",
  free: "مجانًا",
  refresh: "تحديث",
  details: "التفاصيل",
  hideDetails: "إخفاء التفاصيل",
  openSettings: "افتح الإعدادات",
  settingsFailed: "تعذّر فتح إعدادات الهاتف.",

  parkPrefixes,
  parkQuestions,
  yesNoOpenings,
  /** The start comes first: what stands before it is dropped where the user wrote it himself. */
  timeRange: (start: string, end: string) => `من ${start} إلى ${end}`,
  // The list is indexed by the count: 1 gives "واحدة" and 2 gives "اثنتان", while from 3 on the
  // lookup is undefined and the digits are used, so 5 ends in "و5 غيرها". The first slot is a
  // filler that puts the words at their own numbers, so the count is expected to start at 1.
  andMore: (text: string, count: number) => `${text}، و${["", "واحدة", "اثنتان"][count] ?? count} غيرها`,
  proposalRecipe,

  places,
  placeHints: {
    timer: "جولاتك وراحاتك",
    planning: "نواياك لليوم وما بعده",
    habits: "عاداتك ورحلاتها",
    cards: "موادك ومراجعاتك",
    library: "دورات ودروس",
    meditations: "جلسات صوتية هادئة",
    readiness: "تمارين قبل التركيز",
    stats: "وقتك وأرقامك",
    settings: "التطبيق كما تحبه",
    account: "الدخول ونسخ بياناتك",
    protection: "إقفال ما يشتتك",
    atmosphere: "المشهد خلف مؤقتك",
    prayerReminders: "المواقيت والتنبيهات",
    breathing: "أنفاس بإيقاع محدد",
    recall: "10 ثوانٍ أثناء الدراسة",
    vault: "اكتب ما يشغلك",
    visual: "دقيقة مع نقطة واحدة",
    disconnect: "دقائق بعيدًا عن الهاتف",
    quick: "دقيقة تناسب شعورك",
    cardPacks: "بطاقات جاهزة لامتحانك",
    cardDrafts: "راجعها قبل أن تدرسها",
  },
  // Takes the title of the page as places holds it, not its key: "البطاقات" gives "افتح البطاقات".
  // The same goes for viewIn.
  openPlace: (place: string) => `افتح ${place}`,
  viewIn: (place: string) => `عرض في ${place}`,
  suggested: "اقتراح",
  addProposal: "أضفها",
  declineProposal: "لا، شكرًا",
  // The count stands in brackets after the label, so the label can stay as it is for any number.
  resultCount: (label: string, count: number) => `${label} (${count})`,

  consentTitle: "قبل أن نبدأ",
  consentHeads: { privacy: "ما نرسله", actions: "ما يفعله وايلا", cost: "ما يُحسب عليك" },
  consentShort: "نرسل ما تقوله أو ترفقه إلى خدمة وايلا، ومعه ما يلزم من خطتك وعاداتك وبطاقاتك ليجيبك.",
  consentActions: "ينفّذ وايلا ما تطلبه في التطبيق، ويسألك قبل أن يحذف نية أو عادة أو فكرة، أو ينهي جلستك.",
  consent:
    "يصل إلى خدمة وايلا نص كلامك، وصوتك أثناء المحادثة الصوتية، والصور والملفات التي ترفقها. وتصل معها حالة مؤقتك، وما يتصل بسؤالك من نواياك وعاداتك وأفكارك المحفوظة وبطاقاتك. لا ترسل فيها ما لا تريد مشاركته. قد يخطئ وايلا، فتحقّق من المعلومات المهمة بنفسك.",
  microphoneFirst: "سنطلب إذن الميكروفون لنسمعك.",
  accept: "أوافق",
  acceptVoice: "أوافق، لنتحدث",
  acceptWriting: "أوافق، وأكتب فقط",
  billingShortTerms: "لكل طلب ثمن بالنقاط، تراه قبل أن ترسله.",
  // The arguments run text, voice, image, but the sentence tells text, image, voice. All three are
  // numbers, so the type checker does not notice a swap: billing(1, 5, 2) prices a message at 1, a
  // question with an image at 2 and a minute of voice at 5.
  billing: (text: number, voicePerMinute: number, image: number) =>
    `ثمن الرسالة ${countOf(text, "point")}، والسؤال مع صورة ${countOf(image, "point")}، ودقيقة الحديث الصوتي ${countOf(voicePerMinute, "point")}.`,
  // The same three prices as a compact line, with the same argument order as billing, so a call
  // can change from one to the other without touching its arguments.
  billingPrices: (text: number, voicePerMinute: number, image: number) =>
    `رسالة: ${countOf(text, "point")} · صورة: ${countOf(image, "point")} · دقيقة صوت: ${countOf(voicePerMinute, "point")}`,

  confirmTitle: "هل أنفّذ هذا؟",
  confirmLead: "أحتاج إلى موافقتك أولًا.",
  confirmCancel: "لا تغيّر شيئًا",
  confirmAction: "نفّذ",
  editPlan: {
    open: "عدّل أولًا",
    title: "عدّل ما سأنفّذه",
    day: "التاريخ",
    time: "الوقت",
    save: "احفظ التعديل",
    back: "رجوع",
  },

  walletTitle: wylaControls.balance,
  backToChat: "العودة إلى المحادثة",
  restingBody: "وايلا يستريح قليلًا. حاول بعد لحظات.",
  // The amount is finished text with its unit, whereas shortfall and balanceCovers take bare
  // numbers and add the noun themselves.
  balanceLink: (amount: string) => `رصيدك: ${amount}`,
  lowBalance: "بقي أقل من دقيقة في حديثنا.",
  // Tells the full price and the full balance, not the difference: 5 needed and 2 in hand are both
  // named, and the missing 3 is not worked out. Nothing is compared here, so the caller must
  // already know that the balance falls short. shortfallGeneric is the wording for when no figures
  // are at hand.
  shortfall: (needed: number, balance: number) =>
    `ثمن هذا ${countOf(needed, "point")}، ورصيدك ${countOf(balance, "point")}.`,
  shortfallGeneric: "لا يكفي رصيدك لهذا الطلب.",
  // The number of messages is an estimate that the caller has worked out from the points, and
  // "نحو" marks it as approximate. With 20 points and 10 messages both are told; with 0 messages
  // the sentence says that the balance does not cover even one, instead of counting zero.
  balanceCovers: (points: number, messages: number) =>
    messages > 0
      ? `رصيدك ${countOf(points, "point")}، ويكفي نحو ${countOf(messages, "message", "genitive")}.`
      : `رصيدك ${countOf(points, "point")}، ولا يكفي لرسالة.`,

  line: {
    preparing: "أستعد لأسمعك…",
    listening: "أسمعك",
    thinking: "أفكر…",
    speaking: "أتكلم",
    speakNow: "تكلّم، أنا أسمعك",
    // Short and long breaks share one wording, since a single flag tells a break from a round. The
    // time is finished text, so it has to be passed anew as it runs down.
    timeLeft: (time: string, isBreak: boolean) => (isBreak ? `بقي من راحتك ${time}` : `بقي من جولتك ${time}`),
  },
  slowConnect: "الاتصال أبطأ من المعتاد…",
  focusPreparing: "أجهّز لك جوابًا، لحظات…",
  typing: "وايلا يكتب…",
  interrupt: "اضغط لتقاطع وايلا",
  latest: "إلى آخر رسالة",
  moreActions: "خيارات المحادثة",
  newConversation: "محادثة جديدة",
  previousTalk: "حديثنا السابق",
  hidePreviousTalk: "إخفاء الحديث السابق",
  reportLast: "إبلاغ عن آخر رد",
  copy: "نسخ الرد",
  copied: "نُسخ",

  greeting: "أهلًا بك. اسألني عن درسك، أو اطلب مني ما تريده في التطبيق.",
  input: "اكتب لوايلا",
  send: "إرسال",
  // The reason is placed after a full stop, so it has to be a sentence that stands by itself.
  sendBlocked: (reason: string) => `الإرسال متوقف. ${reason}`,
  dictate: "الإملاء بالصوت",
  startVoice: "بدء محادثة صوتية",
  endTalk: "إنهاء الحديث وإغلاقه",
  end: "إنهاء",
  muteMicrophone: "كتم الميكروفون",
  unmuteMicrophone: "تشغيل الميكروفون",
  microphoneMuted: "الميكروفون مكتوم",
  writeInstead: "أكتب",
  written: "أريد الجواب مكتوبًا",
  imageQuestion: "ماذا في هذه الصورة؟",
  imageReady: "الصورة جاهزة للإرسال",
  imageDraftHint: "ماذا تريد أن تعرف عنها؟",
  removeImage: "إزالة الصورة",
  imageTooLarge: "الصورة أكبر مما أستطيع قراءته. جرّب صورة أصغر.",
  imageUnsupported: "لا أستطيع قراءة هذا النوع من الصور.",
  imageReadFailed: "تعذّرت قراءة الصورة. حاول مجددًا.",
  attachIntents: { explainLabel: "اشرحها لي", cardsLabel: "اصنع بطاقات" },

  parkMode: "فكرة لما بعد الجلسة",
  parkPlaceholder: "اكتب الفكرة، وأحفظها لك",
  parkSave: "احفظها",
  parkSaveReturn: "احفظها وعُد إلى التركيز",
  parkSaving: "جارٍ الحفظ…",
  cancelPark: "إلغاء حفظ الفكرة",
  parkedFailed: "تعذّر فتح أفكارك المحفوظة.",

  companionOn: "أشجّعك أثناء الجولة.",
  companionOff: "أنا صامت أثناء الجولة.",
  companionMute: "اصمت",
  companionUnmute: "شجّعني",
  stopEncouragement: "يكفي هذا",

  starters: {
    encourage: { title: "شجّعني الآن" },
    park: { title: "احفظ فكرة" },
    image: { title: "سؤال بصورة" },
    thoughts: { title: "أفكاري المحفوظة" },
    nextRound: { title: "جهّز جولتي القادمة" },
    writeIntention: { title: "ساعدني في كتابة نيتي" },
    addIntention: { title: "أضف نية" },
    prioritize: { title: "بماذا أبدأ اليوم؟" },
    carryOver: { title: "انقل ما لم يكتمل" },
    newHabit: { title: "عادة جديدة" },
    week: { title: "كيف كان أسبوعي؟" },
    habitsProgress: { title: "كيف تسير عاداتي؟" },
    cardsFromLesson: { title: "بطاقات من درسي" },
    quizMe: { title: "اختبرني" },
    addExam: { title: "أضف امتحاني" },
  },
  quickReplies: {
    yes: "نعم",
    no: "لا",
    more: "اشرح أكثر",
    quiz: "اختبرني فيه",
    shorter: "اجعله أقصر",
    simpler: "بكلمات أبسط",
  },

  linkCards: "اصنع بطاقات من الفيديو",
  // The count opens the phrase and so keeps the default form of countOf. The words after it speak
  // of today's review, so the number should cover the cards due today and not the whole deck.
  cardsDue: (cards: number) => `${countOf(cards, "card")} لمراجعة اليوم`,
  cardsReady: (cards: number) => `وصلت ${countOf(cards, "card")}`,
  // The price is set off by a dot and is no part of the sentence, so it needs no special case.
  // cardsFromReplyCovered is the same label with no price to show.
  cardsFromReply: (points: number) => `اصنع منه بطاقات · ${countOf(points, "point")}`,
  cardsFromReplyCovered: "اصنع منه بطاقات",
  cardsWholeFile: "أقرأ الملف كله.",
  // Pages is the size of the file and limit the most that may be chosen: 40 and 10 tell of forty
  // pages and ask for ten at most. The limit is the object of "choose", hence the accusative. The
  // two are not compared here; cardsWholeFile is the wording that asks for no choice.
  cardsPages: (pages: number, limit: number) =>
    `في الملف ${countOf(pages, "page")}. اختر منها ${countOf(limit, "page", "accusative")} على الأكثر.`,
  cardsWatching: "أقرأ كلام الفيديو…",
  cardsWorking: "أكتب بطاقاتك…",
  cardsJobHint: "يمكنك أن تغلق المحادثة، وأكمل وحدي.",
  cardsSaveFailed: "تعذّر حفظ البطاقات. ما زالت في المسودات.",
  /** Sent with the material, as the user's wish. */
  cardsFewerNote: "أريد بطاقات أقل، لأهم الأفكار فقط.",
  // The sentence names the asked number first, although it is the second argument, and both are
  // numbers, so a swap goes unnoticed: 7 made of 10 asked gives "طلبتَ 10، ووصل منها 7."
  cardsCountShortfall: (made: number, asked: number) => `طلبتَ ${asked}، ووصل منها ${made}.`,
  cardsVideoManual: "لا أستطيع صنع بطاقات من الفيديو الآن. الصق نص الدرس بدلًا منه.",
  // An empty title drops the quoted part, so no empty guillemets appear. Both forms end in a colon
  // because the text serves as a heading for what comes after it.
  videoCardsMemory: (title: string) => (title ? `بطاقات من فيديو «${title}»:` : "بطاقات من فيديو:"),
  undoneCard: "تراجعتُ عن البطاقات",
  viewDrafts: "عرض المسودات",

  groupTalk: "الحديث مع وايلا",
  settingsDescription: "سؤال أو درس أو شيء ينفّذه لك",
  settingsTouch: "تستطيع أيضًا أن تلمسه في أي صفحة يظهر فيها.",
  memoryDescription: "ما طلبت منه أن يتذكره، وما نفّذه لك",
  groupVoice: "صوت وايلا وظهوره",
};
