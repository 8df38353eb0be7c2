/**
 * Words the choice of the scene behind the timer: its options, the preview, the saving of a choice
 * and the download of a moving version. The options are keyed by scene, each with a full title, a
 * short one and a description. Functions add the title, the states or the download figures when a
 * label is needed.
 */
const options = {
  lake: {
    title: "بحيرة الصباح",
    shortTitle: "البحيرة",
    description: "ماء ساكن وضوء هادئ يصحبان جولتك.",
  },
  lian: {
    title: "ليان تعمل معك",
    shortTitle: "ليان",
    description: "ليان على مكتبها، تعمل بهدوء ما دمت تركّز.",
  },
  adam: {
    title: "آدم يعمل معك",
    shortTitle: "آدم",
    description: "آدم على مكتبه، يعمل بهدوء ما دمت تركّز.",
  },
};

export const focusAtmospheres = {
  title: "أجواء التركيز",
  back: "رجوع",
  tileTitle: "الأجواء",
  open: "فتح أجواء التركيز",
  currentChoice: (title: string) => `الأجواء الحالية: ${title}`,
  options,

  infoTitle: "عن الأجواء",
  subtitle: "الأجواء هي المشهد الذي تراه خلف المؤقت.",
  appliesNextCycle: "يتغير المشهد فور اختيارك، وتمضي جولتك كما هي.",
  audioNote: "المشاهد صامتة. تختار الصوت وحده من أصوات التركيز.",
  closeInfo: "فهمت",
  companionNote: "ومع الراحة يتبدّل المشهد إلى لحظة مطر هادئة.",

  preview: "معاينة",
  previewHint: "يعرض هذه الأجواء دون أن يغيّر اختيارك.",
  // Names the scene, since `preview` reads the same for each of them.
  previewAccessibility: (title: string) => `معاينة ${title}`,
  previewing: "تعاينها الآن",
  selected: "اختيارك الحالي",
  useAtmosphere: "اختر هذه الأجواء",
  // Empty states are dropped before joining, so a caller can pass "" for one that does not apply:
  // `selected` and "" add a single comma and phrase, with no comma left hanging.
  accessibility: (title: string, description: string, states: readonly string[]) =>
    [title, description, ...states].filter(Boolean).join("، "),

  loading: "جارٍ تحميل الأجواء…",
  saving: "جارٍ حفظ اختيارك…",
  persistenceError: "تعذّر حفظ اختيارك. حاول مجددًا.",
  retry: "إعادة المحاولة",

  sampleIntention: "أقرأ الفصل الثالث",
  sampleTime: "25:00",
  sampleRound: "الجولة 1 من 4",

  video: {
    download: "تنزيل المشهد المتحرك",
    downloading: (percent: number) => `جارٍ التنزيل، ${percent}%`,
    failed: "تعذّر تنزيل المشهد. تبقى صورته الثابتة خلف المؤقت.",
    retry: "إعادة التنزيل",
    // Takes text, so the caller decides on the decimals: "12.5" stays "12.5".
    size: (megabytes: string) => `${megabytes} ميغابايت`,
    // Expects the finished text from `size`, unit included, as in "تنزيل المشهد المتحرك، 12
    // ميغابايت".
    withSize: (label: string, size: string) => `${label}، ${size}`,
  },
};
