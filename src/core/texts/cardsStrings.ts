/*
 * Gathers the wording of the study cards into one constant tree, taking large groups whole from
 * the modules under ./cards and writing the smaller ones in place. Its functions take raw counts,
 * days or labels and return finished phrases: countOf, newCards and inDays choose the noun forms,
 * and the isolate helpers keep inserted labels and times from disturbing the Arabic around them.
 * The everyText test walks the tree by path, so a text that is empty or holds unlisted Latin
 * letters fails there.
 */
import { common } from "./app/common";
import { navigation } from "./app/navigation";
import { assist } from "./cards/assist";
import { deck } from "./cards/deck";
import { demo } from "./cards/demo";
import { drafts } from "./cards/drafts";
import { editor } from "./cards/editor";
import { generate } from "./cards/generate";
import { guide } from "./cards/guide";
import { library } from "./cards/library";
import { pack } from "./cards/pack";
import { paste } from "./cards/paste";
import { inDays, newCards } from "./cards/phrases";
import { recite } from "./cards/recite";
import { reminder } from "./cards/reminder";
import { review, wylaEnd } from "./cards/review";
import { scopes } from "./cards/scopes";
import { sessionTimer } from "./cards/sessionTimer";
import { share } from "./cards/share";
import { study } from "./cards/study";
import { countOf } from "./counts";
import { firstStrongIsolate, leftToRightIsolate } from "./direction";

