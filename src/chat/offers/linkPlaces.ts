import type { WylaPlace } from "@/chat/commands/wylaPlaces";
import { isWylaDestination } from "@/chat/declarations/navigateCommands";
import type { ActionKind, WylaAction } from "@/chat/plans/wylaAction";
import type { WylaPlan } from "@/chat/plans/wylaPlan";

type Places = Partial<Record<ActionKind, WylaPlace>>;
type Plan = Pick<WylaPlan, "intent" | "actions">;

const PROPOSAL_PLACES: Places = {
  "planning.create": "planning",
  "habit.create": "habits",
  "timer.intention": "timer",
  "timer.configure": "timer",
};

const RESULT_PLACES: Places = {
  "planning.create": "planning",
  "planning.update": "planning",
  "planning.move": "planning",
  "planning.complete": "planning",
  "idea.plan": "planning",
  "habit.create": "habits",
  "habit.update": "habits",
  "habit.checkin": "habits",
  "atmosphere.select": "atmosphere",
  "goal.set": "stats",
  "prayer.configure": "prayerReminders",
  "cards.draft": "cardDrafts",
  "cards.refine": "cards",
  "cards.explain": "cards",
  "cards.enable": "cards",
  "cards.study": "cards",
  "cards.subject": "cards",
};

/** The pages whose name is also that of their place. */
const PAGES: readonly string[] = ["planning", "habits", "timer", "stats", "library", "settings", "cards"];

/** The anchor of a link that stands under a notice. */
export function noticeLine(notice: string): string {
  return `notice:${notice}`;
}

/** The page that a plan only suggests opening. */
export function suggestedPlace(plan: Plan): WylaPlace | null {
  const action = suggestedAction(plan);
  const key = action?.args.key;
  return action?.kind === "navigate" && isWylaDestination(key) ? key : null;
}

/** Where the thing would go that a plan offers to add. */
export function proposalPlace(plan: Plan): WylaPlace | null {
  const action = suggestedAction(plan);
  return (action && PROPOSAL_PLACES[action.kind]) ?? null;
}

/** Where a done action can be seen. */
export function resultPlaceOf({ kind, args }: WylaAction): WylaPlace | null {
  if (kind === "cards.enable" && args.enabled !== true) return null;
  return RESULT_PLACES[kind] ?? null;
}

/** Where the first can be seen that was done and has a place. */
export function resultPlace(
  { actions }: Pick<WylaPlan, "actions">,
  doneFlags: readonly boolean[],
): WylaPlace | null {
  return actions.map(resultPlaceOf).find((place, at) => place && doneFlags[at]) ?? null;
}

/** Nobody is invited to the page they are on; a result there is marked as being here. */
export function linkShown<Link extends { to: string | null; kind: string; here?: boolean }>(
  link: Link | null | undefined,
  { page }: { page?: string | null },
): Link | null {
  if (!link) return null;
  if (!page || link.to !== page || !PAGES.includes(page)) return link;
  return link.kind === "suggestion" ? null : { ...link, here: true };
}

function suggestedAction({ intent, actions }: Plan): WylaAction | undefined {
  return intent === "suggestion" && actions.length === 1 ? actions[0] : undefined;
}
