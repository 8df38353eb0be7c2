import type { ChatCore } from "@/chat/engine/chatCore";
import { parkThought } from "@/chat/engine/parkedInChat";
import type { Call } from "./call";
import { explicitParkedThought } from "./explicitParkedThought";

const SETTLE_MS = 800;

/**
 * A service without commands can't keep a thought, so the app listens for the wish itself: once he
 * answers or the call ends, and the words have stopped changing. Call it after each change of the call.
 */
export function createSpokenParking(core: ChatCore, call: Call): () => void {
  const parked = new Set<string>();
  let timer: ReturnType<typeof setTimeout> | undefined;
  let seen = "";

  return () => {
    const { status, supportsCommands } = core.state.get();
    const row = call.userRows.get().at(-1);
    const situation = [status, supportsCommands, row?.id, row?.text].join();
    if (situation === seen) return;
    seen = situation;
    clearTimeout(timer);
    if (supportsCommands || (status !== "speaking" && status !== "ended") || !row || parked.has(row.id))
      return;
    const thought = explicitParkedThought(row.text);
    if (!thought) return;
    timer = setTimeout(async () => {
      parked.add(row.id);
      const outcome = await parkThought(core, thought, `${call.clientId}:${row.id}`);
      if (outcome === true) return;
      parked.delete(row.id);
      core.set({ notice: outcome });
    }, SETTLE_MS);
  };
}
