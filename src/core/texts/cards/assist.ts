import { cardNames } from "./cardNames";

/** The companion's help on one card. */
export const assist = {
  explain: "اشرح لي",
  /** These three go to the companion with the card. */
  explainParts: { question: "السؤال", answer: "الجواب", hint: "تلميح" },
  explaining: "وايلا يشرح البطاقة…",
  saveExplanation: "احفظ الشرح في البطاقة",
  saved: "حُفظ الشرح في البطاقة.",
  refine: "حسّن صياغتها مع وايلا",
  refining: "وايلا يحسّن الصياغة…",
  refined: `جهّز وايلا بديلًا في «${cardNames.drafts}».`,
  needsText: "وايلا لا يرى الصور، فلا يساعد في وجه ليس فيه إلا صورة.",
  suggestionTitle: "اقتراح من وايلا",
  suggestionBody: "عدّلتَ البطاقة قبل أن يصل تعديل وايلا، فبقيت نسختك. هذا اقتراحه:",
  useSuggestion: "استخدم اقتراح وايلا",
  keepMine: "احتفظ بنسختي",
  similar: "اسألني سؤالًا مشابهًا",
  similarWorking: "وايلا يكتب سؤالًا…",
  similarLabel: "سؤال مشابه",
  similarRight: "أحسنت، تجاوزت الفخّ.",
  similarWrong: "وقعت في الفخّ نفسه، فستعود هذه البطاقة إليك قريبًا.",
  similarAgain: "سؤال آخر",
  similarSave: `احفظه في «${cardNames.mistakes}»`,
  similarSaved: `حُفظ في «${cardNames.mistakes}».`,
  continueAfterMiss: "تابع المراجعة",
};
