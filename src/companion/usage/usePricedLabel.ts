import { use, useEffect } from "react";
import type { SmartWyla } from "@/companion/store/smartWyla";
import { SmartWylaContext, useSmartWyla } from "@/companion/store/SmartWylaProvider";
import { appStrings } from "@/core/texts/appStrings";
import { knowWallet } from "./usageGate";

const { wylaAllowance, wylaCredit } = appStrings;

/** A paid button's label, with the price where the wallet counts in points. A written answer is the usual ware. */
export function usePricedLabel(
  label: string,
  priceOf: (terms: Pick<SmartWyla, "points" | "pdf">) => number = ({ points }) => points.text,
): string {
  const signal = use(SmartWylaContext);
  const isUnknown = useSmartWyla((wyla) => wyla.pricing === "unknown");
  // Also after a sign-in, which changes the wallet under an open page.
  useEffect(() => {
    if (isUnknown) knowWallet(signal);
  }, [isUnknown, signal]);
  return useSmartWyla((wyla) =>
    wyla.pricing === "points" ? wylaAllowance.joined(label, wylaCredit.points(priceOf(wyla))) : label,
  );
}
