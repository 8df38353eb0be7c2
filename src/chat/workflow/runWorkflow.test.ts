/*
 * Tests runWorkflow from the request to the stored result, with the service mocked by route.
 * `answers` sets the plan that the service gives, `ask` sends a request and `recover` asks for a
 * lost answer; failures are queued with service.next, ahead of the lasting answer. The tests then
 * compare the message, the bodies sent, the actions run and what the journal and the workflow
 * hold.
 */
import { registerCommandSearch } from "@/chat/commands/commandRegistry";
import { executePlan } from "@/chat/commands/executePlan";
import { readCommandData } from "@/chat/commands/journal";
import { action, JOURNAL_KEY, rename, shelfForEachTest, testPlan } from "@/chat/commands/testShelf";
import { fails, service, TEST_TOKEN } from "@/chat/engine/testService";
import { actionSignature } from "@/chat/plans/actionSignature";
import { planIsFresh } from "@/chat/plans/planIsFresh";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { streamWylaAnswer } from "@/companion/client/streamWylaAnswer";
import { WylaError } from "@/companion/client/wylaError";
import { appStrings } from "@/core/texts/appStrings";
import { keyValueStore } from "@/platform/keyValue.fake";
import { choiceStore } from "./listStores";
import { resetChoicesSupport } from "./postCommand";
import { serializeRequestContext } from "./requestContext";
import { runWorkflow, type WorkflowRun } from "./runWorkflow";
import { readWorkflow } from "./workflowRecord";

// Jest moves this call above the imports, so the factory has to require its module itself.
jest.mock("@/companion/client/wylaRequest", () => require("@/chat/engine/testService").mockedRequests);
jest.mock("@/companion/client/streamWylaAnswer");

const POST = "POST /commands";
const GET = "GET /commands/:id";
const WORKFLOW_KEY = "@ostrel/smart-wyla/workflow/v1";
const texts = appStrings.smartWyla.control;
const shelf = shelfForEachTest();

beforeEach(() => {
  service.reset();
  // Support for choices is module state that outlasts a test; without this, the test that turns it
  // off would change the later ones.
  resetChoicesSupport();
});
afterEach(() => jest.restoreAllMocks());

const ask = async (more: Partial<WorkflowRun> = {}) =>
  (await runWorkflow({ token: TEST_TOKEN, text: "نفّذ", ...more })).plan.message;
const recover = () => ask({ text: "", recovered: true });

/**
 * Both routes give the same plan, because recovery may fetch it by id where `ask` posts it.
 */
function answers(plan: WylaPlan, more: object = {}) {
  for (const route of [POST, GET]) service.on(route, () => ({ plan, ...more }));
}

test("a request runs, and the next one tells him what he did and may undo", async () => {
  answers(testPlan("p", [rename("a", "أ")], { task: "مهمة" }));
  expect(await ask()).toBe("عدّلتُ في عاداتك «أ».");
  answers(testPlan("u", [], { intent: "undo" }));
  expect(await ask()).toBe(texts.undone);
  expect(JSON.parse(service.bodies(POST)[1].context)).toMatchObject({
    task: "مهمة",
    receipts: [{ id: "p:0", canUndo: true, targetId: "a" }],
    dialogue: [{ id: "user:p" }, { id: "receipt:p" }, { id: "answer:p" }],
  });
  // The same undo plan comes once more. Its decision is in the journal already, so the text is
  // repeated and nothing is undone twice, as the two runs below show.
  expect(await ask()).toBe(texts.undone);
  expect([shelf.runs, shelf.titles.get("a")]).toEqual([["p:0", "p:0:undo"], "القراءة"]);
});

