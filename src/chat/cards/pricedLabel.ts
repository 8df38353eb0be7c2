/*
 * Adds a price to a button's label when the user pays in points, and returns the label unchanged
 * under any other pricing.
 */
import type { SmartWylaState } from "@/companion/store/smartWyla";
import { appStrings } from "@/core/texts/appStrings";
import type { CardsMaterial } from "./cardsTask";
import { type CardsTerms, priceOf } from "./cardsTerms";

const { smartWyla, wylaAllowance, wylaCredit } = appStrings;

/** With what the material's cards cost, unless the plan covers them. */
export function pricedLabel(
  label: string,
  material: CardsMaterial,
  wyla: CardsTerms & Pick<SmartWylaState, "pricing" | "allowance">,
): string {
  if (wyla.pricing !== "points") return label;
  // A video's length is not known yet, so with an allowance the price is given per minute, not as
  // a total.
  const price =
    material.kind === "video" && wyla.allowance
      ? wylaAllowance.videoPerMinute(wyla.allowance.prices.videoMinute)
      : wylaCredit.points(priceOf(material, wyla));
  return smartWyla.chat.attach.intent(label, price);
}
