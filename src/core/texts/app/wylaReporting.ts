/** The user reports an answer. */
export const wylaReporting = {
  action: "إبلاغ عن الرد",
  title: "ما المشكلة في هذا الرد؟",
  close: "إغلاق البلاغ",
  privacy: "يصل ما تراه هنا إلى فريق أوستريل.",
  preview: "الرد",
  truncated: "النص طويل، فنرسل أوله.",
  reason: "السبب",
  reasons: {
    harmful: "مؤذٍ أو خطر",
    sexual: "محتوى جنسي",
    hate: "كراهية أو إساءة",
    inaccurate: "معلومة خاطئة",
    other: "سبب آخر",
  },
  note: "ملاحظة، إن أردت",
  includeQuestion: "إرسال سؤالي أيضًا",
  includeQuestionHint: "يساعدنا على فهم ما حدث.",
  submit: "إرسال البلاغ",
  sent: "وصلنا بلاغك، شكرًا لك.",
  failed: "تعذّر إرسال البلاغ. حاول مجددًا.",
  retry: "إعادة الإرسال",
};
