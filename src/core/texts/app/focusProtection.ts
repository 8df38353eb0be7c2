/*
 * Supplies the Arabic wording for app locking during focus: status, setup, app lists, schedules,
 * the commitment that forbids stopping, errors and permission guides. Most entries are fixed
 * strings; the functions insert names, times or counts that the caller has already prepared.
 * Counted nouns go through countOf, except in appsWillLock, where the verb must agree with the
 * noun as well. The title and the home states are defined once above the exported object and
 * reused inside it, so one edit changes each place that shows them.
 */
import { shortWeekDays } from "@/core/texts/calendar";
import { countOf } from "@/core/texts/counts";
import { formatConfiguredVererazuDuration } from "@/core/texts/durations";
import { common } from "./common";

/** More names than this make a card too long to scan. */
const NAMED_APPS = 3;

/**
 * The formatter takes minutes, so seconds are divided first and may leave a fraction: 90 seconds
 * is passed as 1.5. Rounding is left to the formatter.
 */
function videoLength(seconds: number): string {
  return formatConfiguredVererazuDuration(seconds / 60);
}

/** Judges by the last two digits: "103 تطبيقات", but "100 تطبيق". */
function appsWillLock(count: number): string {
  // One and two are matched on the whole count, since these phrases carry no numeral. 101 and 102
  // therefore skip both lines; their last two digits, 1 and 2, lie below 3, so they end in the
  // singular form with the number in front. 111 leaves 11 and takes the accusative form, and 110
  // leaves 10 and takes the plural.
  if (count === 1) return "تطبيق واحد سيُقفل";
  if (count === 2) return "تطبيقان سيُقفلان";
  const lastDigits = count % 100;
  if (lastDigits >= 3 && lastDigits <= 10) return `${count} تطبيقات ستُقفل`;
  return lastDigits >= 11 ? `${count} تطبيقًا سيُقفل` : `${count} تطبيق سيُقفل`;
}

/**
 * Taken from the common texts and built into the homeControl sentences below. Those sentences use
 * feminine verbs and adjectives, so a new title has to be feminine too or the grammar breaks.
 */
const title = common.protectionTitle;
const basicList = "القائمة الأساسية";

/**
 * Short state labels, spread into homeControl at its start. A key added there with the same name
 * would override the one from here, because later properties win in an object literal.
 */
const homeStates = {
  active: "تعمل الآن",
  ready: "تبدأ مع التركيز",
  disabled: "متوقفة",
  setup: "اختر تطبيقاتك",
  permission: "بقي الإذن",
  temporaryPause: "متوقفة مؤقتًا",
};

/**
 * The functions do no checking: an empty list name gives empty quotation marks, and an empty time
 * leaves the sentence hanging after "حتى". Callers choose the variant that needs no value, such as
 * confirmActiveWithoutTime, when they have none to give.
 */
