/*
 * Runs the panel against the journal, staging and execution modules, with a fake key-value store
 * and a fake clock beneath them. The registered commands only write to `ran` and `timer`, which
 * the tests read to see what really happened. `stage` leaves a plan pending, `run` also executes
 * it without going through the panel, and `openPanel` starts watching, so whether it is called
 * before or after them decides what counts as news.
 */
import { commandRevision, registerCommands } from "@/chat/commands/commandRegistry";
import { guardKey } from "@/chat/commands/contextGuards";
import { executePlan } from "@/chat/commands/executePlan";
import { readCommandData, updateCommandData } from "@/chat/commands/journal";
import { stagePlan } from "@/chat/commands/stagePlan";
import { actionSignature } from "@/chat/plans/actionSignature";
import { PLAN_LIFETIME_MS } from "@/chat/plans/planIsFresh";
import type { WylaAction } from "@/chat/plans/wylaAction";
import { acceptDecision } from "@/chat/workflow/acceptDecision";
import { readWorkflow } from "@/chat/workflow/workflowRecord";
import { appStrings } from "@/core/texts/appStrings";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createCommandPanel } from "./commandPanel";

const texts = appStrings.smartWyla.control;
const DELETE: WylaAction = { kind: "habit.delete", args: { id: "h1" } };
const PAUSE: WylaAction = { kind: "timer.pause", args: {} };
const DONE = { status: "done" } as const;

/**
 * The clock is fake, so work that waits on a timer goes on only while this advances it. That is
 * why many calls are awaited together with it rather than before it.
 */
const settle = () => jest.advanceTimersByTimeAsync(50);
let ran: string[];
let timer: string;
let stops: (() => void)[];

beforeEach(() => {
  keyValueStore.reset();
  jest.useFakeTimers({ now: new Date("2026-03-02T09:00") });
  ran = [];
  timer = "running";
  // The comma expression sets the state and then yields `DONE` as the result.
  const turn = (to: string) => () => ((timer = to), DONE);
  stops = [
    registerCommands({
      "habit.delete": {
        revision: () => "",
        run: (_, id) => (ran.push(id), DONE),
        targetTitle: () => "القراءة",
      },
      "timer.pause": {
        // Follows the state, so a change of `timer` between a command and its undo shows as
        // another revision.
        revision: () => timer,
        run: turn("paused"),
        // Gives a finished pause something to undo; the deletion has no inverse.
        inverse: () => ({ kind: "timer.resume", args: {} }),
      },
      "timer.resume": { revision: () => timer, run: turn("running") },
    }),
  ];
});
afterEach(() => stops.forEach((stop) => stop()));

/**
 * Settles before returning, so that the first journal is already taken and later entries count as
 * new.
 */
async function openPanel() {
  const owner = { beforeExecute: jest.fn(), onDecision: jest.fn(), isConversationOpen: jest.fn(() => false) };
  const panel = createCommandPanel(owner);
  stops.push(panel.watch());
  await settle();
  return { panel, owner, now: panel.state.get };
}

async function stage(id: string, action: WylaAction, replaceId?: string) {
  const { plan } = await stagePlan(
    { id, createdAt: Date.now(), message: "", actions: [action] },
    { replaceId },
  );
  await settle();
  return plan;
}

/**
 * Execution is given the signature of the staged actions, as the panel does on confirming.
 */
async function run(id: string, action: WylaAction) {
  const { actions } = await stage(id, action);
  await Promise.all([executePlan(id, actionSignature(actions)), settle()]);
}

test("a deletion that waited over a restart is asked about by name, and runs once however often it is confirmed", async () => {
  const plan = await stage("p", DELETE);
  const { panel, owner, now } = await openPanel();
  expect(now().question?.lines).toEqual([`${texts.actions["habit.delete"]} «القراءة»`]);
  // The first call sets `busy` before it waits for anything, so the second confirmation and the
  // refusal return at once.
  await Promise.all([panel.confirm(plan), panel.confirm(plan), panel.decline(plan), settle()]);
  expect(ran).toEqual(["p:0"]);
  expect(now()).toMatchObject({ question: null, busy: false, failed: false });
  // One decision is reported, in the same words as the notice.
  expect(owner.onDecision.mock.calls).toEqual([[plan, now().notice?.text]]);
  expect((await readWorkflow()).history.map(({ id }) => id)).toEqual(["receipt:p"]);
});

