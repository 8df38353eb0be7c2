/** Made-up courses and meditations. `media` and `cover` name files of this folder. */
export interface ShelfItem {
  /**
   * In ITEMS the ids are unique and their hundreds follow the grouping: p-1xx are lessons of
   * "focus", p-2xx of "sleep", and p-3xx are meditations.
   */
  id: string;
  title: string;
  /**
   * Required but allowed to be empty, as for p-201 and p-303, so whoever shows it must handle ""
   * and not only a missing field.
   */
  description: string;
  /** A lesson without media is a text. */
  media?: "short.m4a" | "long.m4a" | "film.mp4";
  /**
   * In ITEMS only meditations carry one, and p-303 goes without, so both cases occur.
   */
  cover?: string;
  /** Without a course it is a meditation. */
  courseId?: string;
  /**
   * Must be the id of one of the units of the course that `courseId` names; the types do not check
   * this. A lesson whose course has no units leaves it out, as p-201 does.
   */
  unitId?: string;
  /** Its address comes from the resolver, and is short-lived. */
  isRestricted?: boolean;
  /** One block a line: "# " begins a heading, "- " a bullet; `*so*` is bold. */
  text?: string[];
  /**
   * `kind` is a plain string here; the entries below use "file" and "reference".
   */
  resources?: { id: string; title: string; url: string; kind: string }[];
}

/**
 * A course keeps no list of its lessons. They point to it through `courseId`, so a new lesson
 * needs a change in ITEMS alone, while a changed course id must be carried over to its items.
 */
export interface ShelfCourse {
  id: string;
  title: string;
  description: string;
  cover?: string;
  topic: string;
  level?: string;
  instructor?: string;
  /**
   * One outcome a line. The "focus" course starts its three lines with "1)", "-" and "•", so code
   * that splits this text meets three different markers.
   */
  outcomes?: string;
  prerequisites?: string;
  units?: { id: string; title: string }[];
}

/**
 * The two courses are the two extremes: "focus" fills in every optional field, "sleep" only its
 * cover. Keep one sparse course, or the absent fields go untried.
 */
export const COURSES: ShelfCourse[] = [
  {
    id: "focus",
    title: "أساسيات التركيز",
    description:
      "التركيز مهارة تُبنى بالتدريب، لا موهبة يولد بها بعض الناس. في هذه الدورة تتعرّف على ما يسرق انتباهك وأنت تذاكر، وتجهّز مكانك ووقتك بخطوات صغيرة، ثم تجرّب أول جلسة من أولها إلى آخرها. كل درس قصير، وفي نهايته تمرين واحد تطبّقه في اليوم نفسه. لا تحتاج إلى أدوات خاصة ولا إلى ساعات طويلة: يكفيك ربع ساعة في اليوم، ودفتر صغير تكتب فيه ما تلاحظه، وقليل من الصبر على نفسك في الأيام الأولى.",
    cover: "desk.jpg",
    topic: "التركيز",
    level: "للمبتدئين",
    instructor: "سامي النجار",
    outcomes: "1) تعرف ما يشتّت انتباهك\n- تجهّز مكانًا يساعدك على البدء\n• تعود إلى عملك بعد كل شرود",
    prerequisites: "دفتر صغير، ومادة تريد أن تذاكرها هذا الأسبوع.",
    units: [
      { id: "before", title: "قبل الجلسة" },
      { id: "during", title: "في أثناء الجلسة" },
    ],
  },
  {
    id: "sleep",
    title: "النوم والذاكرة",
    description: "لماذا يثبت ما ذاكرته وأنت نائم، وكيف تنام ليلة الامتحان.",
    cover: "shore.jpg",
    topic: "الذاكرة",
  },
];

/**
 * Between them the entries pair text, sound and film with the optional fields being there or not.
 * Each unit of "focus" has two lessons, and p-104 alone is restricted.
 */
export const ITEMS: ShelfItem[] = [
  {
    id: "p-101",
    title: "لماذا يشرد الذهن؟",
    description: "ثلاثة أسباب للشرود، وما تفعله مع كل منها.",
    courseId: "focus",
    unitId: "before",
    text: [
      "الشرود ليس عيبًا فيك. الذهن يبحث دائمًا عمّا هو *أسهل أو أحدث*، ومهمّتك أن تلاحظ ذلك وتعود.",
      "# ثلاثة أسباب",
      "- *مهمة غامضة:* لا تعرف من أين تبدأ، فتؤجّل.",
      "- *هاتف قريب:* تكفي رؤيته ليأخذ جزءًا من انتباهك.",
      "- *تعب:* لا ينفع معه إلا أن تستريح.",
      "# تمرين اليوم",
      "ذاكر عشر دقائق، وضع علامة في دفترك كلما شردت. لا تحاول أن تقلّل العلامات، يكفي أن تراها.",
    ],
    resources: [
      { id: "sheet", title: "ورقة متابعة الشرود", url: "https://library.test/sheet.pdf", kind: "file" },
      { id: "more", title: "قراءات في الانتباه", url: "https://library.test/attention", kind: "reference" },
    ],
  },
  {
    id: "p-102",
    title: "جهّز مكانك",
    description: "استمع وأنت ترتّب مكتبك.",
    media: "long.m4a",
    courseId: "focus",
    unitId: "before",
    text: ["اترك على المكتب ما تحتاج إليه في هذه الجلسة وحدها، وضع الهاتف في غرفة أخرى."],
  },
  {
    id: "p-103",
    title: "جلستك الأولى",
    description: "شاهد جلسة كاملة، خطوة بخطوة.",
    media: "film.mp4",
    courseId: "focus",
    unitId: "during",
    text: ["اكتب نيّتك في جملة واحدة، وشغّل المؤقّت، ولا تقم حتى يرنّ."],
  },
  {
    id: "p-104",
    title: "العودة بعد الشرود",
    description: "تمرين قصير تكرّره كلما ابتعدت.",
    media: "long.m4a",
    courseId: "focus",
    unitId: "during",
    isRestricted: true,
    text: ["خذ نفسًا واحدًا، واقرأ آخر سطر فهمته، ثم أكمل."],
  },
  {
    id: "p-201",
    title: "ليلة الامتحان",
    description: "",
    courseId: "sleep",
    text: ["ساعة نوم أنفع لك من ساعة مراجعة بعد منتصف الليل."],
  },
  {
    id: "p-301",
    title: "نفَس قبل البدء",
    description: "لحظات تهدأ فيها قبل أن تفتح كتابك.",
    media: "short.m4a",
    cover: "lake.jpg",
  },
  {
    id: "p-302",
    title: "استراحة تحت المطر",
    description: "أرِح عينيك وكتفيك بين جلستين.",
    media: "long.m4a",
    cover: "rain.jpg",
  },
  { id: "p-303", title: "ختام اليوم", description: "", media: "long.m4a" },
];
