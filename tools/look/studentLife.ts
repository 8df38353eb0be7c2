import { testCard, testDeck } from "@/cards/content/testCards";
import { addDays, toLocalDayKey } from "@/core/time/days";
import { FLOWER_SPECIES } from "@/garden/model/flowerSpecies";
import { testPlant } from "@/garden/model/testGarden";
import { testData, testHabit } from "@/habits/records/testHabits";
import { CLASSIFIER_INTENTION_CATEGORIES } from "@/intentions/records/categories";
import { finishedSession } from "@/intentions/records/testSession";
import { createPlanningRecurrence } from "@/planning/model/planningRecurrence";
import { input, planOf } from "@/planning/model/testPlan";
import { fullBackup } from "../../tests/account/fullBackup";

/** A Tuesday afternoon. */
export const NOW = "2026-04-14T17:20:00+02:00";
const DAYS = 26;
const DAY = 86_400_000;

const WORK = [
  { text: "حل مسائل الفيزياء", tag: "learning-and-study", minutes: 25 },
  { text: "تلخيص درس الخلية", tag: "learning-and-study", minutes: 50 },
  { text: "قراءة رواية ساق البامبو", tag: "reading", minutes: 20 },
  { text: "كتابة مقال النشاط الثقافي", tag: "creative-work", minutes: 25 },
  { text: "ورد القرآن", tag: "worship-and-remembrance", minutes: 15 },
];

const DECKS = {
  "الأحياء: الخلية": [
    ["ما العضيّة التي تُنتج الطاقة في الخلية؟", "الميتوكوندريا، وفيها يحدث التنفس الخلوي."],
    ["أين يحدث البناء الضوئي؟", "في البلاستيدات الخضراء."],
    ["ما وظيفة الغشاء الخلوي؟", "ينظّم ما يدخل إلى الخلية وما يخرج منها."],
    ["ما الفرق بين الانتشار والنقل النشط؟", "النقل النشط يحتاج إلى طاقة، والانتشار لا يحتاج إليها."],
    ["ماذا تحمل الرايبوسومات؟", "لا تحمل شيئًا، بل تصنع البروتين."],
    ["ما الذي يميّز الخلية النباتية؟", "جدارها الخلوي وفجوتها الكبيرة وبلاستيداتها."],
  ],
  "مفردات الإنجليزية": [
    ["to postpone", "يؤجّل"],
    ["reliable", "يُعتمد عليه"],
    ["although", "على الرغم من"],
    ["to achieve", "يحقّق"],
  ],
  "قوانين نيوتن": [
    ["ما القانون الأول؟", "يبقى الجسم على حاله ما لم تؤثّر فيه قوة محصّلة."],
    ["ما القانون الثاني؟", "القوة تساوي الكتلة في التسارع."],
    ["ما القانون الثالث؟", "لكل فعل رد فعل مساوٍ له في المقدار ومعاكس في الاتجاه."],
  ],
};

/** Nearly four weeks of a student's days, as a backup that the app restores. */
export function studentLife() {
  const now = Date.parse(NOW);
  const today = toLocalDayKey(now);
  const { intentions, preferences, ...rest } = fullBackup();
  const rounds = Array.from({ length: DAYS }, (_, index) => DAYS - 1 - index).flatMap((ago) =>
    ago % 6 === 5 ? [] : [0, 1, 2].slice(0, 1 + (ago % 3)).map((turn) => round(now, ago, turn)),
  );
  return {
    ...rest,
    createdAt: now,
    focusAtmosphereId: "lake",
    wyla: { version: 1, memory: { exam: "امتحان الفيزياء يوم الخميس القادم" }, lastSession: null },
    intentions: { ...intentions, categories: [], paths: [], sessions: rounds.map(({ session }) => session) },
    garden: { plants: rounds.map(({ plant }) => plant) },
    habits: testData(
      habit("h-read", "قراءة 10 صفحات", "sssmssssssmsssssssss"),
      habit("h-walk", "المشي بعد العصر", "ssmsssssm"),
      habit("h-phone", "النوم بلا هاتف", "sssss"),
    ),
    planning: planOf(
      input("حل مسائل الفيزياء", today, { categoryId: "learning-and-study", reminderMinutes: 18 * 60 }),
      input("مراجعة بطاقات الأحياء", today),
      input("تلخيص محاضرة الكيمياء العضوية", today, { notes: "الصفحات من 40 إلى 62" }),
      input("ورد القرآن", addDays(today, -7), { recurrence: createPlanningRecurrence("daily") }),
      input("كتابة مقال النشاط الثقافي", addDays(today, 1)),
      input("امتحان تجريبي في الفيزياء", addDays(today, 2)),
      input("ترتيب المكتب", null),
    ),
    cards: cards(now),
    preferences: {
      ...preferences,
      vererazuSettings: {
        ...preferences.vererazuSettings,
        focusMinutes: 25,
        shortBreakMinutes: 5,
        modeId: "balanced",
      },
    },
  };
}

function round(now: number, ago: number, turn: number) {
  const { text, tag, minutes } = WORK[(ago + turn * 2) % WORK.length]!;
  const startedAt = now - ago * DAY - (turn + 1) * 3_600_000;
  const { name, color } = CLASSIFIER_INTENTION_CATEGORIES.find(({ id }) => id === tag)!;
  return {
    session: finishedSession(minutes * 60, {
      id: `s-${ago}-${turn}`,
      originalText: text,
      categoryId: tag,
      classificationSource: "manual",
      analysisStatus: "complete",
      intentionPathId: null,
      startedAt,
    }),
    plant: testPlant(
      `${startedAt}:1`,
      startedAt + minutes * 60_000,
      FLOWER_SPECIES[(ago * 3 + turn) % FLOWER_SPECIES.length],
      { durationSeconds: minutes * 60, intentionText: text, tagName: name, tagColor: color },
    ),
  };
}

/** With a letter for each day until yesterday, as `testHabit` reads them. */
function habit(id: string, title: string, days: string) {
  const createdDay = addDays(toLocalDayKey(Date.parse(NOW)), -days.length);
  return testHabit(days, { id, title, createdDay });
}

/** Half of each deck is due today. */
function cards(now: number) {
  const decks = Object.keys(DECKS).map((title, index) => testDeck(`d-${index}`, { title, sortOrder: index }));
  const all = Object.values(DECKS).flatMap((texts, deck) =>
    texts.map(([front, back], index) => testCard(`c-${deck}-${index}`, `d-${deck}`, { front, back })),
  );
  const schedules = all.map(({ id }, index) => ({
    cardId: id,
    state: "review",
    due: now + ((index % 2) * 4 - 1) * DAY,
    lastReview: now - 5 * DAY,
    stability: 6,
    difficulty: 5,
    reps: 3,
    lapses: 0,
  }));
  return { version: 1, decks, cards: all, schedules };
}
