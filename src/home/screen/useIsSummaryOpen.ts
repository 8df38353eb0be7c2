import { useSignal } from "@/core/state/signal";
import { useHome } from "@/home/session/useHome";

/** The summary of the last cycle shows, or is the next dialog: where the timer is at rest or in its long break. */
export function useIsSummaryOpen(): boolean {
  const { summaries, timer, isFocused } = useHome();
  const isDue = useSignal(summaries.state, ({ summary, isPresented }) => isPresented && summary !== null);
  const hasRoom = timer.phase === "longBreak" || (timer.phase === "focus" && timer.status === "idle");
  return isDue && isFocused && timer.isReady && hasRoom;
}
