import { files } from "@/platform/files.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import cardPacks from "@tests/servers/services/cardPacks";
import cardTests, { TEST_CONTENT_ROUTE } from "@tests/servers/services/cardTests";
import { standInForEachTest } from "@tests/servers/standInForEachTest";
import { startRun } from "./runEngine";
import { selfTestFile } from "./selfTestCache";
import { parseSelfTestSummaries } from "./selfTestFormat";
import {
  createSelfTestRun,
  type SelfTestMode,
  type SelfTestRunner,
  type SelfTestRunStatus,
} from "./selfTestRun";
import { EMPTY_SELF_TESTS, parseSelfTests } from "./selfTestsRecord";
import { changeSelfTests, currentSelfTests, SELF_TESTS_KEY } from "./selfTestsStore";

jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
const servers = standInForEachTest();

const DRILL = "t-1";
const TIMED = "t-2";

// Files, stored text and the record behind the store are all emptied, or a paused run of one test
// would be resumed in the next.
beforeEach(async () => {
  files.reset();
  keyValueStore.reset();
  await changeSelfTests(() => EMPTY_SELF_TESTS);
});
afterEach(() => jest.useRealTimers());

type Kind = SelfTestRunStatus["kind"];

/** The first status that is neither loading nor the one that is being left. */
function settled<K extends Kind>({ status }: SelfTestRunner, _expected: K, leaving: Kind = "loading") {
  // The expected kind only narrows the type. Another final status, such as a failure, resolves too
  // and shows up in the assertion that follows.
  return new Promise<Extract<SelfTestRunStatus, { kind: K }>>((resolve) => {
    const look = () => ["loading", leaving].includes(status.get().kind) || resolve(status.get() as never);
    status.subscribe(look);
    // The status may have settled before the call, and then no further change would come to wake
    // the subscriber.
    look();
  });
}

function open(testId: string, mode: SelfTestMode = "full") {
  const summary = parseSelfTestSummaries(servers.service(cardPacks).tests).find(({ id }) => id === testId);
  const runner = createSelfTestRun(testId, summary ?? null, mode);
  runner.start();
  return runner;
}

async function pausedDrill() {
  const runner = open(DRILL);
  await settled(runner, "running");
  runner.answer(1);
  // A second pick on the same question, which a drill must ignore.
  runner.answer(2);
  runner.go(1);
  // The runner does not wait for its own writes, so the record is read here before anything else
  // depends on it.
  await currentSelfTests();
  return (await settled(runner, "running")).run;
}

test("a drill's first pick is final, and the stored run reads back as it was", async () => {
  const run = await pausedDrill();
  expect(Object.values(run.answers)).toEqual([1]);
  expect(parseSelfTests(keyValueStore.entries.get(SELF_TESTS_KEY)!).active[DRILL]).toEqual(run);
});

test("shuffling keeps a passage's questions together and a locked question's options in order", async () => {
  const { sheet } = await settled(open(DRILL), "running");
  // Forty draws make it practically impossible that a working shuffle gives q-1 the same order of
  // options each time.
  const runs = Array.from({ length: 40 }, () => startRun({ testId: DRILL, sheet, shuffle: true, now: 1 }));
  for (const { order, options } of runs) {
    expect(order.join()).toContain("q-4,q-5,q-6");
    expect(options["q-3"]).toEqual([0, 1, 2, 3]);
  }
  expect(new Set(runs.map(({ options }) => options["q-1"]!.join())).size).toBeGreaterThan(1);
});

test("a link to the mistakes of a paused test goes on with the test", async () => {
  const first = open(DRILL);
  await settled(first, "running");
  // Handing in a result first gives the link some mistakes to ask for, so the paused full run
  // really competes with them.
  await first.finish();
  const run = await pausedDrill();
  expect((await settled(open(DRILL, "mistakes"), "running")).run).toEqual(run);
});

test("the retry after a failed load resumes the paused run", async () => {
  const run = await pausedDrill();
  // Without the cached content the runner has to ask the server, which is stopped next. The paused
  // run survives because it lives in key-value storage.
  files.reset();
  await servers.stop();
  const runner = open(DRILL);
  expect(await settled(runner, "failed")).toEqual({ kind: "failed", reason: "connection" });
  await servers.resume();
  runner.retry();
  expect((await settled(runner, "running")).run).toEqual(run);
});

