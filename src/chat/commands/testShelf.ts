/*
 * Gives command tests a device in a known state, with builders for actions and plans and three
 * titled habits kept in one in-memory map. Before each test the key-value store, the app state,
 * the titles and the run log start over and handlers are registered; afterwards those
 * registrations are taken back. A habit's revision is its title, so renaming or deleting it is
 * what makes an older revision stale.
 */
import type { ActionArgs, ActionKind, WylaAction } from "@/chat/plans/wylaAction";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { type CommandHandler, CommandRefusal } from "./commandHandler";
import { registerCommands } from "./commandRegistry";

export const JOURNAL_KEY = "@ostrel/smart-wyla/commands/v2";

export const action = (kind: ActionKind, args: ActionArgs = {}): WylaAction => ({ kind, args });
export const rename = (id: string, text: string) => action("habit.update", { id, text });

/** Asked for by the words "نفّذ". */
export function testPlan(id: string, actions: WylaAction[], more: Partial<WylaPlan> = {}): WylaPlan {
  return { id, createdAt: Date.now(), message: "قولي", actions, intent: "request", evidence: "نفّذ", ...more };
}

/** For each test a new device, and three habits that commands can rename and delete. */
export function shelfForEachTest() {
  // Each test gets a new `titles` map and a new `runs` array, so read them through the shelf; a
  // copy taken earlier would show the previous test.
  const shelf = {
    titles: new Map<string, string>(),
    /** The ids under which handlers have run. */
    runs: [] as string[],
    /** Offers a kind with a revision that never changes, unless it brings its own. */
    offer(kind: ActionKind, own: Partial<CommandHandler> = {}) {
      // Logs the id before the own handler runs, so a run that throws a refusal counts too.
      const run: CommandHandler["run"] = (args, id, context) => {
        shelf.runs.push(id);
        return own.run?.(args, id, context) ?? { status: "done" };
      };
      // `run` comes after `own`, or an own `run` would replace the logging one.
      removals.push(registerCommands({ [kind]: { revision: () => "", ...own, run } }));
    },
  };
  const removals: (() => void)[] = [];

  beforeEach(() => {
    keyValueStore.reset();
    moveApp("active");
    shelf.titles = new Map(Object.entries({ a: "القراءة", b: "المشي", c: "النوم" }));
    shelf.runs = [];
    const revision = ({ id }: ActionArgs) => shelf.titles.get(id!) ?? "gone";
    shelf.offer("habit.update", {
      revision,
      // Reads the title as it is now, so it must be asked for before the rename runs.
      inverse: ({ id }) => rename(id!, shelf.titles.get(id!)!),
      run({ id, text }) {
        if (text === "مرفوض") throw new CommandRefusal("habit_capacity");
        shelf.titles.set(id!, text!);
        return { status: "done" };
      },
    });
    shelf.offer("habit.delete", {
      revision,
      run: ({ id }) => (shelf.titles.delete(id!), { status: "done" }),
    });
    const habits = () => [...shelf.titles].map(([id, text]) => ({ id, text }));
    removals.push(registerCommands({}, "app", () => ({ habits: habits() })));
  });
  // `splice(0)` empties the list as it hands it over, so no registration is removed twice.
  afterEach(() => removals.splice(0).forEach((remove) => remove()));
  return shelf;
}
