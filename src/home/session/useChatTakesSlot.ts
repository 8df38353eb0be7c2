import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { useHome } from "./useHome";

/** During a round the chat's button stands where the toolbar adds time; that moves into the control sheet. */
export function useChatTakesSlot(): boolean {
  const { timer } = useHome();
  const opensChat = useSmartWyla((wyla) => wyla.focusTouch);
  return opensChat && timer.phase === "focus" && !timer.reopenedFocusRound;
}
