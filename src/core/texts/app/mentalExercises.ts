import { countOf } from "../counts";

export const mentalExercises = {
  loading: "جارٍ التحميل",
  retry: "إعادة المحاولة",
  mindDump: {
    vaultAccessibility: (thoughts: number) =>
      thoughts === 0 ? "خزنة ما بعد الجلسة فارغة" : `خزنة ما بعد الجلسة: ${countOf(thoughts, "thought")}`,
    review: {
      title: "خزنة ما بعد الجلسة",
      back: "العودة إلى حصيلتك",
      optionalReview: "اختر إن أردت. وقتك محفوظ في كل حال.",
      newIdeas: (thoughts: number) => `في خزنتك ${countOf(thoughts, "thought")}`,
    },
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