test("evidence from the dialogue runs nothing, and nor does a recovered plan", async () => {
  answers(testPlan("p", [rename("a", "أ")]));
  // The command stands only in an older line, not in the words sent now, so the plan's own message
  // is shown and nothing runs.
  expect(await ask({ text: "شكرًا", dialogue: [{ id: "old", role: "user", text: "نفّذ" }] })).toBe("قولي");
  answers(testPlan("q", [rename("b", "ب")]));
  service.next(POST, fails(new WylaError("connection", true)));
  await expect(ask()).rejects.toThrow("connection");
  expect(await recover()).toBe(texts.recoveredPlan);
  expect(shelf.runs).toEqual([]);
  answers(testPlan("c", [], { intent: "cancel" }));
  expect(await ask()).toBe(texts.cancelled);
  expect((await readCommandData()).pending).toBeNull();
});

test("a paid plan can still be accepted when its answer is recovered the next day", async () => {
  // 86,400,000 ms are one day. Recovery gives the plan a new time of creation, since a stale plan
  // is refused before it is staged.
  answers(testPlan("p", [rename("a", "أ")], { createdAt: Date.now() - 86_400_000 }));
  service.next(POST, fails(new WylaError("connection", true)));
  await expect(ask()).rejects.toThrow("connection");
  expect([await recover(), (await readWorkflow()).request]).toEqual([texts.recoveredPlan, null]);
  const { pending } = await readCommandData();
  expect(await executePlan("p", actionSignature(pending!.actions))).toEqual([{ status: "done" }]);
});

// Staging, then the start and the end of each action, then the clearing of the plan.
test.each([
  [1, 0, 0],
  [2, 0, 0],
  [3, 1, 0],
  [4, 1, 1],
  [5, 2, 1],
  [6, 2, 2],
  [7, 3, 2],
  [8, 3, 3],
])(
  "when write %i of the journal fails, %i actions run once and %i are claimed",
  async (failing, ran, claimed) => {
    const titles = ["ألف", "باء", "جيم"];
    answers(
      testPlan(
        "p",
        [..."abc"].map((id, index) => rename(id, titles[index]!)),
      ),
    );
    const { setItem } = keyValueStore;
    let writes = 0;
    // Only writes to the journal count, and only the chosen one fails; those after it work again,
    // so recovery can store its part.
    jest
      .spyOn(keyValueStore, "setItem")
      .mockImplementation((key, text) =>
        key === JOURNAL_KEY && (writes += 1) === failing
          ? Promise.reject(new Error("full"))
          : setItem(key, text),
      );
    await expect(ask()).rejects.toThrow("full");
    const lines = (await recover()).split("\n");
    const done = lines.find((line) => line.startsWith("عدّلتُ")) ?? "";
    // Take write 5: the staging, the start and end of `p:0` and the start of `p:1` are stored,
    // then the end of `p:1` is lost. Two actions have run and one is claimed.
    expect(shelf.runs).toEqual(["p:0", "p:1", "p:2"].slice(0, ran));
    expect(titles.filter((title) => done.includes(title))).toEqual(titles.slice(0, claimed));
    // An action that ran without a stored end is told as failed, not as done; one that has not
    // begun adds no such line.
    expect(lines.filter((line) => line.endsWith(texts.failed))).toHaveLength(ran - claimed);
    // What has not begun is asked about.
    expect((await readCommandData()).pending?.recovered ?? false).toBe(ran === 0);

    answers(testPlan("q", [rename("a", "بعده")]));
    expect(await ask()).toContain("عدّلتُ");
  },
);

test("a lost request is repeated under its id with its pictures, and keeps another out", async () => {
  const images = ["data:one", "data:two"];
  answers(testPlan("p", []));
  service.next(POST, fails(new WylaError("timeout", true)));
  await expect(ask({ images })).rejects.toThrow("timeout");
  // The pictures are not kept with the request, so a repetition has to hand them over again.
  expect(keyValueStore.entries.get(WORKFLOW_KEY)).not.toContain("data:one");
  await expect(ask({ images: ["data:one", "data:new"] })).rejects.toThrow("request_pending");
  await expect(ask({ text: "غيره", images })).rejects.toThrow("request_pending");
  // Not awaited, so that the next call meets it while it runs.
  const repeat = ask({ images });
  await expect(ask({ images })).rejects.toThrow("busy");
  await repeat;
  const [first, second] = service.bodies(POST);
  expect([second, second.images]).toEqual([first, images]);
  await expect(recover()).rejects.toThrow("request_expired");
});

