/*
 * Supplies the Arabic wording for the exercises done before or during focus: emptying the mind,
 * stillness, visual focus, recall pauses and breathing. A table describes the exercises for the
 * overview cards, and separate sections carry the texts of each exercise as it runs, ends or is
 * interrupted. Titles that appear in several places are constants, so a card and its screen keep
 * the same name. The quick exercises and the stillness captions are imported and passed through as
 * they are.
 */
import { countOf } from "@/core/texts/counts";
import { quickReadiness } from "./quickReadiness";
import { stillnessCaptions } from "./readinessVoice";

/**
 * The shape shared by the exercise cards. Items is checked against it and later widened to it, so
 * a new field added here as required must be filled in for each exercise.
 */
interface ExerciseTexts {
  title: string;
  /**
   * Wording rather than a number, because some exercises have no fixed length: one says "على
   * راحتك" and another gives a range.
   */
  duration: string;
  /** Spoken by screen readers only; the card shows the compact description. */
  description: string;
  /**
   * Optional; breathing has none in the table, and breathingHint in the exported object describes
   * opening its list. Code reading a hint by key must cope with undefined.
   */
  hint?: string;
}

/**
 * Used for the card, for the switch in the recall settings and inside the readiness sheet's spoken
 * label, which treats it as a feminine plural. The 10-second pause is written out in the card and
 * in the recall steps, so those texts change together if the length does.
 */
const recallTitle = "وقفات الاسترجاع";

/**
 * Using satisfies checks the entries without losing the exact keys, from which the exported Record
 * takes its key type. A misspelled field is an error here, and an unknown exercise name is an
 * error where it is read.
 */
const items = {
  mindDump: {
    title: "تفريغ الذهن",
    duration: "على راحتك",
    description: "تكتب ما يشغلك، فتحفظه لما بعد الجلسة أو تدعه يذهب.",
    hint: "يفتح صفحة تكتب فيها أفكارك.",
  },
  disconnect: {
    title: "لحظة سكون",
    duration: "من دقيقة إلى 5 دقائق",
    description: "تبتعد عن هاتفك وتبقى ساكنًا، ومعك صوت هادئ.",
    hint: "تختار المدة قبل أن يبدأ السكون.",
  },
  visualFocus: {
    title: "التركيز البصري",
    duration: "دقيقة واحدة",
    description: "تثبّت نظرك على نقطة واحدة حتى يجتمع انتباهك.",
    hint: "يفتح التمرين، وتبدأ الدقيقة متى أردت.",
  },
  recall: {
    title: recallTitle,
    duration: "10 ثوانٍ",
    description: "تغمض عينيك أثناء الجولة، وتسترجع ما درسته للتو.",
    hint: "يفتح إعدادات الوقفات، ومعها مثال تجرّبه.",
  },
  breathing: {
    title: "تمارين التنفس",
    duration: "نحو دقيقة",
    description: "تتنفس بإيقاع محدد يعيدك إلى هدوئك.",
  },
} satisfies Record<string, ExerciseTexts>;

/**
 * Names the vault both in its spoken label and as the title of the review, so the user hears and
 * sees the same name.
 */
const vaultTitle = "خزنة ما بعد الجلسة";

/**
 * The cast on items widens each entry to ExerciseTexts. Without it, breathing would have no hint
 * property at all and reading hint from it would not compile; with it, hint is a string or
 * undefined for any key. The keys stay exact, so compactDescriptions can be read with the same
 * ones.
 */
