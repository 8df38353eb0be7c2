/*
 * Supplies packs 7 and 8, which packShelf.ts puts after the aptitude and science packs. Cards are
 * short tuples: most spoken words pass through a helper that adds their clip from files.json, and
 * the others are written out. A front with double braces holds its own answer and so has no back.
 * Pack 8 withholds a chapter by its title, which must equal the key under `chapters`.
 */
import files from "./files.json";
import type { ShelfCard, ShelfPack } from "./shelfPack";

/**
 * `word` must be a key of the clips, so a word without sound fails the type check. Meaning and
 * example share the back, one line each. The "review" card has its English word on the back and
 * therefore sets `backAudio` itself.
 */
function spoken(word: keyof typeof files.clips, meaning: string, example: string): ShelfCard {
  return [word, `${meaning}\n${example}`, { frontAudio: files.clips[word] }];
}

/** Packs that belong to no exam. */
export const generalPacks: ShelfPack[] = [
  {
    number: 7,
    title: "كلمات إنجليزية للدراسة",
    summary: {
      cover: files.pictures.englishCover,
      short: "اسمع الكلمة ثم تذكّر معناها",
      description:
        "كلمات تتكرر في الكتب والمحاضرات، مع نطقها ومثال لكل منها.\nWord list: Ostrel Studio (CC0). Audio: eSpeak NG.",
    },
    chapters: {
      أسماء: [
        spoken("focus", "تركيز", "Keep your focus on one task."),
        spoken("patience", "صبر", "Learning takes patience."),
        spoken("schedule", "جدول مواعيد", "My schedule is full today."),
        spoken("knowledge", "معرفة", "Knowledge grows with practice."),
        spoken("habit", "عادة", "Reading is a good habit."),
      ],
      أفعال: [
        spoken("improve", "يحسّن", "I want to improve my writing."),
        spoken("achieve", "يحقق", "She achieved her goal."),
        ["كيف تقول «يراجع» بالإنجليزية؟", "review", { backAudio: files.clips.review }],
        ["Practice makes {{perfect}}."],
      ],
    },
  },
  {
    number: 8,
    title: "أساسيات النحو والإعراب لطلاب المرحلتين المتوسطة والثانوية",
    summary: { description: "المرفوعات والمنصوبات بأمثلة سهلة." },
    withheld: ["المنصوبات"],
    chapters: {
      المرفوعات: [
        ["ما إعراب «العلمُ» في: العلمُ نورٌ؟", "مبتدأ مرفوع بالضمة"],
        ["يُرفع المثنى بـ{{الألف}}."],
        ["ما علامة رفع جمع المذكر السالم؟", "الواو"],
        ["«كان» ترفع {{الاسم}} وتنصب {{الخبر}}."],
        ["ما إعراب «الدرسُ» في: كُتب الدرسُ؟", "نائب فاعل مرفوع بالضمة"],
      ],
      المنصوبات: [
        ["ما إعراب «مسرعًا» في: جاء الطالب مسرعًا؟", "حال منصوب بالفتحة"],
        ["ما علامة نصب جمع المؤنث السالم؟", "الكسرة"],
        ["«إنّ» تنصب {{الاسم}} وترفع {{الخبر}}."],
      ],
    },
  },
];