test("a declined plan is dropped, and a failed confirmation leaves the question standing", async () => {
  const { panel, owner, now } = await openPanel();
  const plan = await stage("p", DELETE);
  // Rejects in the step before execution: `whileBusy` catches it, and the plan is still pending,
  // so its question stays.
  owner.beforeExecute.mockRejectedValueOnce(new Error("no"));
  await Promise.all([panel.confirm(plan), settle()]);
  expect(now()).toMatchObject({
    question: { plan },
    busy: false,
    failed: true,
    notice: { text: texts.failed },
  });

  // `busy` is not set by declining; the second call is stopped by `isDeclining`, hence the single
  // decision below.
  await Promise.all([panel.decline(plan), panel.decline(plan)]);
  expect(ran).toEqual([]);
  expect((await readCommandData()).pending).toBeNull();
  expect(owner.onDecision.mock.calls).toEqual([[plan, texts.cancelled]]);
});

test("a plan whose answer was lost is asked about, also after a restart, though others of its kind run by themselves", async () => {
  const late = {
    id: "late",
    createdAt: Date.now(),
    message: "",
    actions: [PAUSE],
    intent: "request",
  } as const;
  // Holds the timer's revision as it is now, "running", under the key for this action.
  const guards = { [guardKey(PAUSE)]: commandRevision(PAUSE)! };
  // Marked as recovered, this pause has to be confirmed, whereas the direct one in a later test
  // raises no question.
  await acceptDecision(late, "", { recovered: true, guards });
  const { panel, now } = await openPanel();
  expect(now().question?.lines).toEqual([texts.actions["timer.pause"]]);
  await Promise.all([panel.confirm(now().question!.plan), settle()]);
  expect([timer, now().question]).toEqual(["paused", null]);
});

test("nobody is asked about what he was not shown, since it could not run", async () => {
  const plan = { id: "p", createdAt: Date.now(), message: "هل أحذفها؟", actions: [DELETE] };
  expect(await acceptDecision(plan, "", { recovered: false, guards: {} })).toBe(texts.stale);
  expect((await readCommandData()).pending).toBeNull();
});

test("nothing is asked about a direct plan, a dismissed one or one that has grown old", async () => {
  const { panel, now } = await openPanel();
  await stage("direct", PAUSE);
  expect(now().question).toBeNull();

  panel.dismiss(await stage("first", DELETE, "direct"));
  // An unrelated change makes the panel take the journal again, which shows that the dismissal
  // outlasts a new look at the same plan.
  await updateCommandData((data) => ({ ...data, memory: { name: "سارة" } }));
  await settle();
  expect(now().question).toBeNull();

  // Dismissal goes by plan id, so a replacement with another id is asked about.
  await stage("second", DELETE, "first");
  expect(now().question?.plan.id).toBe("second");
  // The panel's timer is due one second after the plan's lifetime, counted from its creation.
  // Staging has already used up some of that, so this advance reaches it.
  await jest.advanceTimersByTimeAsync(PLAN_LIFETIME_MS + 1000);
  expect(now().question).toBeNull();
});

test("only a new command outside the chat is announced, and its undo says what became of it", async () => {
  // Done before the panel opens, so it belongs to the first journal read and is never announced.
  await run("old", DELETE);
  const { panel, owner, now } = await openPanel();
  await panel.forgetLastSession();
  owner.isConversationOpen.mockReturnValue(true);
  await run("inChat", DELETE);
  owner.isConversationOpen.mockReturnValue(false);
  // Writes the journal again with the chat closed: "inChat" is still the last entry, but was
  // marked as seen while the chat was open.
  await panel.forgetLastSession();
  expect(now().notice).toBeNull();

  await run("new", PAUSE);
  expect(now().notice).toMatchObject({ text: `${texts.doneActions["timer.pause"]}.`, undoTarget: "new:0" });
  // The revision no longer matches the one left by the pause, so the undo is refused and the entry
  // named in `refusal`.
  timer = "ended";
  await Promise.all([panel.undo("new:0"), settle()]);
  expect(now()).toMatchObject({ notice: { text: texts.stale }, refusal: { entryId: "new:0" } });

  // With the state back as the pause left it, the same entry can be undone, and the new attempt
  // clears the old refusal.
  timer = "paused";
  await Promise.all([panel.undo("new:0"), settle()]);
  expect(timer).toBe("running");
  expect(now()).toMatchObject({ notice: { text: texts.undone, undoTarget: null }, refusal: null });
});

test("what a page is opened for is told there, though the chat was still open", async () => {
  // A result that leads to a setup page is announced before the panel asks whether the chat is
  // open, so the notice appears in spite of it.
  const refuse = () => ({ status: "unavailable", detail: "prayer_location" }) as const;
  stops.push(registerCommands({ "prayer.configure": { revision: () => "", run: refuse } }));
  const { owner, now } = await openPanel();
  owner.isConversationOpen.mockReturnValue(true);
  await run("p", { kind: "prayer.configure", args: { key: "enabled", enabled: true } });
  expect(now().notice?.text).toBe(appStrings.prayerReminders.commandNeedsLocation);
});
