/*
 * Words the page of a single pack, from its start buttons and share message to its errors and the
 * notice after the pack has changed.
 */
import { countOf } from "@/core/texts/counts";
import { newCards } from "./phrases";

/**
 * Used both as the page's own text and under errors, so the two cannot drift apart.
 */
const missing = "المجموعة غير موجودة. ربما أُزيلت أو تغيّر رابطها.";

/** The page of one ready-made pack. */
export const pack = {
  startFirst: "ابدأ أول 5 بطاقات",
  // The 5 is part of the sentence and not computed, so it reads sensibly only when count is above
  // 5.
  startFirstOfDay: (count: number) => `ابدأ أول 5 من ${countOf(count, "card", "genitive")} اليوم`,
  add: "أضف إلى بطاقاتي",
  addToStudy: "أضف إلى ما أدرسه",
  addFromChapter: "أضف وابدأ بهذا الفصل",
  open: "افتح في بطاقاتي",
  chaptersLabel: "الفصول",
  chapterLine: (count: number) => countOf(count, "card"),
  share: "شارك رابط المجموعة",
  shareChapter: "شارك رابط الفصل",
  shareMessage: (title: string, link: string) => `${title}\nراجعها في تطبيق أوستريل: ${link}`,
  regionTitle: "هذه المجموعة غير متاحة في منطقتك",
  regionBody: "تُتاح بعض المجموعات الجاهزة لدول محددة فقط. افتح المكتبة لترى المتاح لك.",
  missing,
  openLibrary: "افتح المكتبة",
  errors: {
    connection: "تعذّر الاتصال. تحقق من الإنترنت وحاول مجددًا.",
    busy: "محاولات كثيرة. حاول بعد قليل.",
    server: "تعذّر تحميل المجموعة. حاول مجددًا.",
    missing,
    region: "هذه المجموعة غير متاحة في منطقتك.",
    save: "تعذّر حفظ المجموعة على جهازك. حاول مجددًا.",
  },
  added: (count: number) => `أُضيفت ${countOf(count, "card")} إلى بطاقاتك.`,
  // Each half is an empty string when its count is zero, and filter(Boolean) drops it so that no
  // stray space is left. (0, 0) therefore gives "", and (2, 2) gives both sentences with one space
  // between. The pronoun is dual for exactly two removed cards, «مراجعتهما», and «مراجعتها» for
  // other counts.
  updated: (added: number, removed: number) =>
    [
      added > 0 ? `وصلت إلى المجموعة ${newCards(added)}.` : "",
      removed > 0
        ? `أُزيلت من المجموعة ${countOf(removed, "card")}، فتوقفت مراجعت${removed === 2 ? "هما" : "ها"}.`
        : "",
    ]
      .filter(Boolean)
      .join(" "),
};
