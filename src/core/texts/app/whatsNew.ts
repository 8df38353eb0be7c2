/**
 * Holds the fixed Arabic wording for an announcement of new features: a heading, an introduction,
 * two action labels, and the features grouped under `releases.current`. These are plain strings,
 * so wording can change freely, while renaming a key breaks its readers.
 */
export const whatsNew = {
  title: "الجديد في أوستريل",
  introduction: "هذا ما أضفناه لك منذ آخر تحديث.",
  continueAction: "متابعة",
  settingsAction: "الجديد في أوستريل",
  releases: {
    current: {
      cards: {
        action: "أظهر البطاقات",
        actionDone: "ظهرت البطاقات في الشريط السفلي",
      },
      cardSubjects: {
        title: "بطاقاتك مرتبة حسب المادة",
        description: "اختر موادك وامتحاناتك، وراجع كل مادة في مكانها.",
      },
      mistakeCorrector: {
        title: "صوّر خطأك وراجعه",
        description: "صوّر سؤالًا أخطأت فيه، ويصنع منه وايلا بطاقة تعود إليك.",
      },
      quickReadinessMoods: {
        title: "استعداد يناسب حالك",
        description: "اختر كيف تشعر الآن، ونقترح عليك تمرينًا قصيرًا قبل التركيز.",
      },
    },
  },
};
