import { common } from "@/core/texts/app/common";
import { countOf } from "@/core/texts/counts";
import { inDays, newCards } from "./phrases";

export const review = {
  close: common.close,
  /** The third card of the demo deck names the first and the last of these grades. */
  again: "لم أعرفه",
  hard: "بصعوبة",
  good: "عرفته",
  title: "المراجعة",
  showAnswer: "اعرض الجواب",
  showHint: "أعطني تلميحًا",
  mastered: "أتقنت البطاقة السابقة!",
  freeAgain: "أعدها لاحقًا",
  freeNext: "التالية",
  batchDone: "أنهيت هذه الدفعة",
  allDone: "أنهيت مراجعة اليوم",
  freeDone: "أنهيت التدريب",
  reviewed: (count: number) => `راجعت ${countOf(count, "card", "accusative")}.`,
  leftToday: (count: number) => `بقيت ${countOf(count, "card")} لليوم.`,
  backSoon: (count: number) => `تعود ${countOf(count, "card")} بعد قليل.`,
  focusNow: "ركّز الآن",
  /** In place of the hidden words. */
  blank: "[…]",
  listen: "استمع إلى النطق",
  undo: "تراجع عن آخر تقييم",
  saveFailed: "تعذّر حفظ تقييمك. حاول مجددًا.",

  progress: (position: number, total: number) => `${position} من ${total}`,
  progressAccessibility: (done: number, total: number) => `راجعت ${done} من ${total}`,
  quickReview: "مرة أخرى",
  /** They stand under the card that came after it. */
  returnSession: "السابقة تعود إليك بعد قليل",
  returnReady: "السابقة: أنت جاهز لها في الامتحان",
  returnIn: (days: number, isBeforeExam: boolean) =>
    `السابقة تعود ${inDays(days)}${isBeforeExam ? "، قبل امتحانك" : ""}`,

  freeNotice: "تدريب بلا تقييم",
  freeProgress: (done: number, total: number) => `تدرّبت على ${done} من ${total}`,
  learnMore: (count: number) => `ادرس ${newCards(count, "accusative")}`,
  /** Becomes the intention of a focus round. */
  focusIntention: (deck: string) => `مراجعة ${deck}`,
};

/** What the companion says at the end of a review; a wording takes the number of cards mastered. */
export const wylaEnd = {
  wylaLabel: common.companionName,
  mastered: [
    (count: number) => `أتقنت ${countOf(count, "card", "accusative")} اليوم. أحسنت!`,
    (count: number) => `ثبتت في ذاكرتك ${countOf(count, "card")}. هذا ثمر مراجعتك.`,
    "رأيتك تتقن اليوم ما كان صعبًا عليك. استمر هكذا.",
  ],
  allRecalled: [
    "تذكّرتها كلها. أحسنت!",
    "لم تفلت منك بطاقة واحدة اليوم.",
    "ذاكرتك حاضرة اليوم. نلتقي في المراجعة القادمة.",
  ],
  someForgotten: [
    "ما نسيته اليوم أعيده إليك قريبًا، وهكذا يثبت.",
    "النسيان جزء من الحفظ. المهم أنك حاولت أن تتذكر.",
    "بعضها يحتاج مرة أخرى فقط. أنت على الطريق.",
  ],
};
