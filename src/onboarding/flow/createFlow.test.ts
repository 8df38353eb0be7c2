/*
 * Drives the whole flow without a screen. open joins a real gate to services that answer at once,
 * walk answers one step after another as a user would, and landing tells where the user was let
 * off. Time is faked, so waits are exact and nothing depends on the speed of the machine. Tables
 * cover the roads, the demo's card and the plan; the single tests cover late data, going back,
 * double presses and failures.
 */
import { localExamSections } from "@/cards/packs/examSections";
import type { PackCatalog, PackSummary } from "@/cards/packs/packCatalog";
import { DEFAULT_PACK_EXPERIMENTS, type PackExperiments } from "@/cards/packs/packExperiments";
import { PackRequestError } from "@/cards/packs/sendPackRequest";
import { systemClock } from "@/companion/figure/keyedTimers";
import { trackEvent } from "@/core/analytics/trackEvent";
import { appStrings } from "@/core/texts/appStrings";
import { createOnboardingGate } from "../gate/onboardingGate";
import type { OnboardingGoal, WelcomeVersion } from "../gate/onboardingRecords";
import { createFlow } from "./createFlow";
import { toDemoPreset } from "./demoCard";
import type { FlowServices } from "./flowCore";
import { placeOf, studyOf } from "./flowSteps";
import { lineOf, planOf } from "./flowTexts";

// Keeps events from being sent, and lets reported read them back from the mock's calls.
jest.mock("@/core/analytics/trackEvent");

const texts = appStrings.onboarding;
/**
 * The cast allows a pack with just the fields these tests need. Each has five cards unless told
 * otherwise, and the count in the server's wording of the plan rests on that.
 */
const pack = (id: string, sectionId: string, title: string, more = {}) =>
  ({ id, sectionId, title, cardCount: 5, ...more }) as PackSummary;
const preview = (source: string) => ({ question: "سؤال", answer: "جواب", source });
/**
 * Two exams of different make: s-1 is taken whole and has a final pack, s-2 is split into biology
 * and chemistry. The sample of s-2 is from biology, so someone who chose chemistry finds none
 * there.
 */
const CATALOG: PackCatalog = {
  sections: [
    { id: "s-1", title: "القدرات", order: 1, local: true, preview: preview("القدرات: التأسيس") },
    {
      id: "s-2",
      title: "الثانوية",
      order: 2,
      local: true,
      subjects: true,
      preview: preview("الثانوية: الأحياء"),
    },
  ],
  packs: [
    pack("cp-1", "s-1", "القدرات: التأسيس"),
    pack("cp-2", "s-1", "القدرات: اللفظي"),
    pack("cp-3", "s-1", "القدرات: المراجعة", { kind: "final" }),
    pack("cp-4", "s-2", "الثانوية: الأحياء", { subject: "bio" }),
    pack("cp-5", "s-2", "الثانوية: الكيمياء", { subject: "chem" }),
  ],
};

/**
 * The given arms win over the defaults and go into both the catalog and the shelf, so that the two
 * agree. The seed is fixed to make each run the same.
 */
function shelfWith(arms: Partial<PackExperiments>) {
  const experiments = { ...DEFAULT_PACK_EXPERIMENTS, ...arms };
  const catalog = { ...CATALOG, experiments };
  return { catalog, experiments, exams: localExamSections(catalog), seed: "0123456789abcdef" };
}
/**
 * What the flow gets when there is no server: no catalog, no exams, and the default arms.
 */
const OFFLINE = { catalog: null, experiments: DEFAULT_PACK_EXPERIMENTS, exams: [], seed: null };
const NEW = { welcomeV2: "all" } as const;

beforeEach(() => {
  // The time has no zone, so it is ten past two wherever the tests run.
  jest.useFakeTimers({ now: new Date("2026-03-02T14:10") });
  // The mock is shared by the tests, and events of an earlier one would be counted again.
  jest.mocked(trackEvent).mockClear();
});

/**
 * The defaults are the easy case, and a test overrides just the service it is about. saved is the
 * version remembered from an earlier opening.
 */
