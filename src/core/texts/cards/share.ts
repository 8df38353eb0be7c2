import { countOf } from "@/core/texts/counts";

/** A deck as a file that one user gives to another. */
export const share = {
  action: "شارك المجموعة في ملف",
  dialogTitle: "مشاركة المجموعة",
  footnote: "تستطيع مشاركة نص بطاقاتك مع زميل من خيارات المجموعة. لا يُرسل معه تقدمك ولا صورك.",
  imported: (count: number) => `أُضيفت ${countOf(count, "card")} من الملف.`,
  skipped: (count: number) => `وتعذّرت قراءة ${countOf(count, "card", "genitive")}.`,
  /** For a file without a title of its own. */
  importedTitle: "مجموعة مستوردة",
  errors: {
    "too-large": "ملف المجموعة أكبر من المسموح.",
    "invalid-file": "هذا ليس ملف مجموعة من أوستريل.",
    "newer-version": "هذا الملف من نسخة أحدث. حدّث التطبيق ثم افتحه.",
    empty: "لا بطاقات في هذا الملف.",
    unavailable: "المشاركة غير متاحة على هذا الجهاز.",
    "write-failed": "تعذّر تجهيز الملف. حاول مجددًا.",
    "read-failed": "تعذّر فتح الملف. حاول مجددًا.",
  },
};
