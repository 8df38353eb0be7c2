/*
 * Builds a plan from an unknown value field by field, so fields it does not know are left behind
 * and one bad part refuses the whole. The plan's own fields are checked first, then its purpose,
 * its actions and its choices, and the first failure decides the code. The message gets the app's
 * digits, while evidence, task and lookups stay as they came.
 */
import { asArray, asFields, asFinite, asOneOf, type Fields } from "@/core/parse";
import { westernDigits } from "@/core/texts/westernDigits";
import { parseShownAction } from "./parseAction";
import { isTextUpTo } from "./parseArguments";
import { parseChoices } from "./parseChoices";
import { demand } from "./planRefusal";
import { validDay } from "./validDay";
import { LOOKUP_DOMAINS, PLAN_INTENTS, type WylaLookupRequest, type WylaPlan } from "./wylaPlan";

const MAX_ACTIONS = 6;
const MAX_LOOKUPS = 2;

/** Nothing of the service's reaches a handler but through here. Fails with a `PlanRefusal`. */
export function parsePlan(value: unknown): WylaPlan {
  // A value that `asFields` turns down becomes an empty object and fails on the missing id.
  const fields = asFields(value) ?? {};
  const { id, message } = fields;
  const createdAt = asFinite(fields.createdAt);
  const received = asArray(fields.actions);
  demand(typeof id === "string" && /^[\w-]{1,100}$/.test(id), "invalid_plan");
  demand(createdAt !== null && isTextUpTo(message, 2000), "invalid_plan");
  demand(received && received.length <= MAX_ACTIONS, "invalid_plan");

  const purpose = parsePurpose(fields);
  const actions = received.map(parseShownAction);
  // Choices left with fewer than two options come back undefined, and the key is then omitted from
  // the plan.
  const choices = fields.choices == null ? undefined : parseChoices(fields.choices);
  return {
    id,
    createdAt,
    message: westernDigits(message),
    actions,
    ...purpose,
    ...(choices && { choices }),
    ...(fields.recovered === true && { recovered: true }),
  };
}

function parsePurpose(fields: Fields): Pick<WylaPlan, "intent" | "evidence" | "task" | "lookups"> {
  const { evidence, task, lookups } = fields;
  const intent = asOneOf(fields.intent, PLAN_INTENTS);
  demand(fields.intent === undefined || intent, "invalid_intent");
  demand(evidence === undefined || isTextUpTo(evidence, 1000), "invalid_task");
  demand(task === undefined || isTextUpTo(task, 1000), "invalid_task");
  demand(lookups === undefined || areLookups(lookups), "invalid_lookup");
  // Evidence, task and lookups have been checked by now even without an intent, and are then
  // dropped.
  if (!intent) return {};
  return {
    intent,
    ...(evidence !== undefined && { evidence }),
    ...(task !== undefined && { task }),
    ...(lookups && { lookups }),
  };
}

function areLookups(value: unknown): value is WylaLookupRequest[] {
  return Array.isArray(value) && value.length <= MAX_LOOKUPS && value.every(isLookup);
}

function isLookup(value: unknown): boolean {
  // None of the four may be missing: `id` and `date` say null when they have nothing, and
  // undefined is refused.
  const { domain, query, id, date } = asFields(value) ?? {};
  return (
    asOneOf(domain, LOOKUP_DOMAINS) !== null &&
    isTextUpTo(query, 200) &&
    (id === null || typeof id === "string") &&
    (date === null || validDay(date))
  );
}
