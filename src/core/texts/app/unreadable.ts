/** Stored data that cannot be read: what it is, and what it costs to go on without it. */
export const unreadable = {
  beginAnew: "البدء من جديد",
  newer: "حفظها إصدار أحدث من التطبيق. حدّث التطبيق لتفتحها.",
  beginFailed: "تعذّر البدء من جديد، ولم يتغير شيء. أفرغ مساحة في جهازك ثم حاول مجددًا.",

  thoughts: {
    failed: "تعذّر فتح أفكارك المحفوظة.",
    damaged: "تلف سجلها. إن بدأت من جديد فستجد الخزنة فارغة، ولن تعود الأفكار التي كانت فيها.",
  },
};
