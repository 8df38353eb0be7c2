import { COMMAND_DECLARATIONS } from "@/chat/declarations/commandDeclarations";
import type { WylaPlan } from "@/chat/plans/wylaPlan";

type Actions = Pick<WylaPlan, "actions">;

const declarationsOf = ({ actions }: Actions) => actions.map(({ kind }) => COMMAND_DECLARATIONS[kind]);

export function needsConfirmation(plan: Pick<WylaPlan, "actions" | "recovered">): boolean {
  return plan.recovered === true || cannotSimplyBeUndone(plan);
}

export function cannotSimplyBeUndone(plan: Actions): boolean {
  return declarationsOf(plan).some(({ policy }) => policy === "confirm");
}

export function endsConversation(plan: Actions): boolean {
  return declarationsOf(plan).some((declaration) => declaration.endsConversation);
}

/** Such a kind is the inverse of another, and only an undo may run it. */
export function hasInternalAction(plan: Actions): boolean {
  return declarationsOf(plan).some(({ policy }) => policy === "internal");
}

/** The service must quote the user's own words that ask for it. */
export function isAskedFor({ evidence }: WylaPlan, userText: string): boolean {
  return evidence !== undefined && evidence.trim() !== "" && userText.includes(evidence);
}

/** A recovered answer may be hours old, and never runs by itself. */
export function canExecuteDirectly(plan: WylaPlan, userText: string, recovered = false): boolean {
  if (recovered || plan.actions.length === 0) return false;
  if (declarationsOf(plan).every(({ policy }) => policy === "on_screen")) return true;
  return plan.intent === "request" && isAskedFor(plan, userText) && !needsConfirmation(plan);
}
