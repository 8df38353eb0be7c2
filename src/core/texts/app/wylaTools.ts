/*
 * Words the guided tasks of the chat, mostly the path from a lesson to cards: choosing a source,
 * filling it in, picking pages, making the cards and recovering a result that did not arrive. The
 * names, prompts and placeholders of sources share the keys `text`, `youtube`, `pdf` and `photo`,
 * so a new source needs an entry in each of the three groups. Limits come in as arguments, except
 * the 40 characters written into `shortText`, which must be kept equal to the limit that is
 * checked.
 */
import { countOf } from "@/core/texts/counts";
import { firstStrongIsolate } from "@/core/texts/direction";

/**
 * Used both as the button's label and inside the `uncertain` message that tells the user to press
 * it. It stands outside the object because a literal cannot read its own members while it is being
 * built.
 */
const checkResult = "استعادة النتيجة";

/** Guided tasks in the chat, above all cards from the user's material. */
export const wylaTools = {
  /** The companion's own question, which travels with the user's answer. */
  prompts: {
    writeIntention: "ماذا تريد أن تنجز في هذه الجولة؟ قله كما يأتيك، وأصوغه نية واضحة.",
    addIntention: "ما النية التي تريد إضافتها، وفي أي يوم؟",
    nextRound: "على ماذا تريد أن تركّز في الجولة القادمة، وكم لديك من وقت؟",
    prioritize: "أخبرني بما يضغط عليك اليوم، وأرتّب معك من أين تبدأ.",
    carryOver: "هل أنقل كل ما لم يكتمل إلى اليوم، أم تختار منه؟",
    newHabit: "ما العادة التي تريد أن تبدأها، وفي أي أيام؟",
    week: "ماذا تريد أن تعرف عن أسبوعك: وقتك، أم أفضل أيامك، أم ما أعاقك؟",
    habitsProgress: "عن أي عادة تريد أن نتحدث؟",
    quizMe: "في أي مادة أو درس أختبرك؟",
    addExam: "ما الامتحان، ومتى موعده؟",
  },
  taskNames: { addIntention: "إضافة نية", image: "سؤال عن صورة" },
  inputHints: {
    addIntention: "مثل: أراجع الفصل الثاني غدًا",
    image: "اكتب سؤالك عن الصورة",
    writeIntention: "ماذا ستنجز في هذه الجولة؟",
  },
  cancelTask: "إلغاء هذه المهمة",

  sourceNames: { text: "نص الدرس", youtube: "فيديو من يوتيوب", pdf: "ملف PDF", photo: "صورة صفحة" },
  sourcePrompts: {
    text: "الصق النص الذي تريد حفظه.",
    youtube: "ضع رابط الدرس.",
    pdf: "اختر ملف الدرس من هاتفك.",
    photo: "صوّر الصفحة من الأعلى، والكلام واضح.",
  },
  placeholders: {
    text: "الصق نص الدرس هنا",
    youtube: "الصق رابط الفيديو",
    pdf: "اختر ملفًا",
    photo: "أضف صورة",
  },
  choosePdf: "اختر ملف PDF",
  // The file name is isolated because it may be in Latin letters, which could otherwise reorder
  // the dot and the Arabic page count beside it.
  pdfSummary: (name: string, pages: number) => `${firstStrongIsolate(name)} · ${countOf(pages, "page")}`,
  pageFrom: "من صفحة",
  pageTo: "إلى صفحة",
  takePhoto: "صوّر الصفحة",
  choosePhoto: "اختر صورة",
  selectedImage: "الصورة المختارة",
  camera: "التصوير بالكاميرا",
  attach: "إرفاق صورة",
  paste: "لصق",
  back: "إخفاء تجهيز البطاقات",
  discard: "إلغاء البطاقات الجديدة",
  resumeCards: "أكمل تجهيز البطاقات",
  anotherLesson: "درس آخر",
  prepareCards: "جهّز البطاقات",
  checkResult,
  recovering: "أتحقق من النتيجة السابقة…",
  replacing: "ستحل هذه البطاقات محل السابقة.",
  regenerateMore: "بطاقات أكثر",
  regenerateFewer: "بطاقات أقل",

  sourceNeeded: "أضف درسًا أولًا.",
  shortText: "النص قصير. أضف إليه حتى يبلغ 40 حرفًا.",
  // The noun is fixed in the singular, which Arabic uses after round hundreds and thousands. A
  // limit such as 5000 reads correctly, while one such as 5 would need another form.
  longText: (limit: number) => `النص طويل. اختصره إلى ${limit} حرف.`,
  invalidLink: "ضع رابط فيديو واحدًا من يوتيوب.",
  invalidPages: (limit: number) =>
    `اختر صفحات متتالية من الملف، ${countOf(limit, "page", "accusative")} على الأكثر.`,
  emptyClipboard: "لا يوجد نص منسوخ.",
  alreadyMade: "صنعتُ بطاقات من هذا الدرس قبل قليل. اضغط مجددًا إن أردت غيرها.",
  uncertain: `لم تصلني النتيجة. اختر «${checkResult}»، ولن يُخصم منك مجددًا.`,
  replacementKept: "تعذّر حذف البطاقات السابقة، فبقيت معها.",
};