test("an answer waits for the wallet that has paid for it, in an older request for any", async () => {
  answers(testPlan("p", []));
  const token = TEST_TOKEN.replace("_0", "_1");
  service.next(POST, fails(new WylaError("connection", true)));
  await expect(ask()).rejects.toThrow("connection");
  await expect(ask({ text: "", recovered: true, token })).rejects.toThrow("other_wallet");
  await expect(ask({ token })).rejects.toThrow("request_pending");
  // Copied while the request still waits. Written back without `wallet`, it no longer names who
  // has paid, and then the second token may fetch the answer.
  const { wallet: _paid, ...older } = await readWorkflow();
  expect(await recover()).toBe("قولي");
  keyValueStore.entries.set(WORKFLOW_KEY, JSON.stringify(older));
  expect(await ask({ text: "", recovered: true, token })).toBe("قولي");
});

test.each([
  ["balance", false],
  ["daily_limit", false],
  ["bundle_expired", false],
  ["request_uncertain", true],
  ["unavailable", true],
])("after the refusal %s a request waits for recovery: %s", async (code, waits) => {
  service.on(POST, fails(new WylaError(code)));
  await expect(ask()).rejects.toThrow(code);
  const { request, paused } = await readWorkflow();
  // `request` and `paused` go together: a refusal that is final leaves neither, and an uncertain
  // one leaves both.
  expect([request !== null, paused]).toEqual([waits, waits]);
});

// A repeat is free where it was paid for, however often it is put off.
test.each(["rate", "identity"])(
  "a lost answer outlives the refusals %s, until its wallet is gone",
  async (code) => {
    answers(testPlan("p", []));
    // The wallet itself still answers, so a refusal with "identity" does not yet count as its end.
    service.on("GET /wallet", () => ({}));
    const refusal = () => fails(new WylaError(code));
    // Two posts and two fetches fail. The request with another text is turned away without using
    // up any of them, so the third recovery reaches the lasting answer.
    service.next(POST, fails(new WylaError("timeout", true)), refusal());
    service.next(GET, refusal(), refusal());
    await expect(ask()).rejects.toThrow("timeout");
    await expect(ask()).rejects.toThrow(code);
    await expect(recover()).rejects.toThrow(code);
    await expect(ask({ text: "غيره" })).rejects.toThrow("request_pending");
    await expect(recover()).rejects.toThrow(code);
    expect(await recover()).toBe("قولي");

    service.next(POST, fails(new WylaError("timeout", true)));
    await expect(ask()).rejects.toThrow("timeout");
    // Now the wallet's own route refuses as well, and the request is given up.
    service.on("GET /wallet", fails(new WylaError("identity")));
    service.next(GET, fails(new WylaError("identity")));
    await expect(recover()).rejects.toThrow("identity");
    expect((await readWorkflow()).request).toBeNull();
  },
);

test("two lookups are answered and a third is not; what was found can be acted on", async () => {
  const lookups = [{ domain: "habits", query: "", id: null, date: null }] as const;
  const lookUp = () => ({
    plan: testPlan("l", [], { intent: "lookup", lookups }),
    followUpsLeft: 5,
    continuation: "c",
  });
  const remove = registerCommandSearch(async () => ({ items: [{ id: "b" }] }));
  service.on(POST, lookUp);
  // The service would allow five more, yet the third lookup ends in the text about the limit.
  expect(await ask({ answering: "card" })).toBe(texts.searchLimit);
  const sent = service.bodies(POST);
  expect(
    sent.map((body) => [JSON.parse(body.context).lookupsLeft, body.continuation, body.answering]),
  ).toEqual([
    [undefined, undefined, "card"],
    [1, "c", undefined],
    [0, "c", undefined],
  ]);
  expect(new Set(sent.map(({ requestId }) => requestId)).size).toBe(3);

  // The search finds `b` only, so the plan for `a` is held back and the one for `b` runs.
  for (const id of ["a", "b"]) {
    service.next(POST, lookUp, () => ({ plan: testPlan(id, [rename(id, "جديد")]) }));
    await ask();
  }
  expect(shelf.runs).toEqual(["b:0"]);
  remove();
});

