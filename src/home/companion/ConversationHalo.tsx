/*
 * Draws the halo at the given head position when there is a chat engine and Wyla is engaged. The
 * outer component decides this, and the inner one turns the engine's levels and his aura into the
 * halo's look.
 */
import type { ChatEngine } from "@/chat/engine/chatEngine";
import { useChatEngine } from "@/chat/WylaChatProvider";
import { WylaFocusHalo } from "@/companion/focus/WylaFocusHalo";
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { useSignal } from "@/core/state/signal";
import type { PotStand } from "./potStand";

/** Rings his head while the user talks with him. A voice's level redraws nothing else of the scene. */
export function ConversationHalo({ head }: Pick<PotStand, "head">) {
  const engine = useChatEngine();
  const isEngaged = useSmartWyla((wyla) => wyla.engaged);
  return engine && isEngaged ? <Halo engine={engine} head={head} /> : null;
}

/**
 * Mounted only with an engine, so its hooks can subscribe to the levels without a null case.
 */
function Halo({ engine, head }: Pick<PotStand, "head"> & { engine: ChatEngine }) {
  const aura = useSmartWyla((wyla) => wyla.aura);
  const input = useSignal(engine.levels, (levels) => levels.inputLevel);
  const output = useSignal(engine.levels, (levels) => levels.outputLevel);
  return <WylaFocusHalo head={head} input={input} output={output} state={aura} />;
}
