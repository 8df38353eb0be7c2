/** A small deck to try. */
export const demo = {
  deckTitle: "مجموعة تجريبية",
  adoptedTitle: "بطاقاتي",
  /** Their fronts tell a demo deck that nobody has changed: leave them as they are. */
  cards: [
    {
      kind: "basic",
      front: "ما أكبر كوكب في المجموعة الشمسية؟",
      back: "المشتري، وهو أكبر من كل الكواكب الأخرى مجتمعة.",
      hint: "كوكب غازي عملاق",
    },
    {
      kind: "basic",
      front: "لماذا تحاول تذكّر الجواب قبل أن تقلب البطاقة؟",
      back: "لأن محاولة التذكّر نفسها تثبّت المعلومة أكثر من إعادة القراءة.",
      hint: "",
    },
    {
      kind: "cloze",
      front: "إذا عرفت الجواب فاختر «{{عرفته}}»، وإن لم تعرفه فاختر «لم أعرفه» ليعود إليك قريبًا.",
      back: "",
      hint: "",
    },
  ],
};