function open(given: Partial<FlowServices> = {}, saved: WelcomeVersion | null = null) {
  const gate = createOnboardingGate();
  const services: FlowServices = {
    gate: gate.operations,
    clock: systemClock,
    isOpenedByLink: () => false,
    stopVoice() {},
    fadeOutStory() {},
    loadDemoCard: async () => null,
    startPack: async ({ id }) => `d-${id}`,
    showCardsTab: async () => true,
    // With permission already granted no reminder is asked for, and the last step leads straight
    // out. The reminder's own test gives askable instead.
    readPermission: async () => "granted",
    setReminder: async () => true,
    ...given,
  };
  const flow = createFlow(services, saved);
  // Started here, so the time that a test lets pass counts from open.
  flow.start();
  const stage = () => placeOf(flow.state.get()).stage;
  // Even with 0 ms this lets waiting promises settle, which is why it follows calls that start
  // async work.
  const pass = (ms = 0) => jest.advanceTimersByTimeAsync(ms);

  /** Answers each step until `last` shows or the flow ends, and gives the steps that it met. */
  async function walk(choices: Choices, last?: string) {
    const met: string[] = [];
    flow.meetWyla();
    // Besides the end and the wanted step, a stage that repeats stops the walk: it could not be
    // left. With no goals the list is just "goals", and a road that reaches the finale stops there
    // in the same way.
    while (!flow.state.get().handedOff && stage() !== last && met.at(-1) !== stage()) {
      const step = stage();
      met.push(step);
      // These are toggles, so a second walk over the goals would take off those already chosen.
      // Tests that walk twice must allow for it.
      if (step === "goals") choices.goals.forEach((goal) => flow.toggleGoal(goal));
      // Leaving exams out means choosing none of them; an empty list would toggle nothing and not
      // press that pill.
      if (step === "exam" && !choices.exams) flow.chooseNoExam();
      else if (step === "exam") choices.exams?.forEach((id) => flow.toggleExam(id));
      if (step === "subject") choices.subjects?.forEach((id) => flow.toggleSubject(id));
      // A road that comes by this step needs start among its choices.
      if (step === "start") flow.chooseStart(choices.start!);
      if (step === "horizon") flow.answerHorizon(choices.horizon ?? "weeks");
      if (step === "intention") flow.plant("قراءة");
      // Called at each step, so it must do nothing when no film is running.
      flow.endSprout();
      if (step === "protection") flow.lock();
      if (step === "cards") flow.keepCard("good");
      // Timers due within three seconds run before the step is left; the wait after leave settles
      // what leaving has begun.
      await pass(3000);
      flow.leave(step);
      await pass();
    }
    return met;
  }
  // The first round is asked for before the hand-off. null means that the flow has given no
  // destination, as in the finale.
  const landing = () => (gate.operations.takeFirstRound() ? "round" : gate.operations.takeHandOff());
  return { flow, gate, stage, pass, walk, landing, now: flow.state.get };
}

interface Choices {
  goals: OnboardingGoal[];
  exams?: string[];
  subjects?: string[];
  start?: string;
  horizon?: "soon" | "weeks";
}

/**
 * Step events carry a step and experiment events an experiment, so one list holds both in the
 * order they were sent.
 */
const reported = () =>
  jest.mocked(trackEvent).mock.calls.map(([, props]) => props?.step ?? props?.experiment);
/**
 * No target means the cards tab itself, with no page opened over it.
 */
const TO_CARDS = { to: "cards", target: null };
/**
 * One whole exam and one subject of the other, which makes two units, s-1 and s-2:chem. The start
 * is the second of them, so a flow that just took the first would be found out.
 */
const TWO_EXAMS: Choices = {
  goals: ["cards"],
  exams: ["s-1", "s-2"],
  subjects: ["s-2:chem"],
  start: "s-2:chem",
};

