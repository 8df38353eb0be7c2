/**
 * Phrases that code looks for at the start of what the user or the companion said. A phrase counts
 * only as whole words, so each stands here with what may follow it.
 */
function followedBy(ends: readonly string[], phrases: readonly string[]): string[] {
  return phrases.flatMap((phrase) => ends.map((end) => phrase + end));
}

/** The user hands over a thought for later: "احفظ لي فكرة: أتصل بأحمد". */
export const parkPrefixes = followedBy(
  [" ", ":", "،", " :"],
  [
    "احفظ لي هذه الفكرة",
    "احفظ هذه الفكرة",
    "احفظ لي فكرة",
    "احفظ فكرة",
    "احفظ الفكرة",
    "احفظ عندك",
    "احفظلي فكرة",
    "احفظلي هالفكرة",
    "احتفظ لي بفكرة",
    "احتفظ بهذه الفكرة",
    "سجل لي فكرة",
    "سجّل لي فكرة",
    "سجل هذه الفكرة",
    "سجل عندك",
    "سجّل عندك",
    "سجلي فكرة",
    "دون لي فكرة",
    "دوّن لي فكرة",
    "دون هذه الفكرة",
    "دوّن هذه الفكرة",
    "دون عندك",
    "اكتب عندك",
    "خلي عندك",
    "خلّي عندك",
    "خلي هالفكرة عندك",
    "خطرت لي فكرة",
    "خطرت ببالي فكرة",
    "إجتني فكرة",
    "جاتني فكرة",
    "جات على بالي فكرة",
    "فكرة لبعدين",
    "فكرة لما بعد الجلسة",
    "فكرة بعد الجلسة",
    "فكرة للخزنة",
    "ضع في الخزنة",
    "أضف إلى الخزنة",
    "حط في الخزنة",
    "حط بالخزنة",
  ],
);

/** After a park phrase these ask about the thoughts that are kept: "خلي عندك، كم فكرة صارت؟". */
export const parkQuestions = followedBy(
  [" ", "؟", "?"],
  [
    "هل",
    "كم",
    "أين",
    "اين",
    "وين",
    "فين",
    "ما هي",
    "ما هو",
    "ماذا",
    "ما الذي",
    "أي فكرة",
    "أي أفكار",
    "متى",
    "كيف",
    "لماذا",
    "ليش",
    "ليه",
    "شو",
    "إيش",
    "ايش",
    "وش",
    "ايه",
    "إيه",
    "في شي",
    "فيه شي",
  ],
);

/** How the companion opens a question that "yes" or "no" answers. */
export const yesNoOpenings = [
  ...followedBy(
    [" "],
    [
      "هل",
      "أتريد",
      "أتحب",
      "أتود",
      "أتوافق",
      "تريد أن",
      "تحب أن",
      "تود أن",
      "تريدني أن",
      "تحبني أن",
      "أضيف",
      "أضيفها",
      "أضيفه",
      "أنقلها",
      "أحفظها",
      "أبدأ",
      "نبدأ",
      "نكمل",
      "نجرّب",
      "نجرب",
    ],
  ),
  "موافق",
  "اتفقنا",
  "جاهز",
  "مستعد",
];
