/*
 * Gives the label and the action of the link to the wallet, drawn from the companion's store and
 * the engine's call state.
 */
import { useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { useChat } from "./ChatContext";
import { hasPointsOnly } from "./chatRules";

const { smartWyla, wylaCredit, wylaUsageBudget } = appStrings;

/** The way to the wallet; null while none is known, and during a call. */
export function useWalletEntry(): { label: string; open(): void } | null {
  const { engine } = useChat();
  const isInCall = useSignal(engine.state, (chat) => chat.active);
  const label = useSmartWyla((wyla) => {
    const { balance } = wyla;
    // The balance matters only to those who have points alone; the others get a fixed title. A
    // balance below zero is shown as zero, so -3 reads as 0 points.
    if (!hasPointsOnly(wyla)) return wylaUsageBudget.title;
    return balance === null ? null : smartWyla.balanceLink(wylaCredit.points(Math.max(0, balance)));
  });
  return label === null || isInCall ? null : { label, open: () => engine.onConfigure() };
}
