/*
 * Turns an unknown value into a complete action, or throws on the first thing wrong with it. The
 * checks go from general to particular: shape and kind, argument types, declared names, the rules
 * of the kind, declared options and ranges, then defaults and the time budget. The variant for
 * shown text runs the whole sequence twice, with the digits changed in between.
 */
import { COMMAND_DECLARATIONS } from "@/chat/declarations/commandDeclarations";
import { asFields } from "@/core/parse";
import { westernDigits } from "@/core/texts/westernDigits";
import { checkActionRules } from "./checkActionRules";
import { checkDeclaredArguments } from "./checkDeclaredArguments";
import { focusRecipeMinutes, RECIPE_DEFAULTS } from "./focusRecipeMinutes";
import { hasOnlyKeys, parseArguments } from "./parseArguments";
import { demand } from "./planRefusal";
import { isActionKind, type ActionArgs, type ArgumentName, type WylaAction } from "./wylaAction";

/** The action with its defaults filled in. Fails with a `PlanRefusal`. */
export function parseAction(value: unknown): WylaAction {
  const fields = asFields(value);
  const kind = fields?.kind;
  const received = asFields(fields?.args);
  demand(hasOnlyKeys(fields, ["kind", "args"]) && isActionKind(kind) && received, "invalid_action");

  const given = parseArguments(received);
  const declaration = COMMAND_DECLARATIONS[kind];
  // A null argument counts as absent, so it passes even under a name that the kind does not
  // declare.
  const isDeclared = ([name, one]: [string, unknown]) => one == null || Object.hasOwn(declaration.args, name);
  demand(Object.entries(given).every(isDeclared), "unexpected_argument");
  checkActionRules({ kind, args: given });
  checkDeclaredArguments(declaration, given);

  // A default replaces null as well as a missing key, but a given 0 or false stays.
  const missing = Object.entries(defaultsOf({ kind, args: given })).filter(
    ([name]) => given[name as ArgumentName] == null,
  );
  const args: ActionArgs = { ...given, ...Object.fromEntries(missing) };
  if (kind === "timer.configure" && args.budgetMinutes != null) {
    // Has to wait for the defaults: 40 minutes with a budget of 45 fail on the default long break
    // of 15.
    demand(focusRecipeMinutes(args) <= args.budgetMinutes, "budget_exceeded");
  }
  return { kind, args };
}

/** An action whose texts the user will read, in the app's digits. */
export function parseShownAction(value: unknown): WylaAction {
  const { kind, args } = parseAction(value);
  const shown = Object.entries(args).map(([name, one]) => [
    name,
    typeof one === "string" ? westernDigits(one) : one,
  ]);
  // Two ids may have become one. The journal would refuse that when it reads the action back.
  return parseAction({ kind, args: Object.fromEntries(shown) });
}

function defaultsOf({ kind, args }: WylaAction): ActionArgs {
  // Breaks and rounds belong to a duration, so without minutes none of them is filled in.
  const recipe = args.minutes == null ? {} : RECIPE_DEFAULTS;
  switch (kind) {
    case "timer.configure":
      return { ...recipe, enabled: false };
    case "planning.create":
      return { ...recipe, recurrence: "none" };
    case "planning.update":
      return recipe;
    case "habit.create":
      return { kind: "build", target: 30, days: [0, 1, 2, 3, 4, 5, 6], enabled: false, setback: "keep" };
    case "idea.move":
      return { scope: "vault" };
    default:
      return {};
  }
}
