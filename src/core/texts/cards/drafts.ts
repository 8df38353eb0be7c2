import { countOf } from "@/core/texts/counts";
import { cardNames } from "./cardNames";

/** Cards that the companion wrote and the user has not taken yet. */
export const drafts = {
  title: cardNames.drafts,
  intro: "راجع ما كتبه وايلا، وأضف ما يعجبك إلى بطاقاتك.",
  empty: "لا مسودات الآن. ما يكتبه وايلا من دروسك ينتظرك هنا.",
  /** Names a batch, and its deck, when the material gave them no name. */
  defaultBatch: "بطاقات من وايلا",
  batchTitle: (title: string, count: number) => `${title} (${count})`,
  toDeck: (deck: string) => `إلى «${deck}»`,
  toChapter: (deck: string, chapter: string | null) =>
    chapter ? `إلى «${deck}»، فصل «${chapter}»` : `إلى «${deck}»، بلا فصل`,
  chooseChapter: "في أي فصل تضعها؟",
  newChapter: (title: string) => `فصل جديد: ${title}`,
  showMore: (count: number) => `عرض المزيد (${count})`,

  approve: "أضف البطاقة",
  approveBatch: "أضفها كلها",
  approveAll: "أضف كل المسودات",
  remove: "احذف المسودة",
  swipeApprove: "إضافة",
  swipeRemove: "حذف",
  replaces: "تحل محل بطاقتك",
  editTitle: "تعديل المسودة",

  approved: (count: number) => `أُضيفت ${countOf(count, "card")} إلى بطاقاتك.`,
  keptOriginal: "وبقيت بطاقتك القديمة كما هي.",
  /** For whatever is done with a draft or a suggestion. */
  failed: "تعذّر إتمام ذلك. حاول مجددًا.",
  viewCard: "عرض البطاقة",
  viewCards: "عرض البطاقات",
  viewChapter: "عرض الفصل",
  viewDeck: "عرض المجموعة",
};
