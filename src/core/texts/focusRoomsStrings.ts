/*
 * Supplies the Arabic wording for focus rooms and the lake as one nested object of fixed strings
 * and functions that build a sentence from counts, names and durations. Private helpers settle the
 * shared phrases, so several entries follow the same grammar. The session, company and door texts
 * are spread into the top level, where a later key would replace an earlier one of the same name,
 * while the table and management texts sit under keys of their own. No state is kept here: each
 * function works from the values its caller passes in.
 */
import { countOf, countUpToTen } from "./counts";
import { mixedTitle } from "./direction";
import { compactDuration, formatTodayFocusDuration } from "./durations";
import { roomCompany } from "./rooms/roomCompany";
import { roomDoor } from "./rooms/roomDoor";
import { roomManagement } from "./rooms/roomManagement";
import { peopleWho, roomMeetings, roomSessions } from "./rooms/roomSessions";
import { roomTable } from "./rooms/roomTable";

/**
 * Leaves the choice of verb form to peopleWho: 1 takes the singular, 2 the dual, and any other
 * number the plural. Zero would take the plural too, so modeButton and roomAloneLake test the
 * count before they call this.
 */
function focusing(count: number): string {
  return peopleWho(count, "يركّز", "يركّزان", "يركّزون");
}

/**
 * Fixes the nominative for durations that stand as a subject or on their own, as in the session
 * and harvest messages. focusingFor calls the same formatter without naming a case, because there
 * the duration follows "منذ".
 */
function inWords(seconds: number): string {
  return formatTodayFocusDuration(seconds, "nominative");
}

/**
 * Passes each name through mixedTitle before joining, so each one is treated separately rather
 * than the finished sentence. The joining "و" is written against the name after it, as Arabic
 * requires. A single name comes back without it, and an empty list gives an empty string, which
 * would leave the callers' opening words with nothing after them.
 */
function named(names: readonly string[]): string {
  return names.map(mixedTitle).join(" و");
}

function focusingFor(seconds: number): string {
  // Negative input counts as zero and part minutes are dropped. 119 seconds become 1 minute, which
  // goes to the formatter as 60 seconds; 59 seconds become 0 and read as "moments ago".
  const minutes = Math.floor(Math.max(0, seconds) / 60);
  return minutes < 1 ? "في تركيز منذ لحظات" : `في تركيز منذ ${formatTodayFocusDuration(minutes * 60)}`;
}

/** Many names begin with the word themselves, perhaps behind direction marks. */
function roomNamed(name: string): string {
  // The pattern skips leading right-to-left marks and first-strong isolates, then wants the whole
  // word followed by white space. "غرفة المساء" is therefore returned as it is, while "المساء"
  // gains the word in front. Without the white space in the pattern, a longer word that merely
  // starts with the same letters would be taken for it.
  return /^[\u200F\u2068]*غرفة\s/.test(name) ? name : `غرفة ${name}`;
}

/**
 * Takes minutes, whereas focusingFor takes seconds. Zero and negative values read as "moments
 * ago", so countOf gets at least 1 from here, in the genitive that "منذ" calls for. The value
 * isn't rounded on the way.
 */
function since(minutes: number): string {
  return minutes < 1 ? "منذ لحظات" : `منذ ${countOf(minutes, "minute", "genitive")}`;
}

function traceToday(name: string, seconds: number): string {
  // Rounds to the nearest minute, where focusingFor rounds down: 3570 seconds are 59.5 minutes,
  // become 60 and show as one hour. Negative input ends at 0.
  const minutes = Math.max(0, Math.round(seconds / 60));
  // Once there is a full hour the remaining minutes are left out, so 5400 seconds, or 90 minutes,
  // show as one hour. Below that the minutes appear with their short unit, and 20 seconds show as
  // "0 د".
  const hours = Math.floor(minutes / 60);
  return `${name} · ${hours === 0 ? `${minutes} د` : countOf(hours, "hour")} اليوم`;
}

