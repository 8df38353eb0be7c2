import { countUpToTen } from "../counts";
import { mixedTitle } from "../direction";

/** The table of a room's session, at which its people have their tasks, and a word for each other in the breaks. */
export const roomTable = {
  open: "اجلس إلى الطاولة",
  backTo: "عد إلى الطاولة",
  openHint: "يرى من يجلس إليها مهمتك، وترى مهامهم.",
  title: "طاولة الجلسة",
  loading: "جارٍ تجهيز مكانك…",
  focusLeft: (round: string, countdown: string) => `${round} · بقي ${countdown}`,
  breakLeft: (countdown: string) => `راحة · بقي ${countdown}`,
  ended: "انتهت الجلسة",
  alone: "لا أحد غيرك على الطاولة بعد.",
  more: (count: number) => `وعلى طاولات أخرى: ${countUpToTen(count, "person")}`,

  task: "مهمتي في هذه الجلسة",
  taskField: "مهمة أخرى",
  taskPlaceholder: "مثل: مسائل الفصل الثاني",
  saveTask: "اعتمدها",
  changeTask: "تغيير",
  /** By the service's own words. */
  presets: {
    review: "مراجعة",
    write: "كتابة",
    read: "قراءة",
    solve: "حل مسائل",
    memorize: "حفظ",
    work: "إنجاز عمل",
  },
  noTask: "بلا مهمة معلنة",
  howWasIt: "كيف سارت مهمتك؟",
  outcomes: { done: "أنجزتها", progress: "تقدّمت فيها" },
  seatOutcomes: { done: "أُنجزت", progress: "قطعت شوطًا" },

  stepAway: "سأعود بعد قليل",
  comeBack: "عدت",
  leave: "غادر الطاولة",

  reactionsTitle: "تحية لمن معك",
  reactions: { heart: "محبة", sparkle: "إبداع", fire: "حماس", clap: "تصفيق", tea: "كوب شاي" },
  reactionCount: (reaction: string, count: number) => (count > 0 ? `${reaction}، ${count}` : reaction),
  cheerTitle: "كلمة لمن معك",
  moreCheers: "كلمات أخرى",
  cheered: "وصلت كلمتك.",
  heard: (phrases: readonly string[]) => `قيل الآن: ${phrases.join(" ")}`,
  said: (phrase: string) => `«${phrase}»`,
  /** A cheer travels as its place in this list: new ones may replace old ones, but none may move. */
  cheers: [
    "يعطيك العافية",
    "أحسنت",
    "معًا حتى آخر جولة",
    "همّة عالية",
    "خطوة خطوة نصل",
    "الله يوفقك",
    "كل صفحة تُحسب",
    "راحة مستحقة",
    "اقتربنا من الهدف",
    "ما شاء الله",
    "وجودك يشجّعني",
    "جولة جميلة",
    "الأصعب صار خلفنا",
    "نفَس عميق ونكمل",
    "تعبك لن يضيع",
    "النجاح يليق بك",
    "صحبة تفتح النفس",
    "كوب شاي ونعود",
    "لك مني دعوة",
    "نلتقي في الجولة القادمة",
  ],
  seat: (...parts: (string | null | false | undefined)[]) =>
    parts.flatMap((part) => (part ? mixedTitle(part) : [])).join(" · "),
};