// Each row gives the arms, the choices, the stages met and the landing. null for the arms means no
// server. The two rows with cards and focus differ by one arm, which changes the landing and
// leaves the road alone.
test.each<[Partial<PackExperiments> | null, Choices, string, unknown]>([
  [null, { goals: ["focus"] }, "goals intention protection impact", "round"],
  [null, { goals: ["cards"] }, "goals intention cards impact", TO_CARDS],
  [{}, { goals: ["planning", "cards"] }, "goals intention cards impact", "round"],
  [{}, { goals: ["cards", "focus"] }, "goals intention cards impact", "round"],
  [{ studyFocusLanding: "cards" }, { goals: ["cards", "focus"] }, "goals intention cards impact", TO_CARDS],
  [NEW, { goals: ["planning"] }, "opening goals intention protection impact", "round"],
  [NEW, { goals: ["cards"] }, "opening goals exam cards plan", TO_CARDS],
  [NEW, { goals: ["cards"], exams: ["s-1"] }, "opening goals exam horizon cards plan finale", null],
  [NEW, TWO_EXAMS, "opening goals exam subject start horizon cards plan finale", null],
  // Neither lets the user on.
  [NEW, { ...TWO_EXAMS, subjects: [] }, "opening goals exam subject", null],
  [null, { goals: [] }, "goals", null],
])("with %j and %j the road is %s", async (arms, choices, road, landed) => {
  const { flow, walk, landing } = open();
  flow.setShelf(arms ? shelfWith(arms) : OFFLINE);
  expect((await walk(choices)).join(" ")).toBe(road);
  expect(landing()).toEqual(landed);
});

test("the version is decided once: at once without a server, after two seconds with a slow one", async () => {
  const offline = open();
  offline.flow.setShelf(OFFLINE);
  expect(offline.now()).toMatchObject({ version: "old", showsStory: true });

  const slow = open();
  // At 1999 ms nothing is decided; one more makes the two seconds and settles on the old version.
  // The shelf that follows asks for the new one and comes too late.
  await slow.pass(1999);
  expect(slow.now().version).toBeNull();
  await slow.pass(1);
  slow.flow.setShelf(shelfWith(NEW));
  expect([slow.now().version, slow.gate.state.get().welcomeVersion]).toEqual(["old", "old"]);

  open().flow.setShelf(shelfWith({ welcomeV2: "split" }));
  open({}, "new").flow.setShelf(shelfWith({ welcomeV2: "split" }));
  // Four flows are opened in this test and one event is expected: the offline and the slow flow do
  // not report the experiment, and neither does the one with a saved version.
  expect(reported().filter((name) => name === "welcome_v2")).toHaveLength(1);
});

test("exams that arrive after the goals have shown are not offered", async () => {
  const { flow, walk } = open({}, "new");
  // The goals are reached before the shelf is set, so the walk begins there and meets no exam
  // step.
  flow.leave("opening");
  flow.setShelf(shelfWith(NEW));
  expect(await walk({ goals: ["cards"] })).toEqual(["goals", "cards", "plan"]);
});

test("a choice goes with the one that it hangs on", async () => {
  const { flow, walk, now, stage } = open();
  flow.setShelf(shelfWith(NEW));
  const backTo = (step: string) => {
    // The count of nine ends the loop if the step cannot be reached; the checks after it then fail
    // instead of the test hanging.
    for (let left = 9; stage() !== step && left > 0; left -= 1) flow.back();
  };
  await walk(TWO_EXAMS, "cards");
  backTo("start");
  // Choosing the same start again must keep the horizon that hangs on it.
  flow.chooseStart("s-2:chem");
  expect(now().horizonAnswer).toBe("weeks");
  backTo("exam");
  // Without s-2 its subject goes, then the start s-2:chem, and with the start the horizon.
  flow.toggleExam("s-2");
  expect(now()).toMatchObject({
    chosenExams: ["s-1"],
    chosenSubjects: [],
    startUnitId: null,
    horizonAnswer: null,
  });
  backTo("goals");
  // Giving up the cards goal leaves no units to study, although exams had been chosen before.
  flow.toggleGoal("cards");
  expect(studyOf(now()).units).toEqual([]);
});

test("whoever has seen the plan and then gives up studying keeps no exam", async () => {
  const { flow, walk, gate } = open();
  flow.setShelf(shelfWith(NEW));
  await walk(TWO_EXAMS, "plan");
  // By the time the plan shows, the gate has the exams and the horizon. This is what makes the
  // later change of mind worth testing.
  expect(gate.state.get()).toMatchObject({ exams: ["s-1", "s-2"], horizon: { unit: "s-2:chem" } });
  for (let left = 9; placeOf(flow.state.get()).step !== "goals" && left > 0; left -= 1) flow.back();
  flow.toggleGoal("cards");
  // The cards goal was just toggled off, so this walk leaves focus as the only goal.
  await walk({ goals: ["focus"] });
  expect(gate.state.get()).toMatchObject({ goals: ["focus"], exams: [], units: [], horizon: null });
});