export const focusProtection = {
  title,
  subtitle: "إقفال ما يشتتك أثناء التركيز",
  basicList,
  privacy: "ماذا تعرف الحماية؟",
  privacyInfo: "يعرض تفاصيل الخصوصية.",
  privacyDetails:
    "تعرف الحماية أي تطبيق تفتحه، لتقفله إن كان في قائمتك. يبقى ذلك على جهازك، ولا تقرأ ما في تطبيقاتك.",

  accessibility: {
    back: "رجوع",
    // The app name stands without quotation marks, while the list functions below wrap the user's
    // own list names in «», which keeps a name of several words apart from the sentence around it.
    selectApp: (name: string) => `إقفال ${name} أثناء التركيز`,
    chooseList: (list: string) => `استخدام قائمة «${list}»`,
    renameList: (list: string) => `تغيير اسم «${list}»`,
    removeList: (list: string) => `حذف قائمة «${list}»`,
    editSchedule: "تعديل الجدول",
    removeSchedule: "حذف الجدول",
  },

  status: {
    unavailable: "الحماية غير متاحة",
    needsRepair: "تعطّلت الحماية",
    needsPermission: "بقي الإذن",
    needsApps: "اختر ما يشتتك",
    ready: "الحماية جاهزة",
    active: "الحماية تعمل الآن",
    disabled: "الحماية متوقفة",
    commitmentLocked: "منعت إيقاف الحماية، فلا يتغير هذا حتى تنتهي جلستك.",
  },
  statusDescription: {
    unavailable: "لا يستطيع هذا الجهاز إقفال التطبيقات.",
    needsPermissionAndroid: "تطبيقاتك مختارة. اسمح للحماية بإقفالها من إعدادات الهاتف.",
    needsApps: "نقفلها أثناء التركيز، وتعود بعده كما كانت.",
    disabled: "شغّلها لتبدأ مع كل جلسة تركيز.",
    // The argument order differs from the spoken order: source comes first in the sentence, then
    // the list. The source strings below fit the first place, and until can be a clock time or a
    // phrase such as endOfFocus, as both read well after "حتى".
    activeDetails: (list: string, source: string, until: string) =>
      `${source}: «${list}» مقفلة حتى ${until}.`,
    // Same arguments as activeDetails, with the added warning that protection can't be stopped
    // before that moment. Choose it only while the commitment is in force.
    activeCommitment: (list: string, source: string, until: string) =>
      `${source}: «${list}» مقفلة حتى ${until}، ولا يمكن إيقافها قبل ذلك.`,
    sourceFocusSession: "جلسة تركيز",
    sourceBreak: "راحة",
    sourceSchedule: "جدول تلقائي",
    endOfFocus: "نهاية التركيز",
    endOfBreak: "نهاية الراحة",
  },

  setup: {
    appsTitle: "اختر ما يشتتك",
    appsPending: "التطبيقات التي نقفلها أثناء التركيز.",
    // Accusative, because the counted apps are the object of the verb "اخترت". The list texts
    // further down leave the case out and get countOf's default.
    appsSelected: (count: number) => `اخترت ${countOf(count, "app", "accusative")}.`,
    permissionTitle: "اسمح بالإقفال",
    permissionFirstTitle: "ابدأ بالإذن",
    permissionPendingAndroid: "إذن واحد من إعدادات الهاتف.",
    permissionDone: "سمحت به.",
    chooseApps: "اختر التطبيقات",
    chooseAppsWhenAuthorized: "الإذن جاهز، ولم يبقَ إلا تطبيقاتك.",
    showPermissionSteps: "اعرض خطوات الإذن",
    currentStep: "الخطوة الحالية",
    completedStep: "مكتملة",
    editApps: "تعديل",
    editAppsAccessibility: "تعديل التطبيقات التي نقفلها",
    completed: "تبدأ وحدها مع كل جلسة تركيز.",
    activatedTitle: "صار تركيزك محميًا",
    startFocus: "ابدأ التركيز الآن",
    later: "لاحقًا",
    returnToTimer: "العودة إلى المؤقت",
  },
  enabledForSessions: {
    label: "مع جلسات التركيز",
    enable: "شغّل الحماية",
    reversibleHint: "توقفها متى شئت.",
  },
  blockDuringBreaks: {
    label: "في الراحات أيضًا",
    description: "تبقى التطبيقات مقفلة بين الجولات.",
  },

  lists: {
    sectionTitle: "قوائم التطبيقات",
    singleSectionTitle: "ما نقفله",
    active: "المستخدمة",
    appCount: (count: number) => countOf(count, "app"),
    selectedApps: (count: number) => `فيها ${countOf(count, "app")}`,
    // The total comes separately from the names, so a caller may pass just the first few. With 5
    // apps, three names are shown and the rest is 5 - 3 = 2, giving "و2 غيرها". With 3 or fewer
    // nothing is appended. The remainder assumes three names were shown, so pass at least three
    // whenever count is above three. No names and a count of 0 give an empty string, for which
    // noneSelected is the fitting text.
    appNames: (names: readonly string[], count: number) => {
      const others = count - NAMED_APPS;
      const named = names.slice(0, NAMED_APPS).join("، ");
      return others > 0 ? `${named}، و${others} غيرها` : named;
    },
    noneSelected: "لم تختر تطبيقات بعد",
    edit: "اختر التطبيقات",
    editSelected: "تعديل التطبيقات",
    add: "أضف قائمة",
    newTitle: "قائمة جديدة",
    nameLabel: "اسم القائمة",
    namePlaceholder: "مثل: أيام الامتحان",
    create: "أنشئ القائمة",
    deleteTitle: "حذف هذه القائمة؟",
    // Tells the user that schedules using the list go with it, so the deletion this confirms has
    // to remove both. Change the sentence if that behaviour changes.
    deleteConfirmation: (list: string) => `تُحذف «${list}» ومعها الجداول التي تستخدمها.`,
    delete: "احذفها",
    keep: "أبقِها",
  },
  listEditor: {
    title: "التطبيقات",
    search: "ابحث عن تطبيق",
    clearSearch: "مسح البحث",
    loading: "جارٍ تحميل تطبيقاتك…",
    loadFailed: "تعذّر تحميل تطبيقاتك. حاول مجددًا.",
    noResults: "لا تطبيق بهذا الاسم.",
    // Puts the bare number after a colon, which avoids noun agreement and reads correctly for 0, 1
    // or 2 as well.
    selected: (count: number) => `المختار: ${count}`,
    done: "احفظ الاختيار",
    doneShort: "تم",
  },

  advanced: {
    sectionTitle: "المزيد من التحكم",
    title: "الجداول ومنع الإيقاف",
    // Schedules decide first, then the commitment. Two schedules with a commitment give a
    // shortened label that mentions both, while two without it give the fuller "الجداول التلقائية:
    // 2". With no schedules the line names the commitment if it is on, and otherwise describes
    // what the section offers. The number follows a colon, so no noun has to agree with it.
    summary: (schedules: number, isCommitted: boolean) => {
      if (schedules > 0) {
        return isCommitted ? `الجداول: ${schedules} · منع الإيقاف مفعّل` : `الجداول التلقائية: ${schedules}`;
      }
      return isCommitted ? "منع إيقاف الحماية مفعّل" : "تحكم في أوقات الحجب";
    },
  },
  schedules: {
    sectionTitle: "الجداول التلقائية",
    description: "أوقات تُقفل فيها تطبيقاتك من غير جلسة تركيز.",
    empty: "لا جداول بعد.",
    add: "أضف جدولًا",
    everyDay: "كل يوم",
    weekdaysShort: shortWeekDays,
    daySeparator: "، ",
    // The line break puts the days above the hours, so whatever shows this text must allow two
    // lines. Days arrive already joined; daySeparator is the Arabic comma for doing that.
    summary: (days: string, start: string, end: string) => `${days}\nمن ${start} إلى ${end}`,
    deleted: "حُذف الجدول.",
    undo: "تراجع",
  },
  scheduleEditor: {
    newTitle: "جدول جديد",
    editTitle: "تعديل الجدول",
    daysLabel: "الأيام",
    startLabel: "من",
    endLabel: "إلى",
    timeHint: "اكتب الوقت بالساعات والدقائق، مثل 18:30.",
    listLabel: "القائمة",
    save: "احفظ الجدول",
  },
  commitment: {
    label: "منع إيقاف الحماية",
    description: "لا يمكن إيقافها أو تغيير قائمتها حتى تنتهي جلستك.",
    confirmTitle: "منع إيقاف الحماية؟",
    confirmNextRound: "يبدأ المنع مع جلستك القادمة، ويستمر حتى تنتهي.",
    // For a session whose end time is known. The two entries after it cover a commitment that
    // lasts through breaks and one with no time to name.
    confirmActive: (time: string) => `يبدأ المنع الآن، ولا يمكن إيقاف الحماية قبل ${time}.`,
    confirmActiveWithBreaks: "يبدأ المنع الآن، ويستمر في الراحات حتى تنتهي جلستك.",
    confirmActiveWithoutTime: "يبدأ المنع الآن، ويستمر حتى تنتهي جلستك.",
    confirmAction: "امنع الإيقاف",
    discoveryMessage: "هل تمنع إيقاف الحماية في جولاتك القادمة؟",
    discoveryEnable: "فعّل",
  },
  temporaryAllowance: {
    title: "سماح مؤقت",
    description: "تطبيقاتك مفتوحة لوقت قصير، ثم تُقفل من جديد.",
    // Expects a formatted clock time, since the sentence says the apps are open until then.
    activeUntil: (time: string) => `تطبيقاتك مفتوحة حتى ${time}.`,
    endNow: "أقفلها الآن",
  },

  errors: {
    persistence: "تعذّر حفظ إعدادات الحماية.",
    unread: "تعذّر تحميل إعدادات الحماية. ما حفظته باقٍ كما هو.",
    retry: "إعادة المحاولة",
    serviceDisconnected: "أوقف هاتفك خدمة الحماية. فعّلها من الإعدادات.",
    blockScreenFailed: "تعذّر عرض شاشة القفل. راجع إذن الحماية في الإعدادات.",
    nativeProtection: "تعذّر تشغيل الحماية.",
    openSettingsFailed: "تعذّر فتح إعدادات الهاتف. افتحها بنفسك ثم عُد.",
    invalidListName: "اكتب اسمًا للقائمة.",
    listLimit: "بلغت أكبر عدد من القوائم. احذف واحدة لتضيف غيرها.",
    invalidSchedule: "اكتب وقتين مثل 18:30 بينهما 15 دقيقة أو أكثر، واختر يومًا على الأقل.",
    noAppsSelected: "هذه القائمة فارغة. اختر تطبيقاتها أولًا.",
    scheduleLimit: "لا مكان لهذا الجدول. قلّل أيامه، أو احذف جدولًا آخر.",
    restoreScheduleFailed: "تعذّرت استعادة الجدول.",
  },

  homeControl: {
    ...homeStates,
    tileTitle: title,
    activeAccessibility: `${title} تعمل الآن، وتطبيقاتك مقفلة`,
    scheduledActiveAccessibility: `${title} تعمل الآن بجدول تلقائي`,
    readyAccessibility: `${title} جاهزة، وتبدأ مع جلستك`,
    disabledAccessibility: `${title} متوقفة`,
    setupAccessibility: `إعداد ${title}`,
    permissionAccessibility: `${title} تحتاج إلى إذن`,
    unread: "تعذّر تحميلها",
    unreadAccessibility: `تعذّر تحميل إعدادات ${title}`,
  },
  dial: {
    invite: "أقفل ما يشتتك",
    starting: "تبدأ الآن…",
    startsWithFocus: "تبدأ مع التركيز",
    strict: "بلا إيقاف",
    permission: "بقي الإذن",
    working: "تطبيقاتك مقفلة",
    temporaryPause: "سماح مؤقت",
    resting: "مفتوحة في الراحة",
    stopped: "الحماية متوقفة",
    failed: "تعذّرت الحماية",

    // Quotes the user's list name. listReady below says the same without a name.
    namedListReady: (list: string) => `قائمة «${list}» جاهزة`,
    appsWillLock,
    listReady: "قائمتك جاهزة",

    inviteTurnOnAccessibility: "تشغيل حماية التركيز لهذه الجلسة وما بعدها",
    inviteSetupAccessibility: "اختيار التطبيقات التي نقفلها أثناء التركيز",
    permissionAccessibility: "منح حماية التركيز إذنها",
    startingAccessibility: "تبدأ حماية التركيز الآن",
    // The sentence opens with the argument and adds no quotation marks, unlike namedListReady.
    // Pass wording that can start a sentence, not a raw list name that needs to be set apart.
    armedAccessibility: (list: string) => `${list} مع بداية التركيز. المس لتعديل القائمة.`,
    strictArmedAccessibility: (list: string) =>
      `${list} مع بداية التركيز، ولا يمكن إيقاف الحماية. المس لتعديل القائمة.`,
    workingAccessibility: "تطبيقاتك مقفلة الآن. المس لترى التفاصيل.",
    strictWorkingAccessibility: "تطبيقاتك مقفلة، ولا يمكن إيقاف الحماية الآن. المس لترى التفاصيل.",
    // Adds its own full stop after the state, so the state text should come without one, as the
    // short dial labels do.
    settingsAccessibility: (state: string) => `${state}. المس لفتح إعدادات الحماية.`,

    detailsTitle: "تطبيقاتك مقفلة",
    detailsApps: (count: number) => `في القائمة ${countOf(count, "app")}.`,
    detailsStopHint: "يمكنك إيقاف الحماية من إعداداتها.",
    detailsDone: "تم",
    detailsSettings: "إعدادات الحماية",
  },

  authorization: {
    authorized: "سمحت بالحماية",
    descriptionIos: "اسمح لأوستريل بإقفال التطبيقات التي تختارها أثناء التركيز.",
    openSettings: "افتح الإعدادات",
  },
  androidDisclosure: {
    title: "اسمح بإقفال التطبيقات",
    /** The three pieces make one paragraph, and so do the pieces of each step. */
    disclosureStart: "تستخدم الحماية ",
    accessibilityName: "إمكانية الوصول",
    disclosureEnd:
      " في هاتفك لتعرف أي تطبيق تفتحه، فتعرض شاشة القفل فوق ما اخترته. لا تقرأ ما تكتبه، ولا ترسل شيئًا من جهازك.",
    generalFirstStep: "افتح قائمة التطبيقات المثبتة أو المنزّلة.",
    open: "افتح ",
    choose: "اختر ",
    serviceName: "أوستريل",
    enable: "فعّل ",
    service: "الخدمة",
    reviewAndReturn: "، واقرأ رسالة الهاتف، ثم عُد إلى هنا.",
    accept: "أوافق، افتح الإعدادات",
    cancel: "ليس الآن",
    troubleAction: "لا أجد الخيار",
    missingOptionAction: "لا يظهر أوستريل في القائمة",
    // Needs the two menu names exactly as the phone writes them, because the user searches for
    // them by sight. settingsLabels below holds them in Arabic and English under the same names as
    // these parameters. Where the wording isn't known, missingOptionGeneralHint gives the same
    // advice without quoting a label.
    missingOptionHint: (installedApps: string, downloadedApps: string) =>
      `ابحث عن «${installedApps}» أو «${downloadedApps}» في الصفحة التي نفتحها.`,
    missingOptionGeneralHint: "ابحث في الصفحة التي نفتحها عن قائمة التطبيقات، فأوستريل داخلها.",
    restrictedSettingsAction: "يقول هاتفي إن الإعداد محظور",
    // Quotes the phone's own wording, as missingOptionHint does; restrictedSettingsGeneralHint is
    // the form that needs no label.
    restrictedSettingsHint: (allowRestrictedSettings: string) =>
      `افتح معلومات تطبيق أوستريل في هاتفك، ثم قائمة النقاط الثلاث، واختر «${allowRestrictedSettings}».`,
    restrictedSettingsGeneralHint:
      "افتح معلومات تطبيق أوستريل في هاتفك، ثم قائمة النقاط الثلاث، واسمح بالإعدادات المحظورة.",
    /** As the phone itself writes them in each language. */
    settingsLabels: {
      ar: {
        installedApps: "التطبيقات المثبتة",
        downloadedApps: "التطبيقات التي تم تنزيلها",
        allowRestrictedSettings: "السماح بالإعدادات المحظورة",
      },
      en: {
        installedApps: "Installed apps",
        downloadedApps: "Downloaded apps",
        allowRestrictedSettings: "Allow restricted settings",
      },
    },
  },
  iosPermissionGuide: {
    title: "اسمح بالحماية من الإعدادات",
    intro: "يحتاج إقفال التطبيقات إلى إذن تمنحه من إعدادات هاتفك.",
    steps: ["افتح إعدادات أوستريل.", "فعّل «مدة استخدام الجهاز».", "عُد إلى هنا."],
    openSettings: "افتح الإعدادات",
  },
  videoGuide: {
    watch: "شاهد الخطوات",
    duration: videoLength,
    // Uses the same helper as duration, so the length shown and the length in this label can't
    // disagree.
    watchDuration: (seconds: number) => `شاهد الخطوات، ${videoLength(seconds)}`,
    loading: "جارٍ تحميل الفيديو…",
    failed: "تعذّر تحميل الفيديو.",
    retry: "إعادة المحاولة",
    replay: "شاهده مجددًا",
    variation: "قد تختلف الأسماء قليلًا في هاتفك.",
    back: "العودة إلى الخطوات",
  },
};
