/*
 * Words the session in which the user answers and the companion grades, from the offer and its
 * price to saving the grades. Numbers are turned into text here but not checked, so limits and
 * prices are up to the caller.
 */
import { countOf } from "@/core/texts/counts";

const title = "سمّع لي مع وايلا";

/** The user answers aloud or in writing, and the companion grades. */
export const recite = {
  title,
  menu: title,
  offer: "سمّعها لوايلا بصوتك أو بالكتابة",
  offerLater: "إخفاء الاقتراح",
  intro: "أجب عن كل بطاقة بصوتك أو كتابةً، ووايلا يقيّم إجابتك. تقييمه يظهر هنا، وتغيّره بلمسة قبل أن تحفظه.",
  // The price is for a block of cards, not for one. Zero is still shown: cost(0, 5) begins with «0
  // نقطة لكل 5 بطاقات».
  cost: (points: number, block: number) =>
    `${countOf(points, "point")} لكل ${countOf(block, "card", "accusative")} · خذ وقتك في التفكير بلا عدّاد`,
  start: "ابدأ التسميع",
  startWithCost: (points: number) => `ابدأ التسميع · ${countOf(points, "point")}`,
  progress: (card: number, total: number) => `البطاقة ${card} من ${total}`,
  answer: "اكتب إجابتك أو أملِها",
  dictate: "أملِ إجابتك",
  stopDictation: "أوقف الإملاء",
  dictationFailed: "تعذّر الإملاء الآن. اكتب إجابتك.",
  call: "أجب في محادثة صوتية",
  send: "أرسلها لوايلا",
  /** Of a card that is still to come. */
  waiting: "لم يُسمَّع بعد",
  grading: "وايلا يقيّم إجابتك…",
  next: "البطاقة التالية",
  finish: "أنهِ التسميع",
  restart: "سمّعها من جديد",
  wylaGrade: "تقييم وايلا",
  // Puts the selected state into the words themselves, so a chosen «عرفته» becomes «عرفته، مختار».
  gradeLabel: (label: string, isSelected: boolean) => (isSelected ? `${label}، مختار` : label),
  save: (count: number) => `احفظ التقييمات (${count})`,
  nothingToSave: "لم تُقيَّم أي بطاقة بعد.",
  // The count follows «تقييمات», so two cards must read «بطاقتين», not «بطاقتان».
  saved: (count: number) => `حُفظت تقييمات ${countOf(count, "card", "accusative")}.`,
};