// The flag says whether a card can be loaded, and the last column is the name that the line must
// carry. undefined stands for no sample, where the general line is expected.
test.each<[string, Choices, boolean, string | undefined]>([
  ["the exam's sample", { goals: ["cards"], exams: ["s-1"] }, false, "القدرات"],
  [
    "the sample of the chosen subject",
    { ...TWO_EXAMS, exams: ["s-2"], subjects: ["s-2:bio"] },
    false,
    "الأحياء",
  ],
  ["none from a subject that was not chosen", { ...TWO_EXAMS, exams: ["s-2"] }, false, undefined],
  ["the other exam's, when the first has none", TWO_EXAMS, false, "القدرات"],
  ["the first subject's own, when it has loaded", TWO_EXAMS, true, "الكيمياء"],
])("the demo's card is %s", async (_, choices, loads, name) => {
  // A loaded card is made from the title that was asked for. With null the flow has to fall back
  // on the samples in the catalog.
  const { flow, walk, now } = open({ loadDemoCard: async ({ title }) => (loads ? preview(title) : null) });
  flow.setShelf(shelfWith(NEW));
  await walk(choices, "cards");
  expect(lineOf(now()).text).toBe(name ? texts.exam.demoAsk(name) : texts.cards.memorize.title);
});

// The question opens with a right-to-left mark, and isolates keep the formula left to right;
// without them the sum could be shown in another order. An answer with no Arabic in it is left as
// it is. The label takes the part of the source before the colon.
test("a formula keeps its order inside an Arabic card", () => {
  expect(
    toDemoPreset({ question: "كم يساوي (2 + 3) × 4؟", answer: "x + 1", source: "القدرات: الكمي" }),
  ).toEqual({
    question: "\u200Fكم يساوي \u2066(2 + 3) × 4\u2069؟",
    answer: "x + 1",
    label: "من القدرات",
  });
});

// A horizon of weeks begins with the first pack of s-1, while soon goes to its final one, cp-3.
// With two exams the unit chosen as the start is named first in the second text, though not in the
// title.
test.each<[Choices, string, string]>([
  [{ goals: ["cards"] }, texts.plan.titleNone, texts.plan.readyNone],
  [
    { goals: ["cards"], exams: ["s-1"] },
    "خطتك في القدرات جاهزة",
    texts.plan.readyAhead(3, "القدرات: التأسيس"),
  ],
  [
    { goals: ["cards"], exams: ["s-1"], horizon: "soon" },
    "خطتك في القدرات جاهزة",
    texts.plan.readySoon("القدرات: المراجعة"),
  ],
  [TWO_EXAMS, "خطتك جاهزة في القدرات والكيمياء", "البداية مع الكيمياء، ثم القدرات"],
])("the plan for %j", async (choices, title, ready) => {
  const { flow, walk, now, gate } = open();
  flow.setShelf(shelfWith(NEW));
  await walk(choices, "plan");
  expect(planOf(now())).toMatchObject({ title, lines: [ready, texts.plan.time] });
  // The exams are saved once the plan shows; someone who chose none has an empty list.
  expect(gate.state.get().exams).toEqual(choices.exams ?? []);
});

// The 20 cards are the three packs of s-1 and the one of chemistry, five cards each: 15 + 5.
// Without an exam there is no name to fill in, and the app's own wording stands.
test.each<[Choices, string, string]>([
  [TWO_EXAMS, "موعدنا القدرات والكيمياء", "معك 20 بطاقة في القدرات والكيمياء"],
  [{ goals: ["cards"] }, texts.plan.titleNone, texts.plan.readyNone],
])("the server's wording of the plan for %j", async (choices, title, ready) => {
  const { flow, walk, now } = open();
  const shelf = shelfWith(NEW);
  const given = { studyHeadline: "موعدنا {exam}", studySubtitle: "معك {count} بطاقة في {exam}" };
  flow.setShelf({ ...shelf, catalog: { ...shelf.catalog, texts: given } });
  await walk(choices, "plan");
  expect(planOf(now())).toMatchObject({ title, lines: [ready, texts.plan.time] });
});

