/*
 * Saves, moves, plans and removes thoughts, which sit either in the vault store or in the parked
 * list. Revisions and checks read the parked list from `held`, since they can't wait for storage,
 * while writes go through `updateParkedThoughts` or `vaultActions`. A move copies first and
 * removes afterwards, so a stop halfway leaves the thought twice instead of losing it, and is
 * answered with `partial_transfer`. `taking` notes a thought's text before it goes, and
 * `targetTitle` falls back on that note.
 */
import { type CommandArgs, UNAVAILABLE } from "@/chat/commands/commandHandler";
import { commandContextPart, type HandlersOf } from "@/chat/commands/commandRegistry";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import type { TimerSnapshot } from "@/chat/entry/timerCommandSurface";
import { readParkedThoughts, updateParkedThoughts } from "@/readiness/vault/parkedThoughts";
import { check, DONE, done, FAILED, failed, revisionOf, titleOf } from "./handlerRules";
import type { HeldValues } from "./heldValues";
import { planningDraft } from "./planningDraft";

export function createIdeaHandlers(stores: BridgeStores, held: HeldValues): HandlersOf<"idea"> {
  const { vault, vaultActions, planning } = stores;
  /** For the receipt of a thought that has left its list. */
  const formerTexts = new Map<string, string>();
  const findSaved = (id: unknown) => vault.get().thoughts.find((thought) => thought.id === id);
  const findParked = (id: unknown) => held.parked()?.find((thought) => thought.id === id);

  const onThought = {
    // `findParked` gives undefined both for a list not read yet and for a thought that isn't in
    // it; the null check keeps the two apart.
    revision: ({ id }: CommandArgs) =>
      revisionOf(vault.get().isReady, held.parked() !== null, findSaved(id), findParked(id)),
    targetTitle: (id: string) => (findSaved(id) ?? findParked(id))?.text ?? formerTexts.get(id),
  };

  // Call it before the first change: it refuses when the thought wasn't found, and otherwise notes
  // its text.
  function taking<Thought extends { id: string; text: string }>(thought: Thought | undefined): Thought {
    check(thought);
    formerTexts.set(thought.id, thought.text);
    return thought;
  }

  return {
    "idea.save": {
      revision: () => revisionOf(vault.get().isReady, held.parked() !== null),
      async run(args, commandId) {
        const id = `wyla-${commandId}`;
        const text = titleOf(args.text);
        const session = sessionUnderWay();
        if (args.scope !== "parked") {
          // While a session runs, only the parked list takes new thoughts. The reverse holds
          // below: parking needs a session, whose intention is stored with the thought.
          if (session) return UNAVAILABLE;
          return (await vaultActions.saveThought(text, id)) === "saved" ? done("vault") : UNAVAILABLE;
        }
        check(session && held.parked());
        const thought = { id, text, intention: session.intention, createdAt: Date.now() };
        // Works on the list that the updater hands over, not on the held copy. The id comes from
        // the command, so a repeated run finds its own thought and adds no second.
        await updateParkedThoughts((parked) =>
          parked.some((other) => other.id === id) ? parked : [...parked, thought],
        );
        return done("parked");
      },
    },
    "idea.move": {
      ...onThought,
      async run(args, _id, { isCurrent }) {
        // Only parked thoughts can be moved, and `scope` names where to. The list is read from
        // storage here, not from `held`.
        const { id, text } = taking((await readParkedThoughts()).find((thought) => thought.id === args.id));
        // Under this id a second attempt makes no second copy.
        const copyId = `parked-${id}`;
        if (args.scope === "planning") await planning.get().createIntention(planningDraft({ text }), copyId);
        else if ((await vaultActions.saveThought(text, copyId)) !== "saved") return UNAVAILABLE;
        // `isCurrent` is asked only after the copy was awaited. If it says no, the original stays
        // where it is and the answer is a partial transfer.
        const hasLeft = isCurrent() && (await vaultActions.removeSavedThought({ source: "parked", id }));
        return hasLeft ? DONE : failed("partial_transfer");
      },
    },
    "idea.plan": {
      ...onThought,
      async run(args) {
        const { id } = taking(findSaved(args.id));
        if ((await vaultActions.addThoughtToPlanning(id)) === "added") return DONE;
        // Reached when planning did not report "added". An intention under the `imported-` id
        // shows that the copy did arrive, so this is a half-done transfer and no plain failure.
        const isPlanned = planning.get().data.intentions.some((one) => one.id === `imported-${id}`);
        return isPlanned ? failed("partial_transfer") : FAILED;
      },
    },
    "idea.remove": {
      ...onThought,
      async run(args) {
        const source = args.scope === "parked" ? "parked" : "vault";
        const { id } = taking(source === "parked" ? findParked(args.id) : findSaved(args.id));
        return (await vaultActions.removeSavedThought({ source, id })) ? DONE : FAILED;
      },
    },
  };
}

/** Home registers the timer; without home there is no session. */
function sessionUnderWay(): TimerSnapshot | null {
  const timer = commandContextPart("timer") as TimerSnapshot | undefined;
  // A timer that isn't ready counts as no session, just like an idle one.
  return timer?.ready && timer.status !== "idle" ? timer : null;
}
