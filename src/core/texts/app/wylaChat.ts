/*
 * Supplies the wording of the chat panel: the companion's states, answer choices, receipts, reply
 * actions, attachments, finished cards and balance notices. Fixed strings are used as they stand,
 * and functions wrap a text or number given by the caller. `cardsPace` is the one with several
 * cases and is reached from outside as `cards.pace`. Nothing is stored between calls.
 */
import { countOf } from "@/core/texts/counts";

/** When new cards start: in short batches, all of them today or spread over the next days. */
function cardsPace(today: number, total: number, batch: number): string {
  // This test must come first: with no cards today and a total of 0, the next test would also
  // match and promise a review today.
  if (today <= 0) return "تبدأ معك في مراجعتك القادمة، على دفعات قصيرة.";
  // Covers a set that fits into today entirely. With 5 today out of 5, only the batch size is
  // named, since nothing is left for later days.
  if (today >= total) return `تبدأ مراجعتها اليوم، على دفعات قصيرة من ${batch}.`;
  // One and two become words. From 3 up the lookup gives undefined, so `??` supplies the digit
  // behind a joining stroke, and the "ب" of the next line attaches to it: 3 reads "بـ3". Index 0
  // is only a filler that keeps 1 and 2 in place, because zero has already returned.
  const first = ["", "واحدة", "اثنتين"][today] ?? `ـ${today}`;
  return `نبدأ اليوم ب${first} منها على دفعات من ${batch}، والباقي يأتيك تدريجيًا في الأيام التالية.`;
}

/** The chat panel. */
export const wylaChat = {
  header: {
    name: "وايلا",
    close: "إغلاق المحادثة",
    collapse: "تصغير المحادثة",
    separator: " · ",
  },
  faces: {
    idle: "وايلا معك",
    thinking: "وايلا يفكر",
    writing: "وايلا يكتب",
    speaking: "وايلا يتكلم",
    glad: "وايلا سعيد بما أنجزتما",
    listening: "وايلا يسمعك",
  },
  yours: (text: string) => `أنت: ${text}`,
  his: (text: string) => `وايلا: ${text}`,
  thinking: {
    reading: "يقرأ سؤالك…",
    slow: "يجهّز ردًا وافيًا، لحظات…",
  },
  formula: (formula: string) => `معادلة: ${formula}`,
  choice: {
    letters: ["أ", "ب", "ج", "د"],
    writeOwn: "أكتب بنفسي",
    notNow: "ليس الآن",
    chosen: (option: string) => `اخترتَ: ${option}`,
    option: (letter: string, option: string) => `${letter}، ${option}`,
  },
  receipt: {
    undo: "تراجع",
    view: "عرض",
    undone: "تراجعتُ عنه",
    undoLabel: (title: string) => `تراجع عن: ${title}`,
  },
  reply: {
    title: "رد وايلا",
    copy: "نسخ",
    share: "مشاركة",
    report: "إبلاغ",
    copied: "نُسخ الرد",
    copyAction: "نسخ",
    copiedAction: "نُسخ",
    menu: "خيارات الرد",
  },
  attach: {
    open: "إرفاق",
    camera: "الكاميرا",
    photos: "الصور",
    pdf: "ملف PDF",
    youtube: "رابط يوتيوب",
    remove: "إزالة المرفق",
    image: "صورة مرفقة",
    // Two takes the dual without a digit, and other counts put the digit before the plural. That
    // plural does not suit 1, for which `image` holds the singular text.
    images: (count: number) => (count === 2 ? "صورتان مرفقتان" : `${count} صور مرفقة`),
    addImage: "أضف صورة",
    removeImage: (n: number) => `إزالة الصورة ${n}`,
    openPicture: "افتح الصورة",
    closePicture: "إغلاق الصورة",
    pictureOf: (n: number, count: number) => `${n} من ${count}`,
    hints: {
      camera: "صوّر سؤالًا أو صفحة",
      photos: "صورة من معرضك",
      pdf: "صفحات من ملف تصير بطاقات",
      youtube: "فيديو درس يصير بطاقات",
    },
    intent: (first: string, second: string) => `${first} · ${second}`,
  },
  cards: {
    made: (cards: number) => `صنعتُ لك ${countOf(cards, "card", "accusative")}`,
    // The adjective has to agree with the noun: the dual "أخريان" for exactly two cards, "أخرى"
    // for other counts.
    more: (cards: number) => `ومعها ${countOf(cards, "card")} ${cards === 2 ? "أخريان" : "أخرى"}`,
    save: "احفظها",
    review: "راجعها الآن",
    edit: "عدّل",
    saved: "حُفظت في بطاقاتك",
    pace: cardsPace,
    flip: "المس البطاقة لترى جوابها",
    front: (n: number, front: string) => `البطاقة ${n}: ${front}`,
    back: (n: number, back: string) => `جواب البطاقة ${n}: ${back}`,
  },
  job: {
    later: "أكمل لاحقًا",
    noText: {
      title: "هذا الفيديو بلا نص مكتوب، فلا أستطيع صنع بطاقات منه",
      detail: "كثير من فيديوهات الدروس لا يرافقها نص مكتوب لكلامها. لم يُحتسب عليك شيء.",
      anotherVideo: "جرّب فيديو آخر",
      pdf: "ارفع ملف الدرس",
      photos: "صوّر صفحات الكتاب",
    },
  },
  balance: {
    low: "نقاطك قاربت على النفاد. الأزرار المقترحة تبقى مجانية.",
    out: "نفدت نقاطك. الأزرار المقترحة ما زالت تعمل مجانًا.",
  },
};