test("an own intention is planted by a keyboard that goes, never by a lost focus, and back waits for the film", async () => {
  const { flow, walk, now, stage, pass } = open();
  flow.setShelf(OFFLINE);
  await walk({ goals: ["focus"] }, "intention");
  flow.writeOwn();
  // Two spaces are a blank text, so the blur goes back to the ready intentions.
  flow.typeIntention("  ");
  flow.leaveField("blur");
  expect(now().intentionPhase).toBe("asking");
  flow.writeOwn();
  flow.typeIntention(" قراءة ");
  // With real text the same blur changes nothing, for the user may still be writing.
  flow.leaveField("blur");
  expect(now().intentionPhase).toBe("writing");
  // The keyboard's going plants the text, trimmed. The back that follows meets the running film
  // and must not leave the step; the line stays empty until the film ends.
  flow.leaveField("keyboard");
  flow.back();
  expect([stage(), now().intention, lineOf(now()).text]).toEqual(["intention", "قراءة", null]);
  flow.endSprout();
  // The line about the sprout comes after a pause, and 1620 ms are enough for it.
  await pass(1620);
  expect(lineOf(now()).speechId).toBe("intentionSprouted");
});

test("a double press neither answers the reminder nor ends twice, and a refusal still lands", async () => {
  const setReminder = jest.fn(async () => false);
  const { flow, walk, pass, now, landing } = open({ readPermission: async () => "askable", setReminder });
  flow.setShelf(OFFLINE);
  await walk({ goals: ["focus"] }, "impact");
  flow.leave("impact");
  // The second press falls while the permission is still being read, the third when the question
  // already stands. Neither may count as an answer to it.
  flow.leave("impact");
  await pass();
  flow.leave("impact");
  await pass();
  // 840 is selected beforehand, and the user's 960 must be what reaches setReminder.
  expect(now().reminderAsk).toMatchObject({ kind: "focus", times: [480, 840, 960], timeMinutes: 840 });
  flow.pickTime(960);
  flow.allowReminder();
  // The second press, the back and the late refusal all follow an answer already given, so one
  // call and one result are expected.
  flow.allowReminder();
  flow.back();
  await pass();
  flow.remindLater();
  expect(setReminder.mock.calls).toEqual([["focus", 960]]);
  expect(reported().filter((name) => String(name).startsWith("reminder"))).toEqual([
    "reminder",
    "reminder_denied",
  ]);
  expect(landing()).toBe("round");
});

test("a pack that cannot be had says so, and another can be started", async () => {
  // The first try fails for want of a connection and later ones give a deck, so a retry can be
  // told from a first success.
  const startPack = jest
    .fn()
    .mockRejectedValueOnce(new PackRequestError("connection"))
    .mockResolvedValue("deck");
  const { flow, walk, pass, now, landing } = open({ startPack });
  flow.setShelf(shelfWith(NEW));
  await walk({ goals: ["cards"], exams: ["s-1"] });
  flow.startFirstCards();
  await pass();
  // busy must be off again, or the footer's button would stay loading and the other pack could not
  // be started.
  expect(now()).toMatchObject({ busy: false, finale: { failure: "connection" } });
  flow.pickPack("cp-2");
  flow.startFirstCards();
  await pass();
  expect(startPack.mock.lastCall[0].id).toBe("cp-2");
  // The review opens on the id that startPack gave, not on the pack's own.
  expect(landing()).toEqual({
    to: "cards",
    target: { pathname: "/cards-review", params: { deck: "deck", first: "1" } },
  });
});

// Going back opens the library with both chosen units, and the test opens for the unit of the
// start alone. This catalog lists no tests, so the footer would offer browsing; the flow is called
// directly here.
test.each([
  ["back", { pathname: "/cards-library", params: { units: "s-1,s-2:chem" } }],
  ["tryTest", { pathname: "/cards-test", params: { subject: "s-2:chem" } }],
] as const)("%s leads out of the finale", async (way, target) => {
  const { flow, walk, landing } = open();
  flow.setShelf(shelfWith(NEW));
  await walk(TWO_EXAMS);
  flow[way]();
  expect(landing()).toEqual({ to: "cards", target });
});

// The flow ends but names no destination, so that the link keeps its own. The planted intention is
// still saved for later.
test.each(["focus", "cards"] as const)("after a link, the goal %s leads nowhere else", async (goal) => {
  const { flow, walk, landing, now, gate } = open({ isOpenedByLink: () => true });
  flow.setShelf(OFFLINE);
  await walk({ goals: [goal] });
  expect([now().handedOff, landing(), gate.operations.takeSavedIntention()]).toEqual([true, null, "قراءة"]);
});
