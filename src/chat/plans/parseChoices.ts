/*
 * Reads a question with two to four options, each holding either a reply or an action. Malformed
 * input throws, but an option whose known kind may not run from a tap is left out, and with fewer
 * than two left there is no question at all.
 */
import { COMMAND_DECLARATIONS } from "@/chat/declarations/commandDeclarations";
import { asArray, asFields } from "@/core/parse";
import { westernDigits } from "@/core/texts/westernDigits";
import { parseShownAction } from "./parseAction";
import { hasOnlyKeys, isTextUpTo } from "./parseArguments";
import { demand } from "./planRefusal";
import { isActionKind, isGiven, type ActionKind } from "./wylaAction";
import type { WylaChoiceOption, WylaChoices } from "./wylaPlan";

const REFUSAL = "invalid_choices";

/** Undefined when fewer than two options can be offered. Fails with a `PlanRefusal`. */
export function parseChoices(value: unknown): WylaChoices | undefined {
  const fields = asFields(value);
  demand(hasOnlyKeys(fields, ["question", "options"]), REFUSAL);
  const question = wording(fields.question, 200);
  const received = asArray(fields.options);
  // Counts what was received, before options are left out, so five are refused even if one would
  // be dropped.
  demand(received && received.length >= 2 && received.length <= 4, REFUSAL);
  const options = received.flatMap((option) => parseOption(option) ?? []);
  return options.length < 2 ? undefined : { question: westernDigits(question.trim()), options };
}

/** Whether a tap on an option may run an action of this kind. */
export function optionRunnable(kind: ActionKind): boolean {
  const { policy, group } = COMMAND_DECLARATIONS[kind];
  return (policy === "direct" || policy === "confirm") && group !== "answers";
}

function parseOption(value: unknown): WylaChoiceOption | null {
  const fields = asFields(value);
  demand(hasOnlyKeys(fields, ["label", "action", "reply"]), REFUSAL);
  const label = westernDigits(wording(fields.label, 60).trim());
  const { action, reply } = fields;
  // Exactly one of the two, and null counts as present: a reply beside `action: null` is refused.
  demand((action === undefined) !== (reply === undefined), REFUSAL);
  // The reply is kept as written, with neither digits nor outer spaces changed.
  if (reply !== undefined) return { label, reply: wording(reply, 200) };
  const kind = asFields(action)?.kind;
  // The kind is looked at before the arguments, so one that cannot run drops the option whatever
  // its arguments are. An unknown kind goes on to `parseShownAction`, which refuses it.
  return isActionKind(kind) && !optionRunnable(kind) ? null : { label, action: parseShownAction(action) };
}

function wording(value: unknown, mostCharacters: number): string {
  demand(isTextUpTo(value, mostCharacters) && isGiven(value), REFUSAL);
  return value;
}
