/*
 * Puts plans through staging, execution and undo, and checks both the results returned and what
 * the journal and the titles hold afterwards. A plan is staged with guards taken from a context,
 * then executed by its id and the signature of its actions. The journal links the steps: staging
 * leaves the pending plan there, execution writes an entry per action it starts, and undo looks
 * entries up by names such as "p:0". Because the turn, the registry and the stored journal are
 * shared state, the order of calls within a test matters.
 */
import { readWylaFailure } from "@/chat/failures/lastFailure";
import { actionSignature } from "@/chat/plans/actionSignature";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { type CommandResult, NOT_EXECUTED, UNCERTAIN } from "./commandHandler";
import { commandContext, commandHandler, registerCommands } from "./commandRegistry";
import { contextGuards } from "./contextGuards";
import { executePlan } from "./executePlan";
import { readCommandData, updateCommandData } from "./journal";
import { canExecuteDirectly } from "./planPolicy";
import { editPlan, stagePlan } from "./stagePlan";
import { action, JOURNAL_KEY, rename, shelfForEachTest, testPlan } from "./testShelf";
import { undoCommand } from "./undoCommand";

const shelf = shelfForEachTest();
const DONE = { status: "done" };
const STALE = { status: "stale" };

/**
 * Signs the actions of the plan passed in, not those of the pending one, so a plan that was edited
 * after staging no longer matches and comes back stale.
 */
const execute = (plan: WylaPlan) => executePlan(plan.id, actionSignature(plan.actions));

/**
 * By default the guards come from the context as it is now, as if he had just been shown
 * everything in it. A refusal at staging is returned as it stands, a single result instead of a
 * list, and nothing is executed.
 */
async function run(plan: WylaPlan, guards = contextGuards(commandContext())) {
  const staged = await stagePlan(plan, { guards });
  return staged.refusal ?? execute(staged.plan);
}

// The second action is refused, so the loop breaks and "c" keeps its title. The plan is no longer
// pending, yet its id stays used up: staging it again fails.
test("a plan runs up to its first refusal, which becomes the last failure", async () => {
  const plan = testPlan("p", [rename("a", "أ"), rename("b", "مرفوض"), rename("c", "ج")]);
  expect(await run(plan)).toEqual([DONE, { status: "unavailable", detail: "habit_capacity" }]);
  expect([...shelf.titles.values()]).toEqual(["أ", "المشي", "النوم"]);
  expect((await readCommandData()).pending).toBeNull();
  expect(await readWylaFailure()).toMatchObject({ stage: "execute", code: "command_unavailable" });
  await expect(stagePlan(plan)).rejects.toThrow("already_processed");
});

// Only the preflight row gets a result for an earlier action: the refusal comes at index 1, so
// index 0 is filled with NOT_EXECUTED. The other rows reject the plan as a whole, with one STALE
// for two actions.
test.each<[string, () => unknown, object[]]>([
  ["a target has changed since he saw it", () => shelf.titles.set("b", "بيدي"), [STALE]],
  ["the app is not in front", () => moveApp("background"), [STALE]],
  ["fifteen minutes have passed", () => jest.setSystemTime(Date.now() + 900_000), [STALE]],
  [
    "a preflight refuses its second action",
    () => (commandHandler({ kind: "habit.update" })!.preflight = (_, index) => (index ? UNCERTAIN : null)),
    [NOT_EXECUTED, UNCERTAIN],
  ],
])("nothing of a plan runs when %s", async (_, happen, results) => {
  // Needed before the plan is made, because jest.setSystemTime moves only a faked clock.
  jest.useFakeTimers();
  const plan = testPlan("p", [rename("a", "أ"), rename("b", "ب")]);
  await stagePlan(plan, { guards: contextGuards(commandContext()) });
  happen();
  expect(await execute(plan)).toEqual(results);
  expect(shelf.runs).toEqual([]);
});

test("he can act only on what he was shown, or what a handler has resolved", async () => {
  const guards = contextGuards({ habits: [{ id: "a" }] });
  expect(await run(testPlan("p", [rename("b", "ب")]), guards)).toEqual([STALE]);
  shelf.offer("audio.select", { resolveTarget: () => ({ id: "rain" }) });
  expect(await run(testPlan("q", [action("audio.select", { id: "مطر", enabled: true })]), guards)).toEqual([
    DONE,
  ]);
  // The journal keeps the resolved id, not the word that was sent. This is the first entry because
  // the stale plan before it was turned away before anything was written.
  expect((await readCommandData()).entries[0]!.action!.args.id).toBe("rain");
});

test("the service can't send the inverse of a card's edit itself", async () => {
  shelf.offer("cards.revert");
  expect(await run(testPlan("p", [action("cards.revert", { id: "a" })]))).toEqual({
    status: "unavailable",
    detail: "unsupported",
  });
  expect(shelf.runs).toEqual([]);
});

