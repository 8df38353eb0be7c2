/*
 * Words the sheet that turns pasted lines into cards, including its separator choices, its preview
 * and the result of reading the list. The 300 in the limit text is written out by hand and follows
 * no constant.
 */
import { countOf } from "@/core/texts/counts";

/** A list of cards pasted as text, one card a line. */
export const paste = {
  title: "الصق قائمة",
  toDeck: (deck: string) => `إلى «${deck}»`,
  help: "كل سطر بطاقة: السؤال، ثم الفاصل، ثم الجواب. مثل: عاصمة الأردن = عمّان",
  fromClipboard: "الصق ما نسخته",
  clipboardEmpty: "لا يوجد نص منسوخ.",
  field: "قائمتك",
  limit: "نأخذ أول 300 سطر. الصق الباقي بعد أن تحفظها.",

  separator: "الفاصل بين السؤال والجواب",
  auto: (separator: string) => `تلقائي: ${separator}`,
  autoEmpty: "تلقائي",
  separators: {
    tab: "مسافة الجدول",
    dash: "شرطة",
    colon: "نقطتان",
    semicolon: "فاصلة منقوطة",
    equals: "علامة يساوي",
    script: "تغيّر اللغة",
  },
  swap: "اعكس السؤال والجواب",
  swapHint: "يصير ما قبل الفاصل جوابًا، وما بعده سؤالًا.",

  deckName: "اسم المجموعة",
  defaultDeck: "بطاقات من قائمة",
  preview: "معاينة البطاقات",
  empty: "تظهر بطاقاتك هنا قبل أن تحفظها.",
  // Unreadable lines are mentioned only when there are some. They take the genitive because they
  // follow «قراءة», while the cards stand alone in the default case.
  summary: (cards: number, broken: number) =>
    broken > 0
      ? `${countOf(cards, "card")} · تعذّرت قراءة ${countOf(broken, "line", "genitive")}`
      : countOf(cards, "card"),
  broken: (line: number) => `السطر ${line}: لا فاصل بين سؤال وجواب`,
  more: (count: number) => `وبعدها ${countOf(count, "card")}`,
  // With nothing to save the button keeps a plain label instead of naming a count of zero.
  save: (count: number) => (count > 0 ? `احفظ ${countOf(count, "card", "accusative")}` : "احفظ البطاقات"),
  failed: "تعذّر حفظ القائمة. حاول مجددًا.",
};
