import { countOf } from "../counts";

/** When new cards start: in short batches, all of them today or spread over the next days. */
function cardsPace(today: number, total: number, batch: number): string {
  if (today <= 0) return "تبدأ معك في مراجعتك القادمة، على دفعات قصيرة.";
  if (today >= total) return `تبدأ مراجعتها اليوم، على دفعات قصيرة من ${batch}.`;
  return `نبدأ اليوم بـ${today} منها على دفعات من ${batch}، والباقي يأتيك تدريجيًا في الأيام التالية.`;
}

function quizScore(right: number, questions: number): string {
  if (right === questions) return `أحسنت! أصبت في الأسئلة كلها، ${questions} من ${questions}.`;
  return right === 0
    ? "لم تُصب هذه المرة، ولا بأس: هذا بالضبط ما نراجعه الآن."
    : `أصبت في ${right} من ${questions}. لنراجع ما فاتك.`;
}

export const smartWyla = {
  control: { quiz: { score: quizScore } },
  retry: "إعادة المحاولة",
  issues: {
    request_uncertain:
      "لم تصل نتيجة مؤكدة. اختر «استعادة الطلب» للتحقق دون طلب مدفوع جديد، وراجع الإجراءات الأخيرة قبل تكراره.",
    request_expired:
      "انتهت صلاحية نتيجة الطلب السابق. راجع الإجراءات الأخيرة قبل إرساله مجددًا بالتعرفة المعروضة.",
    request_pending: "استعد الطلب السابق أو اتركه من «استعادة الطلب» قبل إرسال طلب مختلف.",
    request_failed: "تعثّر ردّي هذه المرة، ولم يُخصم شيء.",
    bundle_expired: "انتهت المتابعات المشمولة. اترك الطلب السابق ثم أرسله مجددًا لبدء طلب بالتعرفة المعروضة.",
    context_limit: "تفاصيل الطلب كثيرة. حدّد عنصرًا واحدًا أو نطاقًا أصغر للبحث.",
    permission: "أحتاج إذن الميكروفون لأسمعك، أو اكتب لي.",
    balance: "نفدت نقاطك، فلا أستطيع إكمال هذا الطلب.",
    identity: "تعذّر التحقق من رصيدك. افتح «رصيد وايلا» للمراجعة.",
    busy: "هناك طلب لم ينتهِ بعد. جرّب بعد قليل.",
    unavailable: "لا أستطيع الحديث الآن. جرّب بعد قليل.",
    connection: "لم يصلني اتصالك. تحقّق من الإنترنت.",
    interrupted: "انقطع الاتصال بيننا، فأنهيت الحديث.",
    timeout: "تعذّر فتح الصوت الآن. يمكنك أن تكتب لي بدلًا من ذلك.",
    rate: "وصلت طلبات كثيرة. جرّب بعد قليل.",
    unknown: "تعثّر شيء أثناء الطلب. جرّب بعد قليل.",
    save: "تعذّر حفظ الإعداد. حاول مجددًا.",
    update: "أحتاج نسخة أحدث من التطبيق لنتحدث.",
    paused: "أنا متوقف قليلًا للصيانة. لم يُخصم شيء؛ جرّب لاحقًا.",
    daily_limit: "بلغتُ حد استخدامي لهذا اليوم. لم يُخصم شيء؛ أعود غدًا.",
    overloaded: "الضغط كبير عليّ الآن. لم يُخصم شيء؛ جرّب بعد دقيقة.",
    too_large: "هذه المادة أطول مما أستطيع في طلب واحد. قسّمها إلى أجزاء أصغر.",
    slow_reply: "طال تجهيز ردّي أكثر من المسموح، ولم يُخصم شيء. إن تكرر فقسّم طلبك إلى رسالتين.",
  },
  summary: "بطاقة المراجعة",
  showSummary: "بطاقة مراجعتك المحفوظة",
  saveSummary: "حفظ بطاقة الحوار",
  clearSummary: "حذف البطاقة",
  saved: "حُفظ الحوار على جهازك.",
  summarize: "لخّص للمراجعة",
  summaryPrompt:
    "اكتب ملخصًا قصيرًا لما راجعناه: الفكرة الأساسية، الأخطاء التي صححناها، وسؤال أراجعه لاحقًا. لا تضف معلومات لم نناقشها.",
  summaryDescription: "محفوظة على هذا الجهاز فقط، ولا تُرسل في محادثة جديدة.",
  you: "أنت",
  wyla: "وايلا",
  round: (n: number) => `الجولة ${n}`,
  elapsed: (duration: string) => `مضى ${duration}`,
  remaining: (duration: string) => `متبقٍ ${duration}`,
  phases: {
    focus: "تركيز",
    shortBreak: "راحة قصيرة",
    longBreak: "راحة طويلة",
    other: "الجلسة",
  },
  paused: "متوقف",
  running: "جارٍ",
  idle: "لم تبدأ الجولة",
  completed: "اكتملت الجولة",
  chat: {
    header: {
      name: "وايلا",
      close: "إغلاق المحادثة",
      collapse: "تصغير المحادثة",
      separator: " · ",
    },
    faces: {
      idle: "وايلا معك",
      thinking: "وايلا يفكر",
      writing: "وايلا يكتب",
      speaking: "وايلا يتكلم",
      glad: "وايلا سعيد بما أنجزتما",
      listening: "وايلا يسمعك",
    },
    yours: (text: string) => `أنت: ${text}`,
    his: (text: string) => `وايلا: ${text}`,
    thinking: {
      reading: "يقرأ سؤالك…",
      slow: "يجهّز ردًا وافيًا، لحظات…",
    },
    formula: (formula: string) => `معادلة: ${formula}`,
    choice: {
      letters: ["أ", "ب", "ج", "د"],
      writeOwn: "أكتب بنفسي",
      notNow: "ليس الآن",
      chosen: (option: string) => `اخترتَ: ${option}`,
      option: (letter: string, option: string) => `${letter}، ${option}`,
    },
    receipt: {
      undo: "تراجع",
      view: "عرض",
      undone: "تراجعتُ عنه",
      undoLabel: (title: string) => `تراجع عن: ${title}`,
    },
    reply: {
      title: "رد وايلا",
      copy: "نسخ",
      share: "مشاركة",
      report: "إبلاغ",
      copied: "نُسخ الرد",
      copyAction: "نسخ",
      copiedAction: "نُسخ",
      menu: "خيارات الرد",
    },
    attach: {
      open: "إرفاق",
      camera: "الكاميرا",
      photos: "الصور",
      pdf: "ملف PDF",
      youtube: "رابط يوتيوب",
      remove: "إزالة المرفق",
      image: "صورة مرفقة",
      images: (count: number) => (count === 2 ? "صورتان مرفقتان" : `${count} صور مرفقة`),
      addImage: "أضف صورة",
      removeImage: (n: number) => `إزالة الصورة ${n}`,
      openPicture: "افتح الصورة",
      closePicture: "إغلاق الصورة",
      pictureOf: (n: number, count: number) => `${n} من ${count}`,
      hints: {
        camera: "صوّر سؤالًا أو صفحة",
        photos: "صورة من معرضك",
        pdf: "صفحات من ملف تصير بطاقات",
        youtube: "فيديو درس يصير بطاقات",
      },
      intent: (first: string, second: string) => `${first} · ${second}`,
    },
    cards: {
      made: (cards: number) => `صنعتُ لك ${countOf(cards, "card")}`,
      more: (cards: number) => `ومعها ${countOf(cards, "card")} أخرى`,
      save: "احفظها",
      review: "راجعها الآن",
      edit: "عدّل",
      saved: "حُفظت في بطاقاتك",
      pace: cardsPace,
      flip: "المس البطاقة لترى جوابها",
      front: (n: number, front: string) => `البطاقة ${n}: ${front}`,
      back: (n: number, back: string) => `جواب البطاقة ${n}: ${back}`,
    },
    job: {
      later: "أكمل لاحقًا",
      noText: {
        title: "هذا الفيديو بلا نص مكتوب، فلا أستطيع صنع بطاقات منه",
        detail: "كثير من فيديوهات الدروس لا يرافقها نص مكتوب لكلامها. لم يُحتسب عليك شيء.",
        anotherVideo: "جرّب فيديو آخر",
        pdf: "ارفع ملف الدرس",
        photos: "صوّر صفحات الكتاب",
      },
    },
    balance: {
      low: "نقاطك قاربت على النفاد. الأزرار المقترحة تبقى مجانية.",
      out: "نفدت نقاطك. الأزرار المقترحة ما زالت تعمل مجانًا.",
    },
  },
};