// Each named id needs its own guard, besides the one for the kind without an id. With scope "free"
// and id "a, b" the keys are those of null, "a" and "b": the spaces are trimmed, and "free" is not
// taken for an id. One unseen name is enough to make the whole action stale.
test.each([
  ["cards.subject", { key: "rename", scope: "a", text: "كيمياء" }, DONE],
  ["cards.subject", { key: "move", scope: "free", id: "a, b" }, DONE],
  ["cards.subject", { key: "move", scope: "a", id: "b,unseen" }, STALE],
  ["cards.subject", { key: "rename", scope: "unseen", text: "كيمياء" }, STALE],
  ["cards.prepare", { value: "dialogue", id: "a,b" }, DONE],
  ["cards.prepare", { value: "dialogue", id: "a,unseen" }, STALE],
] as const)("%s with %j needs a guard for each thing that it names", async (kind, args, result) => {
  shelf.offer(kind, { revision: ({ scope, id }) => `${scope} ${id}` });
  expect(await run(testPlan("p", [action(kind, args)]))).toEqual([result]);
});

test("only kinds that take an id get a guard for each id", () => {
  for (const kind of ["timer.pause", "settings.set", "planning.move", "prayer.configure"] as const)
    shelf.offer(kind);
  const keys = Object.keys(
    contextGuards({
      settings: { weekStart: 6 },
      items: [{ id: "x", occurrenceDate: "2026-03-02" }, { id: "geonames:1" }],
    }),
  );
  // Drops the kind and joins id, date and key. A null joins as nothing, so a setting without an id
  // or date reads ",,weekStart".
  const of = (kind: string) =>
    keys
      .map((key) => JSON.parse(key))
      .filter(([own]) => own === kind)
      .map((key) => key.slice(1).join());
  expect(of("timer.pause")).toEqual([",,"]);
  expect(of("settings.set")).toEqual([",,", ",,weekStart"]);
  // A kind that takes a date also accepts targets without one; a kind that takes only an id would
  // leave the dated "x" out.
  expect(of("planning.move")).toEqual([",,", "x,2026-03-02,", "geonames:1,,"]);
  expect(of("prayer.configure")).toEqual(
    expect.arrayContaining([",,city", "geonames:1,,city", "asr,,adjustment"]),
  );
});

test("one plan is pending at a time, and only what was shown runs", async () => {
  const plan = testPlan("p", [rename("a", "أ")]);
  await stagePlan(plan);
  await expect(stagePlan(testPlan("q", plan.actions.slice()))).rejects.toThrow("pending_plan");
  await expect(stagePlan(testPlan("p", [rename("a", "ب")]))).rejects.toThrow("proposal_changed");
  await expect(editPlan(testPlan("p", [rename("b", "ب")]))).rejects.toThrow("invalid_edit");
  await editPlan(testPlan("p", [rename("a", "ب")]));
  // The pending plan now carries the edited title, so the old signature fails. That return comes
  // before the pending plan is cleared, which is why the next staging must name "p" as the one it
  // replaces.
  expect(await execute(plan)).toEqual([STALE]);
  await stagePlan(testPlan("q", [rename("c", "ج")]), { replaceId: "p" });
  expect((await readCommandData()).pending!.id).toBe("q");
});

// The columns are the name, the changes to the plan, whether it was recovered, and whether it may
// run. Blank evidence needs its own check, since a single space does occur in the user's text. The
// grade passes without evidence because a plan made up wholly of on-screen kinds is accepted
// before evidence is looked at.
test.each<[string, Partial<WylaPlan>, boolean, boolean]>([
  ["asked for", {}, false, true],
  ["recovered", {}, true, false],
  ["with words that the user never wrote", { evidence: "احذف" }, false, false],
  ["with blank evidence", { evidence: " " }, false, false],
  ["only suggested", { intent: "suggestion" }, false, false],
  ["with a deletion", { actions: [rename("a", "أ"), action("habit.delete", { id: "b" })] }, false, false],
  [
    "with a grade that is confirmed on its card",
    { actions: [action("cards.grade")], evidence: "" },
    false,
    true,
  ],
])("a plan %s runs unasked or not", (_, more, recovered, runs) => {
  expect(canExecuteDirectly(testPlan("p", [rename("a", "أ")], more), "نفّذ هذا", recovered)).toBe(runs);
});

