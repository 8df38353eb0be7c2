/*
 * Holds the wording of a deck's page and dialogs, fixed strings beside small functions that fit a
 * number or a title into a sentence. Counted nouns go through countOf, countUpToTen or newCards,
 * so that Arabic number agreement stays out of the sentences here. Labels that stand in two places
 * share one constant or come from common.
 */
import { common } from "@/core/texts/app/common";
import { countOf, countUpToTen } from "@/core/texts/counts";
import { newCards } from "./phrases";

const examDate = "موعد الامتحان";

/**
 * The dual needs its own words because the adjective changes with it, «أخريين» and not «أخرى». A
 * count of 1 would read wrongly here, so examUnitApplied deals with it before calling.
 */
function toOtherDecks(count: number): string {
  return count === 2 ? "لمجموعتين أخريين" : `لـ${countUpToTen(count, "deck")} أخرى`;
}

/** A deck's page with its menu, and the dialogs for its name, its exam date and its end. */
export const deck = {
  notFound: "لم نجد هذه المجموعة. ربما حُذفت.",
  more: "خيارات المجموعة",
  chaptersLabel: "الفصول",
  addChapter: "أضف فصلًا",
  noChapter: "بلا فصل",

  // The count is the object of the verb, hence the accusative: 2 gives «راجع بطاقتين اليوم», where
  // the default case would give «بطاقتان».
  reviewToday: (count: number) => `راجع ${countOf(count, "card", "accusative")} اليوم`,
  learnToday: (count: number) => `ادرس ${countOf(count, "card", "accusative")} اليوم`,
  nothingToday: "لا بطاقات لليوم.",
  freeReview: "تدرّب عليها بلا تقييم",
  freeReviewChapter: "تدرّب على الفصل بلا تقييم",

  addCard: "أضف بطاقة",
  addWithWyla: "أضف بطاقات مع وايلا",
  // A bare number in brackets needs no agreement with the noun, so countOf is not used.
  cardsLabel: (count: number) => `البطاقات (${count})`,
  looseLabel: (count: number) => `بطاقات بلا فصل (${count})`,
  noCards: "لا بطاقات هنا بعد. أضف أول بطاقة.",
  search: "ابحث في البطاقات",
  clearSearch: "مسح البحث",
  noMatch: "لا بطاقة فيها ما كتبته.",
  showMore: (count: number) => `عرض المزيد (${count})`,

  exam: examDate,
  examFootnote: "حين تحدّد موعد امتحانك، نوزّع بطاقاتك الجديدة على الأيام قبله.",
  examAsk: "متى امتحانك؟",
  examAskBody: "حدّد الموعد، ونحسب لك كم تدرس كل يوم.",
  chooseExam: examDate,
  chooseExamHint: "اختر يوم الامتحان لنرتّب مراجعتك عليه.",
  clearExam: "إزالة الموعد",
  examPaceToday: "امتحانك اليوم. راجع ما درسته.",
  examDailyPace: (count: number) => `تكفيك ${newCards(count)} كل يوم`,
  examPaceLearned: "بدأت كل بطاقاتك، وبقيت مراجعتها.",
  // Only the cards are worded as a daily amount; the decks appear as a bare number in brackets.
  examLoad: (cards: number, decks: number) =>
    `ومع كل مجموعاتك التي لها موعد (${decks}): ${newCards(cards)} يوميًا`,
  // With 1 the whole phrase is singular, with 2 it takes the dual from toOtherDecks, and 11 gives
  // «لـ11 مجموعة أخرى».
  examUnitApplied: (count: number) =>
    count === 1
      ? "وضبطنا الموعد نفسه لمجموعة أخرى من الامتحان نفسه."
      : `وضبطنا الموعد نفسه ${toOtherDecks(count)} من الامتحان نفسه.`,

  newTitle: "مجموعة جديدة",
  rename: "تعديل اسم المجموعة",
  nameLabel: "اسم المجموعة",
  namePlaceholder: "مثل: كلمات الوحدة الأولى",
  create: "أنشئ",
  save: "احفظ",
  done: common.done,
  cancel: common.cancel,

  moveToDeck: "ادمجها في مجموعة أخرى",
  moveTitle: "في أي مجموعة تدمجها؟",
  // This title is the deck that disappears, while the title in moveDone is the deck that received
  // the cards. Swapping them would tell the user the wrong deck is gone.
  moveDescription: (title: string) => `تنتقل بطاقات «${title}» وتقدمك فيها، ثم تزول المجموعة القديمة.`,
  moveDone: (title: string) => `صارت بطاقاتها في «${title}».`,
  full: "امتلأت هذه المجموعة. أضف البقية إلى مجموعة أخرى.",
  noExam: "غير محدّد",
  moveFull: "لا تتسع تلك المجموعة لكل هذه البطاقات.",
  moveFailed: "تعذّر الدمج. حاول مجددًا.",

  delete: "حذف المجموعة",
  deleteTitle: (title: string) => `حذف مجموعة «${title}»؟`,
  deleteMessage: "تُحذف بطاقاتها وتقدمك فيها نهائيًا.",
  /** Also for a chapter and for a card. */
  deleteConfirm: "احذف",
};
