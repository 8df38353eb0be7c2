import { common } from "@/core/texts/app/common";

const makeBlank = "أضف فراغًا";

export const editor = {
  newTitle: "بطاقة جديدة",
  editTitle: "تعديل البطاقة",
  basic: "سؤال وجواب",
  cloze: "املأ الفراغ",
  front: "السؤال",
  back: "الجواب",
  clozeFront: "الجملة مع فراغاتها",
  clozeBack: "معلومة تظهر مع الجواب (اختياري)",
  makeBlank,
  clozeHelp: `حدّد الكلمات التي تريد إخفاءها، ثم اضغط «${makeBlank}».`,
  options: "خيارات البطاقة",
  hint: "تلميح",
  /** Above the companion's note, and on a card that he suggests to rewrite. */
  fromWyla: "من وايلا",
  removeWylaNote: "احذف ملاحظة وايلا",

  save: "احفظ",
  savedBrief: "حُفظت. اكتب التالية.",
  close: common.close,
  incomplete: "اكتب السؤال والجواب أولًا.",
  clozeMissing: "أضف إلى الجملة فراغًا واحدًا على الأقل.",
  staleEdit: "تغيّرت هذه البطاقة أثناء تعديلك. أغلقها وافتحها من جديد.",
  /** Also for the names of decks and chapters. */
  saveFailed: "تعذّر الحفظ. حاول مجددًا.",

  delete: "حذف البطاقة",
  deleteTitle: "حذف هذه البطاقة؟",
  deleteMessage: "تُحذف البطاقة وموعد مراجعتها نهائيًا.",
};
