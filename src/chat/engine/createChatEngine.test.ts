/*
 * Exercises the chat engine as a whole, with faked requests and storage and a shelf that logs
 * which commands run. A test queues the service's reply, calls an engine handler inside
 * `chat.done`, and then compares the chat's state, the shelf's log and the stored journal. Many of
 * the tests restart the chat between steps, to tell what is stored from what is only held in
 * memory. Plan ids matter throughout, because the keys of cards and rows are built from them, such
 * as `answer:p` and `receipt:p-c0`.
 */
import { readCommandData } from "@/chat/commands/journal";
import { action, rename, shelfForEachTest, testPlan } from "@/chat/commands/testShelf";
import { readWylaFailure } from "@/chat/failures/lastFailure";
import type { WylaAction } from "@/chat/plans/wylaAction";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { WylaError } from "@/companion/client/wylaError";
import { changeFields } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { keyValueStore } from "@/platform/keyValue.fake";
import { chatForEachTest } from "./testChat";
import { fails, service } from "./testService";

// Jest hoists this call above the imports, so the factory has to require its module itself and
// cannot use an imported name.
jest.mock("@/companion/client/wylaRequest", () => require("./testService").mockedRequests);

const POST = "POST /commands";
const texts = appStrings.smartWyla.control;
const shelf = shelfForEachTest();
const chat = chatForEachTest();

/**
 * The reply is queued before the message is sent, because sending asks for it at once. `more` is
 * merged in beside the plan, for fields such as `remaining` or `answerText`.
 */
function send(plan: WylaPlan, more: object = {}) {
  service.next(POST, () => ({ plan, ...more }));
  return chat.done(chat.engine.onSend("نفّذ"));
}

/**
 * The plan has no actions of its own. Its card appears as `answer:p`, where option 0 carries the
 * action and option 1 is only a reply.
 */
function offerChoice(chosen: WylaAction) {
  const options = [
    { label: "هذا", action: chosen },
    { label: "لا", reply: "لا" },
  ];
  return send(testPlan("p", [], { intent: "clarify", choices: { question: "أيها؟", options } }));
}

/**
 * Both taps start before either is awaited, so the second arrives while the first is still
 * running.
 */
const twice = (tap: () => Promise<boolean>) => chat.done(Promise.all([tap(), tap()]));
/**
 * The context is a JSON string inside the request's body, and so is parsed separately. Only the
 * row ids are kept, in the order they were sent.
 */
const lastDialogue = () => JSON.parse(service.bodies(POST).at(-1).context).dialogue.map(({ id }: any) => id);

test("a double tap on a choice and on its undo runs each once, and both outlive a restart", async () => {
  await offerChoice(rename("a", "أ"));
  await chat.restart();
  await twice(() => chat.engine.onChooseAction("answer:p", 0));
  await chat.restart();
  expect(chat.state().choices[0]!.answered).toBe(0);
  await twice(() => chat.engine.onUndoCard("receipt:p-c0", 0));
  // Option 0 of plan `p` runs as `p-c0`, and its only action has index 0. Four taps leave one run
  // and one undo in the log.
  expect(shelf.runs).toEqual(["p-c0:0", "p-c0:0:undo"]);
  expect(chat.state()).toMatchObject({ notice: null, issue: null, links: [{ cards: [{ undone: true }] }] });
});

test("a choice that deletes waits for the question, and an old one is refused", async () => {
  await offerChoice(action("habit.delete", { id: "a" }));
  // Moves the clock on by 900,000 ms, or 15 minutes, which is past the age at which a choice still
  // counts as fresh.
  jest.setSystemTime(Date.now() + 900_000);
  await chat.done(chat.engine.onChooseAction("answer:p", 0));
  // The refusal comes before staging, so besides the notice there is no pending plan.
  expect([chat.state().notice, (await readCommandData()).pending]).toEqual([texts.stale, null]);
  await offerChoice(action("habit.delete", { id: "a" }));
  await chat.done(chat.engine.onChooseAction("answer:p", 0));
  // The same tap on a fresh choice stages `p-c0` but runs nothing, since a deletion needs
  // confirmation first.
  expect([shelf.runs, (await readCommandData()).pending?.id]).toEqual([[], "p-c0"]);
});

