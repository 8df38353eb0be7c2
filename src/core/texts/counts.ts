/** The five forms that Arabic gives a counted noun. Durations are worded in durations.ts. */
interface CountedNoun {
  one: string;
  /** "One" as the object of a verb, where it differs: "يومًا واحدًا". */
  oneAsObject?: string;
  two: string;
  /** "Two" as an object or after a preposition. */
  twoAsObject: string;
  /** After 3 to 10. */
  few: string;
  /** After 11 and more, and after 0. */
  many: string;
  /** `many` as the object of a verb, where its ending is written: "12 خطأً". */
  manyAsObject?: string;
}

/**
 * The case that the sentence asks for: the subject, the object of a verb, or a noun after a
 * preposition ("من", "مع", "قبل", "لكل").
 */
export type GrammaticalCase = "nominative" | "accusative" | "genitive";

const nouns = {
  minute: feminine("دقيقة", "دقيقت", "دقائق"),
  hour: { ...feminine("ساعة", "ساعت", "ساعات"), one: "ساعة" },
  second: feminine("ثانية", "ثانيت", "ثوانٍ"),
  day: masculine("يوم", "أيام", "يومًا"),
  focusDay: {
    one: "يوم تركيز واحد",
    oneAsObject: "يوم تركيز واحدًا",
    two: "يوما تركيز",
    twoAsObject: "يومي تركيز",
    few: "أيام تركيز",
    many: "يوم تركيز",
  },
  week: masculine("أسبوع", "أسابيع", "أسبوعًا"),
  month: masculine("شهر", "أشهر", "شهرًا"),
  year: feminine("سنة", "سنت", "سنوات"),
  time: feminine("مرة", "مرت", "مرات"),
  round: feminine("جولة", "جولت", "جولات"),
  focusRound: {
    one: "جولة تركيز واحدة",
    two: "جولتا تركيز",
    twoAsObject: "جولتي تركيز",
    few: "جولات تركيز",
    many: "جولة تركيز",
  },
  session: feminine("جلسة", "جلست", "جلسات"),
  cycle: feminine("دورة", "دورت", "دورات"),
  intention: feminine("نية", "نيت", "نوايا"),
  tag: masculine("وسم", "وسوم", "وسمًا"),
  goal: masculine("هدف", "أهداف", "هدفًا"),
  habit: feminine("عادة", "عادت", "عادات"),
  person: masculine("شخص", "أشخاص", "شخصًا"),
  member: masculine("عضو", "أعضاء", "عضوًا"),
  room: feminine("غرفة", "غرفت", "غرف"),
  card: feminine("بطاقة", "بطاقت", "بطاقات"),
  deck: feminine("مجموعة", "مجموعت", "مجموعات"),
  chapter: masculine("فصل", "فصول", "فصلًا"),
  subject: feminine("مادة", "مادت", "مواد"),
  exam: masculine("امتحان", "امتحانات", "امتحانًا"),
  question: masculine("سؤال", "أسئلة", "سؤالًا"),
  answer: feminine("إجابة", "إجابت", "إجابات"),
  mistake: { ...masculine("خطأ", "أخطاء", "خطأً"), two: "خطآن", many: "خطأ", manyAsObject: "خطأً" },
  review: feminine("مراجعة", "مراجعت", "مراجعات"),
  line: masculine("سطر", "أسطر", "سطرًا"),
  page: feminine("صفحة", "صفحت", "صفحات"),
  image: feminine("صورة", "صورت", "صور"),
  file: masculine("ملف", "ملفات", "ملفًا"),
  lesson: masculine("درس", "دروس", "درسًا"),
  unit: feminine("وحدة", "وحدت", "وحدات"),
  thought: feminine("فكرة", "فكرت", "أفكار"),
  message: feminine("رسالة", "رسالت", "رسائل"),
  point: feminine("نقطة", "نقطت", "نقاط"),
  app: masculine("تطبيق", "تطبيقات", "تطبيقًا"),
  site: masculine("موقع", "مواقع", "موقعًا"),
  schedule: masculine("جدول", "جداول", "جدولًا"),
  sound: masculine("صوت", "أصوات", "صوتًا"),
  flower: feminine("زهرة", "زهرت", "أزهار"),
  breath: masculine("نفَس", "أنفاس", "نفَسًا"),
} satisfies Record<string, CountedNoun>;

type NounName = keyof typeof nouns;

/** "جلستان", "3 جلسات", "11 جلسة", "0 جلسة". */
export function countOf(
  count: number,
  name: NounName,
  grammaticalCase: GrammaticalCase = "nominative",
): string {
  const noun: CountedNoun = nouns[name];
  if (count === 1) return (grammaticalCase === "accusative" && noun.oneAsObject) || noun.one;
  if (count === 2) return grammaticalCase === "nominative" ? noun.two : noun.twoAsObject;
  const after = nounAfter(count, name);
  return `${count} ${(grammaticalCase === "accusative" && after === noun.many && noun.manyAsObject) || after}`;
}

/** Like countOf, but 0 takes the plural: "0 أشخاص". */
export function countUpToTen(
  count: number,
  name: NounName,
  grammaticalCase: GrammaticalCase = "nominative",
): string {
  return count < 3 && count !== 1 && count !== 2
    ? `${count} ${nouns[name].few}`
    : countOf(count, name, grammaticalCase);
}

/** The noun alone, for places that always write the numeral: "2 ساعة", "5 ساعات". */
export function nounAfter(count: number, name: NounName): string {
  return count >= 3 && count <= 10 ? nouns[name].few : nouns[name].many;
}

/** Counts that come from a calculation are worded as whole numbers, never below 0. */
export function wholeCount(count: number): number {
  return Math.max(0, Math.round(count));
}

/** `stem` is the noun as it stands before the ending of the dual: "جلست" for "جلستان". */
function feminine(noun: string, stem: string, plural: string): CountedNoun {
  return { one: `${noun} واحدة`, two: `${stem}ان`, twoAsObject: `${stem}ين`, few: plural, many: noun };
}

function masculine(noun: string, plural: string, many: string): CountedNoun {
  return {
    one: `${noun} واحد`,
    oneAsObject: `${many} واحدًا`,
    two: `${noun}ان`,
    twoAsObject: `${noun}ين`,
    few: plural,
    many,
  };
}
