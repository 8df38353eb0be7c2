/*
 * Lets tests drive chat commands against real stores on fake device storage. Importing it
 * registers hooks that empty the storage, fix the clock and open fresh stores before each test,
 * then close and reset them afterwards. `ask` and `askAll` send actions through context, guards,
 * staging and execution, `lookUp` asks for data, and `undo` takes back the plan sent last. The
 * open stores, their closing function and the plan counter are shared module state.
 */
import { CARDS_DATABASE_NAME } from "@/cards/database/cardsDatabase";
import { emptyCardsDatabase } from "@/cards/database/testDatabase";
import { changeSubjects, EMPTY_SUBJECTS } from "@/cards/subjects/subjectsRecord";
import type { CommandResult } from "@/chat/commands/commandHandler";
import { lookupCommands } from "@/chat/commands/commandRegistry";
import { contextGuards } from "@/chat/commands/contextGuards";
import { executePlan } from "@/chat/commands/executePlan";
import { stagePlan } from "@/chat/commands/stagePlan";
import { undoCommand } from "@/chat/commands/undoCommand";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import { registerOnFirstUse } from "@/chat/entry/registerOnFirstUse";
import { actionSignature } from "@/chat/plans/actionSignature";
import type { ActionArgs, ActionKind, WylaAction } from "@/chat/plans/wylaAction";
import type { WylaLookupRequest } from "@/chat/plans/wylaPlan";
import { wylaRequestContext } from "@/chat/workflow/requestContext";
import { pause } from "@/core/async/pause";
import { resetPageOpenGuard } from "@/core/kit/pageOpenGuard";
import { resetDatabasesBut } from "@/platform/database.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { notifications } from "@/platform/notifications.fake";
import { openStores } from "./testStores";

export const INVALID = { status: "unavailable", detail: "invalid" };
/** A Monday. */
export const TODAY = "2026-03-02";

export let stores: BridgeStores;
/**
 * Does nothing at first, so that the first `restart` can call it before any stores are open.
 */
let close = () => {};
let plans = 0;

/** The app starts anew on what is stored. */
export async function restart() {
  close();
  // Reassigns the exported binding. Tests must read `stores` again after a restart, since a
  // reference kept from before still points at the closed stores.
  const opened = await openStores();
  ({ stores } = opened);
  const remove = registerOnFirstUse(
    () => import("./registerStoreCommands"),
    (code) => code.registerStoreCommands(stores),
  );
  close = () => [remove, opened.stop].forEach((stop) => stop());
}

beforeEach(async () => {
  // These timers stay real although the name speaks of the date: `openStores` polls with
  // `setTimeout`, and would wait forever if that were faked. Only the clock is held at nine
  // o'clock on `TODAY`.
  const onlyTheDate = ["setTimeout", "clearTimeout", "setInterval", "clearInterval", "setImmediate"] as const;
  jest.useFakeTimers({
    now: new Date(`${TODAY}T09:00`),
    doNotFake: [...onlyTheDate, "nextTick", "queueMicrotask"],
  });
  // Storage must be emptied before `restart`, because the stores read what is stored when they
  // start.
  await changeSubjects(() => EMPTY_SUBJECTS);
  await emptyCardsDatabase();
  await restart();
});
afterEach(async () => {
  close();
  // Lets work that is still under way settle after closing, before the mocks and storage it may
  // use are reset.
  await pause(10);
  jest.restoreAllMocks();
  resetPageOpenGuard();
  // The cards database is spared here because `emptyCardsDatabase` clears it before the next test.
  resetDatabasesBut(CARDS_DATABASE_NAME);
  keyValueStore.reset();
  notifications.reset();
});

/** What the companion is told with these words. */
export const shown = async (text = "") => JSON.parse(await wylaRequestContext(text));

export async function lookUp(lookup: Partial<WylaLookupRequest> & Pick<WylaLookupRequest, "domain">) {
  await shown();
  const [answer] = await lookupCommands([{ query: "", id: null, date: null, ...lookup }]);
  // The round trip through JSON leaves what a sent answer would hold; fields that are undefined
  // vanish, for example.
  return JSON.parse(JSON.stringify(answer!.result));
}

/** The whole road of a plan: context, guards, staging and the run. */
export async function askAll(actions: WylaAction[], words = ""): Promise<CommandResult[]> {
  // The faked clock does not move by itself, so each plan is put one second later than the one
  // before.
  jest.setSystemTime(Date.now() + 1000);
  const guards = contextGuards(await shown(words));
  // Ids run p1, p2 and so on across all tests of a file; `undo` rebuilds the last one from the
  // same counter.
  const sent = { id: `p${(plans += 1)}`, createdAt: Date.now(), message: "", actions };
  const { plan, refusal } = await stagePlan(sent, { guards });
  // A refusal becomes a list of one, so `ask` can take the first result in either case.
  return refusal ? [refusal] : executePlan(plan.id, actionSignature(plan.actions));
}

export async function ask(kind: ActionKind, args: ActionArgs, words?: string): Promise<CommandResult> {
  return (await askAll([{ kind, args }], words))[0]!;
}

/** Of the last plan; answers the status. */
export const undo = async () => (await undoCommand(`p${plans}:0`)).status;