test("typing passes over an open choice, unless the message fails", async () => {
  await offerChoice(rename("a", "أ"));
  const refusal = { dailyLimit: { limit: "chat", resetsAt: null, extra: 3, price: 1 } } as const;
  service.next(POST, fails(new WylaError("daily_limit", true, { refusal })));
  expect(await chat.done(chat.engine.onSend("غيرها"))).toBe(false);
  // The failed message leaves the choice unanswered, so it can still be tapped.
  expect([chat.state().issue, chat.state().choices[0]!.answered]).toEqual(["daily_limit", undefined]);
  expect(chat.wyla().usage!.dailyLimit).toMatchObject(refusal.dailyLimit);

  chat.wyla().setAutoExtra(false);
  // Called without a kind, this notes the day's extra for the chat and clears the issue. The next
  // request body then has to carry `useExtra`.
  chat.engine.onUseExtra();
  await send(testPlan("q", []), { remaining: 7 });
  expect(service.bodies(POST).at(-1).useExtra).toBe(true);
  // Once a message goes through, the open choice is passed over and marked `typed`, and the
  // reply's `remaining` of 7 has become the balance.
  expect([chat.state().issue, chat.state().choices[0]!.answered, chat.wyla().balance]).toEqual([
    null,
    "typed",
    7,
  ]);
});

test("only the proposal that is still pending can be accepted, and once", async () => {
  shelf.offer("habit.create");
  // The proposals are sent one after the other, so `new` takes the place of `old` as the pending
  // plan while both cards are in sight.
  for (const id of ["old", "new"])
    await send(testPlan(id, [action("habit.create", { text: id })], { intent: "suggestion" }));
  await chat.done(chat.engine.onAcceptProposal("answer:old"));
  expect(chat.state().notice).toBe(texts.stale);
  await twice(() => chat.engine.onAcceptProposal("answer:new"));
  expect(shelf.runs).toEqual(["new:0"]);
  // The list must have exactly this one link: the stale card is gone, and the accepted one has
  // become a result under its old key.
  expect(chat.state()).toMatchObject({
    delight: 1,
    links: [{ at: "answer:new", kind: "result", complete: false }],
  });
});

test("a card is undone when all of its entries are, by whichever way", async () => {
  await send(testPlan("p", [rename("a", "أ"), rename("b", "ب")]));
  const isUndone = () => chat.state().links[0]!.cards![0]!.undone;
  // Changing the title by hand makes the entry for `a` impossible to undo, while the one for `b`
  // is untouched.
  shelf.titles.set("a", "بيدي");
  // Undo goes backwards, so `b` gets its old title back before `a` is refused. The card as a whole
  // therefore does not count as undone.
  await chat.done(chat.engine.onUndoCard("answer:p", 0));
  expect([shelf.titles.get("b"), chat.state().notice, isUndone()]).toEqual(["المشي", texts.stale, undefined]);
  shelf.titles.set("a", "أ");
  // With the title put back, a typed undo reverts what is left. The card follows the journal's
  // entries, and is marked although its own button was not used.
  await send(testPlan("u", [], { intent: "undo" }));
  expect(isUndone()).toBe(true);
});

test("a long answer stays whole until the app ends, and a recovered one brings its cards", async () => {
  const answerText = "ن".repeat(6000);
  await send(testPlan("p", [action("answer.write", { text: "درس" })]), { answerText });
  expect(chat.state()).toMatchObject({
    writtenAnswer: "",
    transcript: [{ text: "نفّذ" }, { text: answerText }],
  });

  // After a timeout it is unknown whether the request was carried out, so the issue is
  // `request_uncertain` and not the error's own code.
  service.next(POST, fails(new WylaError("timeout", true, { kind: "timeout" })));
  await chat.done(chat.engine.onSend("اختبرني"));
  expect(chat.state().issue).toBe("request_uncertain");
  // Only the stored request can make the new start recoverable, as the failed send's memory is
  // gone.
  await chat.restart();
  expect(chat.state().recoverable).toBe(true);
  const plan = testPlan("q", [action("quiz.ask", { text: "كم؟", notes: "واحد\nاثنان", value: "2" })]);
  service.next("GET /commands/:id", () => ({ plan }));
  await chat.done(chat.engine.onRecover());
  expect(chat.state()).toMatchObject({ panel: "chat", recoverable: false, quizzes: [{ at: "answer:q" }] });
});

