/*
 * Runs the gate over an in-memory store and checks what each start opens on and what stays stored.
 * A `device` keeps its storage between starts, so calling `start` again plays a restart of the
 * app. The last test calls the progress parser directly.
 */
import { DAY_MS } from "@/core/time/days";
import { createMemoryKeyValueStore } from "@/platform/keyValue.fake";
import { createOnboardingGate, type InstallActivity } from "./onboardingGate";
import {
  createOnboardingRecords,
  ONBOARDING_PROGRESS_KEY as PROGRESS,
  ONBOARDING_STORAGE_KEY as RECORD,
  parseOnboardingProgress,
} from "./onboardingRecords";

/**
 * Without a zone the string is read as local time, so the local day is 2026-03-02 wherever the
 * test runs.
 */
const NOW = new Date("2026-03-02T09:00").getTime();
const IDLE: InstallActivity = {
  totalSessions: 0,
  totalFocusSeconds: 0,
  hasPlans: false,
  hasCards: false,
  hasHabits: false,
};

/**
 * A string is stored as it stands, which is how damaged records are made. An object becomes JSON
 * with version 1, unless it brings a version of its own.
 */
function device(stored: Record<string, unknown> = {}) {
  const storage = createMemoryKeyValueStore();
  for (const [key, value] of Object.entries(stored)) {
    storage.entries.set(key, typeof value === "string" ? value : JSON.stringify({ version: 1, ...value! }));
  }
  // Many gate operations return before their write is done. Waiting for a timer lets pending
  // promise steps run before the storage is read or the next start begins.
  const written = () => new Promise((resolve) => setTimeout(resolve));
  return {
    storage,
    async read(key: string) {
      await written();
      return JSON.parse(storage.entries.get(key) ?? "null");
    },
    // Calling `classify` each time does no harm: it returns at once unless `load` has left the
    // gate "unclassified". An `Error` as activity makes the reading of the history fail.
    async start(activity: Partial<InstallActivity> | Error = {}, now = NOW) {
      await written();
      const gate = createOnboardingGate(createOnboardingRecords(storage), () => now);
      await gate.load();
      await gate.classify(async () =>
        activity instanceof Error ? Promise.reject(activity) : { ...IDLE, ...activity },
      );
      expect(gate.state.get().phase).toBe("ready");
      const shows = () =>
        gate.state.get().showsFlow ? "flow" : gate.state.get().isWelcomePending ? "welcome" : "app";
      return { ...gate, ...gate.operations, shows };
    },
  };
}

const leftEarly = { [RECORD]: { audience: "new", status: "pending" } };

// A pending newcomer without a checkpoint is classified anew, so one session turns the same record
// into an existing user. With `introductionDone` set, `load` closes the flow and the activity is
// not asked for.
test.each([
  ["a fresh install", {}, {}, "flow"],
  ["half a minute of focus", {}, { totalFocusSeconds: 30 }, "welcome"],
  ["one plan", {}, { hasPlans: true }, "welcome"],
  ["one habit", {}, { hasHabits: true }, "welcome"],
  ["one card", {}, { hasCards: true }, "welcome"],
  ["a flow left before its checkpoint", leftEarly, {}, "flow"],
  ["the same, with activity since", leftEarly, { totalSessions: 1 }, "welcome"],
  ["a flow left after its checkpoint", { ...leftEarly, [PROGRESS]: { introductionDone: true } }, {}, "app"],
  ["a damaged record", { [RECORD]: "{", [PROGRESS]: "[" }, { totalSessions: 1 }, "welcome"],
  ["a history that cannot be read", {}, new Error("locked"), "app"],
] as const)("%s opens on the right thing", async (_, stored, activity, shown) => {
  expect((await device(stored).start(activity)).shows()).toBe(shown);
});

// Neither fault leaves a record behind: a failed read ends `load` early, and a failed write makes
// `classify` drop its decision. The second start therefore still finds a fresh install.
test.each(["failReads", "failWrites"] as const)(
  "with %s the app opens, and the next start decides",
  async (fault) => {
    const phone = device();
    phone.storage[fault] = new Error("disk");
    expect((await phone.start()).shows()).toBe("app");
    phone.storage[fault] = null;
    expect((await phone.start()).shows()).toBe("flow");
  },
);