/** The study cards. */
export const cardsStrings = {
  title: navigation.cards,
  backupRestoreFailed: "استُعيد ما سبق البطاقات، وتعذّرت استعادتها. حاول مجددًا؛ لن يتكرر ما استُعيد.",

  /** What a deck's exam means for its new cards. `daysBefore` it the last of them is seen. */
  examPace: (newLeft: number, perDay: number, fits: boolean, daysBefore = 2) =>
    fits
      ? `بقيت ${newCards(newLeft)}؛ تعرض مراجعة اليوم نحو ${perDay} منها كل يوم لتراها كلها قبل الامتحان${["", " بيوم"][daysBefore] ?? " بيومين"}.`
      : `بقيت ${newCards(newLeft)}، أكثر مما تتسع له الأيام قبل الامتحان؛ تعرض مراجعة اليوم ${perDay} منها كل يوم، فابدأ بالأهم.`,

  /** Cards that were never studied. */
  remaining: (count: number) => `بقيت ${countOf(count, "card")} لم ${count === 2 ? "تبدأهما" : "تبدأها"}.`,

  home: {
    loadFailed: "تعذّر تحميل بطاقاتك. حاول مجددًا.",
    retry: common.retry,
    withWyla: "مع وايلا",
    // The count opens the phrase as its subject, so the default case fits: 2 gives "بطاقتان
    // بانتظار موافقتك".
    draftsWaiting: (count: number) => `${countOf(count, "card")} بانتظار موافقتك`,
    reminderDone: "لا مراجعات مستحقة الآن.",
  },
  /** In the place of the texts that offer the companion, while he is not there. */
  withoutWyla: {
    emptyCreate: "أنشئ بطاقاتك بنفسك",
    invite: "اكتب بطاقاتك، أو الصق قائمة، أو افتح ملفًا من زميل",
    freeInvite: "هنا ما تدرسه خارج موادك وامتحاناتك.",
    missingSubject: "اكتب بطاقاتها بنفسك، أو الصقها من قائمة.",
    tests: "نماذج جاهزة بتصحيح وشرح",
    noMistakes: "هنا تُجمع الأسئلة التي أخطأت فيها لتراجعها حتى تتقنها. احفظها من نتيجة أي اختبار.",
  },
  counts: {
    // A bare count in the subject form: 0 gives "0 بطاقة", 3 gives "3 بطاقات" and 11 gives "11
    // بطاقة".
    cards: (count: number) => countOf(count, "card"),
    chapters: (count: number) => countOf(count, "chapter"),
    // One and two are written without a numeral, so 1 reads "بطاقة واحدة لليوم".
    dueToday: (count: number) => `${countOf(count, "card")} لليوم`,
    // Goes through newCards like the exam pace and the daily plan, so new cards are worded alike
    // in all three.
    fresh: (count: number) => newCards(count),
    // The days are worded by inDays, as in the shortfall notice of the study texts, so a change
    // there reaches both.
    exam: (days: number) => `الامتحان ${inDays(days)}`,
    // The days come first in the arguments but last in the sentence. Both are plain numbers, so
    // swapping them still compiles: (3, 2) means two cards in three days and begins "تعود
    // بطاقتان".
    nextDue: (daysAhead: number, count: number) => `تعود ${countOf(count, "card")} ${inDays(daysAhead)}.`,
  },
  mastery: {
    new: "جديدة",
    learning: "تتعلمها",
    mastered: "أتقنتها",
    // The cards are the object of the verb, so 2 must read "بطاقتين". For 1 the noun has no
    // separate object form, and countOf falls back to "بطاقة واحدة".
    masteredCount: (count: number) => `أتقنت ${countOf(count, "card", "accusative")}`,
  },
  scopes,
  library,
  pack,
  packDeck: {
    footnote: "مجموعة جاهزة من مكتبة أوستريل تتحدث تلقائيًا. البطاقة التي تعدّلها تبقى بكلماتك عند التحديث.",
  },

  deck,
  chapter: {
    notFound: "لم نجد هذا الفصل. ربما حُذف.",
    more: "خيارات الفصل",
    field: "الفصل",
    newTitle: "فصل جديد",
    rename: "تعديل اسم الفصل",
    nameLabel: "اسم الفصل",
    namePlaceholder: "مثل: الخلية والأنسجة",
    // Object of the verb again: 2 gives "بطاقتين", while 3 or more read the same as in the subject
    // form.
    adoptLoose: (count: number) => `انقل إليه ${countOf(count, "card", "accusative")} بلا فصل`,
    adoptHint: "تجتمع فيه بطاقاتك التي لم تضعها في فصل.",
    delete: "حذف الفصل",
    deleteTitle: (title: string) => `حذف فصل «${title}»؟`,
    deleteMessage: "تبقى بطاقاته في المجموعة، بلا فصل.",
  },
  editor,
  images: {
    add: "أضف صورة",
    replace: "غيّر الصورة",
    remove: "احذف الصورة",
    action: "صورة",
    camera: "التقط صورة",
    library: "اختر من صورك",
    failed: "تعذّرت إضافة الصورة. تأكد من السماح بالكاميرا، ثم حاول مجددًا.",
    /** Stands for a question that is only a picture. */
    question: "سؤال في صورة",
    described: (description: string) => `صورة: ${description}`,
    open: "تكبير الصورة",
    close: "إغلاق الصورة",
    missing: "الصورة غير متاحة",
    // A credit may be Arabic or Latin, so its own first strong letter sets its direction, and the
    // isolate keeps it apart from the Arabic label before it.
    credit: (credit: string) => `المصدر: ${firstStrongIsolate(credit)}`,
  },
  source: {
    page: (page: number) => `صفحة ${page}`,
    // The label may be Latin. Where a line takes its direction from its first strong letter,
    // isolated text is passed over, so the Arabic word for the page decides and the line still
    // starts at the right.
    pdfPage: (label: string, page: number) => `${firstStrongIsolate(label)} · صفحة ${page}`,
    // A time is read from the left whatever surrounds it, so its direction is fixed here and not
    // taken from its content as for a label.
    video: (time: string) => `الفيديو عند ${leftToRightIsolate(time)}`,
    openVideo: "يفتح الفيديو عند هذا الموضع.",
  },
  paste,
  share,
  demo,

  study,
  review,
  wylaEnd,
  sessionTimer,
  guide,
  recite,

  assist,
  generate,
  drafts,

  reminder,
  settings: {
    rowTitle: navigation.cards,
    summary: (isShown: boolean) => (isShown ? "ظاهرة" : "مخفية"),
    lineOne: "دروسك في بطاقات تراجعها كل يوم.",
    lineTwo: "تعود إليك كل بطاقة في وقتها، قبل أن تنساها.",
    showInTabBar: "إظهار البطاقات في الشريط السفلي",
    footnote: "إن أخفيتها، تبقى بطاقاتك وتقدمك محفوظين.",
    showSessionTime: "إظهار وقت جلستك أثناء المراجعة",
    sessionTimeFootnote: "ترى وقت مؤقت التركيز وأنت تراجع بطاقاتك.",
    saveFailed: "تعذّر حفظ هذا الإعداد. حاول مجددًا.",
  },
};
