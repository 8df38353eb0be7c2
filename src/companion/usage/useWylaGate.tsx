/*
 * Binds a usage gate to a screen: the gate decides whether a request may run, and this hook draws
 * its questions and hands out its operations with the wallet's current values. A request that
 * needs an answer is held in the gate's state, which opens a dialog here; the answer goes back to
 * the gate, which goes on with the action or drops it.
 */
import { use, useEffect, useState } from "react";
import { SmartWylaContext } from "@/companion/store/SmartWylaProvider";
import { coversRequests } from "@/companion/wallet/allowance";
import { renewsMonthly, type UsageBudget } from "@/companion/wallet/usageBudget";
import { FreshGlassDialog } from "@/core/dialogs/freshDialog";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { createUsageGate } from "./usageGate";
import { WylaConsentDialog } from "./WylaConsentDialog";

const { wylaAllowance, wylaUsageBudget } = appStrings;

export type WylaGate = ReturnType<typeof useWylaGate>;

function describeExtra(budget: UsageBudget | null): string {
  if (!budget) return wylaAllowance.extraQuestion;
  return renewsMonthly(budget) ? wylaUsageBudget.extraLine : wylaUsageBudget.extraLineNoMonth;
}

/** Asks for consent and checks the wallet before a paid request. The screen must draw `dialog`. */
export function useWylaGate() {
  const signal = use(SmartWylaContext);
  // The initializer makes one gate per mounted screen; a new one at each render would lose the
  // request it holds.
  const [gate] = useState(() => createUsageGate(signal));
  // `start` returns its own cleanup, which drops whatever is held when the screen goes.
  useEffect(() => gate.start(), [gate]);
  const { consent, extra, checking } = useSignal(gate.state);
  const wyla = useSignal(signal);
  const { pricing, points, pdf, cardLimits, balance, allowance, usageBudget, extraToday, applyUsage } = wyla;

  function goOnWithExtra() {
    selectionFeedback();
    gate.goOnWithExtra();
  }

  const texts = extra?.budget ? wylaUsageBudget : wylaAllowance;
  // The question about extra credit steps back while the wallet is visible and returns afterwards
  // if `extra` is still set.
  const dialog = (
    <>
      <WylaConsentDialog visible={consent !== null} onAccepted={gate.consentGiven} onDismiss={gate.decline} />
      <FreshGlassDialog
        visible={extra !== null && !wyla.visible}
        title={texts.extra}
        description={describeExtra(extra?.budget ?? null)}
        onDismiss={gate.decline}
        actions={[
          { label: texts.useExtra, tone: "primary", onPress: goOnWithExtra },
          { label: appStrings.smartWyla.notNow, tone: "neutral", onPress: gate.decline },
        ]}
      />
    </>
  );
  // `ready` means enabled and agreed to, not the store's own `ready`. `covered` is true with any
  // budget, even a used-up one.
  return {
    ...gate.operations,
    dialog,
    checking,
    ready: wyla.enabled && wyla.consented,
    covered: usageBudget !== null || coversRequests(allowance),
    /** A view of the companion's own lies over the screen. */
    covering: wyla.visible,
    priced: pricing === "points",
    pricing,
    points,
    pdf,
    cardLimits,
    balance,
    allowance,
    usageBudget,
    extraToday,
    applyUsage,
  };
}
