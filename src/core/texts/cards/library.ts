/*
 * Words the shelf and the full page of ready-made packs. packContent decides which counts a pack
 * shows, and packLine and packLabel join the same parts in two ways, so both state the same facts.
 */
import { common } from "@/core/texts/app/common";
import { countOf } from "@/core/texts/counts";
import { cardNames } from "./cardNames";

const inYourCards = "في بطاقاتك";

/**
 * Returns parts rather than a sentence, so each caller picks its own separator. A pack without
 * chapters yields the cards alone: packLine(2, 0) is «بطاقتان» with no dangling dot.
 */
function packContent(cards: number, chapters: number): string[] {
  return [countOf(cards, "card"), ...(chapters > 0 ? [countOf(chapters, "chapter")] : [])];
}

/** Ready-made packs: their shelf on the cards page, and the page of all of them. */
export const library = {
  title: cardNames.library,
  entryTitle: "مجموعات جاهزة",
  entryCaption: "بطاقات أعدّتها أوستريل لتبدأ فورًا",
  examsTitle: "استعد لامتحانك",
  examsCaption: "مجموعات جاهزة لكل امتحان",
  showAll: "عرض الكل",
  allPacks: `كل ${cardNames.library}`,
  yourExams: "امتحاناتك",
  examsTabs: "اختر الامتحان",
  startHere: "ابدأ من هنا",
  otherSection: "مجموعات أخرى",
  inYourCards,
  packTotal: (count: number) => countOf(count, "deck"),
  packLine: (cards: number, chapters: number) => packContent(cards, chapters).join(" · "),
  // Adds the title and the added state around the counts, joined by Arabic commas into one phrase:
  // ("أحياء", 2, 0, true) gives «أحياء، بطاقتان، في بطاقاتك».
  packLabel: (title: string, cards: number, chapters: number, isAdded: boolean) =>
    [title, ...packContent(cards, chapters), ...(isAdded ? [inYourCards] : [])].join("، "),
  examLabel: (title: string, packs: number) => `${title}، ${countOf(packs, "deck")}`,
  missingSubject: {
    title: "لم تجد مادتك؟",
    body: "اكتب بطاقاتها بنفسك، أو أعطِ وايلا دروسها.",
    action: "أنشئ بطاقاتها",
  },
  empty: "لا مجموعات جاهزة الآن.",
  notInRegion: "المجموعات الجاهزة غير متاحة في منطقتك الآن. يمكنك أن تكتب بطاقاتك بنفسك.",
  ownCards: "أنشئ بطاقاتك",
  loadFailed: "تعذّر تحميل المجموعات. تحقّق من الإنترنت وحاول مجددًا.",
  retry: common.retry,
};
