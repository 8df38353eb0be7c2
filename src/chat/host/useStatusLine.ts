/*
 * Reads the engine's status and its focus round and lets wylaStatusLine choose the one line to
 * show, or none.
 */
import { useSignal } from "@/core/state/signal";
import { useChat } from "./ChatContext";
import { formatCredit } from "./formatCredit";
import { useIsSlow } from "./useIsSlow";
import { wylaStatusLine } from "./wylaStatusLine";

const WAITS = ["connecting", "reconnecting", "thinking"];

/** `withTime`: while he does nothing, the line counts down the focus round. */
export function useStatusLine(withTime = false) {
  const { engine } = useChat();
  const status = useSignal(engine.state, (chat) => chat.status);
  const active = useSignal(engine.state, (chat) => chat.active);
  const remaining = useSignal(engine.round, (round) =>
    withTime && round.status === "running" ? round.remaining : null,
  );
  const rest = useSignal(engine.round, (round) => round.phase !== "focus");
  // The status itself names the wait, so going from "connecting" to "thinking" starts the four
  // seconds anew. Any status outside WAITS gives null and is never slow.
  const slow = useIsSlow(WAITS.includes(status) ? status : null);
  return wylaStatusLine({
    status,
    active,
    slow,
    rest,
    timeLeft: remaining === null ? null : formatCredit(remaining),
  });
}