test("the chat gives way to a page that was opened, and to a question of the app's", async () => {
  shelf.offer("navigate");
  // The command itself makes the chat leave while it runs, as a question of the app's would, and
  // then reports `done` through the comma expression.
  shelf.offer("timer.start", { run: () => (chat.leave(), { status: "done" }) });
  // The second of these opens within the chat.
  for (const kind of ["radio.stop", "cards.prepare"] as const) {
    shelf.offer(kind, { run: () => ({ status: "done", detail: "opened" }) });
  }
  // Each step is paired with the panel expected after it. The chat is opened again for each, since
  // the step before may have closed it.
  for (const [step, panel] of [
    [action("navigate", { key: "stats" }), null],
    [action("timer.start"), null],
    [action("radio.stop"), null],
    [action("cards.prepare", { key: "pdf" }), "chat"],
  ] as const) {
    chat.request("open");
    // The first five letters of the kind give each step its own plan id: `navig`, `timer`, `radio`
    // and `cards`.
    await send(testPlan(step.kind.slice(0, 5), [step]));
    expect([step.kind, chat.state().panel]).toEqual([step.kind, panel]);
  }
});

test("the talk that starts a session goes on, and a later session begins a new one", async () => {
  const enter = (scope: string) => changeFields(chat.surface.place, { scope });
  chat.request("open");
  await send(testPlan("p", []));
  // The scope changes while the chat is open, and closing then records `first` as the talk's
  // scope. Opening again in `first` is therefore no new session.
  enter("first");
  chat.engine.onClose();
  chat.request("open");
  chat.engine.onGuide("دليل");
  await send(testPlan("q", []));
  // The guide is sent after the stored rows, though it is not part of the history itself.
  expect(lastDialogue()).toEqual(["user:p", "answer:p", expect.stringMatching(/^guide:/)]);
  chat.engine.onClose();
  // The last talk closed in `first`, so the next opening finds another scope and begins anew.
  enter("second");
  chat.request("open");
  await send(testPlan("r", []));
  // The floor holds the user and answer rows of `p` and `q`, four in all. The guide was not stored
  // and does not count.
  expect([lastDialogue(), chat.state().historyFloor.size]).toEqual([[], 4]);
  await chat.restart();
  await send(testPlan("s", []));
  // The floor is read back from storage after the restart, so only the rows of `r` are sent.
  expect([lastDialogue(), chat.state().historyFloor.size]).toEqual([["user:r", "answer:r"], 4]);
});

test("a saved talk outlives a restart, and its card is deleted alone or with the conversation", async () => {
  await offerChoice(rename("b", "ب"));
  const { transcript } = chat.state();
  await chat.done(chat.engine.onSave());
  await chat.restart();
  expect(chat.state().summary).toEqual(transcript);
  // Without the talk, only the saved card goes. The transcript and the open choice must come back
  // from storage unchanged.
  await chat.done(chat.engine.onClear(false));
  await chat.restart();
  expect(chat.state()).toMatchObject({
    summary: [],
    transcript,
    choices: [{ question: expect.any(String) }],
  });

  await chat.done(chat.engine.onSave());
  chat.engine.onNewConversation();
  service.next(POST, fails(new WylaError("timeout", true, { kind: "timeout" })));
  await chat.done(chat.engine.onSend("أخير"));
  // With writes failing, clearing the talk throws before the summary is reached, so both must
  // still be there afterwards.
  keyValueStore.failWrites = new Error("full");
  expect(await chat.done(chat.engine.onClear(true))).toBe(false);
  keyValueStore.failWrites = null;
  expect(chat.state()).toMatchObject({ summary: transcript, transcript, notice: texts.failed });

  await chat.done(chat.engine.onClear(true));
  await chat.restart();
  // What is paid for can still be fetched.
  expect(chat.state()).toMatchObject({ summary: [], transcript: [], choices: [], recoverable: true });
  service.next("GET /commands/:id", () => ({ plan: testPlan("late", []) }));
  await chat.done(chat.engine.onRecover());
  // Clearing emptied the history but kept the unanswered request, so recovering brings back just
  // its two rows.
  expect(chat.state().transcript.map(({ id }) => id)).toEqual(["user:late", "answer:late"]);
});

test("a wallet that can't be read is the chat's issue only when the chat asked", async () => {
  service.on("GET /wallet", fails(new WylaError("connection", false, { kind: "network", status: 0 })));
  await chat.done(chat.wyla().refreshWallet());
  // A refresh from outside the chat records the failure under its stage, but raises no issue in
  // the chat.
  expect([chat.state().issue, (await readWylaFailure())?.stage]).toEqual([null, "wallet"]);
  expect(await chat.done(chat.engine.onSend("نفّذ"))).toBe(false);
  // The unreadable wallet stops the message before any command is posted, hence the empty list of
  // bodies.
  expect([chat.state().issue, service.bodies(POST)]).toEqual(["connection", []]);
});
