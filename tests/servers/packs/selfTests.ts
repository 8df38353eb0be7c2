/** The made-up self tests; `services/cardTests.ts` serves them. */
import files from "./files.json";
import { packChapterId } from "./packShelf";

/**
 * `correct` counts from 0: for 20% of 150 it is 1, which picks "30". Where `more` has
 * `optionNotes`, they run parallel to `options`, with "" at the right answer, so reordering the
 * options means moving the notes and `correct` as well.
 */
export type ShelfQuestion = [text: string, options: string[], correct: number, more?: object];

export interface ShelfTest {
  number: number;
  /**
   * "cp-" and the number of a pack, as in "cp-1".
   */
  packId: string;
  title: string;
  /**
   * Further fields of the test's summary. The third test computes its `chapterId` with
   * packChapterId, so that it follows any change to the form of those ids.
   */
  summary?: object;
  /**
   * Texts by id, written once however many questions refer to them.
   */
  passages?: Record<string, string>;
  questions: ShelfQuestion[];
}

/**
 * One object shared by three questions, so changing it for one changes it for all three. Its id
 * must be a key of `passages` in the same test.
 */
const aboutBees = { passage: "p-1" };

/**
 * All three belong to pack "cp-1" and differ by summary: the first is shuffled, the second timed
 * at one minute, the third tied to a single chapter.
 */
export const SELF_TESTS: readonly ShelfTest[] = [
  {
    number: 1,
    packId: "cp-1",
    title: "تدريب متنوع",
    summary: { shuffle: true },
    passages: {
      "p-1":
        "تخرج النحلة الكاشفة في الصباح تبحث عن الأزهار، فإذا وجدتها عادت إلى الخلية ورقصت رقصة تدل أخواتها على اتجاه الغذاء وبُعده. وكلما طالت الرقصة كان الغذاء أبعد.",
    },
    questions: [
      [
        "كم يساوي 20% من 150؟",
        ["20", "30", "45", "75"],
        1,
        {
          explain: "عُشر 150 هو 15، وضعفه 30.",
          optionNotes: ["هذه هي النسبة نفسها، لا ناتجها.", "", "هذا 30% من 150.", "هذا نصف 150."],
        },
      ],
      [
        "ما طول الوتر في المثلث المرسوم؟",
        ["7", "10", "14", "48"],
        1,
        {
          explain: "6² + 8² = 100، وجذرها 10.",
          image: { ...files.pictures.triangle, alt: "مثلث قائم طولا ضلعيه 6 و8" },
        },
      ],
      [
        "إذا كان 2x + 6 = 14 فما قيمة x؟",
        ["x = 2", "x = 4", "x = 10", "لا شيء مما سبق"],
        1,
        { explain: "نطرح 6 من الطرفين: 2x = 8، ثم نقسم على 2.", lock: true },
      ],
      ["متى تخرج النحلة الكاشفة؟", ["في الصباح", "في الظهيرة", "عند الغروب"], 0, aboutBees],
      ["لماذا ترقص النحلة؟", ["لتدفأ", "لتدل على الغذاء", "لتطرد الأعداء"], 1, aboutBees],
      ["علامَ يدل طول الرقصة؟", ["كثرة الأزهار", "قرب المطر", "بُعد الغذاء"], 2, aboutBees],
    ],
  },
  {
    number: 2,
    packId: "cp-1",
    title: "محاكاة الدقيقة",
    summary: { type: "timed", minutes: 1 },
    questions: [
      ["ما ناتج 7 × 8؟", ["54", "56", "64"], 1, { explain: "سبع ثمانيات ست وخمسون." }],
      ["ما ضد «الشُّح»؟", ["الكرم", "البخل", "الفقر"], 0],
      ["ما العدد التالي: 3، 6، 12؟", ["15", "18", "24"], 2, { explain: "كل عدد ضعف ما قبله." }],
      ["كم دقيقة في ربع ساعة؟", ["15", "20", "25"], 0],
    ],
  },
  {
    number: 3,
    packId: "cp-1",
    title: "نموذج الحساب والنسب",
    summary: { chapterId: packChapterId(1, 1) },
    questions: [
      ["ما متوسط الأعداد 2 و4 و9؟", ["4", "5", "6"], 1],
      ["أي هذه الأعداد أولي؟", ["9", "15", "17"], 2],
      ["قطعت سيارة 120 كم في ساعتين. ما سرعتها؟", ["60 كم/س", "120 كم/س", "240 كم/س"], 0],
    ],
  },
];