/** Focus rooms, and the lake where people who focus at the same time appear as lights. */
export const focusRoomsStrings = {
  loading: "جارٍ تحميل الغرف…",
  retry: "إعادة المحاولة",
  listSeparator: "، ",
  // Repeats the text of listSeparator, because a property can't read its sibling while the object
  // literal is still being built. A change to one needs the same change in the other.
  joinLabels: (first: string, second: string) => `${first}، ${second}`,

  codeTitle: "ادخل برمز",
  codeLabel: "رمز الغرفة",
  codeHint: "تجده في دعوة صديقك.",
  codeExample: "ABC234",
  codeEnter: "ادخل الغرفة",
  invalidCode: "هذا ليس رمز غرفة. راجع الدعوة واكتبه كما هو.",

  ...roomSessions,
  ...roomCompany,
  table: roomTable,
  ...roomDoor,

  archived: "غرفة مؤرشفة",
  greetedYou: (count: number) => {
    // One person has a sentence without a number, since the verb and the noun after it both
    // change.
    if (count === 1) return "حيّاك أحد من ركّزوا معك";
    // Two is a bare word here, with no counted noun after it. Every other count that gets this
    // far, zero included, goes through countUpToTen.
    return `حيّاك ${count === 2 ? "اثنان" : countUpToTen(count, "person")} ممن ركّزوا معك`;
  },
  focusingFor,
  // compactDuration is given minutes, so the seconds are divided first. The quotient isn't rounded
  // here: 90 seconds arrive there as 1.5.
  weekDuration: (seconds: number) => compactDuration(seconds / 60),
  traceToday,

  lakeHome: {
    solo: "وحدي",
    soloHint: "بحيرة هادئة لك وحدك، ولا يظهر ضوؤك لأحد.",
    together: "مع الجميع",
    togetherHint: "ترى أضواء من يركّزون، ويرون ضوءك.",
    togetherCount: (count: number) => `مع الجميع · ${count}`,
    room: "في غرفة",
    roomHint: "ركّز مع من تعرف، برمز أو رابط.",
    // The truth test treats null and 0 alike, so an unknown number and an empty lake both leave
    // out the part about other people.
    modeButton: (label: string, others: number | null) =>
      others ? `مع من تركّز: ${label}، ${focusing(others)} الآن` : `مع من تركّز: ${label}`,
    modeChoice: (title: string, hint: string) => `${title}، ${hint}`,
    // Keeps the badge to three characters at most for counts from zero up: 99 is shown as it is,
    // 100 becomes "99+".
    badgeCount: (count: number) => (count > 99 ? "99+" : `${count}`),
    appearance: "ظهورك في البحيرة",
    appearanceEmpty: "اختر اسمك وضوءك",
    appearanceName: (name: string) => `تظهر باسم ${name}`,

    focusingWithYou: (others: number) => `${focusing(others)} معك الآن`,
    focusingNow: (others: number) => `${focusing(others)} الآن`,
    sessionsDay: (sessions: number) => `جلسات آخر يوم: ${sessions}`,
    // Title and intention each go through mixedTitle by themselves, so the direction of one is
    // handled apart from the quotation marks and the other text. The last argument is in minutes,
    // and 0 reads as "moments ago".
    sample: (title: string, intention: string, minutes: number) =>
      `${mixedTitle(title)}: «${mixedTitle(intention)}» · ${since(minutes)}`,
    memberNow: (title: string) => `بدأت الآن جولة ${mixedTitle(title)}`,
    someoneStarted: "بدأت الآن جولة قريبة منك",
    /** Also true while that light burns. */
    firstLight: "البحيرة ساكنة، وأول ضوء فيها لك.",
    roomName: roomNamed,
    roomNameHint: "يعرض من في الغرفة.",
    placeHint: "يعرض من حولك في البحيرة.",
    roomNames: (names: readonly string[]) => `هنا الآن: ${named(names)}`,
    // The caller chooses between this and roomNames. Neither compares the list with a total, so a
    // shortened list has to come here or the sentence would hide that more people are present.
    roomNamesAndOthers: (names: readonly string[]) => `هنا الآن: ${named(names)} وآخرون`,
    // The time is given in seconds and divided for compactDuration, as in weekDuration. The same
    // holds for the variant with others below.
    roomToday: (names: readonly string[], seconds: number) =>
      `هنا اليوم: ${named(names)} · ${compactDuration(seconds / 60)}`,
    roomTodayAndOthers: (names: readonly string[], seconds: number) =>
      `هنا اليوم: ${named(names)} وآخرون · ${compactDuration(seconds / 60)}`,
    // The number is of people in the lake, not in the room, which both sentences describe as
    // quiet. Zero takes the second sentence, so focusing isn't asked for a verb without people.
    roomAloneLake: (others: number) =>
      others > 0 ? `غرفتك هادئة، وفي البحيرة ${focusing(others)}` : "غرفتك هادئة، وأنت أول من فيها",
    roomPending: "وصل طلبك إلى المضيف، وتدخل عندما يقبله.",
    hostWord: (announcement: string) => `من المضيف: ${mixedTitle(announcement)}`,

    // Uses roomNamed so that a room whose name already starts with the word for room doesn't get
    // it twice.
    closingFrom: (room: string) => `من مضيف ${roomNamed(room)}`,
    shareGoal: "شارك الإنجاز",
    // The singular sentence needs no number. From 2 on, the count stands in brackets after a
    // plural that fits any of them, so no counted noun has to agree.
    greetCompanions: (count: number) => (count === 1 ? "حيِّ من ركّز معك" : `حيِّ من ركّزوا معك (${count})`),
    greetHint: "تصل تحيتك كومضة ضوء، بلا كلام.",
    greetSent: "وصلت تحيتك",
    greetFailed: "تعذّر إرسال التحية. حاول مجددًا.",
    focusedAlone: "ركّزت وحدك هذه المرة.",
    invite: "ادعُ من تحب",
  },

  lake: {
    listTitle: "من في البحيرة",
    listYou: "أنت",
    listYouSeat: "هذا مكانك. يضيء عندما تبدأ التركيز.",
    listEmpty: "لا أحد قريب منك الآن.",
    listFar: (count: number) => `وأبعد قليلًا: ${countUpToTen(count, "person")}`,
    listRowA11y: (light: string, status: string) => `${light}، ${status}`,
    // Empty parts are filtered out before joining, so a light without an intention leaves no
    // doubled comma. With the title "قمر هادئ", a null intention and 0 minutes the label is "قمر
    // هادئ، في تركيز منذ لحظات".
    lightA11y: (title: string, intention: string | null, minutes: number) =>
      [title, intention, `في تركيز ${since(minutes)}`].filter(Boolean).join("، "),
    // Below one minute this borrows the "moments ago" wording from since; from 1 on it shows the
    // number with the short unit, so 5 gives "5 د".
    minutesShort: (minutes: number) => (minutes < 1 ? since(minutes) : `${minutes} د`),
    silentIntention: "نية غير معلنة",
    away: "غائب للحظات",
    onBreak: "في راحة",
    startedWithYou: "بدأ معك",
    glowedYou: "حيّاك بضوئه",
    ownLight: "ضوؤك في البحيرة",
    // A null title and an empty one both choose the sentence that names no sender, so the text
    // can't end after "from".
    glowFrom: (title: string | null) => (title ? `ومضة ضوء من ${mixedTitle(title)}` : "وصلتك ومضة ضوء"),
    glowFailed: "تعذّر إرسال الومضة. حاول مجددًا.",
    hideNotKept: "أخفيناه الآن، وقد يظهر عندما تفتح أوستريل مجددًا.",
    warmTrace: "ومضة",
    warmTraceFor: (title: string) => `أرسل ومضة ضوء إلى ${title}`,
    warmTraceHint: "تحية صامتة لا تقطع التركيز.",
    warmTraceSent: "وصلت ومضتك",
    glowReply: "رُدّ الومضة",
    glowReplyFor: (title: string) => `رُدّ ومضة ${title}`,
    personActions: (title: string) => `خيارات ${title}`,
    personActionsHint: "لا يصله شيء مما تختاره هنا.",
    hidePerson: "لا تُظهره لي",
    reportPerson: "إبلاغ",

    roomFocusing: "في تركيز",
    roomEmpty: "لا أحد غيرك في الغرفة الآن.",
    roomMore: (count: number) => `وغيرهم: ${countUpToTen(count, "person")}`,
    roomListHint: "يعرض من في الغرفة.",
    hostWord: "كلمة المضيف",
    requestsTitle: "طلبات الدخول",
    requestsWaiting: (count: number) => `طلبات تنتظرك: ${count}`,
    // The target comes first in the arguments but last in the sentence. Both are numbers, so the
    // compiler won't notice a swap. The hours done aren't capped and may exceed the target.
    goalLine: (hours: number, hoursDone: number) =>
      `هدف الغرفة: ${hoursDone} من ${countOf(hours, "hour", "genitive")}`,
    goalReached: (hours: number) => `حققت الغرفة هدفها: ${countOf(hours, "hour")}`,
    landmark: (room: string, present: number) => `${room} · ${present} هنا`,
    landmarkCount: (present: number) => `${present} هنا`,

    /** Lights of a lake that is only shown, not joined. */
    preview: {
      titles: ["قمر هادئ", "نسيم صبور", "ضوء دافئ", "نهر صافٍ", "فجر لطيف"],
      intentions: ["أراجع الفصل الثاني", "أكتب مقدمة البحث", "أقرأ عشرين صفحة", "أرتّب ملاحظاتي"],
    },
  },

  /** Both lists hold masculine words, so that any head agrees with any tail. */
  identity: {
    aliasHeads: [
      "قمر",
      "نجم",
      "نسيم",
      "ضوء",
      "نهر",
      "فجر",
      "مطر",
      "جبل",
      "شراع",
      "نورس",
      "غيم",
      "بحر",
      "زيتون",
      "ياسمين",
      "فانوس",
      "شاطئ",
      "ندى",
      "أفق",
    ],
    aliasTails: [
      "هادئ",
      "صبور",
      "لطيف",
      "دافئ",
      "مشرق",
      "بعيد",
      "عميق",
      "وديع",
      "نقي",
      "جميل",
      "رحب",
      "ثابت",
      "خفيف",
      "كريم",
      "مضيء",
      "أنيس",
      "رقيق",
    ],
    nameLabel: "اسمك في البحيرة",
    namePlaceholder: "اكتب اسمًا تحب أن تظهر به",
    nameReview: "يُراجَع الاسم قبل أن يراه الآخرون.",
    useGenerated: "العودة إلى الاسم المقترح",
    change: "اسم آخر",
    changeHint: "يقترح عليك اسمًا جديدًا.",
    previewAlias: "اسم مقترح لا يدل عليك.",
    previewEveryone: "يراك الجميع بهذا الاسم.",
    previewStrangers: (alias: string) => `يراك من لا يعرفك باسم «${alias}».`,
    save: "احفظ",
  },

  appearance: {
    roomTitle: (room: string) => `دخول ${roomNamed(room)}`,
    room: (room: string) => `هكذا يراك من في ${roomNamed(room)}.`,
    togetherTitle: "دخول البحيرة",
    together: "هكذا يراك من في البحيرة.",
    loading: "جارٍ تجهيز ضوئك…",
    retry: "إعادة المحاولة",
    options: "ما يراه الآخرون",
    shareIntention: "إظهار نيتي",
    shareIntentionHint: "يقرأ الآخرون نيتك بجانب ضوئك.",
    enterRoom: "ادخل الغرفة",
    join: "ادخل البحيرة",
  },
  privacy: {
    title: "ظهورك للآخرين",
    hideName: "إخفاء اسمي",
    hideNameHint: "يظهر لمن لا يعرفك اسم مقترح بدلًا من اسمك.",
  },

  roles: { owner: "المضيف", moderator: "مشرف" } as Record<string, string>,
  members: {
    title: "أعضاء الغرفة",
    empty: "لا أعضاء بعد. شارك رابط الغرفة ليدخلوا.",
    you: "أنت",
    left: "خارج التركيز الآن",
    minutes: (minutes: number) => `${countOf(minutes, "minute")} من التركيز`,
    // The people are the object of the verb here, hence the accusative, which the other counts of
    // people in this object don't ask for.
    hiddenCount: (count: number) => `أخفيت ${countUpToTen(count, "person", "accusative")}`,
    loadMore: "عرض المزيد",
    hide: "إخفاء",
    report: "إبلاغ",
    kick: "إخراج من الغرفة",
    kickConfirm: "يخرج الآن، ولا يعود إلا بطلب تقبله.",
    promote: "تعيينه مشرفًا",
    demote: "إلغاء الإشراف",
    transfer: "نقل الاستضافة إليه",
    transferConfirm: "يصبح هو المضيف، وتبقى أنت عضوًا.",
  },

  room: {
    menu: "خيارات العضو",
    close: "إغلاق",
    cancel: "إلغاء",
    code: (code: string) => `رمز الغرفة: ${code}`,
    requests: (count: number) => `طلبات الدخول (${count})`,
    requestsEmpty: "لا طلبات الآن.",
    appealLabel: "يطلب العودة بعد إخراجه",
    approve: "اقبل",
    decline: "ارفض",
    qrTitle: "رمز للمسح",
    qrHint: "يمسحه صديقك بكاميرا هاتفه ليدخل الغرفة.",
    qrError: "تعذّر تحميل الرمز. شارك رمز الغرفة المكتوب.",
    reportTitle: "ما المشكلة؟",
    reasons: {
      spam: "إزعاج أو دعاية",
      abuse: "إساءة أو مضايقة",
      sexual: "محتوى غير لائق",
      hate: "كراهية أو تحريض",
      impersonation: "انتحال شخصية",
      other: "سبب آخر",
    },
    reportSent: "وصل بلاغك، وسنراجعه.",
    // The focused time arrives as finished text, whereas harvestMessage takes seconds and words
    // them itself. The line break puts the link on a line of its own.
    weeklyShare: (room: string, focused: string, link: string) =>
      `حصيلة غرفة «${room}» هذا الأسبوع: ${focused} من التركيز.\n${link}`,
  },

  manage: roomManagement,

  roomsSheet: {
    title: "غرف التركيز",
    back: "رجوع",
    alwaysOpen: "الغرف مفتوحة دائمًا. ادخل متى شئت.",
    officialRooms: "غرف أوستريل",
    officialLoadFailed: "تعذّر تحميل غرف أوستريل. حاول مجددًا.",
    myRooms: "غرفي",
    empty: "أنشئ غرفة، أو ادخل برمز من صديق.",
    loadFailed: "تعذّر تحميل غرفك. حاول مجددًا.",
    newRoom: "غرفة جديدة",
    haveCode: "لديّ رمز",
    hostOptions: "إدارة الغرفة",
    // Zero gets words instead of a digit, so an empty room doesn't read "0 now".
    presentNow: (count: number) => (count > 0 ? `${count} الآن` : "لا أحد الآن"),
    shareRoom: (room: string) => `مشاركة ${roomNamed(room)}`,
    entering: "جارٍ الدخول…",
    pickIntention: "على ماذا تركّز؟",
    pickIntentionHint: "في الغرف الكبيرة تختار نيتك من هذه القائمة.",
    createTitle: "غرفة جديدة",
    nameLabel: "اسم الغرفة",
    namePlaceholder: "مثل: مذاكرة المساء",
    nameRequired: "اكتب اسمًا من حرفين على الأقل.",
    silentNote: "لا كلام في الغرفة ولا كاميرا، بل أضواء تركّز معًا.",
    createAndShare: "أنشئها وشارك الرابط",
    codeSaveFailed: "تعذّر حفظ الرمز على جهازك. حاول مجددًا.",
    codeRestoreFailed: "تعذّرت استعادة الرمز الذي كتبته. اكتبه مجددًا.",
  },
  previewMode: {
    activated: (until: string) => `المعاينة مفعّلة حتى ${until}.`,
    invalid: "تعذّر تفعيل المعاينة بهذا الرمز.",
  },

  invites: {
    brand: "أوستريل",
    silentRoom: "غرفة صامتة: لا كلام ولا كاميرا",
    joinUs: "تعال نركّز معًا",
    ...roomMeetings,
    codeLine: (code: string) => `الرمز: ${code}`,
    inviteMessage: (room: string, link: string) => `تعال نركّز معًا في غرفة «${room}» على أوستريل: ${link}`,
    inviteMessageCode: (room: string, code: string) =>
      `تعال نركّز معًا في غرفة «${room}» على أوستريل. ادخل بالرمز ${code} من غرف التركيز.`,

    together: "مع الجميع في البحيرة",
    focused: (seconds: number) => `${inWords(seconds)} من التركيز`,
    // The genitive follows from "مع" before the number; harvestPeople words the same count without
    // a preposition and names no case.
    focusedWith: (count: number) => `مع ${countUpToTen(count, "person", "genitive")} في الوقت نفسه`,
    sessionTitle: "شارك جلستك",
    // Without a link, whether null or empty, the message ends after the duration, and the
    // invitation to join goes with the link it would point to.
    sessionMessage: (seconds: number, link: string | null) =>
      link
        ? `أنهيت جلسة من التركيز على أوستريل: ${inWords(seconds)}. انضم إليّ: ${link}`
        : `أنهيت جلسة من التركيز على أوستريل: ${inWords(seconds)}.`,

    harvestTitle: "حصيلة الغرفة",
    harvestSince: "اليوم",
    harvestPeopleLabel: "ركّزوا معًا",
    harvestPeople: (people: number) => countUpToTen(people, "person"),
    harvestFocusLabel: "وقت التركيز",
    harvestFocus: inWords,
    harvestError: "تعذّر تحميل حصيلة الغرفة. حاول مجددًا.",
    // People and seconds are neighbouring numbers, so their order matters and the types don't
    // guard it. The count goes through countUpToTen and the seconds through inWords.
    harvestMessage: (room: string, people: number, seconds: number, link: string) =>
      `حصيلة غرفة «${room}» اليوم: ${countUpToTen(people, "person")}، ${inWords(seconds)} من التركيز. انضم إلينا: ${link}`,

    storyTitle: "شارك الغرفة",
    storyHint: "شارك الصورة في قصتك، والرابط مع من تدعوه.",
    preview: (title: string) => `معاينة صورة ${title}`,
    hideIntention: "إخفاء نيتي من الصورة",
    hideIntentionHint: "تظهر مدة تركيزك فقط.",
    shareStory: "شارك الصورة",
    shareLink: "شارك الرابط",
    imageError: "تعذّرت مشاركة الصورة. حاول مجددًا.",
    copyLink: "نسخ الرابط",
    linkCopied: "نُسخ الرابط",
    copyLinkError: "تعذّر نسخ الرابط. حاول مجددًا.",
    close: "إغلاق",
  },

  notifications: {
    // The ten minutes are part of the text and not an argument, so the sentence is true only when
    // the notification is set for ten minutes before the start. The reminder text in roomSessions
    // names the same lead, and the two have to change together.
    title: (room: string) => `تبدأ ${roomNamed(room)} بعد 10 دقائق`,
    body: "جهّز نيتك وادخل.",
    channelName: "مواعيد الغرف",
    channelDescription: "تذكّرك قبل جلسات الغرف التي اخترت حضورها.",
  },

  /** By the service's own codes. */
  errors: {
    network: "تعذّر الاتصال بالغرف. تحقّق من الإنترنت وحاول مجددًا.",
    timeout: "تأخر الرد من الغرف. حاول مجددًا.",
    unavailable: "غرف التركيز غير متاحة الآن. حاول لاحقًا.",
    identity: "تعذّر التعرّف إليك في الغرف. ادخل مجددًا.",
    contract: "وصل رد لا يفهمه هذا الإصدار. حدّث أوستريل.",
    invalid: "هذا ليس رمز غرفة. راجعه وحاول مجددًا.",
    banned: "لا يمكنك دخول هذه الغرفة.",
    archived: "أُغلقت هذه الغرفة.",
    not_found: "لم نجد هذه الغرفة.",
    not_offered: "هذا غير متاح في الغرف بعد.",
    not_taken: "لم يُحفظ هذا الإعداد، فخادم الغرف لا يعرفه بعد.",
    unknown: "تعذّر إتمام الطلب. حاول مجددًا.",
  } as Record<string, string> & { unknown: string },
};
