/**
 * What the companion says to those who come for the first time, and to those who come back. Each
 * text is also a recording of a fixed length, so a text that grows or shrinks needs a new recording.
 */
export const onboardingTranscripts = {
  onboardingWelcome: "أهلًا بك، أنا وايلا. سأرافقك في تركيزك ودراستك. ما الذي تريد أن تصل إليه؟",
  onboardingWelcomeV6: "أهلًا، أنا وايلا. اختر ما تريد أن نعمل عليه معًا، واحدًا كان أو أكثر.",
  onboardingIntentionSprouted: "انظر، نبتت نيتك! أعطها جولة تركيز كل يوم، وسأبقى بجانبك حتى تزهر.",
  onboardingProtection: "هكذا يبتعد عنك ما يشتتك حتى تنتهي، ثم يعود كما كان.",
  onboardingCards: "حفظتها لك. سأعيد إليك هذه البطاقة في الوقت المناسب لذاكرتك.",
  onboardingCardsV6: "حفظتها لك. ستعود إليك في الوقت المناسب لذاكرتك.",
  onboardingExamAsk: "هل تستعد لامتحان؟ اختره من هنا، ونرتّب دراستك حوله.",
  onboardingPlanExam: "خطتك لامتحانك جاهزة. خطوة صغيرة كل يوم، ونصل معًا.",
  onboardingPlanExams: "جمعنا امتحاناتك في خطة واحدة. خطوة كل يوم، وتصل.",
  onboardingPlanStudy: "خطتك للدراسة جاهزة. قليل كل يوم، ويتجمع مع الوقت.",
  onboardingPlanV6: "خطتك جاهزة. دقائق قليلة كل يوم تكفي للبداية، وأنا معك في الطريق.",
  firstRoundProtectionInvite: "أكملت أول جولة لك! في المرة القادمة، هل نقفل التطبيقات التي تشدّك؟",
  welcomeBackActive:
    "أهلًا بك من جديد! رأيت ما أنجزته، وأنا سعيد به. أخبرني بما تريده الآن، وأريك شيئًا جديدًا يناسبه.",
  welcomeBackReturning:
    "أهلًا بعودتك! كل ما أنجزته محفوظ كما تركته، ولا شيء عليك أن تعوّضه. أخبرني بما تريده الآن، ونبدأ منه.",
};
