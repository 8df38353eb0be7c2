/*
 * Words the export and import of a backup: the choices, the progress steps, what could not be
 * read, and how an attempt ended. Most entries are fixed strings. Functions fill in file names,
 * dates, counts or lists of parts, and leave nouns that must agree with a number to `countOf`. The
 * report after an import is picked from four sentences by the first group of counts that is above
 * zero, so the order of those checks decides what the user is told.
 */
import { countOf } from "@/core/texts/counts";
import { joinWithAnd } from "@/core/texts/durations";

/** Counts of what an import added; `habits` counts the habits the backup holds. */
function importSuccessDescription(
  sessions: number,
  calmActivities: number,
  tags: number,
  plannedIntentions: number,
  habits = 0,
  cards = 0,
  flowers = 0,
): string {
  // One record in any of these four groups is enough, and the groups below then go unmentioned: 2
  // sessions with 3 habits and 5 cards reports the sessions, but neither the habits nor the cards.
  if (sessions + calmActivities + tags + plannedIntentions > 0) {
    // Zeros are printed too, so 2 sessions and 1 tag also show 0 calm activities and 0 planned
    // intentions. A label followed by a number spares each noun from having to agree with its
    // count.
    return `أُضيفت البيانات التالية: جلسات التركيز: ${sessions}، أنشطة الهدوء: ${calmActivities}، الوسوم: ${tags}، النوايا المخططة: ${plannedIntentions}. حُدّثت الإحصائيات. راجع أذونات التنبيهات على هذا الهاتف.`;
  }
  // This count is what the backup holds, not what was new. Importing the same habits twice
  // therefore lands here again, and the sentence speaks of merging without repeats instead of
  // claiming that they were added.
  if (habits > 0) {
    return `تم دمج سجلات العادات دون تكرار، مع الاحتفاظ بقراراتك الموجودة. عادات النسخة: ${habits}. راجع تذكير العادات وأذونات الجهاز.`;
  }
  // Reached only when the four record groups and the habits are all zero, so cards and flowers are
  // named only when they are the whole news.
  if (cards + flowers > 0) {
    // A zero becomes an empty string, so `countOf` is never asked to word "no cards" or "no
    // flowers". With 3 cards and 0 flowers the list is the worded 3 cards and "".
    const came = [cards > 0 ? countOf(cards, "card") : "", flowers > 0 ? countOf(flowers, "flower") : ""];
    return `أُضيفت إلى ما لديك ${joinWithAnd(came)}. راجع أذونات التنبيهات على هذا الهاتف.`;
  }
  // With all seven counts at zero the import still succeeded, so this says that the records were
  // already there and the settings came back, rather than sounding like a failure.
  return "كانت سجلات هذه النسخة موجودة بالفعل. تمت استعادة الإعدادات من دون إنشاء نسخ مكررة. راجع أذونات التنبيهات على هذا الهاتف.";
}

