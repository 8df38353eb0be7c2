const title = "كيف تعمل البطاقات؟";

/** How a card comes back, told once after the first review and on request. */
export const guide = {
  title,
  open: title,
  body: "حاول أن تتذكر الجواب، ثم اقلب البطاقة وقل لنا كم عرفته. نعيدها إليك قبل أن تنساها.",
  path: ["اليوم", "أيام", "أسابيع", "أشهر"],
  pathAccessibility: "تعود إليك البطاقة بعد أيام، ثم بعد أسابيع، ثم بعد أشهر.",
  pathCaption: "كلما عرفتها، طالت المدة حتى تعود.",
  again: "تعود إليك بعد قليل",
  hard: "تعود في موعد قريب",
  good: "يبتعد موعدها",
  honest: "قيّم نفسك بصدق، فموعد البطاقة يتبع تقييمك.",
  findAgain: "تجد هذا الشرح متى شئت في خيارات صفحة البطاقات.",
  done: "فهمت",
};