export const mentalExercises = {
  title: "الاستعداد",
  back: "رجوع",
  loading: "جارٍ التحميل…",
  loadFailed: "تعذّر تحميل بيانات هذا التمرين.",
  saveFailed: "تعذّر الحفظ. حاول مجددًا.",
  retry: "إعادة المحاولة",

  items: items as Record<keyof typeof items, ExerciseTexts>,
  compactDescriptions: {
    mindDump: "اكتب ما يشغلك، ثم اتركه هنا",
    disconnect: "دقائق لا يناديك فيها شيء",
    visualFocus: "اجمع نظرك في نقطة واحدة",
    recall: "ثبّت ما تدرسه أثناء الجولة",
    breathing: "إيقاع يعيدك إلى هدوئك",
  },
  available: "متاح",
  soon: "قريبًا",
  previewHint: "يفتح نظرة أولى على التمرين.",
  breathingHint: "يفتح قائمة التمارين.",
  // Adds a full stop after the duration and after the availability, but none after the
  // description, which has to bring its own. The descriptions in items end with one; the compact
  // descriptions don't, and would run into the availability when read aloud.
  accessLabel: (title: string, duration: string, description: string, availability: string) =>
    `${title}، ${duration}. ${description} ${availability}.`,
  // The Arabic comma gives a screen reader a short pause between the two parts.
  pairLabel: (first: string, second: string) => `${first}، ${second}`,

  quick: quickReadiness,

  companion: {
    name: "وايلا",
    speaking: "وايلا يتكلم",
    audioFailed: "تعذّر تشغيل صوت وايلا. حاول مجددًا.",
    settingFailed: "تعذّر حفظ اختيارك لصوت وايلا. حاول مجددًا.",
    closeTranscript: "إغلاق كلام وايلا",
    transcriptHint: "المس لتقرأ ما بعده، أو اضغط مطولًا ليثبت النص.",
  },
  guidance: {
    preparing: "جارٍ تجهيز الصوت…",
    unavailable: "تعذّر تجهيز الصوت.",
    continueSilent: "تابع بدون صوت",
    mute: "كتم الصوت المرشد",
    unmute: "تشغيل الصوت المرشد",
    settingFailed: "تعذّر ضبط الصوت المرشد. حاول مجددًا.",
    settingFailedHint: "المس لإخفاء التنبيه",
    playbackFailed: "تعذّر تشغيل الصوت، والتمرين مستمر.",
  },

  finish: {
    intentionLabel: "نيتك",
    fieldLabel: "نيتك للجولة القادمة",
    fieldPlaceholder: "ماذا تنوي أن تنجز؟",
    plannedLabel: "من خطة اليوم",
    // Quotes the planned title, so it stays apart from the words that name its source.
    plannedAccessibility: (title: string) => `اختيار «${title}» من خطة اليوم`,
    startFocus: "ابدأ التركيز",
    returnToSession: "العودة إلى جلستك",
  },

  disconnect: {
    setupTitle: "كم تريد من السكون؟",
    setupHint: "اختر المدة، ثم ضع الهاتف أمامك ولا تلمسه حتى تنتهي.",
    durations: { 60: "دقيقة واحدة", 180: "3 دقائق", 300: "5 دقائق" },
    // Takes the wording, not the seconds. The durations table above is keyed by seconds, so 180
    // finds "3 دقائق", and that text goes in here. The chosen state is spoken as part of the
    // label. The card in items promises one to five minutes, so a shorter or longer choice needs
    // that text changed as well.
    durationLabel: (duration: string, isChosen: boolean) =>
      isChosen ? `${duration}، المدة المختارة` : duration,
    prepare: "أنا جاهز",
    holdLabel: "ابدأ السكون",
    focusRunning: "جولة تركيز تعمل الآن. أوقفها مؤقتًا، ثم عُد إلى السكون.",
    releaseInstruction: "ارفع إصبعك الآن، وابقَ ساكنًا.",
    captions: stillnessCaptions,
    progressLabel: "تقدّم السكون",
    completeTitle: "اكتمل السكون",
    completeBody: "ابتعدت قليلًا، ولم يفتك شيء. انتقل الآن إلى مهمتك بهذا الهدوء.",
    startFocus: "ابدأ التركيز الآن",
    again: "كرّر السكون",
    interruptedTitle: "انقطع السكون",
    interruptedBody: "لا بأس، يحدث هذا. نبدأ من أوله متى أردت.",
    retry: "ابدأ من جديد",
  },

  mindDump: {
    add: "أضف فكرة",
    guide: "اكتب أول ما يخطر لك، فكرة واحدة في كل مرة.",
    inputLabel: "ما يشغلك الآن",
    inputPlaceholder: "ما الذي يشغلك الآن؟",
    nextPlaceholder: "وماذا أيضًا؟",
    save: "احفظها لما بعد الجلسة",
    saved: "حُفظت فكرتك في الخزنة.",
    saveFailed: "تعذّر حفظ فكرتك. ما زالت مكتوبة هنا، فحاول مجددًا.",
    discardAsBubble: "دعها تذهب",
    discarded: "صارت فكرتك فقاعة تطفو.",
    popBubble: "فرقعة الفقاعة",
    bubbleHint: "فكرة تركتها. المسها لتختفي.",
    popTeach: "المسها لتختفي",
    lighter: "أخف الآن، أليس كذلك؟",
    startFocus: "انتقل إلى التركيز",

    inVault: "في الخزنة",
    vaultLabel: "الخزنة",
    vaultHint: "يفتح الأفكار التي حفظتها.",
    // Only the digits, as a string, for a place with no room for a noun; vaultAccessibility
    // carries the full meaning for screen readers.
    vaultCount: (thoughts: number) => `${thoughts}`,
    // Zero gets its own wording, since a counted noun would read badly for an empty vault.
    // Otherwise 3 thoughts give the vault's name, a colon and the counted noun.
    vaultAccessibility: (thoughts: number) =>
      thoughts === 0 ? `${vaultTitle} فارغة` : `${vaultTitle}: ${countOf(thoughts, "thought")}`,
    review: {
      title: vaultTitle,
      subtitle: "ما زال مهمًا؟ انقله إلى خطتك. وإلا فاحذفه.",
      back: "العودة إلى حصيلتك",
      optionalReview: "اختر إن أردت. وقتك محفوظ في كل حال.",
      // Has no wording for zero; the empty text below covers that case, so check the count before
      // calling.
      newIdeas: (thoughts: number) => `في خزنتك ${countOf(thoughts, "thought")}`,
      empty: "لم يبقَ هنا شيء ينتظرك.",
      more: "عرض المزيد",
      addToPlanning: "إلى خطتي",
      added: "انتقلت الفكرة إلى خطتك.",
      remove: "احذفها",
      failed: "تعذّر إتمام ذلك. حاول مجددًا.",
      close: "تم",
    },
    reminder: {
      channelName: "الأفكار المحفوظة",
      channelDescription: "يذكّرك بالنظر في الأفكار التي حفظتها في الخزنة.",
      title: "أفكارك في الخزنة",
      body: "تركتها لوقت أهدأ. ألقِ عليها نظرة حين تفرغ.",
    },
  },

  recall: {
    compactSteps: "أثناء الجولة تسمع وايلا، فتغمض عينيك 10 ثوانٍ وتسترجع ما درسته للتو.",
    compactStepsWithoutVoice:
      "أثناء الجولة تسمع نغمة، فتغمض عينيك 10 ثوانٍ وتسترجع ما درسته للتو، حتى تسمع نغمة أخرى.",
    switchTitle: recallTitle,
    statusOn: "مفعّلة في جولاتك",
    statusOff: "متوقفة",
    pacingTitle: "متى تأتيك؟",
    pacing: { memorize: { title: "للحفظ" }, reading: { title: "للقراءة" } },
    pacingChoices: {
      memorize: { title: "للحفظ", note: "كل 5 إلى 7 دقائق" },
      reading: { title: "للقراءة", note: "كل 8 إلى 12 دقيقة" },
    },
    backgroundNote: "قد يفوتك بعضها والهاتف مقفل.",
    detailsTitle: "كيف تفيدك؟",
    enableDescription:
      "حين تسترجع بلا كتاب تعرف ما ثبت وما فاتك. لا يتوقف المؤقت أثناء الوقفة، ولا تأتيك في أول الجولة ولا في آخرها.",
    saveFailed: "تعذّر حفظ اختيارك. حاول مجددًا.",
    startFocus: "فعّلها وابدأ التركيز",
    startEnabled: "ابدأ التركيز",
    enableAndReturn: "فعّلها وعُد إلى جلستك",
    rehearse: "جرّب وقفة",
    rehearseMuted: "جرّب وقفة صامتة",
    rehearseHint: "كما تأتيك أثناء الجولة تمامًا.",
    rehearseStop: "إنهاء التجربة",
    rehearsalStages: {
      eyesClosed: "أغمض عينيك، واسترجع آخر ما قرأته.",
      eyesOpen: "افتح عينيك، وأكمل من حيث توقفت.",
    },
    examplePreparing: "جارٍ تجهيز الوقفة…",
    exampleFailed: "تعذّر تشغيل الصوت في هذه التجربة.",
    exampleRetry: "حاول مجددًا",
  },

  readinessSheet: {
    title: "استعد لجولتك",
    subtitle: "تمرين قصير، ثم تدخل جولتك أهدأ.",
    capsule: "الاستعداد",
    capsuleActive: "الاسترجاع مفعّل",
    capsuleAccessibility: "تمارين الاستعداد",
    capsuleActiveAccessibility: `تمارين الاستعداد، ${recallTitle} مفعّلة`,
    recallTitle,
    // Expects the name of a pacing, such as the titles under recall.pacing, placed after the
    // colon.
    recallPacing: (pacing: string) => `الإيقاع: ${pacing}`,
    recallSettings: "إعدادات الوقفات",
  },
  booster: {
    title: "ما الذي أوقفك؟",
    body: "اترك ما يشغلك هنا، ثم عُد إلى تركيزك.",
    saveInterruption: "فكرة قاطعتني",
    calm: "أحتاج إلى أن أهدأ",
    later: "لاحقًا",
  },

  visualFocus: {
    score: "أكملت دقيقة التركيز البصري",
    scoreHint: "خذ لحظة، ثم انتقل إلى جلسة التركيز.",
    readyHint: "ضع الهاتف أمامك بثبات، ثم ابدأ. لا حاجة إلى إمساكه.",
    close: "إنهاء التمرين",
    start: "ابدأ الدقيقة",
    startHint: "تعمل الدقيقة دون لمس؛ أي لمسة توقفها مؤقتًا",
    lensLabel: "نقطة البؤرة في وسط الشاشة",
    stages: {
      arrive: "انظر إلى النقطة في الوسط، ودع الأضواء تقترب منها...",
      breathe: "تنفّس مع الحلقة: شهيق وهي تتسع، وزفير طويل وهي تهدأ...",
      rest: "ابقَ مع النقطة لحظات أخيرة...",
      restIntention: "هذه نيتك لهذه الجلسة. ابقَ معها لحظات...",
    },
    /** Only spoken. */
    drift: "إن شرد نظرك، فأعده إلى النقطة بلطف.",
    paused: "توقفت الدقيقة عند اللمس، وتُستأنف بعد ثانيتين دون لمس",
    progressLabel: "تقدم الدقيقة",
    completeTitle: "اكتمل التركيز البصري",
    completeBody: "جمعت نظرك في نقطة واحدة دقيقة كاملة. انتقل الآن إلى مهمتك وهي حاضرة أمامك.",
    startFocus: "ابدأ جلسة التركيز الآن",
    again: "كرّر التمرين",
    interruptedTitle: "توقفت الدقيقة",
    interruptedBody: "خرجت قبل أن تكتمل، فتبدأ الدقيقة من أولها.",
    retry: "إعادة المحاولة",
    focusRunning: "جولة تركيز تعمل الآن. أوقفها مؤقتًا من الشريط لبدء التمرين، ثم عُد إلى جولتك.",
  },
};
