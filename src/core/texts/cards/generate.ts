/*
 * Holds what the user reads while asking the companion for cards: the sheet that collects the
 * material, the progress of a request, and the reasons it can fail. Failure texts are grouped by
 * where they arise, with pdfErrors for opening and sending a file and issues for the request
 * itself. Names of places come from cardNames and wylaControls, so a renamed place changes in
 * these sentences too. Those names are read once, when the module loads.
 */
import { common } from "@/core/texts/app/common";
import { wylaControls } from "@/core/texts/app/wylaNames";
import { countOf } from "@/core/texts/counts";
import { cardNames } from "./cardNames";

/** Cards that the companion makes from the user's material. */
export const generate = {
  backToMenu: common.back,
  // Accusative because the cards are what was written: a count of 2 gives «بطاقتين». Zero has no
  // wording of its own here; empty and emptyFree are the sentences for a request that produced
  // nothing.
  ready: (count: number) => `كتب لك وايلا ${countOf(count, "card", "accusative")} في «${cardNames.drafts}».`,
  sheet: {
    camera: "التقط صورة",
    gallery: "اختر من صورك",
    // The place is printed as it comes, so the caller must count from one; an index of 0 would
    // show «الصورة 0». removePhoto needs the same number, or the button would name another photo.
    photo: (place: number) => `الصورة ${place}`,
    removePhoto: (place: number) => `احذف الصورة ${place}`,
    mistakeHelp: "صوّر السؤال كاملًا مع خياراته، ويحفظه وايلا بطاقةً مع شرحه.",
    // The number follows a colon instead of standing before its noun, so one sentence fits 1, 2
    // and 40 alike without countOf. pageLimit is built the same way.
    pdfPages: (count: number) => `عدد صفحات الملف: ${count}`,
    firstPage: "من صفحة",
    lastPage: "إلى صفحة",
    pageLimit: (count: number) => `أقصى عدد للصفحات في الطلب الواحد: ${count}`,
    link: "رابط الفيديو",
    linkInvalid: "هذا ليس رابط فيديو يعرفه وايلا.",
    transcript: "نص الفيديو",
    transcriptHelp: "انسخ نص الفيديو من صفحته والصقه هنا.",
    transcriptTimeless:
      "لا أوقات في هذا النص، فلن تفتح بطاقاتك الفيديو عند موضعها. انسخه مع أوقاته إن أردت ذلك.",
    text: "نص الدرس",
    options: "خيارات البطاقات",
    count: "عدد البطاقات",
    countAuto: "تلقائي",
    keepWording: "أبقِ كلمات الدرس كما هي",
    note: "ملاحظة لوايلا (اختياري)",
    send: "جهّز البطاقات",
    sendMistake: `احفظه في «${cardNames.mistakes}»`,
    collect: "تابع طلبك السابق",
    working: "وايلا يجهّز بطاقاتك…",
    openDrafts: "عرض المسودات",
    mistakeSaved: `حُفظ في «${cardNames.mistakes}»`,
    // The text is added after the label without a check, so an empty one would leave the label
    // standing alone.
    trap: (trap: string) => `الفخّ: ${trap}`,
  },
  recovering: "ما زال وايلا يعمل على طلبك السابق…",
  pendingRequest: "عند وايلا طلب آخر لم ينتهِ. أرسل هذا حين ينتهي.",
  empty: "لم يجد وايلا هنا ما يكتبه في بطاقة. جرّب درسًا أوضح.",
  emptyFree: "لم يجد وايلا هنا ما يكتبه في بطاقة، ولم يُخصم شيء.",
  imageFailed: "تعذّر فتح الصورة. حاول مجددًا.",
  pdfTrialHint: "يقرأ وايلا نص الصفحات دون صورها.",
  pdfErrors: {
    "read-failed": "تعذّر فتح الملف. جرّب ملفًا آخر.",
    "too-large": "الملف أكبر من 30 ميغابايت. اختر ملفًا أصغر.",
    encrypted: "الملف محمي بكلمة مرور. اختر نسخة غير محمية.",
    "pages-too-large": "هذه الصفحات أكبر من أن تُرسل معًا. اختر صفحات أقل.",
  },
  /** Also for the companion's other help with cards. */
  issues: {
    connection: "انقطع الاتصال بوايلا. تحقّق من الإنترنت وحاول مجددًا.",
    cancelled: "أُلغي الطلب.",
    pdfPages: "عدد الصفحات أكبر مما يقبله وايلا. اختر صفحات أقل.",
    pdfTextRequired: "لا نص في هذه الصفحات ليقرأه وايلا. صوّرها، أو اختر ملفًا آخر.",
    tooLarge: "الدرس طويل على طلب واحد. قسّمه إلى أجزاء.",
    dailyLimit: "بلغت حدّ البطاقات من وايلا لهذا اليوم. يتجدد غدًا.",
    dailyChat: "بلغت حدّ رسائلك مع وايلا لهذا اليوم. يتجدد غدًا.",
    dailyExtra: "بلغت حدّ النقاط الإضافية لهذا اليوم. يتجدد غدًا.",
    unavailable: "هذا غير متاح مع وايلا الآن. حاول لاحقًا.",
    balance: `رصيدك لا يكفي لهذا الطلب. راجع «${wylaControls.balance}».`,
    rate: "طلبات كثيرة في وقت قصير. حاول بعد قليل.",
    busy: "وايلا مشغول بطلب آخر. حاول بعد لحظات.",
    update: "حدّث التطبيق لتكمل مع وايلا.",
    videoUnavailable: "تعذّر فتح هذا الفيديو. تأكد أنه متاح للجميع.",
    videoTooLong: "هذا الفيديو أطول مما يقبله وايلا. جرّب فيديو أقصر.",
    videoNoSpeech: "لم يجد وايلا كلامًا في هذا الفيديو. جرّب فيديو آخر، أو الصق نص الدرس.",
    failed: "تعذّر إتمام الطلب. حاول مجددًا.",
    expired: "انتهت مهلة طلبك السابق. أرسله من جديد.",
    otherWallet: "بطاقات طلبك السابق محفوظة في الحساب الذي طلبتها منه. سجّل الدخول إليه لتصلك.",
  },
  mistake: {
    /** The companion's own words before the answer on the back of such a card. */
    answerLead: "الجواب الصحيح",
    // The operator is || and not ??, so an empty explanation falls back to the advice just as null
    // does. With "" or null the user is told to photograph the question whole and legible; with a
    // real explanation, that text takes the place of the advice.
    unread: (explanation: string | null) =>
      `لم يتمكن وايلا من قراءة السؤال. ${explanation || "صوّره كاملًا، والكلام واضح."}`,
    failed: `تعذّر حفظ السؤال في «${cardNames.mistakes}». حاول مجددًا.`,
  },
};
