import { actionSignature } from "@/chat/plans/actionSignature";
import { parsePlan } from "@/chat/plans/parsePlan";
import { planIsFresh } from "@/chat/plans/planIsFresh";
import type { WylaAction } from "@/chat/plans/wylaAction";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import { createListeners } from "@/core/state/listeners";
import { type CommandResult, STALE } from "./commandHandler";
import { commandHandler, commandRevision, prepareCommands } from "./commandRegistry";
import { isCommandRunning } from "./commandTurn";
import { guardedPart, guardKey, type Guards, listedGuardKeys } from "./contextGuards";
import { entriesOfPlan, updateCommandData, withoutPending } from "./journal";
import { hasInternalAction, needsConfirmation } from "./planPolicy";

/** No digest equals it. */
const UNGUARDED = "unavailable";

export interface StagingOptions {
  /** The plan that was pending when the request was sent. */
  replaceId?: string;
  /** Of the context that the companion saw. Without them, targets are taken as they are now. */
  guards?: Guards;
}

const observers = createListeners<[plan: WylaPlan]>();
export const observeStagedPlans = observers.add;

/** Makes it the one pending plan. Fails with "stale", "pending_plan", "already_processed" or "proposal_changed". */
export async function stagePlan(
  received: WylaPlan,
  { replaceId, guards }: StagingOptions = {},
): Promise<{ plan: WylaPlan; refusal?: CommandResult }> {
  const parsed = parsePlan(received);
  if (!planIsFresh(parsed)) throw new Error("stale");
  if (parsed.actions.length === 0) return { plan: parsed };
  if (hasInternalAction(parsed))
    return { plan: parsed, refusal: { status: "unavailable", detail: "unsupported" } };

  await prepareCommands();
  const actions: WylaAction[] = [];
  const resolved = new Map<WylaAction, string | undefined>();
  for (const action of parsed.actions) {
    const target = commandHandler(action)?.resolveTarget?.(action.args);
    if (target && "result" in target) return { plan: parsed, refusal: target.result };
    const aimed = target ? { ...action, args: { ...action.args, id: target.id } } : action;
    if (target) resolved.set(aimed, commandRevision(aimed));
    actions.push(aimed);
  }
  const plan = { ...parsed, actions };
  observers.notify(plan);

  function revisionOf(action: WylaAction): string | undefined {
    if (!guards) return resolved.get(action) ?? commandRevision(action);
    const listed = listedGuardKeys(action);
    if (listed) return listed.every((key) => key in guards) ? commandRevision(action) : undefined;
    const guard = guards[guardKey(action)];
    if (!guard) return resolved.get(action);
    // From here on only the action's own piece of the target counts: the plan may change others first.
    return guard === commandRevision(guardedPart(action)) ? commandRevision(action) : guard;
  }

  let refusal: CommandResult | undefined;
  await updateCommandData((data) => {
    const { pending } = data;
    const isTaken = pending && planIsFresh(pending) && pending.id !== plan.id && pending.id !== replaceId;
    if (isCommandRunning() || isTaken) throw new Error("pending_plan");
    if (entriesOfPlan(data, plan.id).length > 0) throw new Error("already_processed");
    if (pending?.id !== plan.id) {
      const revisions = actions.map((action) => revisionOf(action) ?? UNGUARDED);
      // The user must not be asked about what can't run any more.
      const isStale = revisions.some((revision, index) => revision !== commandRevision(actions[index]!));
      if (isStale && needsConfirmation(plan)) refusal = STALE;
      return refusal ? data : { ...data, pending: plan, revisions };
    }
    if (actionSignature(pending.actions) !== actionSignature(actions)) throw new Error("proposal_changed");
    // Fetched after a restart, it must be asked about, which nobody has done yet.
    const { createdAt, recovered } = plan;
    const isNews = createdAt !== pending.createdAt || recovered !== pending.recovered;
    return isNews ? { ...data, pending: { ...pending, createdAt, recovered } } : data;
  });
  return { plan, refusal };
}

/** The words and times of the pending plan may change, but not what it does to which target. */
export async function editPlan(edited: WylaPlan): Promise<void> {
  const plan = parsePlan(edited);
  if (isCommandRunning()) throw new Error("busy");
  const aims = ({ actions }: WylaPlan) =>
    JSON.stringify(actions.map(({ kind, args }) => [kind, args.id ?? null]));
  await updateCommandData((data) => {
    const { pending } = data;
    if (pending?.id !== plan.id || !planIsFresh(pending)) throw new Error("stale");
    if (aims(pending) !== aims(plan)) throw new Error("invalid_edit");
    return { ...data, pending: { ...plan, createdAt: pending.createdAt } };
  });
}

export async function discardPlan(planId: string): Promise<void> {
  if (isCommandRunning()) return;
  await updateCommandData((data) => (data.pending?.id === planId ? withoutPending(data) : data));
}