test("a handler past its time is uncertain, and keeps every other command out until it ends", async () => {
  jest.useFakeTimers();
  let finish!: (result: CommandResult) => void;
  let isCurrent!: () => boolean;
  shelf.offer("timer.pause", {
    run: (_args, _id, context) => (
      (isCurrent = context.isCurrent),
      new Promise((resolve) => (finish = resolve))
    ),
  });
  const plan = testPlan("p", [action("timer.pause")]);
  await stagePlan(plan);
  const running = execute(plan);
  // The first call takes the turn before its first wait, so the second is refused at once.
  await expect(execute(plan)).rejects.toThrow("busy");
  // The limit is 20,000 ms; the rest leaves room for the pause that follows a result before the
  // journal is written.
  await jest.advanceTimersByTimeAsync(20_100);
  expect([await running, isCurrent()]).toEqual([[UNCERTAIN], false]);
  // The plan has already been cleared from the journal. What still blocks staging and undo is the
  // turn, which the unfinished handler holds beyond its deadline.
  await expect(stagePlan(testPlan("q", [rename("a", "أ")]))).rejects.toThrow("pending_plan");
  expect(await undoCommand("p:0")).toEqual({ status: "unavailable" });
  finish({ status: "done" });
  // Lets the waiting promises settle, so that the handler's turn is given back before the next
  // staging.
  await jest.advanceTimersByTimeAsync(0);
  await stagePlan(testPlan("q", [rename("a", "أ")]));
});

test("an undo runs once, drops a pending plan, and never overwrites a later edit", async () => {
  await run(testPlan("p", [rename("a", "أ"), rename("b", "ب")]));
  await stagePlan(testPlan("q", [rename("c", "ج")]));
  shelf.titles.set("b", "بيدي");
  // "b" was renamed by hand after the plan ran, so its undo is stale and leaves the entry
  // unmarked. The undo of "a" marks its entry as undone, and a second attempt is stale.
  expect(await undoCommand("p:1")).toEqual(STALE);
  expect([await undoCommand("p:0"), await undoCommand("p:0")]).toEqual([DONE, STALE]);
  expect([...shelf.titles.values()]).toEqual(["القراءة", "بيدي", "النوم"]);
  const { entries, pending } = await readCommandData();
  expect([entries.map(({ undone }) => undone), pending]).toEqual([[true, undefined], null]);
});

test("an inverse that the parser refuses is none, and only the newest twenty are kept", async () => {
  // The inverse would have to restore this 501-character title. The parser refuses that, so the
  // entry is stored as done but without an undo.
  shelf.titles.set("a", "ط".repeat(501));
  expect(await run(testPlan("long", [rename("a", "أ")]))).toEqual([DONE]);
  expect(await undoCommand("long:0")).toEqual(STALE);
  for (let turn = 0; turn < 21; turn += 1) await run(testPlan(`p${turn}`, [rename("b", `${turn}`)]));
  const undoable = (await readCommandData()).entries.filter(({ undo }) => undo);
  // There are 22 entries by now, "long:0" and then "p0:0" to "p20:0". The first 22 - 20 = 2 lose
  // their undo, which makes "p1:0" the oldest that can still be undone.
  expect([undoable.length, undoable[0]!.id]).toEqual([20, "p1:0"]);
});

/**
 * A sound entry, of which each row spoils one field. "constructor" is a name that plain objects
 * inherit, so a bare lookup by kind could find something under it.
 */
const entry = { id: "p:0", signature: "", state: "done", at: 1 };
test.each([
  [{ entries: [{ ...entry, state: "begun" }] }, "invalid_journal"],
  [{ entries: [{ ...entry, result: { status: "fine" } }] }, "invalid_result"],
  [{ entries: [{ ...entry, undo: { kind: "constructor", args: {} } }] }, "invalid_action"],
  [{ pending: { id: "p" } }, "invalid_plan"],
])("a journal with %j is neither read nor written over", async (damage, code) => {
  const sound = { version: 2, entries: [], pending: null, revisions: [], memory: {}, lastSession: null };
  const stored = JSON.stringify({ ...sound, ...damage });
  keyValueStore.entries.set(JOURNAL_KEY, stored);
  await expect(readCommandData()).rejects.toThrow(code);
  // The change would replace the damaged entries with an empty list, so the check has to fail on
  // what was read, before the change can hide the damage.
  await expect(updateCommandData((data) => ({ ...data, entries: [] }))).rejects.toThrow(code);
  expect(keyValueStore.entries.get(JOURNAL_KEY)).toBe(stored);
});

test("a later registration outlives the removal of an earlier one, and a long context is cut", () => {
  const items = Array.from({ length: 30 }, (_, id) => ({ id, text: "ن".repeat(1000) }));
  const days = Array.from({ length: 20 }, (_, day) => day);
  const removeFirst = registerCommands({}, "timer", () => ({}));
  const removeSecond = registerCommands({}, "timer", () => ({ items, days }));
  removeFirst();
  // Of the 30 long items only the first 8 remain, while the 20 short days stay whole.
  expect(commandContext()).toMatchObject({ timer: { items: items.slice(0, 8), days }, partial: true });
  // The provider returns this same array, so the next context holds the longer text, and cutting
  // the list no longer brings it within the limit.
  items[0]!.text = "ن".repeat(12_000);
  expect(() => commandContext()).toThrow("context_limit");
  removeSecond();
});