test("neither a failed read nor a second tab erases the user's choices", async () => {
  const phone = device({ [RECORD]: { audience: "new", status: "done" }, [PROGRESS]: { goals: ["cards"] } });
  // Both gates load before either saves, so `second` holds a copy without the exams and the
  // welcome version that `first` stores next.
  const [first, second] = [await phone.start(), await phone.start()];
  await first.saveFlowChoices([], ["s-1"], ["s-1"]);
  first.saveWelcomeVersion("old");
  await phone.read(PROGRESS);
  // The copy in `second` has no version yet and takes "new", but the stored "old" has to win,
  // because this field is written only once.
  second.saveWelcomeVersion("new");
  second.noteActivity();
  await phone.read(PROGRESS);

  phone.storage.failReads = new Error("busy");
  // This gate could not read the progress and holds an empty copy. Its note may add only
  // `lastActiveAt`; NOW + 5 shows that the write arrived.
  const blind = await phone.start({}, NOW + 5);
  phone.storage.failReads = null;
  blind.noteActivity();
  expect(await phone.read(PROGRESS)).toMatchObject({
    goals: ["cards"],
    exams: ["s-1"],
    welcomeVersion: "old",
    lastActiveAt: NOW + 5,
  });
});

test("after the checkpoint the flow never returns, and the intention is kept until it is taken", async () => {
  const phone = device();
  await (await phone.start()).checkpointFlow("  قراءة ", ["focus"]);
  expect((await phone.start()).state.get().savedIntention).toBe("قراءة");
  // The session does not matter here: the start before it has already marked the record as done,
  // so no classification takes place and the user still counts as new.
  const later = await phone.start({ totalSessions: 1 });
  expect([later.shows(), later.state.get().isNewUserInstall]).toEqual(["app", true]);
  expect(later.takeSavedIntention()).toBe("قراءة");
  expect((await phone.start()).takeSavedIntention()).toBeNull();
  expect(await phone.read(RECORD)).toEqual({ version: 1, audience: "new", status: "done" });
});

test("the welcome is due until it is finished, and knows the day of the last visit", async () => {
  const phone = device();
  await phone.start({ hasPlans: true });
  const later = await phone.start({}, NOW + 30 * DAY_MS);
  expect([later.shows(), later.state.get().previousVisitDay]).toEqual(["welcome", "2026-03-02"]);
  later.finishWelcome();
  // This start is back at NOW, 30 days before the last stored activity. A visit that lies in the
  // future gives no day.
  const clockSetBack = await phone.start();
  expect([clockSetBack.shows(), clockSetBack.state.get().previousVisitDay]).toEqual(["app", null]);
});

// The answer holds for less than 14 days: one millisecond short of that it still reads, at exactly
// 14 days it is gone. A clock set back before the answer drops it too.
test.each([
  [14 * DAY_MS - 1, "soon"],
  [14 * DAY_MS, undefined],
  [-1, undefined],
])("%i ms after its answer, a near exam reads as %s", async (elapsed, answer) => {
  const phone = device();
  (await phone.start()).saveExamHorizon("s-2:biology", "soon");
  expect((await phone.start({}, NOW + elapsed)).state.get().horizon?.answer).toBe(answer);
});

test("a bad field of the progress takes no other with it, and no subject that was chosen is lost", () => {
  // Nine units, one more than the eight exams that are kept, show that the limit for exams does
  // not cut the subjects.
  const subjects = [..."123456789"].map((number) => `s-${number}:cp-4`);
  const parsed = parseOnboardingProgress({
    version: 1,
    introductionDone: "yes",
    intentionDraft: `${" ".repeat(1000)}a`,
    lastActiveAt: -1,
    goals: ["planning", "focus", "focus", "walk"],
    exams: ["a", "a", "b c", ..."bcdefghij"],
    units: ["s-01", "s-2:", ...subjects],
    horizon: { unit: "S-1", answer: "soon", at: 1 },
  });
  // Goals lose the repeated and the unknown entry and come back in a fixed order. Exams lose the
  // repeated "a" and the id with a space; of the ten left, a to j, the first eight stay.
  expect(parsed).toEqual({
    version: 1,
    goals: ["focus", "planning"],
    exams: [..."abcdefgh"],
    units: subjects,
  });
  // A different version discards the whole progress, even a goal that is valid in itself.
  expect(parseOnboardingProgress({ version: 2, goals: ["focus"] })).toEqual({ version: 1 });
});
