/*
 * Words the breathing exercises from the list through the explanation to the running session.
 * Titles and counts are filled in by functions, while each exercise carries its own fixed
 * description and benefit. The phase names exist twice: plain for reading, and with vowels for the
 * device's voice, so a change to one usually concerns the other.
 */
import { countOf } from "@/core/texts/counts";

/**
 * The descriptions state their timings as plain text, such as 4, 7 and 8 seconds for
 * `stressRelief`, 19 in all. Nothing here derives them, so a change to an exercise's timing has to
 * be made in its words as well.
 */
export const breathing = {
  screen: {
    title: "تمارين التنفس",
    back: "العودة إلى التمارين",
    // The quotation marks keep the title apart from the word for "exercise" before it.
    startExercise: (title: string) => `فتح تمرين «${title}»`,
    exerciseInfo: (title: string) => `عن تمرين «${title}»`,
    // Arabic changes the noun with the number, with forms of its own for one and two, so the
    // wording is left to `countOf`.
    exerciseCycles: (cycles: number) => countOf(cycles, "time"),
    pauseFocusFirst: "جولة تركيز تعمل الآن. أوقفها مؤقتًا لتبدأ التمرين.",
    saveFailed: "اكتمل تمرينك، وتعذّر حفظه في سجلك.",
  },
  session: {
    ready: "اجلس براحة",
    start: "ابدأ التنفس",
    pause: "إيقاف مؤقت",
    resume: "متابعة",
    // Counts from one: the first of four reads "المرة 1 من 4", so a zero-based index has to be
    // raised by one. The noun stays singular here, and plain digits will do.
    cycle: (cycle: number, cycles: number) => `المرة ${cycle} من ${cycles}`,
    complete: "اكتمل التمرين. خذ هدوءك معك.",
  },
  /** With their vowels, for the device's voice. The sip has one second. */
  voice: {
    inhale: "شَهِيق",
    hold: "اِحْبِسْ نَفَسَك",
    exhale: "زَفِير",
    sip: "رَشْفَة",
    holdShort: "اِحْبِسْ",
    inhaleAgain: "شَهِيقٌ آخَر",
    inhaleLast: "شَهِيقٌ أَخِير",
  },
  infoDialog: {
    technique: "كيف تتنفس؟",
    benefit: "متى تختاره؟",
    start: "ابدأ التمرين",
    // Says which exercise begins, where `start` alone would not.
    startNamed: (title: string) => `ابدأ تمرين «${title}»`,
    close: "إغلاق شرح التمرين",
  },
  exercises: {
    stressRelief: {
      title: "تهدئة التوتر",
      description: "شهيق 4 ثوانٍ، ثم احبس نفَسك 7 ثوانٍ، ثم زفير بطيء 8 ثوانٍ.",
      benefit: "حين تكون مشدودًا قبل امتحان، أو قبل أن تنام. الزفير الطويل يهدّئ إيقاعك.",
    },
    clearMind: {
      title: "صفاء الذهن",
      description: "أربع خطوات متساوية، 4 ثوانٍ لكل منها: شهيق، ثم حبس، ثم زفير، ثم سكون.",
      benefit: "قبل جولة تحتاج فيها إلى انتباهك كله. العدّ المنتظم يترك مكانًا أقل للشرود.",
    },
    releaseTension: {
      title: "إرخاء الجسم",
      description: "شهيق 4 ثوانٍ وأنت تطيل ظهرك، ثم ثانيتان من السكون، ثم زفير 6 ثوانٍ ترخي معه كتفيك.",
      benefit: "بعد جلوس طويل، حين يثقل ظهرك وتتصلب كتفاك.",
    },
    reset: {
      title: "بداية سريعة",
      description: "شهيق عميق، ثم رشفة هواء قصيرة فوقه، ثم زفير طويل 6 ثوانٍ.",
      benefit: "حين لا تملك غير نصف دقيقة، وتريد أن تعود إلى عملك أهدأ.",
      hint: "شهيقان متتاليان، ثم زفير واحد طويل.",
    },
    phases: {
      inhale: "شهيق",
      hold: "احبس نفَسك",
      exhale: "زفير",
      holdStill: "ابقَ ساكنًا",
      deepInhale: "شهيق عميق",
      extraSip: "رشفة هواء أخرى",
      longExhale: "زفير طويل",
    },
    instructions: {
      lengthenSpine: "أطل ظهرك إلى أعلى",
      keepBackStraight: "أبقِ ظهرك مستقيمًا",
      relaxShoulders: "أرخِ كتفيك",
    },
  },
};
