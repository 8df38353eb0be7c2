/*
 * Puts a list of intentions into categories by plain word matching, for requests that come from a
 * registered installation. The categories come with the request, and `WORDS` adds Arabic patterns
 * for some of their ids. Nothing is stored between requests and nothing is deferred.
 */
import { refuse } from "../reply";
import type { StandIn } from "../standIn";
import installations from "./installations";

const WORDS: Record<string, RegExp> = {
  "worship-and-remembrance": /قرآن|سورة|صلاة|أذكار/,
  "learning-and-study": /ذاكر|دراس|درس|مراجع|امتحان|واجب|مسائل/,
  reading: /قراءة|أقرأ|رواية/,
  work: /عمل|تقرير|اجتماع|بريد|مشروع/,
  "creative-work": /رسم|كتابة|تصميم/,
  "health-and-fitness": /تمرين|تمارين|مشي|جري/,
  "personal-and-home": /ترتيب|تنظيف|طبخ|بيت/,
};

interface Asked {
  categories: { id: string; name: string }[];
  intentions: { id: string; text: string }[];
}

/** Sorts intentions by the words in them. */
export default function classification(server: StandIn) {
  const { sender } = server.service(installations);

  server.on("POST /api/intentions/classify", (request) => {
    if (!sender(request)) return refuse(401, "UNAUTHORIZED");
    const { categories, intentions }: Asked = request.json;
    const results = intentions.map(({ id: intentionId, text }) => {
      // The first category in the request's order wins. An id without a pattern can match by its
      // name alone, and no match gives null with confidence 0.2.
      const category = categories.find(({ id, name }) => text.includes(name) || WORDS[id]?.test(text));
      return { intentionId, categoryId: category?.id ?? null, confidence: category ? 0.9 : 0.2 };
    });
    return { results, deferredIntentionIds: [] };
  });
}