test("a service that refuses choice cards is asked again without them, and from then on", async () => {
  service.on(POST, ({ choices }) =>
    choices ? Promise.reject(new WylaError("invalid")) : { plan: testPlan("p", []) },
  );
  await ask({ answering: "card" });
  await ask();
  // The first body is refused, the second repeats it without both fields, and the third, from the
  // second `ask`, carries no `choices` from the start.
  expect(service.bodies(POST).map(({ choices, answering }) => choices ?? answering)).toEqual([
    1,
    undefined,
    undefined,
  ]);
});

test("a choice card keeps only the guards of its options", async () => {
  const options = [
    { label: "أ", action: rename("a", "أ") },
    { label: "لا", reply: "لا" },
  ];
  answers(testPlan("p", [], { choices: { question: "أيها؟", options } }));
  await ask();
  const [card] = await choiceStore.read();
  // The key is made of the action's kind and id and two nulls; the reply has no action and so no
  // guard.
  expect(Object.keys(card!.guards)).toEqual(['["habit.update","a",null,null]']);
});

test("a question that is recovered the next day can still be answered by its choices", async () => {
  const choices = { question: "أيها؟", options: ["أ", "ب"].map((label) => ({ label, reply: label })) };
  answers(testPlan("p", [], { choices, createdAt: Date.now() - 86_400_000 }));
  service.next(POST, fails(new WylaError("connection", true)));
  await expect(ask()).rejects.toThrow("connection");
  await recover();
  const [card] = await choiceStore.read();
  // The card must not keep the plan's day-old time, or its options would no longer be offered.
  expect(planIsFresh(card!)).toBe(true);
});

test("a stream that never began can be recovered, and one that broke off says so", async () => {
  answers(testPlan("p", [action("answer.write", { text: "درس" })]), { answer: "token" });
  // A stream that fails before any text leaves the answer open, so the error becomes one after
  // which the request can be recovered.
  jest.mocked(streamWylaAnswer).mockRejectedValueOnce(new WylaError("request_failed"));
  await expect(ask()).rejects.toThrow("request_uncertain");
  jest.mocked(streamWylaAnswer).mockResolvedValueOnce({ text: "أوله", complete: false });
  expect(await recover()).toBe(`أوله\n\n${texts.answerCut}`);
});

test("a damaged workflow is kept, and nothing is sent", async () => {
  keyValueStore.entries.set(WORKFLOW_KEY, '{"version":2}');
  await expect(ask()).rejects.toThrow("invalid_workflow");
  expect([keyValueStore.entries.get(WORKFLOW_KEY), service.sent]).toEqual(['{"version":2}', []]);
});

test("too long a context keeps its best items and its newest lines", () => {
  const items = Array.from({ length: 30 }, (_, id) => ({ id, text: "ن".repeat(1100) }));
  const context = JSON.parse(serializeRequestContext({ app: { planning: items }, dialogue: items }));
  // Sixty items of 1100 characters are too long, but the first pass, at 8 in each list, fits:
  // planning keeps its first eight, the dialogue its last.
  expect(context).toEqual({ app: { planning: items.slice(0, 8) }, dialogue: items.slice(-8), partial: true });
  // `memory` is in none of the lists that are shortened, so even the last pass leaves it whole.
  expect(() => serializeRequestContext({ memory: items })).toThrow("context_limit");
});