/** Taking every store of the app out as one file, and bringing such a file back. */
export const backup = {
  sectionTitle: "نسخة من بياناتك",
  exportTitle: "تصدير بياناتك",
  exportDescription: "ملف واحد يجمع جلساتك ونواياك وعاداتك وبطاقاتك وإعداداتك.",
  browserMayClear: "قد يمحو هذا المتصفح بياناتك إن طال غيابك أو امتلأ جهازك. النسخة المصدَّرة تحفظها.",
  exportLeavesOut:
    "لا تدخل في الملف: صور البطاقات، وأفكارك المحفوظة، وهدفك اليومي، ومزيج أصواتك، وتذكير الصلاة والبطاقات، وقوائم الحماية، ومحادثات وايلا ومسوداته.",
  encryptLabel: "حماية الملف بكلمة مرور",
  encryptDescription: "لا يُفتح الملف من دونها، ولا يمكن استعادتها إن نسيتها.",
  passwordLabel: "كلمة المرور",
  passwordConfirmationLabel: "أعد كتابة كلمة المرور",
  passwordRule: "اكتب كلمة مرور من 8 أحرف إلى 128 حرفًا.",
  passwordMismatch: "كلمتا المرور غير متطابقتين.",
  saveToDevice: "حفظ على الجهاز",
  share: "مشاركة",
  exportPreparingData: "نجهّز بياناتك…",
  exportReadingData: "نجمع سجلاتك…",
  exportInProgress: "نقفل الملف بكلمة المرور…",
  exportWritingFile: "نكتب الملف…",
  exportSaved: "حُفظت النسخة في المجلد الذي اخترته.",
  // The browser doesn't tell whether the user let it, or where the file went.
  exportDownloaded: "سلّمنا النسخة إلى المتصفح لينزّلها. تأكد من وصولها إلى تنزيلاتك.",
  /** What a backup can go without, to be named in the middle of a sentence. */
  parts: {
    intentions: "جلساتك",
    planning: "نواياك المخططة",
    habits: "عاداتك",
    learning: "تقدمك في الدروس",
    wyla: "ذاكرة وايلا",
    cards: "بطاقاتك",
    garden: "حديقتك",
    atmosphere: "أجواء تركيزك",
  },
  // The Arabic "and" is written onto the word after it, hence a space before the letter and none
  // behind: "جلساتك" and "عاداتك" become "جلساتك وعاداتك". A single name stays as it is. An empty
  // list would leave the sentence naming nothing, so callers need at least one.
  partsUnreadable: (names: readonly string[]) =>
    `تعذّر فتح ${names.join(" و")}. يمكنك تصدير بقية بياناتك الآن.`,
  // Differs from `partsUnreadable` in pointing to a way out elsewhere in the app, after which both
  // export and import can be completed. The names are joined in the same way.
  repairParts: (names: readonly string[]) =>
    `تعذّر فتح ${names.join(" و")}. ستجد الحل في مكانها من التطبيق، ثم يكتمل التصدير والاستيراد. ويمكنك تصدير البقية الآن.`,
  saveRest: "حفظ البقية على الجهاز",
  shareRest: "مشاركة البقية",
  // The count follows the preposition "في", so its noun needs the genitive. The text tells the
  // user to import by name order, so the names of the files have to sort in the order of the
  // parts.
  exportInParts: (files: number) =>
    `نسختك كبيرة، فجاءت في ${countOf(files, "file", "genitive")}. احفظها كلها، واستوردها بترتيب أسمائها.`,

  importTitle: "استيراد نسخة",
  importDescription: "تُضاف سجلات الملف إلى ما لديك، دون تكرار.",
  importPasswordTitle: "هذه النسخة محمية",
  // The line break gives the file name a line of its own, so that a name in Latin letters does not
  // get mixed into the right-to-left sentence.
  importPasswordDescription: (fileName: string) => `اكتب كلمة المرور التي اخترتها للملف:\n${fileName}`,
  unlock: "افتح النسخة",
  unlockInProgress: "نفتح النسخة…",
  importConfirmTitle: "استعادة هذه النسخة؟",
  importConfirmDescription:
    "تُضاف سجلاتها وبطاقاتها إلى ما لديك، وتحل إعداداتها ووسومها الأساسية محل ما على هذا الجهاز.",
  // Speaks of parts left out when the backup was made, not of parts that this device fails to
  // open. It too needs at least one name.
  importWithout: (names: readonly string[]) => `أُنشئت هذه النسخة من دون ${names.join(" و")}.`,
  importConfirm: "استعد النسخة",
  // The date is inserted as given, so the caller formats it for the reader first.
  importCreatedAt: (date: string) => `أُنشئت في ${date}`,
  importCounts: {
    sessions: "جلسات التركيز",
    calmActivities: "أنشطة الهدوء",
    categories: "الوسوم",
    plannedIntentions: "النوايا المخططة",
    habits: "العادات",
    completedLessons: "الدروس المكتملة",
    cards: "البطاقات",
    flowers: "الأزهار",
  },
  importInProgress: "نستعيد بياناتك…",
  importSuccessTitle: "عادت بياناتك",
  importSuccessSummary: "على هذا الجهاز الآن كل ما في النسخة.",
  importSuccessDescription,
  notReady: "تُتاح النسخة حين يكتمل تحميل بياناتك.",
  activeSessionHint: "أنهِ جلسة التركيز أولًا، ثم عُد إلى النسخة.",

  errorTitle: "لم تكتمل العملية",
  errorGeneric: "حدث خطأ لم نتوقعه. حاول مجددًا.",
  errorFileTooLarge: "النسخة أكبر من الحد المسموح به، وهو 25 ميغابايت.",
  errorInvalidFile: "هذا الملف ليس نسخة من أوستريل.",
  errorInvalidData: "محتوى هذه النسخة غير سليم، فلم نستورد منها شيئًا.",
  errorInvalidSourceData: "في بياناتك سجل غير سليم، فلم نكتب النسخة.",
  // The two invisible marks isolate the path as left-to-right text. Without them, the dots and
  // brackets of a path such as "a[3].b" could be shown in another order inside the Arabic line,
  // and the user would pass on a wrong place. The closing mark ends the isolation, so both must
  // stay.
  errorSourceDataCode: (path: string) => `موضعه للدعم: \u2066${path}\u2069`,
  errorNewerVersion: "هذه النسخة من إصدار أحدث. حدّث أوستريل ثم استوردها.",
  errorReadFailed: "تعذّرت قراءة الملف. اختره مجددًا.",
  errorWriteFailed: "تعذّرت كتابة الملف. تحقّق من المساحة وحاول مجددًا.",
  errorSharingUnavailable: "المشاركة غير متاحة هنا. احفظ الملف على الجهاز.",
  errorUnsupportedPlatform: "هذه الطريقة غير متاحة على جهازك.",
  errorWrongPassword: "كلمة المرور غير صحيحة، أو الملف تالف.",
  errorPlanningRestore: "عادت جلساتك، وتعذّرت استعادة النوايا المخططة. حاول مجددًا؛ لن يتكرر ما استُعيد.",
  errorPreferencesRestore: "عادت جلساتك وخططك، وتعذّرت استعادة الإعدادات. حاول مجددًا؛ لن يتكرر ما استُعيد.",
  errorAtmosphereRestore: "عاد معظم بياناتك، وتعذّرت استعادة أجواء التركيز. حاول مجددًا؛ لن يتكرر ما استُعيد.",
  errorLearningRestore: "عاد معظم بياناتك، وتعذّرت استعادة تقدمك في الدروس. حاول مجددًا؛ لن يتكرر ما استُعيد.",
  errorHabitsRestore: "عاد معظم بياناتك، وتعذّرت استعادة العادات. حاول مجددًا؛ لن يتكرر ما استُعيد.",
  errorDamagedRestore:
    "لم تكتمل الاستعادة، فجزء من بياناتك على الجهاز تالف. اختر «إصلاح البيانات» في هذه الصفحة، ثم استورد النسخة مجددًا.",
};
