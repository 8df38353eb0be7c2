/*
 * Answers a chat message with a reply written beforehand, chosen by an Arabic phrase that the
 * message contains. Small builders shape the actions, lookups and quiz questions, and one table,
 * built on loading, keeps the replies under their phrases. An entry is either a finished reply or
 * a function of the request's context. It is handed back as it stands, so the caller has to call a
 * function itself. Finished replies are the same objects on each call, so a change to one would
 * show in later answers.
 */
import { inPieces, LONG_LESSON } from "./longLesson";

/** The fields of a plan. It gets an id, a time, the intent "request" and the user's words as its evidence. */
export interface CommandReply {
  [field: string]: unknown;
  message?: string;
  actions?: { kind: string; args: object }[];
  /** A written answer that is streamed: its pieces, or a source that gives them when the test wants. */
  stream?: Iterable<string> | AsyncIterable<string>;
  /** One that comes finished. */
  answerText?: string;
}

/** The request's context, as the app sent it. */
export type SeenContext = any;
export type ScriptedReply = CommandReply | ((context: SeenContext) => CommandReply);

export const act = (kind: string, args: object = {}): CommandReply => ({ actions: [{ kind, args }] });

/**
 * The weekly question takes two turns: without `lookupResults` in the context it answers with this
 * request, and once they are there the same phrase gives its message.
 */
export function lookUp(domain: string, query = ""): CommandReply {
  return { intent: "lookup", lookups: [{ domain, query, id: null, date: null }] };
}

/**
 * Split behind each space, which stays on its piece, so the joined pieces give back the exact
 * text: "= force / " becomes "= ", "force " and "/ ". Line breaks do not split.
 */
const LESSON = [
  "## قانون نيوتن الثاني\n\n",
  "يقول القانون إن **تسارع الجسم** يزيد بزيادة القوة، ويقل بزيادة الكتلة:\n\n$$F = m \\times a$$\n\n",
  "1. حدّد القوى المؤثرة في الجسم.\n2. اجمعها لتعرف المحصلة.\n3. اقسم المحصلة على الكتلة.\n\n",
  "مثال: قوة مقدارها 10 N تدفع كتلة مقدارها 2 kg، فالتسارع $a = \\frac{10}{2} = 5$.\n\n",
  "```\na = force / mass\n```\n\n",
  "- القوة تقاس بالنيوتن.\n- الكتلة تقاس بالكيلوغرام.\n- التسارع في اتجاه المحصلة دائمًا.",
].flatMap((part) => part.split(/(?<= )/));

/**
 * The choices travel as lines of `notes`, so none may hold a line break. `value` is the right
 * one's place counted from 1, as a string: "2" of three is the middle one.
 */
const question = (text: string, choices: string[], value: string, criteria: string) => ({
  kind: "quiz.ask",
  args: { text, notes: choices.join("\n"), value, criteria },
});

const session = (minutes: number) => ({
  kind: "timer.configure",
  args: { minutes, scope: "session", enabled: true },
});

/**
 * The order matters, because the first phrase found wins: words with both the long lesson's phrase
 * and the one for explaining get the long lesson, which stands earlier.
 */
const PHRASES: Record<string, ScriptedReply> = {
  "ابدأ جلسة": { actions: [session(25)] },
  "أضف نية": ({ app }) => act("planning.create", { text: "مراجعة الفصل الأول", date: app.today }),
  "أضف عادة": act("habit.create", { text: "القراءة قبل النوم" }),
  "احذف عادة": ({ app }) =>
    app.habits[0]
      ? { ...act("habit.delete", { id: app.habits[0].id }), message: "أحذفها بعد موافقتك." }
      : { message: "لا عادات عندك بعد." },
  "احفظ فكرة": act("idea.save", { text: "أتصل بأحمد بعد الجلسة", scope: "vault" }),
  "اخفض الصوت": act("audio.volume", { volume: 30 }),
  "تمرين سريع": act("exercise.start", { key: "quick" }),
  "هدفي ساعتان": act("goal.set", { enabled: true, target: 2, days: [0, 1, 2, 3, 4] }),
  "تذكر أني": act("memory.set", { key: "study_time", text: "تحب الدراسة بعد الفجر" }),
  "افتح الإعدادات": act("navigate", { key: "settings" }),
  "اكتب بطاقة": act("cards.draft", { text: "ما وحدة القوة؟", notes: "النيوتن" }),
  "كيف كان أسبوعي": ({ lookupResults }) =>
    lookupResults ? { message: "قرأتُ أرقام أسبوعك. واصل، فالقليل الدائم يكفي." } : lookUp("stats", "week"),
  تراجع: { intent: "undo" },
  "درس طويل": { stream: inPieces(LONG_LESSON, 20) },
  اشرح: { stream: LESSON },
  اختبرني: {
    actions: [
      question("ما وحدة القوة؟", ["الجول", "النيوتن", "الواط"], "2", "تقاس القوة بالنيوتن."),
      question(
        "ماذا يحدث للتسارع إن زادت الكتلة؟",
        ["يقل", "يزيد"],
        "1",
        "يقل، لأن القوة تتوزع على كتلة أكبر.",
      ),
    ],
  },
  "كم أدرس": {
    intent: "clarify",
    message: "لنبدأ بجولة واحدة.",
    choices: {
      question: "كم دقيقة تناسبك؟",
      options: [
        { label: "25 دقيقة", action: session(25) },
        { label: "50 دقيقة", action: session(50) },
        { label: "لا أعرف", reply: "اقترح علي" },
      ],
    },
  },
  اقترح: ({ app }) => ({
    ...act("planning.create", { text: "حل عشر مسائل", date: app.today }),
    intent: "suggestion",
    message: "ما رأيك في خطوة صغيرة اليوم؟",
  }),
};

/** For trying the chat by hand: the first phrase that the words contain. */
export function replyToPhrase(words: string): ScriptedReply {
  const phrases = Object.keys(PHRASES);
  // The phrase must appear letter for letter, so another spelling of a hamza does not match. Empty
  // words match nothing and get the list of phrases, which follows the table by itself.
  const known = phrases.find((phrase) => words.includes(phrase));
  return known
    ? PHRASES[known]!
    : { message: `أنا هنا للتجربة، وأفهم هذه العبارات فقط: ${phrases.join("، ")}.` };
}