test("a retry of the same mistakes goes on where it was left, and one of others begins anew", async () => {
  const first = open(DRILL);
  await settled(first, "running");
  await first.finish();
  first.restart("mistakes", ["q-1", "q-2", "q-3"]);
  await settled(first, "running", "done");
  first.answer(1);
  first.go(1);
  await currentSelfTests();
  const { run } = await settled(first, "running");

  const later = open(DRILL, "review");
  await settled(later, "done");
  // The same three ids in another order still count as the same mistakes.
  later.restart("mistakes", ["q-3", "q-2", "q-1"]);
  expect((await settled(later, "running", "done")).run).toEqual(run);
  // Two ids against a stored run of three do not match, so a new run starts at the first question
  // with no answers.
  later.restart("mistakes", ["q-1", "q-2"]);
  expect((await settled(later, "running")).run).toMatchObject({ index: 0, answers: {} });
});

test("a paused run keeps its revision, and a retake takes the new one", async () => {
  const earlier = open(DRILL);
  await settled(earlier, "running");
  await earlier.finish();
  const run = await pausedDrill();
  servers.service(cardTests).revise(DRILL, [["سؤال جديد", ["أ", "ب"], 0]]);
  // Looking at the old result loads the test without pinning the paused revision, and must not
  // cost the paused run its own content.
  await settled(open(DRILL, "review"), "done");
  const runner = open(DRILL);
  expect((await settled(runner, "running")).run).toEqual(run);
  await runner.finish();
  // Handing in removed the paused run, so nothing pins the old revision and the retake gets the
  // one-question version.
  runner.restart("full");
  expect((await settled(runner, "running")).sheet.questions).toHaveLength(1);
});

test.each([
  [403, "region"],
  [404, "missing"],
  [429, "server"],
] as const)("a refusal with %i is told as %s", async (status, reason) => {
  servers.service(cardTests).refuse(DRILL, status);
  expect(await settled(open(DRILL), "failed")).toEqual({ kind: "failed", reason });
});

test("damaged files are fetched again", async () => {
  await settled(open(DRILL), "running");
  for (const name of await files.list(selfTestFile())) {
    // A lone brace is not valid JSON, so the cached copies are there but cannot be read.
    if (name.endsWith(".json")) await files.write(selfTestFile(name), "{");
  }
  expect((await settled(open(DRILL), "running")).sheet.questions).toHaveLength(6);
  // One request for the first opening and one more after the damage.
  expect(servers.received(TEST_CONTENT_ROUTE)).toHaveLength(2);
});

test("the clock counts only while it runs, ends the test once, and does not mark the retake", async () => {
  const runner = open(TIMED);
  await settled(runner, "intro");
  // These three stay real so that promises and stored writes still go forward while the clock is
  // faked.
  jest.useFakeTimers({ doNotFake: ["nextTick", "setImmediate", "queueMicrotask"] });
  runner.begin();
  const pause = runner.runClock();
  jest.advanceTimersByTime(20_500);
  runner.answer(1);
  pause();
  jest.advanceTimersByTime(300_000);
  // 20.5 seconds of a 60 second limit are used, including the half second after the last tick; the
  // 300 seconds of pause cost nothing.
  expect(runner.remaining.get()).toBe(39_500);

  const stop = runner.runClock();
  // Longer than the 39.5 seconds left, so a tick hands the run in by itself. The calls after it
  // must change nothing.
  jest.advanceTimersByTime(45_000);
  void runner.finish();
  runner.answer(0);
  stop();
  // The result stored by this very run must not appear as an earlier one.
  expect(await settled(runner, "done", "running")).toMatchObject({ timeUp: true, previous: null });
  const { active, results } = await currentSelfTests();
  expect(active).toEqual({});
  expect(results[TIMED]).toMatchObject({ first: { score: 1 }, last: { score: 1 } });

  runner.restart("full");
  await settled(runner, "intro");
  runner.begin();
  await runner.finish();
  expect(runner.status.get()).toMatchObject({ kind: "done", timeUp: false, sameDay: true });
});

// The last row has a valid frame with broken entries inside, which are dropped one by one without
// failing the whole.
test.each([
  null,
  "{",
  "[]",
  '{"version":2}',
  '{"version":1,"results":{"t-1":7},"active":{"t-1":{"order":[]}}}',
])("the damaged record %s reads as empty", (text) => expect(parseSelfTests(text)).toEqual(EMPTY_SELF_TESTS));
